/*
 * Checks how health is written, first in the reading itself and then on the HUD. A reading makes a
 * full text, a short one and a percentage from two numbers; the HUD picks among them by room and
 * by the player's saved preference.
 */
#include <gtest/gtest.h>

#include "engine/device/preferences.h"
#include "hud/vital_reading.h"
#include "tests/hud/playing.h"

namespace {

TEST(Vitals, ReadWellWhateverTheNumbers) {
  struct Case {
    int64_t current, maximum;
    const char *full, *compact, *percent;
    bool low;
  };
  // Percents are cut, not rounded: 999 of 1000 gives 99%. A current value above the maximum is
  // held to it, zero isn't marked low, and a maximum of 0 means that no data has come. Multiplying
  // the 9E case by 100 would overflow 64 bits.
  const Case cases[] = {
      {250, 1000, "250 / 1 000", "250 / 1K", "25%", true},
      {0, 1000, "0 / 1 000", "0 / 1K", "0%", false},
      {999, 1000, "999 / 1 000", "999 / 1K", "99%", false},
      {1200, 1000, "1 000 / 1 000", "1K / 1K", "100%", false},
      {1'234'567, 4'000'000'000, "1 234 567 / 4 000 000 000", "1.2M / 4B", "0%", true},
      {999'950, 999'950, "999 950 / 999 950", "1000K / 1000K", "100%", false},
      {9'000'000'000'000'000'000, 9'000'000'000'000'000'000,
       "9 000 000 000 000 000 000 / 9 000 000 000 000 000 000", "9E / 9E", "100%", false},
      {5, 0, "Adatra vár", "—", "—", false},
  };
  for (const Case& c : cases) {
    QzVitals236::Reading reading;
    reading.Set(c.current, c.maximum, true, false);
    EXPECT_EQ(reading.Full, c.full);
    EXPECT_EQ(reading.Short, c.compact);
    EXPECT_EQ(reading.Percent, c.percent) << c.full;
    EXPECT_EQ(reading.Low, c.low) << c.full;
  }
}

struct Wounded : Playing {
  void Heal(int64_t hp, int64_t most) {
    world.main->hp = hp;
    world.main->maxHp = most;
    Tell();
  }
};

TEST(Vitals, TellTheSameInLessRoom) {
  Wounded client;
  client.Heal(520, 760);
  EXPECT_TRUE(client.Shows("520 / 760"));
  // The full text would be "1 234 567 / 88 000 000", so the short one takes its place.
  client.Heal(1'234'567, 88'000'000);
  EXPECT_TRUE(client.Shows("1.2M / 88M"));
  client.Heal(100, 1000);
  EXPECT_TRUE(client.Shows("! TP")) << "it is low";
}

TEST(Vitals, ShowPercentsWhenThePlayerLikesThem) {
  Wounded client;
  client.Heal(380, 760);
  client.Press("TP");
  ASSERT_EQ(client.game.panel, "Erőforrások");
  EXPECT_TRUE(client.Shows("Életerő"));
  // This switches the HUD from values to percents, and the choice is written to the preferences as
  // 1.
  client.Press("HUD: érték");
  client.Press("×");
  EXPECT_EQ(client.game.panel, "");
  EXPECT_TRUE(client.Shows("50%"));
  EXPECT_FALSE(client.Shows("380 / 760"));
  EXPECT_EQ(client.engine.preferences.GetInt("qz_hud_vitals_percent_v249"), 1);
}

}  // namespace
