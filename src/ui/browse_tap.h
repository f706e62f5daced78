#pragma once
#include "engine/base/math.h"

// Whether a finger taps, for lists that are swiped or scrolled: it has to be alone, and to stay about where
// it went down.
class QzBrowseTap245 {
 public:
  bool moved = false;  // or there is another finger

  void Down(Vec2 point);
  void Move(Vec2 point);

 private:
  Vec2 start{0};  // canvas units
};

void BrowsePoll245();  // each frame
