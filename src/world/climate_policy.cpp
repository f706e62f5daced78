/*
 * Works out local time, season, ground moisture, rain drops and outdoor maps from the arguments
 * alone, without any state; the caller keeps the moisture between calls.
 */
#include "world/climate_policy.h"

#include <algorithm>
#include <cmath>

using namespace std::chrono;

namespace {

constexpr double week = 604'800;                                       // s; nobody is away for longer
constexpr double dryingTime = 1800, drizzleTime = 150, rainTime = 65;  // s from one end to the other

sys_time<microseconds> SummerSwitch(year year, month month) {
  // The last Sunday of the month at 01:00 UTC, when the clocks change.
  return sys_days(year / month / Sunday[last]) + 1h;
}

double MoisturePerSecond(int weather) {
  if (weather <= 0) return -1 / dryingTime;
  return 1 / (weather == 1 ? drizzleTime : rainTime);
}

}  // namespace

QzWorldClimatePolicy::Local QzWorldClimatePolicy::Budapest(Utc utc) {
  const year year = year_month_day(floor<days>(utc)).year();
  // Both switches are compared in UTC, so the hour that occurs twice in October is no problem. On
  // 31 March 2024, 01:00 UTC becomes 03:00.
  const bool summer = utc >= SummerSwitch(year, March) && utc < SummerSwitch(year, October);
  return Local(utc.time_since_epoch() + (summer ? 2h : 1h));
}

std::string_view QzWorldClimatePolicy::Season(Local local) {
  const month month = year_month_day(floor<days>(local)).month();
  if (month < March || month == December) return "winter";
  if (month < June) return "spring";
  return month < October ? "summer" : "autumn";
}

float QzWorldClimatePolicy::AdvanceMoisture(float previous, int weather, double seconds) {
  const double passed = std::isfinite(seconds) ? std::clamp(seconds, 0.0, week) : 0;
  // std::clamp lets NaN through, and the ground would then stay NaN for good; it counts as dry
  // instead.
  const double before = std::isnan(previous) ? 0 : std::clamp(double{previous}, 0.0, 1.0);
  // Half an hour of clear weather dries soaked ground, 900 s half of it; rain soaks dry ground in
  // 65 s.
  return static_cast<float>(std::clamp(before + MoisturePerSecond(weather) * passed, 0.0, 1.0));
}

int QzWorldClimatePolicy::RainBudget(int tier) {
  constexpr int drops[] = {300, 700, 1100, 1500};
  return tier < 0 ? 80 : drops[std::min(tier, 3)];
}

bool QzWorldClimatePolicy::Outdoor(std::string_view map) {
  constexpr std::string_view indoors[] = {"dungeon", "tower", "devil", "catacomb", "trigram", "oxevent"};
  // The prefix is required, and one of the words anywhere in the name rules the map out.
  return map.starts_with("kelvor2_map_") && std::ranges::none_of(indoors, [&](std::string_view word) {
           return map.find(word) != std::string_view::npos;
         });
}
