/*
 * Rests three fingers on the screen and checks that the settings open only when none of them lies
 * on the stick or a button and they stay long enough, which is somewhere between 1.3 and 1.7
 * seconds.
 */
#include <gtest/gtest.h>

#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

constexpr Vec2 open[] = {{500, 400}, {640, 450}, {780, 400}};  // where nothing of the HUD lies

TEST(ThreeFingers, OpenTheSettingsWhileTheyRestOnTheWorld) {
  struct Case {
    const char* what;
    Vec2 third;
    double seconds;
    const char* panel;
  };
  // The case that opens the panel comes last, since nothing here closes it again.
  const Case cases[] = {{"too short", open[2], 1.3, ""},
                        {"one on the stick", stickMiddle, 2, ""},
                        {"one on a button", {990, 720 - 611}, 2, ""},
                        {"long enough", open[2], 1.7, "Beállítások"}};
  InTheVillage client;
  for (const Case& c : cases) {
    for (const auto& [finger, place] : {std::pair(0, c.third), {1, open[0]}, {2, open[1]}})
      client.engine.input.TouchDown(finger, place);
    client.Seconds(c.seconds);
    EXPECT_EQ(client.game.panel, c.panel) << c.what;
    client.engine.input.ReleaseAll();
    client.Seconds(1);
  }
}

}  // namespace
