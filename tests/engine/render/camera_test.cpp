/*
 * Checks a camera's geometry without drawing a frame: world points go to the viewport or screen
 * and back along a ray, and projected depths tell where an oblique projection cuts. SmallScene
 * supplies the camera, and the tests that need another pose or other settings change them before
 * they measure.
 */
#include "tests/engine/render/small_scene.h"

TEST(Camera, FindsPointsOnThePictureAndBack) {
  const std::pair<const char*, void (*)(Camera&)> kinds[] = {
      {"plain", [](Camera&) {}},
      {"orthographic", [](Camera& c) { c.orthographic = true; }},
      {"on a part of the screen",
       [](Camera& c) {
         c.viewport = {0.5f, 0.25f, 0.5f, 0.5f};
       }},
      {"mirrored",
       [](Camera& c) {
         c.viewOverride = Transform(Vec3(0), noRotation, {-1, 1, 1}) * c.View();
       }},
      {"oblique",
       [](Camera& c) {
         c.projectionOverride = c.ObliqueProjection({{0, 0.6f, -0.8f}, -1});
       }},
  };
  for (const auto& [name, change] : kinds) {
    SmallScene s;
    s.camera.GetNode().SetPosition({3, 4, 5});
    s.camera.GetNode().SetRotation(Euler(10, 30, 5));
    change(s.camera);
    // The point is given in the camera's own space, 8 m ahead, so its depth stays 8 wherever the
    // node stands and whichever change was applied.
    const Vec3 point = s.camera.GetNode().LocalToWorld() * Vec4(1, 0.5f, 8, 1);
    const Vec3 seen = s.camera.WorldToViewport(point);
    EXPECT_NEAR(seen.z, 8, 1e-4) << name;
    const Ray ray = s.camera.ViewportToRay(Vec2(seen));
    // This is a distance along the ray only if the direction has unit length; otherwise At(along)
    // would miss the point.
    const float along = glm::dot(point - ray.origin, ray.direction);
    EXPECT_GT(along, 0) << name;
    EXPECT_NEAR(glm::distance(ray.At(along), point), 0, 1e-3) << name;
  }
}

TEST(Camera, MeasuresTheScreenFromTheBottomLeft) {
  SmallScene s;  // 200 x 100 pixels, 60 degrees high
  const float edge = 10 * std::tan(glm::radians(30.0f));
  const std::pair<Vec3, Vec3> cases[] = {
      {{0, 0, 10}, {100, 50, 10}},
      {{2 * edge, edge, 10}, {200, 100, 10}},
      {{-2 * edge, -edge, 10}, {0, 0, 10}},
  };
  for (const auto& [point, expected] : cases)
    EXPECT_NEAR(glm::distance(s.camera.WorldToScreen(point), expected), 0, 1e-3);
  EXPECT_LE(s.camera.WorldToScreen({0, 0, -1}).z, 0);
  // This point lies in the camera's own plane, at depth 0, where a plain perspective division
  // would divide by zero.
  EXPECT_TRUE(std::isfinite(s.camera.WorldToScreen({1, 0, 0}).x));
}

TEST(Camera, ObliqueProjectionCutsAtThePlane) {
  SmallScene s;
  s.camera.GetNode().SetPosition({0, -2, 0});  // below the water, looking up through it
  s.camera.GetNode().SetRotation(Euler(-20, 0, 0));
  const Mat4 view = s.camera.View();
  const Vec3 normal = TransformDirection(view, {0, 1, 0}), onPlane = TransformPoint(view, {0, 0, 0});
  const Mat4 plain = s.camera.Projection();
  // The plane is given in view space. Its second number makes dot(normal, p) plus that number zero
  // for points on the water.
  const Mat4 oblique = s.camera.ObliqueProjection({normal, -glm::dot(normal, onPlane)});

  // Gives the depth after division, where -1 is the near plane and 1 the far one. On the way it
  // checks that x and w stay as they were, so that the tilted near plane doesn't move anything in
  // the picture.
  const auto depth = [&](Vec3 point) {
    const Vec4 clip = oblique * view * Vec4(point, 1), before = plain * view * Vec4(point, 1);
    EXPECT_NEAR(clip.x, before.x, 1e-4);
    EXPECT_NEAR(clip.w, before.w, 1e-4);
    return clip.z / clip.w;
  };
  EXPECT_LT(depth({0, -0.05f, 8}), -1);
  EXPECT_GT(depth({0, 0.05f, 8}), -1);
  EXPECT_LT(depth({0, 5, 8}), 1);
  EXPECT_LT(depth({0, 300, 900}), 1.001);
}
