/*
 * Feeds a recording from a made-up microphone whose samples count upwards, so that each value
 * tells its own position.
 */
#include "engine/sound/microphone.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/sound/sound.h"

namespace {

TEST(Microphone, FillsItsRingAtTheClocksPace) {
  Engine engine{{.draw = false, .time = Clock::Mode::Manual}};
  // Without a microphone there is no recording.
  EXPECT_FALSE(engine.sound.Record(1, 8000));

  Samples counting{1, 8000, {}};
  for (int i = 0; i < 12000; ++i) counting.values.push_back(float(i));
  engine.sound.SetMicrophone(counting);
  auto recording = engine.sound.Record(1, 8000);
  EXPECT_EQ(recording->Position(), 0);

  auto pass = [&](double seconds) {
    engine.clock.Advance(seconds);
    engine.Frame();
  };
  pass(0.5);
  EXPECT_EQ(recording->Position(), 4000);
  pass(0.75);
  // 1.25 seconds are 10000 samples, and 10000 - 8000 = 2000.
  EXPECT_EQ(recording->Position(), 2000);

  std::vector<float> copied(4);
  ASSERT_TRUE(recording->Copy(7998, copied));
  // Copying runs over the end of the ring, where places 0 and 1 already hold samples 8000 and
  // 8001.
  EXPECT_EQ(copied, (std::vector<float>{7998, 7999, 8000, 8001}));
  EXPECT_FALSE(recording->Copy(8000, copied));

  pass(10);  // it has said everything
  // All 12000 samples are in: 12000 - 8000 = 4000.
  EXPECT_EQ(recording->Position(), 4000);
}

}  // namespace
