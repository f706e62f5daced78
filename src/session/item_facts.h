#pragma once
#include <cstdint>
#include <vector>

// What the phone's text module knows of each item in an inventory document.
struct QzItemFact {
  int window = 0, cell = 0;
  int size = 0;       // cells from top to bottom, 1..3
  int mountRace = 0;  // of the mount that it calls; 0: none
  int type = 0, sub = 0;
  int64_t vnum = 0;
};

struct QzItemFacts {
  bool ready = false;  // every item was found
  std::vector<QzItemFact> items;
};

// Values of QzItemFact::type. Weapons have the sub-types of models/weapon_types.h.
namespace ItemType {
inline constexpr int weapon = 1, armour = 2, use = 3, material = 5, stone = 10, unique = 16, book = 17,
                     quest = 18, chest = 23, costume = 28, ring = 33, belt = 34, effect = 36;
}
// Sub-types
namespace ArmourType {
inline constexpr int body = 0, helmet = 1, shield = 2, bracelet = 3, shoes = 4, necklace = 5, earrings = 6;
}
namespace CostumeType {
inline constexpr int body = 0, hair = 1, weapon = 2, wings = 3, aura = 4;
}
inline constexpr int arrowWeapon = 6;

// Bits of QzItemState::flags and antiFlags
inline constexpr int64_t stacksFlag = 4, appliesFlag = 16384;
inline constexpr int64_t noDropFlag = 128, noSaleFlag = 256, noDeletionFlag = 8192, noStackFlag = 32768;
