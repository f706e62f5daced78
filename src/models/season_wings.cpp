/*
 * Reads the pivots and axes of the wings for each race, and works out how far a half is turned at
 * a given time. Rotation keeps no state: the same rig, half and time give the same turn.
 */
#include "models/season_wings.h"

#include <algorithm>
#include <cmath>

#include "assets/actor_layers.h"
#include "assets/fixed_catalogues.h"
#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"

namespace {

constexpr size_t valuesOfRig = 12;
constexpr float greatestValue = 1000;
constexpr double lap = 25, pace = 2.5132742;  // s, and radians each second

}  // namespace

Vec3 QzSeasonWingRig259::Vector(int number) const {
  const float* from = &values[static_cast<size_t>(number) * 3];
  // Swaps the axes, y becoming -z and z becoming y, and turns cm into m for the two pivots: 100,
  // 20, 30 becomes 1, 0.3, -0.2.
  return Vec3(from[0], from[2], -from[1]) * (number < 2 ? 0.01f : 1.f);
}

Quat QzSeasonWingPose259::Rotation(const QzSeasonWingRig259& rig, int half, double seconds) {
  // 25 s at this pace are ten full turns, so the sines meet without a jump when the time wraps.
  // Negative times are held at 0. The sign mirrors one half against the other.
  const double t = std::clamp(std::fmod(seconds, lap), 0.0, lap) * pace, side = half == 0 ? 1 : -1;
  const auto turn = [&](int axis, double radians) {
    return glm::angleAxis(static_cast<float>(radians * side), Normalized(rig.Vector(axis)));
  };
  return turn(3, 0.1 * std::sin(t + 0.72) + 0.028 * std::sin(2 * t)) * turn(2, 0.142 * std::sin(t) + 0.069);
}

std::vector<QzSeasonWingRig259> ReadSeasonWingRigs(QzMorvNativeAssets& assets) {
  auto document = ReadRecord<QzSeasonWingRigs259>(assets.Text("ui/season259/wing-rigs.json"));
  if (!document || document->schema != seasonSchema || document->rigs.size() != characterRaces)
    throw FormatError("Season wing rig");
  // The rigs have to come in order of race, so that the index in the result is the race.
  for (int race = 0; const QzSeasonWingRig259& rig : document->rigs)
    if (rig.race != race++ || rig.values.size() != valuesOfRig ||
        !std::ranges::all_of(rig.values, [](float value) { return std::abs(value) <= greatestValue; }))
      throw FormatError("Season wing pivot");
  return std::move(document->rigs);
}
