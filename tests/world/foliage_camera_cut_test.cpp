/*
 * Checks that leaves between the camera and what it looks at give way, and that this ends when
 * nobody asks for it. Bind is called with a camera and a target before a frame. The first test
 * draws a wall of leaves and reads pixels back, and the second reads the value that the shaders
 * get, during the frame and after it.
 */
#include "world/foliage_camera_cut.h"

#include <gtest/gtest.h>

#include "assets/surface_shaders.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"

// Of a wall of leaves across the view, the middle gives way, if it hides what the camera looks at.
TEST(FoliageCut, OpensTheLineOfSight) {
  Engine engine({.size = {90, 90}, .time = Clock::Mode::Steady});
  AddSurfaceShaders(engine.graphics.shaders);
  Camera& camera = engine.scene.AddNode("eye").Add<Camera>();
  camera.clear = ClearMode::Color;
  // Leaves don't have this colour, so a pixel that shows it exactly is one where the wall is open.
  camera.background = {1, 0, 1};
  camera.fieldOfView = 90;
  const auto mesh = QuadMesh();
  Material leaves(engine.graphics.shaders.Find(vegetationShader));
  Node& wall = engine.scene.AddNode("wall");
  wall.SetLocalScale(Vec3(30));
  MeshRenderer& renderer = wall.Add<MeshRenderer>();
  renderer.mesh = *mesh;
  renderer.materials = {leaves};
  // The target is 5 away: a wall at 2.5 stands before it and has to open, one at 5.5 stands behind
  // it and stays whole.
  for (const auto& [distance, opens] : {std::pair(2.5f, true), {5.5f, false}}) {
    wall.SetPosition({0, 0, distance});
    QzFoliageCameraCutV147::Bind(camera, {0, 0, 5});
    engine.Frame();
    const std::vector<Color32> picture = engine.graphics.ReadScreen();
    // Row 45 is the middle one of 90. Column 45 lies on the line of sight, column 5 near the left
    // edge, where the leaves stay in both cases.
    const auto open = [&](int x) { return picture[size_t(45 * 90 + x)] == Color32{255, 0, 255, 255}; };
    EXPECT_EQ(open(45), opens) << distance;
    EXPECT_FALSE(open(5)) << distance;
  }
}

// Reads what the shaders get while a camera draws.
struct Reader : Component {
  Vec4 eye{0};
  // The value is copied here because it is cleared again once the camera is done.
  void BeforeRender(Camera&) override { eye = GetEngine().graphics.globals.Vector("_QzFoliageEye147"); }
};

TEST(FoliageCut, LastsAsLongAsItIsWanted) {
  Engine engine({.draw = false, .time = Clock::Mode::Steady});
  Camera& camera = engine.scene.AddNode("eye").Add<Camera>();
  const Reader& reader = camera.GetNode().Add<Reader>();
  camera.GetNode().SetPosition({1, 2, 3});
  QzFoliageCameraCutV147::Bind(camera, {1, 2, 9});
  engine.Frame();
  // The first three numbers are the camera's position, and a w of 1 switches the cut on.
  EXPECT_EQ(reader.eye, Vec4(1, 2, 3, 1));
  EXPECT_EQ(engine.graphics.globals.Vector("_QzFoliageEye147"), Vec4(0)) << "other cameras see all leaves";
  engine.Frame();
  engine.Frame();
  // Bind was not called again for these two frames, so the cut has ended by itself.
  EXPECT_EQ(reader.eye.w, 0);
}
