#pragma once
#include <cstdint>
#include <string>

#include "game/server_request.h"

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

  bool Active() const { return request.Waiting(); }
  bool Free() const;  // to ask: not in the flying sleigh either
  int SecondsLeft() const;
  const std::string& Feedback() const { return mountFeedback; }
  void Note(std::string_view text);           // only for who looks at the mounts
  void MountFeedback(std::string_view text);  // for everybody
  bool Rides() const;

  int mountPreviewRace = 0;  // which mount the player looks at; 0: none

 private:
  bool MountRequestAllowed();
  void MarkMountRequest();

  QzMorvGame& game;
  ServerRequest request;
  int64_t mountBefore = 0;
  double tapped = -1;  // s; -1: not lately
  std::string mountFeedback;
};
