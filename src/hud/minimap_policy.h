#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"

// How near the minimap shows the ground.
struct QzMinimapZoom {
  static float Clamp(float zoom);
  static float Step(float zoom, bool closer);
  static float Range(float zoom);  // m from its middle to its edges
};

// Where things lie in the minimap's frame.
struct QzMinimapFrame {
  static constexpr float side = 160;  // of the frame as it is designed

  static Rect Content(const Rect& frame);
  static Rect Plus(const Rect& frame);
  static Rect Minus(const Rect& frame);
};

// When the ground is looked at anew.
class QzMinimapRefreshPolicy {
 public:
  bool Due(std::string_view key, Vec3 player, bool wide, int quality, double now);
  void Reset() { ready = false; }

 private:
  std::string map;
  bool ready = false;  // what follows holds
  bool atlas = false;  // it was for the world map
  Vec3 position{0};
  double sampled = 0;
};
