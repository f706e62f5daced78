#pragma once
#include "engine/base/math.h"

// A picture of the ground from above: where it lies on the canvas, and what of the map it shows, in metres
// from the map's corner.
struct MapSheet {
  Rect area, ground;

  Vec2 At(Vec2 place) const {
    return {area.x + area.width * (place.x - ground.x) / ground.width,
            area.y + area.height * (place.y - ground.y) / ground.height};
  }
};
