#include "world/foliage_camera_cut.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"

TEST(FoliageCut, OpensTheLineOfSight) {
  struct Case {
    const char* what;
    Vec3 leaf;
    float target, opacity;  // m from the eye
  };
  const Case cases[] = {
      {"halfway", {0, 0, 2.5f}, 5, 0},
      {"at its edge", {1, 0, 2.5f}, 5, 0.5f},
      {"beside it", {0, 1.3f, 2.5f}, 5, 1},
      {"behind the eye", {0, 0, -0.1f}, 5, 1},
      {"behind the target", {0, 0, 5.1f}, 5, 1},
      {"a target too near", {0, 0, 0.1f}, 0.15f, 1},
      {"a leaf that is nowhere", {NAN, 0, 2.5f}, 5, 1},
  };
  for (const Case& c : cases)
    EXPECT_NEAR(QzFoliageCameraCutV147::Opacity(c.leaf, {0, 0, 0}, {0, 0, c.target}), c.opacity, 1e-4)
        << c.what;
}

// Reads what the shaders get while a camera draws.
struct Reader : Component {
  Vec4 eye{0};
  void BeforeRender(Camera&) override { eye = GetEngine().graphics.globals.Vector("_QzFoliageEye147"); }
};

TEST(FoliageCut, LastsAsLongAsItIsWanted) {
  Engine engine({.draw = false, .time = Clock::Mode::Steady});
  Camera& camera = engine.scene.AddNode("eye").Add<Camera>();
  const Reader& reader = camera.GetNode().Add<Reader>();
  camera.GetNode().SetPosition({1, 2, 3});
  QzFoliageCameraCutV147::Bind(camera, {1, 2, 9});
  engine.Frame();
  EXPECT_EQ(reader.eye, Vec4(1, 2, 3, 1));
  EXPECT_EQ(engine.graphics.globals.Vector("_QzFoliageEye147"), Vec4(0)) << "other cameras see all leaves";
  engine.Frame();
  engine.Frame();
  EXPECT_EQ(reader.eye.w, 0);
}
