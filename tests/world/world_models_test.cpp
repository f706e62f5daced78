/*
 * Builds models from files written for the test and examines their colliders, materials and
 * bounds. MeshModel and TreeModel give inactive nodes below the map, meant to be cloned; Meets
 * clones one and casts a ray at it to learn which layers it fills and from which side. The
 * material catalogue tells for each group of a mesh whether it is cut out, so its flags must match
 * the mesh, and a model that fails to build must leave no node behind.
 */
#include "world/world_models.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "assets/native_assets.h"
#include "assets/surface_shaders.h"
#include "engine/base/errors.h"
#include "engine/device/image.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "game/layers.h"
#include "tests/support/content.h"
#include "tests/support/models.h"
#include "world/world_materials.h"

namespace {

const std::string house = "world/models/" + std::string(64, 'a') + ".qzs";

struct WorldModelsTest : testing::Test {
  Content content;
  Node& map = content.engine.scene.AddNode("map");
  // Made before the constructor below has written any file, so files can be read only once a model
  // is asked for.
  WorldModels models{content.assets, map};

  WorldModelsTest() {
    const std::string picture = WritePng({1, 1, {Color32()}});
    for (const char* path : {"world/wall.png", "world/vegetation/oak.png", "world/vegetation/leaf.png"})
      content.Write(path, picture);
    content.Write(house, TriangleModel("world/wall.png"));
    content.Write("world/vegetation/oak", TriangleTree());
    content.Open();
  }

  // What lies in a layer where a clone of the model stands, seen from one side.
  bool Meets(Node& model, int layer, float from, float direction) {
    Node& clone = model.Clone(Vec3(0), noRotation);
    clone.SetActive(true);
    // The clone has just been made, and without this the ray could miss colliders whose places
    // physics doesn't know yet.
    content.engine.physics.SyncTransforms();
    const Ray ray{{0.2f, 0.5f, from}, {0, 0, direction}};
    const bool hit = content.engine.physics.CastRay(ray, 10, 1u << layer).has_value();
    // Otherwise this clone would stay in the way of the next ray.
    clone.SetActive(false);
    return hit;
  }
};

}  // namespace

TEST_F(WorldModelsTest, AreBuiltOnceForEachUse) {
  Node& plain = models.MeshModel(house, false);
  Node& floor = models.MeshModel(house, true);
  // The same path and use give the same node, while the other use of that path is a model of its
  // own.
  EXPECT_EQ(&models.MeshModel(house, true), &floor);
  EXPECT_FALSE(floor.ActiveSelf());

  // Only the model asked for with a floor has anything in the surface layer, and that is met from
  // one side only. Layer 25 is met from both sides.
  EXPECT_FALSE(Meets(plain, surfaceLayer, -5, 1));
  EXPECT_TRUE(Meets(floor, surfaceLayer, -5, 1));
  EXPECT_FALSE(Meets(floor, surfaceLayer, 5, -1));
  EXPECT_TRUE(Meets(plain, 25, 5, -1));
  EXPECT_TRUE(Meets(plain, 25, -5, 1));
}

// Being thin isn't enough to lose the floor, as the flagstone shows, nor is being upright, as the
// wall does. Only the post is both.
TEST_F(WorldModelsTest, HaveFloorsUnlessTheyAreThinAndUpright) {
  const struct {
    const char* path;
    Vec3 size;  // m
    bool floor;
  } cases[] = {
      {"flagstone", {0.4f, 0.05f, 0}, true}, {"post", {0.4f, 1.9f, 0}, false}, {"wall", {2, 3, 0}, true}};
  for (const auto& [path, size, floor] : cases) {
    std::vector<QzStaticPart> parts;
    parts.push_back({"world/wall.png", TriangleMesh()});
    // The triangle counts as 1 m wide and 2 m high, so the post's corners are scaled by 0.4 / 1
    // and 1.9 / 2 = 0.95.
    for (Vec3& corner : parts[0].mesh->positions) corner *= size / Vec3(1, 2, 1);
    // Each case has a path of its own, since a model is kept by its path and would otherwise be
    // the one of the case before.
    content.Write(path, StaticModelFile(parts));
    content.Open();
    const auto colliders = models.MeshModel(path, true).FindBelow<MeshCollider>(true);
    const auto isFloor = [](const MeshCollider* each) { return each->GetNode().Layer() == surfaceLayer; };
    EXPECT_EQ(std::ranges::any_of(colliders, isFloor), floor) << path;
  }
}

TEST_F(WorldModelsTest, LeaveNothingBehindWhenTheyFail) {
  // Two flags for a mesh with a single group. The catalogue is handed over by address and so has
  // to outlive the building.
  const QzWorldMaterialCatalogue materials(house + "\t01");
  models.worldMaterials = &materials;
  EXPECT_EQ(FailureOf([&] { models.MeshModel(house, true); }), "World material/mesh group mismatch");
  content.engine.Frame();
  EXPECT_TRUE(map.Children().empty());

  // One flag fits the one group. The same path now succeeds, so the failed attempt wasn't kept.
  const QzWorldMaterialCatalogue mended(house + "\t1");
  models.worldMaterials = &mended;
  const auto walls = models.MeshModel(house, true).FindBelow<MeshRenderer>(true);
  ASSERT_EQ(walls.size(), 1u);
  EXPECT_EQ(walls[0]->materials[0]->properties.Float("_AlphaClip"), 1);
}

TEST_F(WorldModelsTest, DressTreesByTheirSpecies) {
  const QzTreeSpecies species{"oak", {{"bark", "oak.png"}}};
  const auto parts = models.TreeModel(species).FindBelow<MeshRenderer>(true);
  ASSERT_EQ(parts.size(), 2u);  // the hidden one isn't there
  // The species replaces the picture of the bark by its own, found in the vegetation folder.
  EXPECT_EQ(parts[0]->materials[0]->properties.GetTexture("_MainTex"),
            &content.assets.Texture("world/vegetation/oak.png", false));
  EXPECT_EQ(parts[0]->materials[0]->properties.Float("_Leaf"), 0);
  EXPECT_EQ(parts[1]->materials[0]->properties.Float("_Leaf"), 1);
  EXPECT_EQ(parts[1]->materials[0]->GetShader()->name, vegetationShader);
  EXPECT_EQ(parts[1]->mesh->bounds.Size(), Vec3(11, 12, 10));
}

TEST(WorldMaterials, AreReadWholeOrNotAtAll) {
  const std::string row = house + "\t01\r\n";
  // The empty line and the carriage return do no harm.
  const QzWorldMaterialCatalogue materials("\n" + row);
  // Group 1 of 2 has the second flag of "01". A model that isn't listed has no answer, but a
  // listed one asked about with the wrong number of groups is an error.
  EXPECT_EQ(materials.TryCutout(house, 1, 2), true);
  EXPECT_EQ(materials.TryCutout("other", 1, 2), std::nullopt);
  EXPECT_THROW(materials.TryCutout(house, 1, 3), ArgumentError);

  const struct {
    std::string text, failure;
  } cases[] = {{row + row, "World material mapping"},
               {house + "\t01\t", "World material mapping"},
               {house + "\t", "World material mapping"},
               {"world/../" + row, "World material mapping"},
               {house + "\t0120", "World material flag"},
               {"\n", "Empty world material catalogue"},
               {std::string(2'000'001, '\n'), "World material catalogue size"}};
  // The last text holds only line ends, yet fails for its size: that is checked before emptiness.
  for (const auto& [text, failure] : cases)
    EXPECT_EQ(FailureOf([&] { QzWorldMaterialCatalogue{text}; }), failure) << text.substr(0, 100);
}
