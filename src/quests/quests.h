#pragma once
#include "core/room.h"

// Tasks, journals and those who give them.
class Quests : public Room {
 public:
  using Room::Room;
};
