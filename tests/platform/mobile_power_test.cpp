/*
 * Feeds the power policy invented readings and checks the frame rate, 3D scale and heat severity
 * it answers with. Most tests step the policy by hand on a clock they move themselves, so minutes
 * of cooling take no real time. The last one runs a whole client and plays the native module that
 * gives the readings.
 */
#include "platform/mobile_power.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/json/record.h"
#include "engine/modules/local_module.h"
#include "platform/platform.h"
#include "tests/support/client.h"

namespace {

using Policy = QzMobilePowerPolicy;

// A phone that is played on, second by second.
struct Phone : testing::Test {
  Policy policy;
  Policy::Moment moment{.frameTime = 1.0 / 30, .inWorld = true};

  // The clock carries over between calls, so what the policy remembers ages across them. It moves
  // by 0.1 after three steps at one time, and the 1e-6 keeps rounding from adding an eleventh
  // round to Play(1).
  Policy::Budget Play(double seconds) {
    Policy::Budget budget;
    for (const double end = moment.now + seconds; moment.now < end - 1e-6; moment.now += 0.1)
      for (int frame = 0; frame < 3; ++frame) budget = policy.Step(moment);
    return budget;
  }
};

}  // namespace

TEST(Power, DividesTheScreensRateEvenly) {
  const struct {
    // 90 with at most 60 gives 90 / 2 = 45, and 144 with at most 30 gives 144 / 5 = 28.8, rounded
    // to 29.
    float rate;
    int most, frames;
  } cases[] = {{60, 30, 30}, {90, 60, 45},   {120, 60, 60}, {144, 30, 29},
               {0, 30, 30},  {5000, 60, 60}, {NAN, 5, 5}};
  for (const auto& [rate, most, frames] : cases) EXPECT_EQ(Policy::Frames(rate, most), frames) << rate;
}

TEST_F(Phone, CoolsDownBitByBit) {
  moment.preference = 60;
  EXPECT_EQ(Play(1).frames, 60);
  moment.sample.thermalStatus = 4;
  const Policy::Budget hot = Play(0.1);
  EXPECT_EQ(hot.frames, 20);
  EXPECT_FLOAT_EQ(hot.scale, 0.65f);
  moment.sample.thermalStatus = 0;
  // Heat counts at once, but cooling by one step takes about 30 calm seconds: still 4 after 29,
  // and 3 after 31.
  EXPECT_EQ(Play(29).severity, 4);
  EXPECT_EQ(Play(2).severity, 3);
  moment.sample.thermalStatus = -1;  // nobody knows any more
  EXPECT_EQ(Play(100).severity, 3);
  moment.sample.headroom = 0.85f;
  EXPECT_EQ(Play(31).severity, 2);
}

TEST_F(Phone, DrawsLessWhileItIsSlow) {
  moment.frameTime = 0.05;
  EXPECT_EQ(Play(8).scale, 1);
  EXPECT_LT(Play(6).scale, 1);
  EXPECT_FLOAT_EQ(Play(100).scale, 0.7f);
  moment.frameTime = 1.0 / 30;
  EXPECT_FLOAT_EQ(Play(1000).scale, 1);
  moment.frameTime = 0.05;
  moment.adaptive = false;
  EXPECT_EQ(Play(100).scale, 1);
}

TEST(Power, FollowsThePhone) {
  Client client;
  auto module = std::make_shared<LocalModule>();
  QzAndroidPowerSample sample{.thermalStatus = 2, .powerSave = true};
  module->On("sample", [&](PhoneObject) { return WriteRecord(sample); });
  client.engine.modules.Add("hu.skelna.mobile.QzAndroidPower", module);
  client.Seconds(6);
  const MobilePower& power = *client.game.platform->power;
  EXPECT_EQ(power.MobilePowerStatus(),
            "Android hőjelzés: hővédelem aktív\nAktuális korlát: 30 FPS · 3D: 85% · energiatakarékos");
  EXPECT_FLOAT_EQ(power.CurrentPowerScale(), 0.85f);
  const int before = module->Calls("sample");
  client.game.OnPause(true);
  client.Seconds(20);
  EXPECT_EQ(power.Budget().frames, 5);
  // A paused game leaves the phone alone; coming back takes one fresh reading without waiting.
  EXPECT_EQ(module->Calls("sample"), before);
  client.game.OnPause(false);
  EXPECT_EQ(module->Calls("sample"), before + 1);
}
