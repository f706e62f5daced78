#include "people.h"
#include "people_paint.h"

// What is held begins at the fist and points up; edges look along z.

namespace {

constexpr Color steel{0.70f, 0.74f, 0.80f}, gold{0.86f, 0.64f, 0.28f}, leather{0.36f, 0.20f, 0.12f};

Ring Disc(float y, float width, float depth, float square = 2) {
  return {{0, y, 0}, width, depth, depth, square};
}

struct Maker {
  Skeleton bones;
  FigureSkin skin{bones};
  Maker() { bones.Add("held", -1, {0, 0, 0}); }
  void Add(IVec2 cells, std::vector<Ring> rings, Paint paint, IVec2 pixels) {
    std::ranges::reverse(rings);  // from the top down
    skin.Add({.cells = cells,
              .shape = Tube(std::move(rings)),
              .paint = std::move(paint),
              .bones = Fixed(0),
              .pixels = pixels});
  }
  void AddGrip(float low, float high) {
    Add({7, 3},
        {Disc(low, 0.012f, 0.014f), Disc((low + high) / 2, 0.013f, 0.015f), Disc(high, 0.012f, 0.014f)},
        [](const Spot& s) {
          return Shade(leather, 0.7f + 0.5f * std::abs(std::sin(s.place.y * 210 + s.at.x * 6.28f)));
        },
        {24, 32});
  }
  void AddBlade(float from, float length, float width) {
    Add({4, 6},
        {Disc(from, 0.0055f, width, 1), Disc(from + length * 0.5f, 0.005f, width * 0.90f, 1),
         Disc(from + length * 0.9f, 0.004f, width * 0.80f, 1), Disc(from + length, 0, 0, 1)},
        [width](const Spot& s) {
          const float edge = std::abs(s.place.z) / width;
          return Shade(Metal(steel, s), edge > 0.62f ? 1.22f : edge < 0.16f ? 0.70f : 0.95f);
        },
        {32, 128});
  }
};

}  // namespace

Model Held(Weapon weapon) {
  Maker m;
  const bool large = weapon == Weapon::TwoHanded, small = weapon == Weapon::Daggers;
  const float length = large   ? 1.12f
                       : small ? 0.34f
                               : 0.80f,
              width = large   ? 0.036f
                      : small ? 0.020f
                              : 0.026f;
  m.AddGrip(large ? -0.24f : -0.06f, 0.065f);
  m.AddBlade(0.07f, length, width);
  const auto metal = [](const Spot& s) { return Metal(gold, s); };
  // The guard lies across, so its rings go along z.
  const float wide = width * 2.6f;
  m.skin.Add({.cells = {6, 6},
              .shape = Tube({{{0, 0.078f, -wide}, 0, 0, 0},
                             {{0, 0.076f, -wide * 0.94f}, 0.010f, 0.010f, 0.010f},
                             {{0, 0.068f, 0}, 0.013f, 0.014f, 0.014f},
                             {{0, 0.076f, wide * 0.94f}, 0.010f, 0.010f, 0.010f},
                             {{0, 0.078f, wide}, 0, 0, 0}},
                            {0, 1, 0}),
              .paint = metal,
              .bones = Fixed(0),
              .pixels = {24, 32}});
  const float low = large ? -0.245f : -0.065f;
  m.Add({6, 4},
        {Disc(low - 0.034f, 0, 0), Disc(low - 0.026f, 0.014f, 0.014f), Disc(low - 0.010f, 0.017f, 0.017f),
         Disc(low + 0.004f, 0.010f, 0.010f)},
        metal, {24, 16});
  FigureSkin::Made made = m.skin.Make("appearance/weapons/sword.tga", 256);
  Model model{.texture = "appearance/weapons/sword.tga", .picture = std::move(made.picture)};
  model.figure.bones = m.bones.Bones();
  model.figure.parts.push_back(std::move(made.part));
  return model;
}
