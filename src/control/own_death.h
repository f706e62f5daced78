#pragma once
#include <cstdint>

class QzMorvGame;

// The player dies, which closes whatever is open, and rises again when the server allows it.
class OwnDeath {
 public:
  explicit OwnDeath(QzMorvGame& game) : game(game) {}

  void ObserveOwnDeathV171();  // each frame; who has just died lets go of everything
  bool RestartEnabled() const;
  void RequestPlayerRestartV171();

 private:
  QzMorvGame& game;
  int64_t deathOwnerV171 = 0, deathEpochV171 = 0;
  bool ownDeadV171 = false;
  double diedAt = 0;  // s
};
