#pragma once
#include <cstdint>
#include <vector>

#include "session/new_events.h"

struct QzPotionSoundEvent;

// The own potions, each of which is heard once.
class QzPotionSoundPolicyV152 {
 public:
  // How many are to be heard now. Another player or world begins anew.
  int Observe(int64_t player, int64_t epoch, const std::vector<QzPotionSoundEvent>& events);

 private:
  int64_t owner = 0, world = 0;
  NewEvents drunk;
};
