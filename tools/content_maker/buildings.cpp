/*
 * Puts together the meshes of houses, a bridge, a gate, a well, a lighthouse and a jetty from
 * simple solids collected in a Shape, whose Take yields the finished parts. House also adds its
 * mesh to Models and returns a Thing with its footprint, windows and chimney; the others leave the
 * parts to their caller. The bridge's and the gate's measures are shared with barriers.cpp, so
 * what can be seen and what stands in the way change together.
 */
#include "buildings.h"

#include <cmath>

#include "covers.h"
#include "models.h"
#include "shape.h"

namespace {

// Walls start at the plinth's top, 0.5 m up, while foundations go 1.5 m below y = 0, so that a
// slope opens no gap beneath them.
constexpr float storey = 2.6f, plinth = 0.5f, foundation = 1.5f;  // m; the ground isn't quite level

// `facing`: 1 on the back wall, -1 on the front.
void Window(Shape& shape, Vec3 middle, float facing) {
  // Multiplying by `facing` swaps left and right, so the pane's corners run the right way round on
  // either wall. It also moves the pane 6 cm out, clear of the wall's own surface.
  const auto corner = [&](float across, float up) {
    return middle + Vec3(-facing * across * 0.5f, up * 0.62f, facing * 0.06f);
  };
  shape.Picture(window, corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1));
  for (float side : {-1.f, 1.f}) {
    // A shutter reaches from 0.51 to 1.01 m beside the middle, just outside the pane, which ends
    // at 0.5.
    const Vec3 shutter = middle + Vec3(side * 0.76f, 0, 0), half{0.25f, 0.64f, 0.08f};
    shape.Box(wood, shutter - half, shutter + half, 0.7f);
  }
  // Both heights are below the middle: the sill lies between 0.74 and 0.62 m under it, right
  // beneath the pane.
  shape.Box(wood, middle - Vec3(1.05f, 0.74f, 0.14f), middle + Vec3(1.05f, -0.62f, 0.14f), 1);  // sill
}

// Works out where windows and chimney are; House builds them from this same result, so what is
// reported matches the mesh.
Lively HouseLife(Vec2 size, int floors) {
  const float width = size.x, depth = size.y, top = plinth + storey * static_cast<float>(floors);
  // The middle of the chimney's upper end, 0.7 m above the ridge. Two floors and a depth of 8 m
  // put the wall's top at 5.7, the ridge at 10.66 and this at 11.36.
  Lively life{.chimney = Vec3(0.225f * width + 0.4f, top + 0.62f * depth + 0.7f, 0.1f * depth + 0.4f)};
  // Four windows a floor, two in front and two behind, their middles at 0.55 of the storey: 1.93 m
  // up on the lowest, 4.53 on the next.
  for (int floor = 0; floor < floors; ++floor)
    for (float x : {-0.31f * width, 0.31f * width})
      for (float z : {-depth / 2, depth / 2})
        life.windows.push_back({x, plinth + storey * (static_cast<float>(floor) + 0.55f), z});
  return life;
}

}  // namespace

Thing House(Models& models, Vec2 size, int floors, const HouseLook& look) {
  Shape shape;
  const float depth = size.y, x = size.x / 2, z = depth / 2,
              top = plinth + storey * static_cast<float>(floors);
  shape.Box(stone, {-x - 0.12f, -foundation, -z - 0.12f}, {x + 0.12f, plinth, z + 0.12f}, 2);
  shape.Walls(look.walls, {-x, plinth, -z}, {x, top, z}, storey);
  shape.Roof(look.roof, look.walls, {-x, top, -z}, {x, top + 0.62f * depth, z}, 0.6f, storey);
  shape.Box(wood, {-x - 0.65f, top + 0.62f * depth - 0.02f, -0.12f},
            {x + 0.65f, top + 0.62f * depth + 0.16f, 0.12f}, 1.5f);  // ridge
  const Lively life = HouseLife(size, floors);
  const Vec3 chimney = *life.chimney, half{0.4f, 0, 0.4f};
  // Starts at the top of the walls, under the roof, so that the stack comes out through the slope
  // without a gap.
  shape.Box(stone, Vec3(chimney.x, top, chimney.z) - half, chimney + half, 1.6f);

  shape.Box(wood, {-0.6f, 0, -z - 0.1f}, {0.6f, plinth + 2.05f, -z + 0.1f}, 1.5f);  // door
  shape.Roof(look.roof, wood, {-1, plinth + 2.25f, -z - 0.9f}, {1, plinth + 2.85f, -z + 0.9f}, 0.15f, 2.4f);
  // Its top is at 0.25 m, halfway up to the plinth.
  shape.Box(stone, {-0.9f, -foundation, -z - 1}, {0.9f, plinth / 2, -z}, 1.5f);  // step
  // Windows lie at plus or minus half the depth, so the sign of z tells the back wall from the
  // front.
  for (Vec3 middle : life.windows) Window(shape, middle, middle.z > 0 ? 1 : -1);
  // `size` is the footprint of the walls, without the plinth's extra 12 cm; barriers.cpp lays the
  // house's barriers along it.
  return {.model = models.Add(shape.Take()), .size = size, .walled = true, .doorstep = 1, .lively = life};
}

std::vector<QzStaticPart> Bridge() {
  Shape shape;
  constexpr int pieces = 12;
  constexpr float x = bridgeWidth / 2, step = bridgeLength / pieces;
  // A parabola: 0 at both banks, 0.675 at 4.5 m from the middle and 0.9 at the middle.
  // Neighbouring pieces take their shared edge from it, so the deck has no steps.
  const auto arch = [](float z) { return 0.9f * (1 - 4 * z * z / (bridgeLength * bridgeLength)); };  // m
  for (int i = 0; i < pieces; ++i) {
    const float near = -bridgeLength / 2 + step * static_cast<float>(i), far = near + step;
    const float low = arch(near), high = arch(far);
    shape.Quad(wood, {-x, low, near}, {-x, high, far}, {x, high, far}, {x, low, near}, 2);
    for (float side : {-1.f, 1.f}) {  // a wall on each side, inner and outer face, with a flat top
      const float inner = side * (x - 0.3f), outer = side * x;
      const Vec3 nearTop{0, low + 0.9f, near}, farTop{0, high + 0.9f, far};
      const Vec3 nearFoot{0, low - 1, near}, farFoot{0, high - 1, far};
      const auto at = [](float across, Vec3 place) { return Vec3(across, place.y, place.z); };
      // On the side of -1 the outer face has the smaller x, so the two are sorted; the quads below
      // wind differently for left and right to face away from each other.
      const float left = std::min(inner, outer), right = std::max(inner, outer);
      shape.Quad(stone, at(left, farFoot), at(left, farTop), at(left, nearTop), at(left, nearFoot), 2);
      shape.Quad(stone, at(right, nearFoot), at(right, nearTop), at(right, farTop), at(right, farFoot), 2);
      shape.Quad(stone, at(left, nearTop), at(left, farTop), at(right, farTop), at(right, nearTop), 2);
    }
  }
  // They stand in the middle of the 0.3 m thick walls, where barriers.cpp has its posts, and rise
  // 0.2 m above the walls' ends.
  const Vec3 half{0.25f, 1.1f, 0.25f};  // of the pillars in which the walls end
  for (float end : {-bridgeLength / 2, bridgeLength / 2})
    for (float side : {-x + 0.15f, x - 0.15f})
      shape.Box(stone, Vec3(side, 0, end) - half, Vec3(side, 0, end) + half, 2);
  return shape.Take();
}

std::vector<QzStaticPart> Gate() {
  Shape shape;
  for (float side : {-1.f, 1.f}) {
    const float x = side * gatePost;
    shape.Box(stone, {x - 0.9f, -foundation, -0.9f}, {x + 0.9f, 4.6f, 0.9f}, 2);
    shape.Roof(tiles, wood, {x - 1, 4.6f, -1}, {x + 1, 6.1f, 1}, 0.25f, 1.8f);
  }
  // The pillars' inner faces are 2.5 m from the middle, so the beam sinks 0.1 m into each.
  shape.Box(wood, {-2.6f, 3.4f, -0.3f}, {2.6f, 3.9f, 0.3f}, 1.6f);
  shape.Roof(tiles, wood, {-2.6f, 3.9f, -0.7f}, {2.6f, 4.7f, 0.7f}, 0.2f, 1.8f);
  return shape.Take();
}

std::vector<QzStaticPart> Well(bool withBucket) {
  Shape shape;
  if (withBucket) {
    shape.Box(wood, {-0.03f, 1.5f, -0.03f}, {0.03f, 2.3f, 0.03f}, 1);  // on its rope
    shape.Box(wood, {-0.2f, 1.1f, -0.2f}, {0.2f, 1.5f, 0.2f}, 0.6f);
  }
  // Four walls around an open shaft. The first two take the full width and the other two fit
  // between them, so no faces overlap.
  shape.Box(stone, {-1, -foundation, -1}, {1, 0.8f, -0.7f}, 1.5f);
  shape.Box(stone, {-1, -foundation, 0.7f}, {1, 0.8f, 1}, 1.5f);
  shape.Box(stone, {-1, -foundation, -0.7f}, {-0.7f, 0.8f, 0.7f}, 1.5f);
  shape.Box(stone, {0.7f, -foundation, -0.7f}, {1, 0.8f, 0.7f}, 1.5f);
  for (float x : {-0.9f, 0.9f}) shape.Box(wood, {x - 0.08f, 0, -0.08f}, {x + 0.08f, 2.4f, 0.08f}, 1);
  shape.Roof(tiles, wood, {-1.1f, 2.3f, -1}, {1.1f, 3.1f, 1}, 0.15f, 1.6f);
  return shape.Take();
}

// Each section starts at the height where the one below ends: 1, 6, 8.5, 12.5, 12.8 and 15 m.
// Changing one height means moving everything above it. The radii of the three tower sections meet
// as well, at 2.4 and 2.25.
std::vector<QzStaticPart> Lighthouse() {
  Shape shape;
  constexpr int sides = 16;
  shape.Round(stone, {0, -2, 0}, 3.4f, 3, 3.2f, sides, 2);
  shape.Round(whitewash, {0, 1, 0}, 2.7f, 5, 2.4f, sides, 3);
  shape.Round(paint, {0, 6, 0}, 2.4f, 2.5f, 2.25f, sides, 3);
  shape.Round(whitewash, {0, 8.5f, 0}, 2.25f, 4, 2, sides, 3);
  shape.Round(wood, {0, 12.5f, 0}, 2.8f, 0.3f, 2.8f, sides, 2);  // gallery
  // Every second corner gets a post, eight in all, just inside the gallery's rim of 2.8 m.
  for (int post = 0; post < sides; post += 2) {
    const float angle = 6.2832f * static_cast<float>(post) / sides;
    shape.Round(wood, {2.65f * std::cos(angle), 12.8f, 2.65f * std::sin(angle)}, 0.06f, 1, 0.06f, 4, 1);
  }
  shape.Round(window, {0, 12.8f, 0}, 1.3f, 2.2f, 1.3f, 8, 1.1f);
  shape.Round(paint, {0, 15, 0}, 1.8f, 1.5f, 0, sides, 3);
  shape.Box(wood, {-0.6f, 0.9f, -2.9f}, {0.6f, 3.1f, -2.4f}, 1.5f);  // door
  shape.Box(stone, {-1, -2, -4.4f}, {1, 0.5f, -3}, 1.5f);
  return shape.Take();
}

std::vector<QzStaticPart> Jetty() {
  Shape shape;
  constexpr float x = jettyWidth / 2, z = jettyLength / 2;
  shape.Quad(weathered, {-x, 0, -z}, {-x, 0, z}, {x, 0, z}, {x, 0, -z}, 2);
  // The deck is a flat quad without thickness; these beams give it visible sides.
  for (float side : {-x, x}) shape.Box(wood, {side - 0.08f, -0.3f, -z}, {side + 0.08f, 0.04f, z}, 2);
  // Pairs of piles from -11.6 to 7.4, six in all; the next would be at 11.2, past the limit of 11.
  // They stand out 0.6 m above the deck.
  for (float along = -z + 0.4f; along < z - 1; along += 3.8f)
    for (float side : {-x - 0.15f, x + 0.15f}) shape.Round(wood, {side, -4, along}, 0.13f, 4.6f, 0.11f, 7, 9);
  return shape.Take();
}
