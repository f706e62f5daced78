/*
 * Checks which cubes cast shadows and where the shadow matrices put them, for a light that slants
 * down at 45 degrees. Each test changes its scene before calling Draw, since Draw runs the frame
 * whose lists are read. Places tells cubes apart by x alone, so each cube in a scene needs an x of
 * its own.
 */
#include "tests/engine/render/small_scene.h"

namespace {

// Light from behind the camera, downwards.
struct Shadows : SmallScene {
  DirectionalLight& sun = AddLight({0, -1, 1});
  Shadows() {
    sun.shadows = ShadowMode::All;
    graphics.quality.shadowDistance = 40;
    AddCube({0, 0, 10}, solid);
  }
};

}  // namespace

TEST(Shadows, FallIntoTheViewFromOutside) {
  Shadows s;
  s.AddCube({1, 20, -12}, s.solid);  // behind and above the camera; its shadow lands before it
  s.AddCube({2, 20, 200}, s.solid);  // throws it away from the view
  s.AddCube({3, 0, 12}, s.solid).castsShadows = false;
  s.AddCube({4, 0, 12}, s.glass);   // its shader throws none
  s.AddCube({5, 0, -12}, s.solid);  // throws it below the view
  const ViewList& view = s.Draw();
  // Nearest first: their z is 10, 12 and 200.
  EXPECT_EQ(Places(view.opaque), (std::vector<float>{0, 3, 2}));
  ASSERT_EQ(view.lights[0].shadows.size(), 1u);
  const ShadowView& shadow = view.lights[0].shadows[0];
  EXPECT_EQ(Places(shadow.casters), (std::vector<float>{0, 1}));

  // A thing and where its shadow falls share a texel; the thing is nearer to the light.
  const Vec3 thing = TransformPoint(shadow.worldToShadow, {1, 20, -12});
  // The light goes as far forward as down: from height 20 at z = -12 it meets the ground at z = 8.
  const Vec3 fallen = TransformPoint(shadow.worldToShadow, {1, 0, 8});
  EXPECT_NEAR(thing.x, fallen.x, 1e-4);
  EXPECT_NEAR(thing.y, fallen.y, 1e-4);
  EXPECT_LT(thing.z, fallen.z);
  for (const Vec3& point : {thing, fallen})
    for (int axis = 0; axis < 3; ++axis) EXPECT_TRUE(point[axis] > 0 && point[axis] < 1) << axis;
}

TEST(Shadows, StandStillWhileTheCameraMoves) {
  Shadows s;
  const auto texelOf = [&](Vec3 point) {
    const ShadowView& shadow = s.Draw().lights[0].shadows[0];
    // worldToShadow gives 0 to 1 across the map, so times the resolution it counts texels.
    return Vec2(TransformPoint(shadow.worldToShadow, point)) * static_cast<float>(shadow.resolution);
  };
  const Vec2 before = texelOf({0, 0, 10});
  s.camera.GetNode().SetPosition({0.237f, 0.1f, -0.51f});
  s.camera.GetNode().SetRotation(Euler(3, 11, 0));
  const Vec2 moved = texelOf({0, 0, 10}) - before;
  // The map has to shift, or the checks below would prove nothing. It may do so only by whole
  // texels, so that the edges of a shadow keep falling on the same grid and do not shimmer.
  EXPECT_GT(glm::length(moved), 1);
  EXPECT_NEAR(moved.x, std::round(moved.x), 0.02);
  EXPECT_NEAR(moved.y, std::round(moved.y), 0.02);
}

TEST(Shadows, TwoMapsShareTheDistance) {
  Shadows s;
  s.graphics.quality.shadowCascades = 2;
  s.AddCube({1, 0, 38}, s.solid);
  const std::vector<ShadowView>& shadows = s.Draw().lights[0].shadows;
  ASSERT_EQ(shadows.size(), 2u);
  // The near map ends at 28 percent of 40, which is 11.2; the cube at z = 38 lies beyond it and
  // casts into the far map only.
  EXPECT_FLOAT_EQ(shadows[0].until, 40 * 0.28f);
  EXPECT_FLOAT_EQ(shadows[1].until, 40);
  EXPECT_EQ(shadows[0].resolution, 512);
  EXPECT_EQ(Places(shadows[0].casters), (std::vector<float>{0}));
  EXPECT_EQ(Places(shadows[1].casters), (std::vector<float>{0, 1}));
}

TEST(Shadows, CanBeLeftOut) {
  const std::pair<const char*, void (*)(Shadows&)> ways[] = {
      {"by the camera", [](Shadows& s) { s.camera.castsShadows = false; }},
      {"by the light", [](Shadows& s) { s.sun.shadows = ShadowMode::Off; }},
      {"by the quality", [](Shadows& s) { s.graphics.quality.shadows = ShadowMode::Off; }},
      {"by the distance", [](Shadows& s) { s.graphics.quality.shadowDistance = 0; }},
  };
  for (const auto& [name, leaveOut] : ways) {
    // Each way gets a fresh scene, so that one switch cannot hide the effect of another. The light
    // itself has to stay in the list, just without maps.
    Shadows s;
    leaveOut(s);
    const ViewList& view = s.Draw();
    EXPECT_EQ(view.lights.size(), 1u) << name;
    EXPECT_TRUE(view.lights[0].shadows.empty()) << name;
    EXPECT_EQ(view.lights[0].shadowStrength, 0) << name;
  }
}
