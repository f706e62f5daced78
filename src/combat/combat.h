#pragma once
#include "core/room.h"

// The fight: blows, hits, skills and arrows, as the player sees them.
class Combat : public Room {
 public:
  using Room::Room;
};
