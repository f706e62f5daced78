#pragma once
#include <array>
#include <cstdint>
#include <unordered_map>

#include "combat/moving_body.h"
#include "engine/base/handle.h"

class QzMorvGame;
class QzMorvOriginalModel;
struct QzIncomingProfileV154;

// Monsters that strike the player: the blow is felt when it touches, not when the server tells of its damage.
class IncomingContacts {
 public:
  explicit IncomingContacts(QzMorvGame& game) : game(game) {}

  void TrackIncomingV154(const Actor& attacker);  // it has just begun to strike
  void IncomingContactsLateV154();                // each frame, with the bones of this one
  void ResetIncomingV154();

 private:
  struct Motion {
    const QzIncomingProfileV154* profile;
    Handle<QzMorvOriginalModel> model;  // of who strikes
    int revision;                       // of its clip
    float prior;                        // s of the clip that are done
    double last;                        // s
    std::array<bool, 8> touched{};      // by group
  };

  bool GoesOn(const Motion& motion) const;
  bool Touches(Motion& motion, const Actor& attacker) const;
  void Feel(const Motion& motion, const Actor& attacker, int& flashes);

  QzMorvGame& game;
  std::unordered_map<int64_t, Motion> motions;  // by who strikes
  MovingBody player;
  double untouchableUntil = 0;  // s
};
