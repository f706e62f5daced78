#pragma once
#include <cstdint>

// The villager that the player has tapped on. It is selected only here, for this character in this world.
class QzNpcTapSelection {
 public:
  bool Single(int64_t own, int64_t world, int64_t vid) {
    Reset();
    if (own <= 0 || world <= 0 || vid <= 0 || own == vid) return false;
    selected = vid;
    owner = own;
    epoch = world;
    return true;
  }
  bool Validate(int64_t own, int64_t world, bool npcExists) {  // each frame
    if (own != owner || world != epoch || !npcExists) Reset();
    return selected > 0;
  }
  void Reset() { *this = {}; }
  int64_t Selected() const { return selected; }  // 0: none

 private:
  int64_t selected = 0, owner = 0, epoch = 0;
};
