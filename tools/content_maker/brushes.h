#pragma once
#include <algorithm>
#include <cmath>

#include "noise.h"

// Shapes with soft edges: 1 inside, 0 outside.

// 1 between two values, with soft edges.
inline float Between(float value, float low, float high, float soft) {
  return SmoothStep((value - low) / soft + 0.5f) * SmoothStep((high - value) / soft + 0.5f);
}

inline float Spotted(Vec2 from, Vec2 radius, float soft) {  // 1 inside of an oval, with a soft rim
  return SmoothStep((1 - glm::length(from / radius)) / soft + 0.5f);
}

// A tulip, as people embroider it here. `from`: its middle, in its own height.
inline float Tulip(Vec2 from) {
  const float x = std::abs(from.x), y = from.y;
  const auto oval = [&](Vec2 middle, Vec2 radius, float turn) {
    const Vec2 d = Vec2(x, y) - middle;
    return Spotted({d.x * std::cos(turn) + d.y * std::sin(turn), d.y * std::cos(turn) - d.x * std::sin(turn)},
                   radius, 0.25f);
  };
  float drawn = oval({0, 0.20f}, {0.075f, 0.25f}, 0);
  drawn = std::max(drawn, oval({0.155f, 0.20f}, {0.070f, 0.25f}, -0.42f));
  drawn = std::max(drawn, Between(x, -1, 0.020f, 0.02f) * Between(y, -0.48f, 0, 0.02f));
  return std::max(drawn, oval({0.16f, -0.24f}, {0.055f, 0.19f}, -0.95f));
}

// Six rays with little branches. `at`: from its middle, in its own height.
inline float Snowflake(Vec2 at) {
  const float sixth = 3.14159265f / 3, away = glm::length(at);
  float turn = std::atan2(at.y, at.x);
  turn -= std::round(turn / sixth) * sixth;
  const Vec2 ray{away * std::cos(turn), std::abs(away * std::sin(turn))};
  const float stem = ray.x < 0.46f ? ray.y : 1;
  const auto branch = [&](float from, float length) {
    const float out = (ray.x - from) * 0.5f + ray.y * 0.866f,
                off = std::abs((ray.x - from) * 0.866f - ray.y * 0.5f);
    return out > 0 && out < length ? off : 1.f;
  };
  return SmoothStep((0.055f - std::min({stem, branch(0.16f, 0.12f), branch(0.29f, 0.13f)})) * 28);
}
