#pragma once
#include <cstdint>

// In what situation things are changed: whose they are, what the newest document is, and whether the player
// can do anything. What a plan was made in has to be the same until it ends.
struct BagsNow {
  int64_t owner = 0, epoch = 0;  // the player's actor, and its world
  int revision = -1;             // of the inventory
  bool available = false;
  double time = 0;  // s
};
