#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"

struct QzChat;

// What was just said aloud. It shows over the world for a while.
class QzTransientChat {
 public:
  struct Line {
    std::string text;
    int type;
    double at;  // s; when it came
  };

  void Observe(const QzChat& chat, double now);
  void ForgetPlayer() { lines.clear(); }                 // and what was said there doesn't come back
  std::span<const Line> Lines() const { return lines; }  // oldest first
  Rect Bounds(double now) const;                         // of those that show
  int64_t Told() const { return told; }                  // lines of any kind so far

  static float Alpha(double age);  // s

  void ChatOverlay(double now) const;

 private:
  int64_t session = -1, told = 0;
  std::vector<std::string> previous;  // the last lines of the document before
  std::vector<Line> lines;
};
