/*
 * Checks the mesh and the collision shape of one chunk of ground. Build makes both from a grid of
 * heights and a blend of textures, and SetDetail later changes what is drawn but not what is hit.
 * The ground is flat except for one raised point in the middle, so expected heights can be worked
 * out by hand.
 */
#include "world/terrain_surface.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "tests/support/content.h"

namespace {

struct Ground : testing::Test {
  LogCapture log;
  Content content;
  Texture grass{1, 1};
  Node& node = content.engine.scene.AddNode("chunk");
  QzMorvTerrainSurface& surface = node.Add<QzMorvTerrainSurface>();
  QzMorvTerrainSurface::Heights heights{};  // flat, but for one corner

  // The middle of 129 by 129 points. Heights are fractions of the size in y: 0.5 of 20 is 10.
  Ground() { heights[64 * 129 + 64] = 0.5f; }

  // All of the first layer; the last one only in one texel.
  TerrainBlend Blend(size_t layers) {
    TerrainBlend blend{std::vector(layers, TerrainBlend::Layer{&grass, Vec2(4), Vec2(1, 0)}), 256, {}};
    blend.weights.resize(256 * 256 * layers);
    for (size_t texel = 0; texel < 256 * 256; ++texel) blend.weights[texel * layers] = 1;
    // With a single layer the last is also the first, and this lowers its weight in that texel.
    blend.weights[(100 * 256 + 100) * layers + layers - 1] = 0.5f;
    return blend;
  }
  void Build(Vec3 size, const TerrainBlend& blend, int detail) {
    surface.Build(size, heights, QzMorvTerrainSurface::HeightColliderMesh(size, heights), blend, detail,
                  false);
  }
  const Mesh& Drawn() { return *node.Find<MeshRenderer>()->mesh; }
};

}  // namespace

TEST_F(Ground, IsDrawnAsFinelyAsWantedAndHitAsItIs) {
  Build({256, 20, 256}, Blend(1), 8);
  // Detail 8 draws 32 by 32 squares of two triangles, detail 3 draws 128 by 128.
  EXPECT_EQ(Drawn().indices.size(), 2048u * 3);
  surface.SetDetail(3);
  EXPECT_EQ(Drawn().indices.size(), 32768u * 3);
  surface.SetDetail(6);
  const Mesh* before = &Drawn();
  surface.SetDetail(5);
  // Details 6 and 5 come to the same mesh, so it is kept and not built again.
  EXPECT_EQ(&Drawn(), before);
  EXPECT_EQ(Drawn().bounds.Size(), Vec3(256, 10, 256));

  surface.SetDetail(8);
  content.engine.physics.SyncTransforms();
  // The raised point is at 128, and the points of the full grid are 2 apart, so 127 is half way
  // down its slope: 5. The mesh drawn at detail 8 has squares of 8 and would give 8.75 there. The
  // transforms have to be synchronised before the ray is cast.
  const auto hit = content.engine.physics.CastRay({{127, 50, 127}, {0, -1, 0}}, 100);
  ASSERT_TRUE(hit);
  EXPECT_FLOAT_EQ(hit->point.y, 5);
}

TEST_F(Ground, AddsFurtherTexturesWhereTheyAre) {
  Build({256, 20, 256}, Blend(5), 3);
  // The fifth layer doesn't fit into the first part. It gets a second one, with only the few
  // triangles round the texel where it has weight.
  ASSERT_EQ(Drawn().parts.size(), 2u);
  EXPECT_EQ(Drawn().parts[0].count, 32768 * 3);
  EXPECT_GT(Drawn().parts[1].count, 0);
  EXPECT_LT(Drawn().parts[1].count, 100);
  const auto& materials = node.Find<MeshRenderer>()->materials;
  // The second part lies on the same triangles, so it must be drawn later and leave the depth as
  // it is.
  EXPECT_GT(materials[1]->queue, materials[0]->queue);
  EXPECT_EQ(materials[1]->properties.Float("_ZWrite"), 0);
  // A tiling of 4 becomes a scale of 1 / 4, and the offset of 1 is divided by it too.
  EXPECT_EQ(materials[1]->properties.Vector("_UV3"), Vec4(0.25f, 0.25f, 0.25f, 0));
}

TEST_F(Ground, NeedsAllItsParts) {
  EXPECT_EQ(FailureOf([&] { Build({256, 0, 256}, Blend(1), 3); }), "Hibás eredeti magasságrács.");
  EXPECT_EQ(FailureOf([&] { Build({256, 1, 256}, {}, 3); }), "Hibás talajrétegek.");
  TerrainBlend bare = Blend(1);
  bare.layers[0].diffuse = nullptr;
  EXPECT_EQ(FailureOf([&] { Build({256, 1, 256}, bare, 3); }), "Hiányzó eredeti talajtextúra.");
}
