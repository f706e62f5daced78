/*
 * Checks how the clock splits time into frames and keeps the date, and how log captures nest.
 */
#include "engine/base/clock.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"

using namespace std::chrono;

TEST(Clock, SteadyFramesHaveOneLength) {
  Clock clock(Clock::Mode::Steady), again(Clock::Mode::Steady);
  clock.SetFrameLength(0.05);
  EXPECT_EQ(clock.Frame(), 0);
  clock.BeginFrame();
  clock.Advance(1);
  // Advance shows at once in RealTime, but Now waits for the next BeginFrame. That frame then
  // takes 1 + 0.05 s, and the two together make the 1100 ms below.
  EXPECT_DOUBLE_EQ(clock.Now(), 0.05);
  EXPECT_DOUBLE_EQ(clock.RealTime(), 1.05);
  clock.BeginFrame();
  EXPECT_EQ(clock.Frame(), 2);
  EXPECT_DOUBLE_EQ(clock.Delta(), 1.05);
  EXPECT_EQ(clock.UtcNow() - again.UtcNow(), 1100ms);
}

TEST(Clock, TheDateGoesOnFromWhereItWasSet) {
  for (Clock::Mode mode : {Clock::Mode::Manual, Clock::Mode::Live}) {
    Clock clock(mode);
    Clock::Utc newYear = sys_days(2030y / January / 1);
    clock.Advance(100);
    clock.SetUtc(newYear);
    clock.Advance(60);
    EXPECT_GE(clock.UtcNow(), newYear + 60s);
    EXPECT_LT(clock.UtcNow(), newYear + 1h);
  }
}

TEST(Log, CapturesNest) {
  LogCapture outer;
  LogInfo("QZ_A value=1");
  {
    LogCapture inner;
    LogWarning("QZ_A value=2");
    EXPECT_EQ(inner.Count("QZ_A"), 1);
    EXPECT_EQ(inner.Lines()[0].level, LogLevel::Warning);
  }
  // The outer capture also gets the inner one's line. Text from the middle of a line is not found.
  EXPECT_EQ(outer.Count("QZ_A value="), 2);
  EXPECT_FALSE(outer.Has("value"));
}
