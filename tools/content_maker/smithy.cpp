#include "smithy.h"

#include "covers.h"
#include "shape.h"

namespace {
constexpr float foundation = 1;  // m
}  // namespace

std::vector<QzStaticPart> Smithy() {
  Shape shape;
  // The shed: four posts, a back wall of boards, a bench.
  for (float x : {-2.5f, 0.15f})
    for (float z : {-1.3f, 1.3f})
      shape.Box(wood, {x - 0.09f, -foundation, z - 0.09f}, {x + 0.09f, 2.3f, z + 0.09f}, 1.2f);
  shape.Box(wood, {-2.5f, 0.1f, 1.3f}, {0.15f, 2.2f, 1.38f}, 1.6f);
  shape.Roof(tiles, wood, {-2.6f, 2.3f, -1.4f}, {0.25f, 3.35f, 1.4f}, 0.3f, 1.8f);
  shape.Box(wood, {-2.3f, 0.72f, 0.7f}, {-0.5f, 0.82f, 1.25f}, 1);
  for (float x : {-2.2f, -0.65f}) shape.Box(wood, {x, 0, 0.8f}, {x + 0.1f, 0.72f, 1.15f}, 1);

  // The forge: a hearth with a bed of coals, before a chimney with its mouth above the fire.
  shape.Box(stone, {0.75f, -foundation, -0.35f}, {2.25f, 0.8f, 0.85f}, 1.6f);
  for (float x : {0.75f, 2.1f}) shape.Box(stone, {x, 0.8f, -0.35f}, {x + 0.15f, 0.98f, 0.85f}, 1.6f);
  shape.Box(stone, {0.9f, 0.8f, -0.35f}, {2.1f, 0.92f, -0.22f}, 1.6f);
  shape.Box(iron, {0.9f, 0.8f, -0.22f}, {2.1f, 0.87f, 0.85f}, 0.8f);
  shape.Box(stone, {0.7f, -foundation, 0.85f}, {2.3f, 2.1f, 1.75f}, 1.6f);
  shape.Box(stone, {0.95f, 2.1f, 0.95f}, {2.05f, 2.9f, 1.65f}, 1.6f);
  shape.Box(stone, {1.12f, 2.9f, 1}, {1.88f, 3.95f, 1.6f}, 1.6f);

  // An anvil on its block, and a trough of water.
  shape.Box(wood, {-0.95f, 0, -1.15f}, {-0.5f, 0.5f, -0.75f}, 0.8f);
  shape.Box(iron, {-0.86f, 0.5f, -1.05f}, {-0.6f, 0.62f, -0.85f}, 0.8f);
  shape.Box(iron, {-1.08f, 0.62f, -1.07f}, {-0.42f, 0.78f, -0.83f}, 0.8f);
  shape.Box(wood, {2.45f, -0.2f, -0.5f}, {2.95f, 0.5f, 0.6f}, 1);
  shape.Box(iron, {2.52f, 0.5f, -0.43f}, {2.88f, 0.505f, 0.53f}, 0.8f);
  return shape.Take();
}
