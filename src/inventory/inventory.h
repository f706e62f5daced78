#pragma once
#include <cstdint>
#include <string>

#include "core/room.h"

// What the player owns: bags, equipment, items and what is done with them.
class Inventory : public Room {
 public:
  using Room::Room;

  std::string ItemName(int64_t item) const;  // never empty
};
