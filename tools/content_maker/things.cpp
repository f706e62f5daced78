/*
 * Builds the things of a village from simple solids, each with a cover and, as its last number,
 * the size in metres of the cover's picture. Each function fills a Shape of its own and gives its
 * parts away with Take at the end. Things that stand on the ground mostly begin below y = 0, so
 * that no gap shows under them where it falls away a little.
 */
#include "things.h"

#include <cmath>

#include "covers.h"
#include "noise.h"
#include "shape.h"

namespace {
constexpr float post = 9;  // m: so large a picture that no joint of its planks shows on a post
}

std::vector<QzStaticPart> Fence() {
  Shape shape;
  // Posts stand at -2, -1, 0 and 1 but not at 2, where the next fence along x begins with its own.
  // The rails reach 0.1 m past both ends and so overlap the neighbour's.
  for (float x = -2; x < 2; x += 1) {
    shape.Box(weathered, {x - 0.06f, -0.6f, -0.06f}, {x + 0.06f, 1.05f, 0.06f}, post);
    shape.Box(weathered, {x + 0.4f, 0.15f, -0.09f}, {x + 0.5f, 0.95f, -0.05f}, post);
  }
  for (float up : {0.35f, 0.78f}) shape.Box(weathered, {-2.1f, up, -0.05f}, {2.1f, up + 0.1f, 0.03f}, 1.4f);
  return shape.Take();
}

std::vector<QzStaticPart> Barrels() {
  Shape shape;
  const Vec3 places[] = {{0, 0, 0}, {0.85f, 0, 0.25f}, {0.35f, 0, 0.85f}};
  for (Vec3 at : places) {
    // A barrel is two cones that meet at its belly: the lower one ends at -0.2 + 0.65 = 0.45 with
    // radius 0.4, just where the upper one begins. Change one and the other must follow. The hoop
    // is 1 cm wider, so it shows.
    shape.Round(wood, at - Vec3(0, 0.2f, 0), 0.3f, 0.65f, 0.4f, 10, 0.9f);
    shape.Round(wood, at + Vec3(0, 0.45f, 0), 0.4f, 0.45f, 0.32f, 10, 0.9f);
    shape.Round(stone, at + Vec3(0, 0.4f, 0), 0.41f, 0.08f, 0.41f, 10, 3);  // hoop
  }
  shape.Box(weathered, {-1.1f, -0.2f, 0.1f}, {-0.45f, 0.62f, 0.8f}, 0.8f);
  shape.Box(weathered, {-1.0f, 0.62f, 0.2f}, {-0.5f, 1.05f, 0.7f}, 0.8f);
  return shape.Take();
}

std::vector<QzStaticPart> Hay() {
  Shape shape;
  shape.Round(thatch, {0, -0.4f, 0}, 1.5f, 1.5f, 1.7f, 11, 2);
  // This begins where the lower part ends, at 1.1 with radius 1.7, and closes to 0.12 at 2.8. The
  // pole starts inside it at 2.6.
  shape.Round(thatch, {0, 1.1f, 0}, 1.7f, 1.7f, 0.12f, 11, 2);
  shape.Round(wood, {0, 2.6f, 0}, 0.06f, 0.8f, 0.05f, 5, post);
  return shape.Take();
}

std::vector<QzStaticPart> WoodPile() {
  Shape shape;
  for (int row = 0; row < 4; ++row)
    for (int log = 0; log < 8 - row; ++log) {
      // Each row has one log fewer and is shifted by half a step, so its logs lie over the gaps
      // below. The first log of row 1 is at x = 0.26 * 0.5 - 1 = -0.87 and y = 0.23.
      const float x = 0.26f * (static_cast<float>(log) + 0.5f * static_cast<float>(row)) - 1,
                  y = 0.23f * static_cast<float>(row);
      // Both ends move by the same amount, so logs stay 1 m long and only their ends look uneven.
      const float back = 0.1f * Random(log, row, 5);
      shape.Box(wood, {x, y - 0.05f, -0.5f + back}, {x + 0.23f, y + 0.16f, 0.5f + back}, 0.7f);
    }
  return shape.Take();
}

std::vector<QzStaticPart> Bench() {
  Shape shape;
  shape.Box(wood, {-0.9f, 0.42f, -0.2f}, {0.9f, 0.5f, 0.22f}, 1);
  for (float x : {-0.7f, 0.7f}) shape.Box(wood, {x - 0.06f, -0.3f, -0.16f}, {x + 0.06f, 0.42f, 0.18f}, 1);
  return shape.Take();
}

std::vector<QzStaticPart> Stall() {
  Shape shape;
  for (float x : {-1.5f, 1.5f}) {
    shape.Box(wood, {x - 0.06f, -0.4f, -1}, {x + 0.06f, 2.5f, -0.88f}, post);
    shape.Box(wood, {x - 0.06f, -0.4f, 0.88f}, {x + 0.06f, 2.2f, 1}, post);
  }
  shape.Roof(canvas, canvas, {-1.6f, 2.2f, -1.1f}, {1.6f, 2.9f, 1.1f}, 0.3f, 1.6f);
  shape.Box(weathered, {-1.5f, -0.3f, -0.95f}, {1.5f, 0.9f, -0.2f}, 1.2f);
  // The goods borrow covers of buildings for their colours, and each cover comes twice among the
  // eight. They stand at 0.9, the top of the counter.
  const std::string* goods[] = {&tiles, &thatch, &paint, &canvas};
  for (int i = 0; i < 8; ++i) {
    const float x = -1.35f + 0.36f * static_cast<float>(i), size = 0.1f + 0.05f * Random(i, 0, 6);
    shape.Round(*goods[i % 4], {x, 0.9f, -0.6f}, size, 1.4f * size, 0.8f * size, 7, 0.8f);
  }
  return shape.Take();
}

std::vector<QzStaticPart> Lamp() {
  Shape shape;
  shape.Round(wood, {0, -0.5f, 0}, 0.1f, 3.1f, 0.07f, 6, post);
  // Of wood, all would be in the camera's way.
  shape.Box(iron, {-0.04f, 2.47f, -0.48f}, {0.04f, 2.53f, 0}, 1);
  // The glass is centred on the header's lantern, so a light put there shines from within it. The
  // heights of the arm and the hood are plain numbers: the hood sits at 2.18 + 0.17 = 2.35 and its
  // tip at 2.51 meets the arm. Moving the lantern up or down means changing them too.
  const Vec3 half{0.13f, 0.17f, 0.13f};
  shape.Box(window, lantern - half, lantern + half, 0.26f);
  shape.Round(shingles, {0, 2.35f, lantern.z}, 0.22f, 0.16f, 0, 4, 1);
  return shape.Take();
}

std::vector<QzStaticPart> Signpost() {
  Shape shape;
  shape.Round(wood, {0, -0.5f, 0}, 0.1f, 2.9f, 0.08f, 6, post);
  shape.Box(weathered, {-0.15f, 1.85f, -0.14f}, {1.1f, 2.15f, -0.08f}, 1.2f);
  shape.Box(weathered, {-1.05f, 1.45f, -0.14f}, {0.15f, 1.75f, -0.08f}, 1.2f);
  return shape.Take();
}

std::vector<QzStaticPart> Rocks(uint32_t seed) {
  Shape shape;
  // The three rocks use seed, seed + 1 and seed + 2, so groups whose seeds are at least 3 apart
  // share none of them.
  shape.Rock(rock, {0, 0.2f, 0}, {1.5f, 1.2f, 1.2f}, seed);
  shape.Rock(rock, {1.7f, 0, 0.7f}, {0.7f, 0.6f, 0.8f}, seed + 1);
  shape.Rock(rock, {-0.9f, 0, 1.4f}, {0.6f, 0.45f, 0.5f}, seed + 2);
  return shape.Take();
}

std::vector<QzStaticPart> Boat() {
  Shape shape;
  constexpr Vec2 stations[] = {
      {-2.4f, 0.04f}, {-1.7f, 0.5f}, {-0.6f, 0.82f}, {0.7f, 0.85f}, {2, 0.62f}};  // z, half width
  // In a station x is the place along z and y the half width. The keel rises from -0.35 in the
  // middle to about -0.06 at the bow, where the rim is at about 0.62.
  const auto keel = [](Vec2 at) { return Vec3(0, -0.35f + 0.12f * std::abs(at.x), at.x); };
  const auto rim = [](Vec2 at, float side) { return Vec3(side * at.y, 0.42f + 0.035f * at.x * at.x, at.x); };
  for (size_t i = 0; i + 1 < std::size(stations); ++i) {
    const Vec2 ahead = stations[i], behind = stations[i + 1];
    // The two sides list their corners in mirrored order, so that both wind the same way seen from
    // outside.
    shape.Quad(weathered, keel(behind), rim(behind, -1), rim(ahead, -1), keel(ahead), 1.2f);
    shape.Quad(weathered, keel(ahead), rim(ahead, 1), rim(behind, 1), keel(behind), 1.2f);
  }
  // This has to be the last station, or the triangle won't close the back. The bow needs none,
  // being only 8 cm wide.
  const Vec2 stern = stations[4];
  shape.Triangle(weathered, rim(stern, 1), keel(stern), rim(stern, -1), 1.2f);
  for (float z : {-0.9f, 0.6f}) shape.Box(wood, {-0.78f, 0.2f, z}, {0.78f, 0.26f, z + 0.3f}, 1);
  shape.Box(wood, {-1.5f, 0.45f, -0.1f}, {1.5f, 0.5f, -0.03f}, 1);  // oars
  return shape.Take();
}

std::vector<QzStaticPart> FishRack() {
  Shape shape;
  for (float x : {-1.6f, 0.f, 1.6f}) shape.Round(weathered, {x, -0.5f, 0}, 0.07f, 2.6f, 0.05f, 5, post);
  for (float up : {1.3f, 2.f}) {
    shape.Box(weathered, {-1.75f, up, -0.03f}, {1.75f, up + 0.06f, 0.03f}, 1);
    // The bound lies between two steps, so the fish at 1.5 still hangs and there are 13 on each
    // bar.
    for (float x = -1.5f; x < 1.6f; x += 0.25f)
      shape.Box(shingles, {x - 0.05f, up - 0.38f, -0.02f}, {x + 0.05f, up, 0.02f}, 0.7f);
  }
  return shape.Take();
}
