/*
 * Checks how experience turns into four fill levels and a percentage, first on the gauge alone,
 * then in a client that shows the exact figures as a message once its bar is tapped.
 */
#include "hud/experience.h"

#include <gtest/gtest.h>

#include "tests/hud/playing.h"

namespace {

TEST(Experience, FillsAPointForEachQuarterOfTheLevel) {
  struct Case {
    int64_t current, maximum;
    std::array<float, 4> fill;
    double percent;
  };
  constexpr int64_t huge = 9'000'000'000'000'000'000;
  // Each point stands for a quarter of the maximum: 375 of 1000 fills the first 250 and half of
  // the next, giving 1 and 0.5. More than the maximum stops at full. Half of the huge level must
  // still give two full points, though multiplying it by 4 or 100 would overflow int64_t.
  const Case cases[] = {{0, 1000, {0, 0, 0, 0}, 0},         {250, 1000, {1, 0, 0, 0}, 25},
                        {375, 1000, {1, 0.5f, 0, 0}, 37.5}, {2000, 1000, {1, 1, 1, 1}, 100},
                        {3, 3, {0, 0, 0, 0}, 100},          {huge / 2, huge, {1, 1, 0, 0}, 50}};
  for (const Case& c : cases) {
    const QzExperienceGauge gauge(c.current, c.maximum);
    for (int i = 0; i < 4; ++i) EXPECT_FLOAT_EQ(gauge.Fill(i), c.fill[size_t(i)]) << c.current << ' ' << i;
    EXPECT_DOUBLE_EQ(gauge.Percent(), c.percent) << c.current;
  }
}

TEST(Experience, TellsItExactly) {
  Playing client;
  const auto told = [&] {
    client.Tell();
    client.screen.Tap({256, 700});
    return client.game.ui->messageText;
  };
  EXPECT_EQ(told(), "A tapasztalatadatokra várunk…");
  client.world.character.stats.exp = 1500;
  client.world.character.stats.nextExp = 4000;
  EXPECT_EQ(told(), "EXP · 1\u00a0500 / 4\u00a0000 · 37,50%");
}

}  // namespace
