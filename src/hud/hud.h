#pragma once
#include "core/room.h"

// What the player sees over the world while playing.
class Hud : public Room {
 public:
  using Room::Room;
};
