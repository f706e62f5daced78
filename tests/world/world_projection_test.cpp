#include "world/world_projection.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/scene.h"

// The world may be drawn at a part of the screen's resolution; touches and names stay in its pixels.
TEST(WorldProjection, CountsInPixelsOfTheScreen) {
  Engine engine({.size = {1200, 600}, .draw = false, .time = Clock::Mode::Steady});
  RenderTexture half(600, 300);
  Camera& camera = engine.scene.AddNode("camera").Add<Camera>();
  for (RenderTexture* target : {static_cast<RenderTexture*>(nullptr), &half}) {
    camera.target = target;
    const Vec3 place{2, 1, 10}, seen = QzWorldProjection::ScreenPoint(camera, place);
    const float unit = 300 / std::tan(glm::radians(30.0f)) / 10;  // pixels for 1 m
    EXPECT_NEAR(glm::distance(seen, Vec3(600 + 2 * unit, 300 + unit, 10)), 0, 0.01);
    const Ray ray = QzWorldProjection::Ray(camera, Vec2(seen));
    EXPECT_NEAR(glm::distance(ray.At(glm::distance(ray.origin, place)), place), 0, 0.001);
  }
}
