#pragma once
#include <functional>

#include "engine/device/image.h"

// Places on a picture are 0..1 from the upper left.
inline Image Paint(int width, int height, const std::function<Color(Vec2)>& color) {
  Image image{width, height, {}};
  const Vec2 size(static_cast<float>(width), static_cast<float>(height));
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      image.pixels.push_back(
          ToColor32(color((Vec2(static_cast<float>(x), static_cast<float>(y)) + 0.5f) / size)));
  return image;
}
