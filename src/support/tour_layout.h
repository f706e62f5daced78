#pragma once
#include "engine/base/math.h"

// Where the tour's light falls, and where its card lies beside that. In canvas units.
struct QzPlayerTourLayoutV165 {
  static Rect Clamp(const Rect& rect, const Rect& area);    // no larger, and inside
  static Rect Focus(const Rect& target, const Rect& full);  // with some room around it
  static float Overlap(const Rect& a, const Rect& b);       // of their areas
  static float RoundedDistance(Vec2 point, Vec2 half,
                               float radius);  // to a rounded box around 0, 0; inside: < 0

  // Beside the focus, or in a corner: where it hides the least of it, and then the nearest.
  static Rect Card(const Rect& focus, const Rect& safe, Vec2 largest = {440, 272}, float gap = 24);
};
