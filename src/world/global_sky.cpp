/*
 * Works out the sky from the time alone, so equal clocks give equal skies with nothing stored or
 * sent. The hour's number picks a cloud cover, and the minute of the day sets the sun's height and
 * how far day has come. A separate test by name tells which maps have a sky.
 */
#include "world/global_sky.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/math.h"
#include "engine/text/unicode.h"
#include "world/sky_hash.h"

using namespace std::chrono;

namespace {

constexpr float dayBegins = 360, dayEnds = 990, dawn = 20, dusk = 30;  // minutes
constexpr float nightCloud = 0.06f;
constexpr float highestSun = 57;     // degrees
constexpr double cloudChange = 600;  // s at the beginning of each hour
constexpr sys_days firstHour = 2020y / January / 1;

// Slides from the last hour's cover to this one's in the first ten minutes, then holds it. The
// next hour starts from that same value, so the clouds never jump.
float CloudsOfTheDay(QzGlobalSkyV168::Utc utc) {
  const auto hour = floor<hours>(utc);
  const double inHour = duration<double>(utc - hour).count();
  const int64_t number = (hour - firstHour).count();
  const float before = QzGlobalSkyV168::Coverage(number - 1), now = QzGlobalSkyV168::Coverage(number);
  return before + SmoothStep(static_cast<float>(inHour / cloudChange)) * (now - before);
}

}  // namespace

QzGlobalSkyV168 QzGlobalSkyV168::At(Utc utc) {
  // A fixed hour ahead of UTC all year; the day runs from 6:00 to 16:30 in this time.
  const auto standard = utc + 1h;
  QzGlobalSkyV168 sky;
  sky.Clock = duration<float>(standard - floor<days>(standard)).count();
  const float minute = sky.Clock / 60;
  sky.Progress = std::clamp((minute - dayBegins) / (dayEnds - dayBegins), 0.f, 1.f);
  sky.Night = minute < dayBegins || minute >= dayEnds;
  // At night the remaining fields keep their initial values.
  if (sky.Night) return sky;
  sky.Day = SmoothStep((minute - dayBegins) / dawn) * SmoothStep((dayEnds - minute) / dusk);
  // Highest at 11:15, halfway through the day, and 0 at both ends.
  sky.Elevation = highestSun * std::sin(sky.Progress * std::numbers::pi_v<float>);
  // With Day at 0.5 and a cover of 0.56 this gives 0.31.
  sky.Cloud = nightCloud + sky.Day * (CloudsOfTheDay(utc) - nightCloud);
  return sky;
}

// Of ten remainders five give light cloud, three medium and two heavy.
float QzGlobalSkyV168::Coverage(int64_t hour) {
  const uint32_t chance = SkyHash(static_cast<uint32_t>(hour) ^ 0x1685CA1) % 10;
  return chance < 5 ? 0.16f : chance < 8 ? 0.56f : 0.88f;
}

bool QzGlobalSkyV168::Outdoor(std::string_view map) {
  constexpr std::string_view words[] = {"dungeon", "catacomb", "cave", "barlang", "banya", "deviltower"};
  constexpr std::string_view names[] = {"poison",
                                        "osirun_1",
                                        "osirun_2",
                                        "osirun_3",
                                        "osirun_4",
                                        "osirun_5",
                                        "kelvor2_templom",
                                        "minotaurusz_run",
                                        "magiarend_templom",
                                        "kelvor2_labirintus",
                                        "kelvor2_labirintus2",
                                        "kelvor2_map_rendermap",
                                        "kelvor2_minotaurusz_01",
                                        "vorsk_bloody_cathedral"};
  // Names must match whole, while words count anywhere in the name; both lists are lower case,
  // hence the conversion. An empty name is not outdoors.
  const std::string name = LowerCase(Trim(map));
  return !name.empty() && std::ranges::find(names, name) == std::end(names) &&
         std::ranges::none_of(words, [&](auto word) { return name.find(word) != name.npos; });
}
