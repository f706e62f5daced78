/*
 * Turns plain numbers about the sky into the strength of the sun's shafts and the density of the
 * mist near the ground. Nothing is kept between calls, so the three functions can be called in any
 * order. Input that isn't finite never reaches a result: Resolve gives an inactive policy,
 * ClearAirScale gives 1, and Density counts it as 0.
 */
#include "world/light_shafts.h"

#include <algorithm>
#include <cmath>

#include "engine/text/unicode.h"
#include "world/climate_policy.h"
#include "world/global_sky.h"

namespace {
constexpr float leastVisibility = 0.00001f, leastSun = 0.01f, leastStrength = 0.005f;
constexpr float openMist = 0.00155f, forestMist = 0.0032f;  // for each metre

bool IsNearThePicture(Vec3 at) {
  return IsFinite(at) && at.z > 0.01f && at.x > -0.75f && at.x < 1.75f && at.y > -0.65f && at.y < 1.9f;
}
}  // namespace

QzUltraShaftPolicyV173 QzUltraShaftPolicyV173::Resolve(int tier, bool depthTextures, std::string_view map,
                                                       const Sky& sky, Vec3 sunOnScreen) {
  if (tier != 3 || !depthTextures || !QzGlobalSkyV168::Outdoor(map)) return {};
  if (!std::isfinite(sky.day) || !std::isfinite(sky.cloud) || !IsFinite(sky.sun)) return {};
  // Written so that what isn't a number fails too.
  if (!(sky.solarVisibility > leastVisibility) || !std::isfinite(sky.solarVisibility) ||
      glm::dot(sky.sun, sky.sun) < leastSun)
    return {};
  // Both ramps are set by their ends: height runs from 0.025 to 0.25 of the unit vector's y, cloud
  // from 0.45 to 0.86.
  const float high = SmoothStep((glm::normalize(sky.sun).y - 0.025f) / 0.225f);
  const float overcast = SmoothStep((std::clamp(sky.cloud, 0.f, 1.f) - 0.45f) / 0.41f);
  const float strength = std::clamp(sky.day, 0.f, 1.f) * high * (1 - overcast);
  if (strength < leastStrength) return {};
  // A sun far outside the picture clears only `radial`; the shafts stay active at the same
  // strength.
  return {true, IsNearThePicture(sunOnScreen), strength};
}

float QzUltraShaftPolicyV173::ClearAirScale(float day, float cloud) {
  if (!std::isfinite(day) || !std::isfinite(cloud)) return 1;
  // Full day under a clear sky leaves 0.65 of the mist; at a cloud of 0.8 all of it stays.
  return 1 - 0.35f * std::clamp(day, 0.f, 1.f) * (1 - SmoothStep((cloud - 0.45f) / 0.35f));
}

float QzUltraRealismPolicyV142::Density(std::string_view map, float day, float cloud) {
  if (!QzWorldClimatePolicy::Outdoor(map)) return 0;
  const auto share = [](float x) { return std::isfinite(x) ? std::clamp(x, 0.f, 1.f) : 0; };
  const bool forest = ContainsIgnoringCase(map, "trent") || ContainsIgnoringCase(map, "forest");
  // Night under full cloud in a forest gives 1.65 * 0.32 * 0.0032, about 0.0017.
  return (1 + 0.65f * share(cloud)) * (0.32f + 0.68f * share(day)) * (forest ? forestMist : openMist);
}
