/*
 * Value noise on a plane: a hash gives each whole-numbered corner a fixed value, Noise blends the
 * four corners around a place, and Layered adds up finer and weaker copies. Results depend only on
 * the arguments.
 */
#pragma once
#include <cmath>
#include <cstdint>

#include "engine/base/math.h"

// Smooth random values for landscapes, the same on every machine.

inline float Smooth(float low, float high, float x) {  // 0 at `low`, 1 at `high`
  return SmoothStep((x - low) / (high - low));
}

inline float Random(int x, int y, uint32_t seed) {  // 0..1
  // Negative places become large unsigned numbers and the products wrap, which is well defined for
  // unsigned integers only.
  uint32_t n =
      static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u + seed * 2246822519u;
  n = (n ^ (n >> 13)) * 1274126177u;
  // Keeps 24 bits, which a float holds exactly, so the result stays below 1.
  return static_cast<float>((n ^ (n >> 16)) >> 8) / static_cast<float>(1 << 24);
}

inline float Noise(float x, float y, uint32_t seed) {  // 0..1, one bump for each unit
  // Rounds down, not towards zero, so the cells left of 0 are as wide as the others.
  float left = std::floor(x), low = std::floor(y);
  int column = static_cast<int>(left), row = static_cast<int>(low);
  auto smooth = [](float t) { return t * t * (3 - 2 * t); };
  float across = smooth(x - left), up = smooth(y - low);
  auto mix = [](float a, float b, float t) { return a + (b - a) * t; };
  return mix(mix(Random(column, row, seed), Random(column + 1, row, seed), across),
             mix(Random(column, row + 1, seed), Random(column + 1, row + 1, seed), across), up);
}

inline float Layered(float x, float y, int layers, uint32_t seed) {  // 0..1, with ever finer detail
  float sum = 0, weight = 0.5f;
  for (int i = 0; i < layers; ++i, weight /= 2, x *= 2.03f, y *= 2.03f)
    sum += weight * Noise(x, y, seed + static_cast<uint32_t>(i));
  // Divides by the sum of the weights. Three layers weigh 0.5 + 0.25 + 0.125, and `weight` ends at
  // 0.0625, which gives 0.875. `layers` must be at least 1.
  return sum / (1 - 2 * weight);
}
