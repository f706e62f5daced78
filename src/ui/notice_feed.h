#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

// What the player was told: the last messages, and the newest one for a while in a toast.
class QzNoticeFeed {
 public:
  struct Entry {
    std::string text;
    double time = 0;  // s
  };

  void Observe(std::string_view text, double now, bool playerActed);
  std::string_view Visible(double now) const;  // in the toast; empty: none shows
  double Since() const { return shown; }       // s
  void Wait(double now, double seconds);       // nobody could look, so the toast hasn't aged
  void Dismiss() { current.clear(); }
  void Reset() { *this = {}; }
  std::span<const Entry> History() const { return entries; }  // newest first

 private:
  std::vector<Entry> entries;
  std::string observed, current;
  double shown = 0;  // when `current` was
};

struct QzMobileNoticePolicy281 {
  static bool Toast(std::string_view text);               // not just that a request is on its way
  static bool Chat(int lineType, std::string_view text);  // whether the chat shows the line
};
