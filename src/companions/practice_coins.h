#pragma once
#include <cstdint>

// What an account pays premium things with. It lasts as long as the account.
struct PracticeCoins {
  int64_t dragon = 9000;
};

// Of the account's characters, all of them.
struct PracticeMembership {
  bool active = false, borrowed = false;
};

// What a character has won, and carries in no bag.
struct PracticePurse {
  int64_t piratePoints = 1200;
  int64_t pirateCoins = 3, magicPoints = 400, magicChests = 120, largeMagicChests = 0;
};
