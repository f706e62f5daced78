#pragma once
#include <cstdint>
#include <string_view>

#include "engine/base/math.h"

// Lets the player go on walking and striking while an inventory panel is open, as long as what was held stays
// held.
class QzInventoryControlCarry {
 public:
  static bool Passive(std::string_view panel);  // one that leaves the walk alone

  void Capture(int64_t newOwner, int64_t newEpoch, Vec2 keys, bool newSpace);
  // False: another character or world, or not `safe` any more; then it has ended.
  bool Valid(int64_t ownId, int64_t worldEpoch, bool safe);
  // What is still held of the captured ones.
  Vec2 ReleaseKeys(Vec2 keys, bool newSpace);
  bool Space() const { return space; }
  void Reset() { *this = {}; }

 private:
  bool active = false;
  int64_t owner = 0, epoch = 0;
  Vec2 held{0};  // -1, 0 or 1
  bool space = false;
};
