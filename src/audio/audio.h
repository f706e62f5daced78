#pragma once
#include "core/room.h"

// What one hears: the world, the fight, the interface and music.
class Audio : public Room {
 public:
  using Room::Room;
};
