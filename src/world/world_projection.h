#pragma once
#include "engine/base/math.h"

class Camera;

// Between the world and the pixels of the screen, from the bottom left. The camera may draw at any size.
struct QzWorldProjection {
  static Vec3 ScreenPoint(const Camera& camera, Vec3 place);  // z: depth in m, 0 or less behind the camera
  static ::Ray Ray(const Camera& camera, Vec2 pixel);
};
