#pragma once
#include "core/room.h"

// Other players, and what the player has to do with them.
class Social : public Room {
 public:
  using Room::Room;
};
