/*
 * Computes the sleigh's flight, reads the advent calendar's mask and turns short item looks into
 * full ones. The flight depends only on its arguments, so it can be asked for any moment in any
 * order. The calendar's rules all go through Opened, where bit 0 stands for day 1.
 */
#include "session/season_policy.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/base/find.h"
#include "session/systems_document.h"
#include "session/world_document.h"

namespace {

constexpr int firstShort = 64430, lastShort = 64494, cutOff = 920590;

// Only asked about looks between firstShort and lastShort, as is IsWeapon. No look fits both, and
// those that fit neither stay unchanged.
bool IsBody(int look) { return look == 64470 || look == 64471 || (look >= 64480 && look % 2 == 0); }
bool IsWeapon(int look) { return look < 64458 || (look >= 64460 && look <= 64467); }

bool IsDoor(int day) { return day >= 1 && day <= adventDoors; }

}  // namespace

// It takes off, climbs, circles high above, sinks and lands where it began.
Vec4 QzSeasonPolicy259::Frame(float seconds, float heading, float rx, float ry) {
  constexpr float half = 185, low = 132, high = 15400, pi = glm::pi<float>();
  const float t = std::clamp(seconds, 0.f, ends);
  float forward = half, side = 0, height = 0, a = 0, b = 1;  // a and b: where it goes, aside and ahead
  if (t < takesOff) {
    forward = half * SmoothStep(t / takesOff);
    height = low * SmoothStep((t - 5) / 2);
  } else if (t < 15) {
    height = low + (high - low) * SmoothStep((t - takesOff) / 8);
  } else if (t < 65) {
    // Speed grows over the first four seconds and falls over the last four. g is the integral of
    // that ramp: it reaches 2 at u = 4.
    const float u = t - 15, k = std::clamp((u < 4 ? u : 50 - u) / 4, 0.f, 1.f),
                g = 4 * (k * k * k - k * k * k * k / 2);
    // Runs from 0 to 1 without a jump: at u = 4 both formulas give 2 / 46, at u = 46 both give 44
    // / 46.
    const float p = u < 4 ? g / 46 : u < 46 ? (u - 2) / 46 : (46 - g) / 46;
    // Two full circles, while the cosine below carries the ride from `half` to -`half`, where the
    // descent takes over.
    const float round = 4 * pi * p;
    forward = half * std::cos(pi * p) + rx * std::sin(round);
    side = ry * (1 - std::cos(round));
    height = high + 570 * std::sin(round) * std::sin(round);
    // The derivatives of side and forward by p. Only their direction matters, so the speed is left
    // out.
    a = 4 * pi * ry * std::sin(round);
    b = 4 * pi * rx * std::cos(round) - half * pi * std::sin(pi * p);
  } else if (t < lands) {
    forward = -half;
    height = low + (high - low) * SmoothStep((lands - t) / 8);
  } else {
    forward = -half * (1 - SmoothStep((t - lands) / takesOff));
    height = low * (1 - SmoothStep((t - lands) / 2));
  }
  // Turns path and direction by the heading. On the straight parts, where a is 0 and b is 1, the
  // angle is the heading itself.
  const float c = std::cos(glm::radians(heading)), n = std::sin(glm::radians(heading));
  return {c * side + n * forward, n * side - c * forward, height,
          glm::degrees(std::atan2(c * a + n * b, c * b - n * a))};
}

// IsDoor goes first and keeps the shift between 0 and 23. Mask 4 has only day 3 open.
bool QzSeasonPolicy259::Opened(int mask, int day) { return IsDoor(day) && (mask >> (day - 1) & 1); }

int QzSeasonPolicy259::Receipt(const QzSeasonState259& season, int day) {
  if (!Opened(season.mask, day)) return 0;
  const auto* gift = FindIf(season.receipts, [day](const QzSeasonReceipt259& receipt) {
    return receipt.day == day && receipt.vnum > 0;
  });
  return gift ? gift->vnum : 0;
}

bool QzAdventPolicy256::CanAttempt(int offered, int mask, int status, int selected, int quest,
                                   bool dialogue) {
  // A mask with bits beyond the 24 doors is refused as a whole.
  if (mask < 0 || mask >> adventDoors || selected != offered || !IsDoor(selected) || quest <= 0 || dialogue ||
      QzSeasonPolicy259::Opened(mask, selected))
    return false;
  return status == 1 || Retries(status);
}

void DecodeSeasonParts259(QzActorSnapshot& actor) {
  const auto decode = [&](size_t part, bool (*isLook)(int)) {
    if (part >= actor.parts.size()) return;
    int& look = actor.parts[part];
    // 64470 becomes 985060. The result is outside the short range, so decoding it again changes
    // nothing.
    if (look >= firstShort && look <= lastShort && isLook(look)) look += cutOff;
  };
  decode(0, IsBody);
  decode(1, IsWeapon);
}
