/*
 * Turns a base colour and a Spot into the colour to show there, so materials come from arithmetic
 * and noise instead of images. Cloth, Metal and Leather are called from inside other paints, while
 * Glove and BareHand return a finished Paint that darkens its colour by Fingers.
 */
#pragma once
#include <algorithm>
#include <cmath>

#include "brushes.h"
#include "figure_surface.h"
#include "noise.h"
#include "shade.h"

// Brushes for the figures' pictures.

// Woven, with folds that hang down.
inline Color Cloth(Color color, const Spot& spot, float folds = 1) {
  const float around = std::atan2(spot.place.x, spot.place.z);
  const float fold = Noise(around * 7 + 40, spot.place.y * 5 + 9, 71);
  const float thread = Random(static_cast<int>(spot.place.y * 700), static_cast<int>(around * 200), 72);
  return Shade(color, 1 + folds * 0.30f * (fold - 0.5f) + 0.04f * (thread - 0.5f));
}

// Polished: it shows a bright sky above and dark ground below, wherever it is.
inline Color Metal(Color color, const Spot& spot) {
  const float up = spot.normal.y + 0.35f * spot.normal.z;
  // Peaks at 1 where `up` is 0.52, which puts the brightest streak on faces tilted partly upwards.
  const float gleam = std::exp(-24 * (up - 0.52f) * (up - 0.52f));
  const float scratch = Noise(spot.place.x * 90, spot.place.y * 220 + spot.place.z * 90, 73);
  const float light = 0.50f + 0.30f * SmoothStep(0.5f + up) + 0.46f * gleam + 0.10f * (scratch - 0.5f);
  return Shade(color, light);
}

inline Color Leather(Color color, const Spot& spot) {
  const float grain = Layered(spot.place.x * 60 + spot.place.z * 40 + 50, spot.place.y * 60, 3, 74);
  const float wear = Noise(spot.place.x * 18 + 20, spot.place.y * 14 + spot.place.z * 12 + 20, 75);
  return Shade(color, 0.80f + 0.28f * grain + 0.16f * wear);
}

// Fingers are told apart by dark lines.
inline float Fingers(const Spot& spot) {
  // Beyond this, 25.13 gives eight half waves as x runs from 0 to 1, so a line falls at each
  // eighth, with brightness 0.72.
  if (spot.at.y < 0.43f) return 1;
  return 0.72f + 0.28f * SmoothStep(std::abs(std::sin(spot.at.x * 25.13f)) / 0.42f);
}
// The colour is captured by value because the paint outlives this call.
inline Paint Glove(const Color& color) {
  return [color](const Spot& spot) { return Shade(Leather(color, spot), Fingers(spot)); };
}
inline Paint BareHand(const Color& skin) {
  return [skin](const Spot& spot) { return Shade(skin, Fingers(spot)); };
}
