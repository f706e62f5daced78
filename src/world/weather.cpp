/*
 * Works out each frame's weather, clouds, ground wetness and lightning from the player's choice,
 * the sky and whether one is outdoors. Pass carries wetness, flash and both clocks from frame to
 * frame, and Drops reads the Mode it left.
 */
#include "world/weather.h"

#include <algorithm>

#include "engine/base/math.h"

namespace {

constexpr float clouds[] = {0.16f, 0.56f, 0.72f, 0.94f}, nightCloud = 0.06f;  // by kind
constexpr float brightest = 0.3f, fadingFlash = 4;                            // of lightning; each s
constexpr int leastPause = 26, mostPause = 54;                                // s from one to the next
constexpr float fallTime = 1.4f;                                              // s that a drop is in the air

}  // namespace

void Weather::SetMode(int mode) { manual = std::clamp(mode, -1, int{storm}); }

void Weather::Pass(const QzGlobalSkyV168& sky, bool outdoors, QzWorldClimatePolicy::Utc now, double seconds,
                   Random& chance) {
  Mode = outdoors && !sky.Night ? static_cast<Kind>(std::max(manual, 0)) : clear;
  // The order guards the table: without a choice `manual` is -1, which must not become an index.
  Cloud = sky.Night ? nightCloud : Automatic() ? sky.Cloud : clouds[manual];
  // The first pass has no earlier time and counts as 0 s.
  const double away = std::chrono::duration<double>(now - lastPass.value_or(now)).count();
  Wetness = QzWorldClimatePolicy::AdvanceMoisture(Wetness, Mode, away);
  lastPass = now;

  gameTime += seconds;
  // A flash of 0.3 is gone after 0.075 s.
  Flash = sky.Night ? 0 : MoveTowards(Flash, 0, fadingFlash * static_cast<float>(seconds));
  if (Mode != storm || gameTime < nextLightning) return;
  Flash = brightest;
  nextLightning = gameTime + chance.Whole(leastPause, mostPause);
}

int Weather::Drops(int tier) const {
  const float share = Pours() ? 0.7f : Mode == drizzle ? 0.17f : 0;
  // Cut to whole drops: drizzle with a budget of 100 gives 23.8, so 23.
  return static_cast<int>(share * fallTime * static_cast<float>(QzWorldClimatePolicy::RainBudget(tier)));
}
