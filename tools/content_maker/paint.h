#pragma once
#include <functional>

#include "engine/device/image.h"

// Places on a picture are pixels from the upper left.
inline Image Draw(int width, int height, const std::function<Color(Vec2)>& color) {
  Image image{width, height, {}};
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) image.pixels.push_back(ToColor32(color(Vec2(x, y) + 0.5f)));
  return image;
}

// The same with places from 0 to 1.
inline Image Paint(int width, int height, const std::function<Color(Vec2)>& color) {
  return Draw(width, height, [&, size = Vec2(width, height)](Vec2 pixel) { return color(pixel / size); });
}
