/*
 * Checks how the camera's distance follows the wish and the obstacles: it comes nearer at once and
 * moves away gradually.
 */
#include "control/follow_camera.h"

#include <gtest/gtest.h>

#include <cmath>

#include "world/camera_obstruction.h"

namespace {

TEST(CameraDistance, JumpsInAndEasesOut) {
  struct Case {
    const char* what;
    float requested, clear, previous, passed, distance;
  };
  // A wall at 3 leaves 0.18 of room, hence 2.82, but never less than 0.45. Easing from 2 to 12 in
  // 0.1 seconds reaches about 7.03; five seconds give the same, as a frame counts for 0.1 at most.
  const Case cases[] = {
      {"nothing in the way", 25, INFINITY, 0, 0.03f, 25},
      {"too far away", 40, INFINITY, 0, 0.03f, 25},
      {"no number", NAN, INFINITY, 0, 0.03f, 12},
      {"a wall", 12, 3, 12, 0.03f, 2.82f},
      {"a wall right behind", 12, 0.3f, 12, 0.03f, 0.45f},
      {"the wall is gone", 12, INFINITY, 2, 0.1f, 2 + 10 * (1 - std::exp(-0.7f))},
      {"after a long frame", 12, INFINITY, 2, 5, 2 + 10 * (1 - std::exp(-0.7f))},
      {"time that is no number", 12, INFINITY, 2, NAN, 2},
  };
  for (const Case& c : cases)
    EXPECT_FLOAT_EQ(QzCameraObstructionPolicy::Resolve(c.requested, c.clear, c.previous, c.passed),
                    c.distance)
        << c.what;
}

}  // namespace
