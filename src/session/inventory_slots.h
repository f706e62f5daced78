#pragma once

// The carried items' cells: the main bag's first, then those of nine special bags.
struct QzInventorySlots {
  static int BagOf(int cell);  // -1: in none, as worn items are
  static bool SameBag(int from, int to);
};
