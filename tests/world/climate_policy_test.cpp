/*
 * Checks the rules that tie the world's climate to the calendar and the weather: local time in
 * Budapest, the season of a date, the moisture of the ground and which maps are outdoors. They are
 * pure functions, so the cases pass dates and durations directly and no clock is involved.
 */
#include "world/climate_policy.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace std::chrono;
using Climate = QzWorldClimatePolicy;

TEST(Climate, KeepsTheGamesCalendar) {
  // In 2026 the clocks change on 29 March and 25 October, both at 01:00 UTC, so the pairs lie one
  // minute before the change and right on it.
  const struct {
    sys_time<minutes> utc;
    minutes ahead;
  } cases[] = {{sys_days(2026y / 3 / 29) + 59min, 60min},
               {sys_days(2026y / 3 / 29) + 60min, 120min},
               {sys_days(2026y / 10 / 25) + 59min, 120min},
               {sys_days(2026y / 10 / 25) + 60min, 60min}};
  for (const auto& [utc, ahead] : cases)
    EXPECT_EQ(Climate::Budapest(utc).time_since_epoch(), utc.time_since_epoch() + ahead);

  const auto season = [](year_month_day day) { return Climate::Season(local_days(day)); };
  EXPECT_EQ(season(2026y / 2 / 28), "winter");
  EXPECT_EQ(season(2026y / 3 / 1), "spring");
  EXPECT_EQ(season(2026y / 6 / 1), "summer");
  // The game's summer is longer than the usual one: 30 September still belongs to it.
  EXPECT_EQ(season(2026y / 9 / 30), "summer");
  EXPECT_EQ(season(2026y / 11 / 15), "autumn");
  EXPECT_EQ(season(2026y / 12 / 1), "winter");
}

TEST(Climate, WetsAndDriesTheGround) {
  EXPECT_FLOAT_EQ(Climate::AdvanceMoisture(1, 0, 900), 0.5f);
  EXPECT_FLOAT_EQ(Climate::AdvanceMoisture(0, 2, 10), 10 / 65.f);
  // Time that runs backwards changes nothing, and moisture that is not a number starts again from
  // 0.
  EXPECT_EQ(Climate::AdvanceMoisture(0.25f, 3, -5), 0.25f);
  EXPECT_EQ(Climate::AdvanceMoisture(NAN, 1, INFINITY), 0);
}

TEST(Climate, KnowsWhatLiesUnderTheSky) {
  EXPECT_TRUE(Climate::Outdoor("kelvor2_map_a1"));
  // Names are compared exactly, capitals included.
  for (const char* map : {"Kelvor2_map_a1", "kelvor2_map_n_flame_dungeon_01", "kelvor2_templom"})
    EXPECT_FALSE(Climate::Outdoor(map)) << map;
}
