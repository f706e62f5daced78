#pragma once
#include "game/room.h"

// Who answers questions: the tour and the guide, the helper, and the game's staff.
class Support : public Room {
 public:
  explicit Support(QzMorvGame& game);
  ~Support() override;
};
