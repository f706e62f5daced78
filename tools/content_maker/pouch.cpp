/*
 * Models a tied leather bag as two painted tubes on a skeleton of one bone. Each tube runs through
 * hoops from the top down: the first is the leather, the second a cord around its neck. `Finish`
 * then joins bones, skin and texture into the model.
 */
#include "pouch.h"

#include "people_paint.h"

namespace {

constexpr Color leather{0.52f, 0.31f, 0.17f}, cord{0.93f, 0.76f, 0.34f};
constexpr float neck = 0.215f;  // where the cord is, m

Hoop Round(float y, float radius) { return {{0, y, 0}, radius, radius, radius}; }

Color Tied(const Spot& spot) {
  const float around = std::atan2(spot.place.x, spot.place.z);
  // Nine folds run around the bag. They are absent up to 0.10 m and full from 0.22 m, just above
  // the neck.
  const float fold = std::cos(around * 9) * SmoothStep((spot.place.y - 0.10f) / 0.12f);
  return Shade(Leather(leather, spot), 1 + 0.22f * fold);
}

}  // namespace

Model Pouch(const std::string& texture) {
  Skeleton bones;
  bones.Add("pouch", -1, {0, 0, 0});
  FigureSkin skin(bones);
  skin.Add({.cells = {14, 12},
            .shape = Tube({Round(0.300f, 0.085f), Round(0.285f, 0.078f), Round(neck, 0.042f),
                           Round(0.170f, 0.095f), Round(0.095f, 0.145f), Round(0.030f, 0.125f), Round(0, 0)}),
            .paint = Tied,
            .bones = Fixed(0),
            .pixels = {96, 96}});
  // The end hoops, 0.040 m, are narrower than the leather's neck, 0.042 m, so the cord's edges
  // sink into it and leave no gap.
  skin.Add({.cells = {12, 4},
            .shape = Tube({Round(neck + 0.014f, 0.040f), Round(neck + 0.008f, 0.056f),
                           Round(neck - 0.008f, 0.056f), Round(neck - 0.014f, 0.040f)}),
            .paint = [](const Spot& spot) { return Metal(cord, spot); },
            .bones = Fixed(0),
            .pixels = {48, 16}});
  return Finish(bones, skin, texture, 128);
}
