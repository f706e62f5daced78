#pragma once
#include <cstdint>
#include <string>

#include "core/room.h"
#include "inventory/quick_slots.h"

// What the player owns: bags, equipment, items and what is done with them.
class Inventory : public Room {
 public:
  explicit Inventory(QzMorvGame& game) : Room(game), quickSlots(game) {}

  std::string ItemName(int64_t item) const;  // in the player's language; never empty

  QuickSlots quickSlots;
};
