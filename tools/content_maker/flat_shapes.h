/*
 * Measures how far a point lies from the edge of simple flat figures, and makes new figures out of
 * such distances. Each function takes the point and sizes as plain values and keeps no state; a
 * caller wraps a call in a Shape to hand it on as one painter-ready function. Since the sign tells
 * inside from outside, figures combine by arithmetic: std::min of two distances joins them,
 * std::max keeps what they share. Painters that use the distance for soft edges and shading rely
 * on its being in the same units as the places.
 */
#pragma once
#include <algorithm>
#include <functional>

#include "engine/base/math.h"

// Shapes are distances to their edge, negative inside. On icons places are -1..1, y downwards.
using Shape = std::function<float(Vec2)>;

// The center gives -radius, the deepest value inside.
inline float Disc(Vec2 p, Vec2 center, float radius) { return glm::length(p - center) - radius; }

// Measures to a box made smaller by `round` on all sides, then takes `round` off again, which
// rounds the corners and leaves the straight sides where `half` puts them. With half 0.5 and round
// 0.08, a point 0.6 to the right of the center gives 0.6 - 0.5 + 0.08 - 0.08 = 0.1. `round` should
// not exceed either half.
inline float Box(Vec2 p, Vec2 center, Vec2 half, float round = 0.08f) {
  const Vec2 beyond = glm::abs(p - center) - half + round;
  // The first term counts outside the smaller box and is 0 within it; the second counts inside and
  // is 0 beyond it.
  return glm::length(glm::max(beyond, Vec2(0))) + std::min(std::max(beyond.x, beyond.y), 0.0f) - round;
}

// `width` reaches to each side, so the stroke is twice as thick. `from` and `to` must differ,
// because their squared distance is a divisor.
inline float Line(Vec2 p, Vec2 from, Vec2 to, float width) {
  const Vec2 along = to - from;
  // The clamp stops the nearest place at the two ends, which makes them round; without it the line
  // would run on forever.
  const float t = std::clamp(glm::dot(p - from, along) / glm::dot(along, along), 0.0f, 1.0f);
  return glm::length(p - from - along * t) - width;
}

inline float Rhombus(Vec2 p, Vec2 half) {
  const Vec2 q = glm::abs(p) / half;
  return (q.x + q.y - 1) * half.x * half.y / glm::length(half);
}

// `width` counts to both sides of the radius: 0.5 and 0.1 cover what is 0.4 to 0.6 from the
// origin.
inline float Ring(Vec2 p, float radius, float width) { return std::abs(glm::length(p) - radius) - width; }

// Takes two distances already measured at the same point, not two Shapes. Inside the hole -hole is
// positive and wins, so the point counts as outside.
inline float Without(float shape, float hole) { return std::max(shape, -hole); }
