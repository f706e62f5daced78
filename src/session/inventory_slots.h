#pragma once
#include <cstdint>

// The carried items' cells: the main bag's first, then those of nine special bags.
struct QzInventorySlots {
  static constexpr int bags = 10, pageCells = 45;
  static constexpr int64_t StackMaximum = 200'000;

  static int BagOf(int cell);  // -1: in none, as worn items are
  static int Start(int bag);   // its first cell; -1: there is no such bag
  static int Page(int cell);   // of its bag; -1: it is in none
  static bool SameBag(int from, int to);
};
