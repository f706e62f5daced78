#pragma once
#include "core/room.h"

// How the character grows: skills and what they are read from.
class Development : public Room {
 public:
  using Room::Room;
};
