#pragma once
#include <cstdint>

// What an account pays premium things with. It lasts as long as the account.
struct PracticeCoins {
  int64_t dragon = 9000;
};
