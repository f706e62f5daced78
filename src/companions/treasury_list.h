/*
 * Maps item numbers to the items they resemble. Treasures take a dense range of numbers from
 * firstTreasure on, so their place in the table is computed, while the few old robes are searched
 * one by one.
 */
#pragma once
#include <cstdint>

#include "companions/item_list.h"
#include "session/starter_choices.h"

// What Sel-Vorong's treasury sells: things that there are elsewhere, too, but these last. So do Uriel's old
// robes.
inline constexpr int firstTreasure = 1'100'000, treasureKinds = 5, treasuresOfAKind = 13;
// An entry's position is its item number, so moving one changes what existing numbers stand for.
// Each row needs all 13 entries: missing ones would silently become 0.
inline constexpr int treasures[treasureKinds][treasuresOfAKind]{
    {starterMounts[0], starterMounts[1], starterMounts[2], starterMounts[3], starterMounts[4],
     starterMounts[5], starterMounts[6], starterMounts[7], practice_items::horseSeal,
     practice_items::forestDragon, practice_items::frostDragon, practice_items::stormDragon,
     practice_items::sunDragon},
    {starterBodies[1], starterBodies[2], starterBodies[3], starterBodies[4], starterBodies[5],
     starterBodies[6], starterBodies[7], starterBodies[8], starterBodies[9], starterBodies[10],
     starterBodies[11], starterBodies[12], starterBodies[13]},
    {starterHairs[1], starterHairs[2], starterHairs[4], starterHairs[6], starterHairs[8], starterHairs[10],
     starterHairs[12], starterHairs[14], starterHairs[16], starterHairs[18], starterHairs[20],
     starterHairs[22], starterHairs[24]},
    {40230, 40231, 40233, 40234, 40235, 40236, 85101, practice_items::galaWeapon,
     practice_items::galaWeapon + 1, practice_items::galaWeapon + 2, practice_items::galaWeapon + 3,
     practice_items::galaWeapon + 4, practice_items::galaWeapon + 5},
    {15, 19, 1009, 2009, 3009, 5009, 7009, 319, 1139, 2159, 3169, 5119, 7119}};

struct OldRobe {
  int item, like;
};
inline constexpr OldRobe oldRobes[]{
    {2501, starterBodies[14]}, {2503, starterBodies[11]}, {2511, starterBodies[15]}};

constexpr int LikeOf(int item) {  // itself: it is like no other
  // 1100015 gives 15, hence row 15 / 13 = 1 and column 15 % 13 = 2, which is starterBodies[3]. The
  // last treasure is 1100064; the range check keeps other numbers out of the table.
  const int number = item - firstTreasure;
  if (number >= 0 && number < treasureKinds * treasuresOfAKind)
    return treasures[number / treasuresOfAKind][number % treasuresOfAKind];
  for (const OldRobe& robe : oldRobes)
    if (robe.item == item) return robe.like;
  return item;
}
