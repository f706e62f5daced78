/*
 * Checks rays and spheres cast through Physics against boxes, capsules and meshes. Nodes are
 * placed in the scene, SyncTransforms takes over their places, and then the casts are compared
 * with distances worked out by hand. The last test compares them with a plain search over the
 * triangles of a hilly mesh. Changed positions and scales need another SyncTransforms before a
 * cast.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"

namespace {
constexpr Vec3 down{0, -1, 0}, up{0, 1, 0}, ahead{0, 0, 1};

// Each test gets its own engine, without drawing and with a clock moved by hand. The reference to
// its physics must stay declared after the engine.
struct CastTest : testing::Test {
  Engine engine{{.draw = false, .time = Clock::Mode::Manual}};
  Physics& physics = engine.physics;

  Node& AddNode(Vec3 position = Vec3(0), int layer = 0) {
    Node& node = engine.scene.AddNode("node");
    node.SetLocalPosition(position);
    node.SetLayer(layer);
    return node;
  }
  // Metres to the nearest hit; -1: none.
  float Distance(Vec3 from, Vec3 direction, uint32_t layers = allLayers,
                 Triggers triggers = Triggers::Ignored) {
    auto hit = physics.CastRay({from, direction}, 100, layers, triggers);
    return hit ? hit->distance : -1;
  }
  // Gives how far the centre travels until the sphere touches something, not how far the surface
  // is; -1 means no hit.
  float SphereDistance(Vec3 from, Vec3 direction, float radius) {
    auto hit = physics.CastSphere({from, direction}, radius, 100);
    return hit ? hit->distance : -1;
  }
};

// Four metres square, and seen from above.
std::shared_ptr<CollisionMesh> Floor() {
  // The corner order makes both triangles face up: (0,0,4) x (4,0,4) points along +y. They share
  // the diagonal x = z.
  return std::make_shared<CollisionMesh>(std::vector<Vec3>{{-2, 0, -2}, {-2, 0, 2}, {2, 0, 2}, {2, 0, -2}},
                                         std::vector<uint32_t>{0, 1, 2, 0, 2, 3});
}

TEST_F(CastTest, AMeshIsHitFromItsVisibleSide) {
  AddNode({0, 1, 0}).Add<MeshCollider>(Floor());
  EXPECT_EQ(Distance({0, 5, 0}, down), -1) << "not in the tree before the places are taken";
  physics.SyncTransforms();
  // From y = 5 to the floor at y = 1 is 4, so a reach of 4.01 hits and 3.99 below does not.
  auto hit = physics.CastRay({{0.5f, 5, 0.5f}, down}, 4.01f);  // on the line between the triangles
  ASSERT_TRUE(hit);
  EXPECT_FLOAT_EQ(hit->distance, 4);
  EXPECT_FLOAT_EQ(hit->point.y, 1);
  EXPECT_FLOAT_EQ(hit->normal.y, 1);
  EXPECT_FALSE(physics.CastRay({{0.5f, 5, 0.5f}, down}, 3.99f));
  EXPECT_EQ(Distance({0, -5, 0}, up), -1);
  EXPECT_EQ(Distance({3, 5, 0}, down), -1);
  EXPECT_NEAR(SphereDistance({0, 5, 0}, down, 0.5f), 3.5f, 1e-4f);
  // The centre passes 0.3 outside the edge at x = 2, so it stops sqrt(0.5² - 0.3²) = 0.4 above the
  // floor: 5 - 1 - 0.4 = 3.6.
  EXPECT_NEAR(SphereDistance({2.3f, 5, 0}, down, 0.5f), 3.6f, 1e-4f) << "by its edge";
  EXPECT_EQ(SphereDistance({0, -5, 0}, up, 0.5f), -1);
}

TEST_F(CastTest, MirroredAndStretchedNodesKeepTheirVisibleSide) {
  Node& node = AddNode({10, 0, 0});
  node.Add<MeshCollider>(Floor());
  node.SetLocalRotation(Euler(0, 0, 30));
  struct Case {
    Vec3 scale;
    bool fromAbove;
  };
  // Mirroring x reverses the corner order but must not swap the visible side; only a negative y
  // turns it down. The tilted floor passes through the node, so the ray measures 5 at any of these
  // scales.
  for (auto [scale, fromAbove] : {Case{{1, 1, 1}, true},
                                  {{-1, 1, 1}, true},
                                  {{-2, 1, 0.5f}, true},
                                  {{1, -1, 1}, false},
                                  {{-1, -1, 1}, false}}) {
    node.SetLocalScale(scale);
    physics.SyncTransforms();
    Vec3 from{10, fromAbove ? 5 : -5, 0}, way = fromAbove ? down : up;
    auto ray = physics.CastRay({from, way}, 100);
    ASSERT_TRUE(ray) << scale.x << " " << scale.y;
    EXPECT_NEAR(ray->distance, 5, 1e-4f);
    EXPECT_NEAR(glm::dot(ray->normal, -way), std::cos(glm::radians(30.0f)), 1e-4f);
    // On a slope of 30 degrees the centre stops 0.5 / cos 30° = 0.577 above the surface, measured
    // straight down.
    EXPECT_NEAR(SphereDistance(from, way, 0.5f), 5 - 0.5f / std::cos(glm::radians(30.0f)), 1e-3f);
    // The same line from the other end meets the hidden side.
    EXPECT_EQ(Distance(-from + Vec3(20, 0, 0), -way), -1);
  }
}

TEST_F(CastTest, LayersTriggersAndActivityChooseWhatCounts) {
  // Along z the trigger box begins at 1.5, the capsule at 2 + 1 - 0.5 = 2.5 and the far box at 6 -
  // 1 = 5. The distances below tell which of them was hit.
  Node &near = AddNode({0, 0, 2}, 26), &far = AddNode({0, 0, 6}, 29);
  BoxCollider& trigger = near.Add<BoxCollider>();
  trigger.trigger = true;
  Collider& capsule = near.AddChild("child").Add<CapsuleCollider>(Vec3(0, 0, 1), 0.5f, 2.0f);
  capsule.GetNode().SetLayer(25);
  far.Add<BoxCollider>(Vec3(0), Vec3(2));
  physics.SyncTransforms();

  EXPECT_FLOAT_EQ(Distance({}, ahead), 2.5f);
  EXPECT_FLOAT_EQ(Distance({}, ahead, allLayers, Triggers::Hit), 1.5f);
  EXPECT_FLOAT_EQ(Distance({}, ahead, ~(1u << 25)), 5);
  EXPECT_EQ(Distance({}, ahead, 1u << 28), -1);

  std::array<CastHit, 3> hits;
  EXPECT_EQ(physics.CastRayAll({{}, ahead}, 100, hits), 2u);
  EXPECT_EQ(physics.CastRayAll({{}, ahead}, 100, hits, allLayers, Triggers::Hit), 3u);
  // The span limits the count: three colliders are on the way, but there is room for one.
  EXPECT_EQ(physics.CastRayAll({{}, ahead}, 100, std::span(hits).first(1), allLayers, Triggers::Hit), 1u);

  // Switching off a collider or node counts at once, without SyncTransforms.
  capsule.SetEnabled(false);
  EXPECT_FLOAT_EQ(Distance({}, ahead), 5);
  far.SetActive(false);
  EXPECT_EQ(Distance({}, ahead), -1);
}

TEST_F(CastTest, CollidersFollowTheirNodesAndGoWithThem) {
  Node& parent = AddNode();
  parent.AddChild("child").Add<BoxCollider>(Vec3(0, 1, 0), Vec3(2));
  physics.SyncTransforms();
  EXPECT_FLOAT_EQ(Distance({0, 5, 0}, down), 3);
  // The box reaches from x - 1 to x + 1. The point x - 1.1 was inside it one step earlier, so a
  // place left behind would be hit.
  for (int x = 1; x <= 40; ++x) {
    parent.SetLocalPosition({static_cast<float>(x), 0, 0});
    physics.SyncTransforms();
    EXPECT_FLOAT_EQ(Distance({x + 0.9f, 5, 0}, down), 3);
    EXPECT_EQ(Distance({x - 1.1f, 5, 0}, down), -1);
  }
  // A position that is not a number must not keep the collider from being found once its place is
  // valid again.
  parent.SetLocalPosition(Vec3(NAN));
  physics.SyncTransforms();
  parent.SetLocalPosition(Vec3(0));
  physics.SyncTransforms();
  EXPECT_FLOAT_EQ(Distance({0, 5, 0}, down), 3);
  parent.Destroy();
  engine.scene.EndFrame();
  EXPECT_EQ(Distance({0, 5, 0}, down), -1);
}

TEST_F(CastTest, ClonesOfAHiddenTemplateAreHit) {
  Node& original = AddNode();
  original.SetActive(false);
  original.AddChild("floor").Add<MeshCollider>(Floor());
  original.AddChild("body").Add<CapsuleCollider>(Vec3(0, 1, 0), 0.5f, 2.0f).trigger = true;
  // The clones are switched on while the original stays hidden. Each must bring its floor, 5 below
  // the start, and its capsule, still a trigger, with the top at y = 2.
  for (float x : {10.0f, 20.0f}) original.Clone({x, 0, 0}, noRotation).SetActive(true);
  physics.SyncTransforms();
  EXPECT_EQ(Distance({0, 5, 0}, down), -1);
  for (float x : {10.0f, 20.0f}) {
    EXPECT_FLOAT_EQ(Distance({x, 5, 0}, down), 5);
    EXPECT_FLOAT_EQ(Distance({x, 5, 0}, down, allLayers, Triggers::Hit), 3);
  }
}

TEST_F(CastTest, WhatHoldsTheStartIsNotHit) {
  AddNode().Add<BoxCollider>(Vec3(0), Vec3(2));
  AddNode({0, 0, 5}).Add<CapsuleCollider>(Vec3(0), 1.0f, 4.0f);
  AddNode({0, -1, 10}).Add<MeshCollider>(Floor());
  AddNode({0, 0, 20}).Add<BoxCollider>(Vec3(0), Vec3(2));
  physics.SyncTransforms();
  // The ray starts inside the first box, skips it and meets the capsule at 5 - 1 = 4. From inside
  // the capsule the next hit is the last box, at 19 - 5 = 14.
  EXPECT_FLOAT_EQ(Distance({}, ahead), 4);
  EXPECT_FLOAT_EQ(Distance({0, 0, 5}, ahead), 14);
  // The sphere already overlaps the box face at z = 1. It goes on to the capsule, where its centre
  // stops at 4 - 0.2 = 3.8.
  EXPECT_NEAR(SphereDistance({0, 0, 1.1f}, ahead, 0.2f), 2.7f, 1e-4f);
  EXPECT_NEAR(SphereDistance({0, 0, 6.1f}, ahead, 0.2f), 12.7f, 1e-4f);
  // The sphere begins 0.1 above the floor, touching it, and sinks slightly; still only the box
  // ahead counts.
  EXPECT_NEAR(SphereDistance({0, -0.9f, 10}, {0, -0.01f, 1}, 0.2f), 8.8f, 0.01f);
}

TEST_F(CastTest, ACapsuleIsRoundAllAround) {
  Node& node = AddNode();
  // The height includes the round ends: the capsule reaches from y = 0 to 2.2, and its upper end
  // is centred at 1.55. The point (0.6, 2.1) is 0.81 from there, outside the radius of 0.65.
  node.Add<CapsuleCollider>(Vec3(0, 1.1f, 0), 0.65f, 2.2f);
  node.SetLocalScale({-1, 1, 1});
  physics.SyncTransforms();
  EXPECT_FLOAT_EQ(Distance({0, 10, 0}, down), 7.8f);
  EXPECT_FLOAT_EQ(Distance({0, 1, -10}, ahead), 9.35f);
  EXPECT_EQ(Distance({0.6f, 2.1f, -10}, ahead), -1) << "beside the round end";
  auto hit = physics.CastRay({{100, 2, -100}, {-1, -0.01f, 1}}, 150);
  ASSERT_TRUE(hit);
  EXPECT_NEAR(glm::length(Vec3(hit->point.x, 0, hit->point.z)), 0.65f, 1e-4f);
}

TEST(CollisionMesh, RefusesWhatItCannotSearch) {
  std::vector<Vec3> corners{{0, 0, 0}, {1, 0, 0}, {0, 1, 0}};
  // No triangle, an incomplete one, and an index beyond the three corners.
  for (std::vector<uint32_t> indices : {std::vector<uint32_t>{}, {0, 1}, {0, 1, 3}})
    EXPECT_THROW(CollisionMesh(corners, indices), ArgumentRangeError);
  corners[1].y = NAN;
  EXPECT_THROW(CollisionMesh(corners, std::vector<uint32_t>{0, 1, 2}), ArgumentRangeError);
}

// Hills on a grid: rays straight down, also exactly along the grid's lines, never fall through,
// and spheres stop where the nearest of all triangles says.
TEST_F(CastTest, HillsHaveNoHoles) {
  constexpr int side = 32;
  auto height = [](int x, int z) { return std::sin(x * 0.7f) * 2 + std::cos(z * 0.4f) * 3; };
  std::vector<Vec3> positions;
  std::vector<uint32_t> indices;
  for (int z = 0; z <= side; ++z)
    for (int x = 0; x <= side; ++x) positions.emplace_back(x, height(x, z), z);
  for (uint32_t z = 0; z < side; ++z)
    for (uint32_t x = 0; x < side; ++x) {
      // A row has side + 1 corners, so b is the neighbour of a in the next row. Both triangles
      // face up and share the diagonal from a to b + 1.
      uint32_t a = z * (side + 1) + x, b = a + side + 1;
      indices.insert(indices.end(), {a, b, b + 1, a, b + 1, a + 1});
    }
  AddNode({1000, 0, 0}).Add<MeshCollider>(std::make_shared<CollisionMesh>(positions, indices));
  physics.SyncTransforms();

  for (int i = 0; i < side * 8; ++i) {
    // Steps of an eighth put each eighth ray on a grid line; the casts with z = x run along the
    // cells' diagonals. x stays below 32, inside the mesh.
    float x = i / 8.0f;
    EXPECT_GT(Distance({1000 + x, 20, 16}, down), 0) << x;
    EXPECT_GT(Distance({1000 + x, 20, x}, down), 0) << x;
  }
  std::mt19937 random(1);
  // The starts keep 2 away from the rim. The hills stay within 5 of zero, so a sphere at height 8
  // starts clear of them.
  std::uniform_real_distribution<float> anywhere(2, side - 2), slant(-1, 1);
  for (int i = 0; i < 300; ++i) {
    Sweep sphere{{1000 + anywhere(random), 8, anywhere(random)},
                 Normalized({slant(random), -1, slant(random)}),
                 10,
                 0.5f};
    // Starts at the full reach, which also stands for no hit in the comparison below.
    float nearest = 10;
    for (size_t t = 0; t < indices.size(); t += 3) {
      Triangle triangle;
      for (int corner = 0; corner < 3; ++corner)
        triangle[corner] = positions[indices[t + corner]] + Vec3(1000, 0, 0);
      if (auto contact = TouchTriangle(sphere, triangle)) nearest = std::min(nearest, contact->distance);
    }
    auto hit = physics.CastSphere({sphere.origin, sphere.direction}, 0.5f, 10);
    EXPECT_NEAR(hit ? hit->distance : 10, nearest, 1e-3f);
    if (!hit) continue;
    Vec3 center = sphere.origin + sphere.direction * hit->distance;
    EXPECT_NEAR(glm::distance(center, hit->point), 0.5f, 1e-3f);
  }
}
}  // namespace
