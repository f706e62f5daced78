#pragma once
#include "assets/id_range.h"

// Outfits that dungeons reward. No catalogue knows them.
struct QzDungeonOutfit245 {
  static constexpr IdRange all[] = {{978240, 978245}, {978250, 978255}, {978260, 978260}};

  static bool Known(int item) { return IsInAny(all, item); }
  static int Shape(int item) {  // of the body that it shows; 0: another item
    constexpr int byLastDigit[] = {151, 152, 154, 155, 156, 157}, pirate = 41592;
    if (!Known(item)) return 0;
    return all[2].Contains(item) ? pirate : byLastDigit[item % 10];
  }
};
