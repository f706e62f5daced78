#pragma once
#include <cstdint>
#include <string>

class QzMorvGame;
struct QzItemState;

// The player's wish to ride or to get down, until the server has answered. There is only one at a time.
class MountRequests {
 public:
  explicit MountRequests(QzMorvGame& game) : game(game) {}

  // Both tell the player what comes of it; true: the server was asked.
  bool RequestDismount();
  bool UseMountSeal(const QzItemState& seal);  // who rides gets down
  void TapOwnMount();                          // twice: get down

  void MountUsePoll();  // each frame
  void ResetMountRequest();

  bool Active() const { return active; }
  int SecondsLeft() const;
  const std::string& Feedback() const { return mountFeedback; }
  void MountFeedback(std::string_view text);
  bool Rides() const;

 private:
  bool MountRequestAllowed();
  void MarkMountRequest();

  QzMorvGame& game;
  bool active = false;
  int64_t epoch = 0, actor = 0;  // whose it is
  int64_t mountBefore = 0;
  double until = 0;    // s
  double tapped = -1;  // s; -1: not lately
  std::string mountFeedback;
};
