#pragma once
#include <cstdint>

// A seal that stands for a dragon.
struct JournalDragonSeal {
  int seal = 0;    // item
  int race = 0;    // of the dragon
  int family = 0;  // the line's first seal
};

const JournalDragonSeal* FindDragonSeal(int64_t item);  // none: it isn't one
