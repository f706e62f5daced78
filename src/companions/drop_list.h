#pragma once
#include <vector>

#include "companions/item_list.h"

// What the monsters of the practice world can leave. The practice server tells it of a selected target and
// rolls for it, and the content maker lists it for the places where they live.
struct PracticeDrop {
  int vnum, most;  // at once
  int chance;      // in millionths
  int source = 0, flags = 0;
};

inline std::vector<PracticeDrop> PracticeDropsOf(int race, int level) {
  using namespace practice_items;
  constexpr int always = 1'000'000, dog = 101, oldStone = 12;
  constexpr size_t mostOfOldStones = 2048;
  if (race == dog) {
    std::vector<PracticeDrop> drops{{smallPotion, 1, always},    {resin, 3, 250'000, 9},
                                    {manaPotion, 2, 200'000, 0}, {arrow, 25, 100'000, 0, 0x40},
                                    {12200, 1, 50'000, 7},       {14000, 1, 50'000, 7},
                                    {15000, 1, 50'000, 7},       {woodenChest, 1, 60'000, 3, 1},
                                    {skillBook, 1, 25'000, 8},   {bonusScroll, 1, 20'000, 5}};
    if (level > 5) drops.push_back({pearl, 1, 30'000, 1, 4});
    return drops;
  }
  std::vector<PracticeDrop> drops{{bigPotion, 1, always},        {smallPotion, 2, always},
                                  {ore, 5, 50'000, 9},           {pearl, 2, 20'000, 9},
                                  {strengthStone, 1, 20'000, 4}, {strengthStone + 1, 1, 20'000, 4},
                                  {goldStone, 1, 15'000, 4},     {bonusMarble, 1, 25'000, 5},
                                  {soulStone, 1, 20'000, 8, 4},  {lifeFruit, 3, 30'000, 6}};
  // The oldest have swallowed something of everything, again and again.
  for (int source = 0; level >= oldStone && drops.size() < mostOfOldStones; source = (source + 1) % 14)
    for (const PracticeItem& item : all)
      for (int grade = 0; grade < item.grades && drops.size() < mostOfOldStones; ++grade)
        drops.push_back({item.vnum + grade, 1, 100, source, 1});
  return drops;
}
