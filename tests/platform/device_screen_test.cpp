#include <gtest/gtest.h>

#include "platform/platform.h"
#include "tests/support/client.h"

namespace {

TEST(DeviceScreen, OldEdgesAreForgottenWhileTheirModuleFails) {
  Client client;
  bool works = true;
  auto edges = std::make_shared<LocalModule>();
  // Captures works by reference, so the test can let the module fail and recover while the client
  // runs.
  edges->On("snapshot", [&](PhoneObject) {
    if (!works) throw ModuleError("gone");
    return std::string(R"({"left": 80, "width": 1280, "height": 720, "ready": true})");
  });
  client.engine.modules.Add("hu.skelna.mobile.QzEdges249", edges);

  client.Seconds(2);
  // The left edge of 80 is taken off the width: 1280 - 80 = 1200, beginning at x = 80.
  EXPECT_EQ(client.game.platform->SurfaceTouch249(), Rect(80, 0, 1200, 720));
  works = false;
  client.Seconds(1.1);
  EXPECT_EQ(client.game.platform->SurfaceTouch249(), Rect(0, 0, 1280, 720));
  works = true;
  client.Seconds(1.1);
  EXPECT_EQ(client.game.platform->SurfaceTouch249(), Rect(80, 0, 1200, 720));
}

TEST(DeviceScreen, EdgesAreAskedForOnceASecond) {
  Client client;
  auto edges = std::make_shared<LocalModule>();
  edges->On("snapshot", [](PhoneObject) { return std::string("{}"); });
  client.engine.modules.Add("hu.skelna.mobile.QzEdges249", edges);
  client.Seconds(2);
  // Counting begins after two seconds, so that calls made while starting don't blur the ten
  // expected below.
  const int before = edges->Calls("snapshot");
  client.Seconds(10);
  EXPECT_EQ(edges->Calls("snapshot") - before, 10);
}

}  // namespace
