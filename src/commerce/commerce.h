#pragma once
#include "core/room.h"

// What the player buys, sells and trades.
class Commerce : public Room {
 public:
  using Room::Room;
};
