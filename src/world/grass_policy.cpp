/*
 * Decides where, when and how densely grass grows. Tables and thresholds answer by tier, map,
 * month, ground and distance. Every answer depends on the arguments alone, so a patch that is
 * dropped and built again comes out the same.
 */
#include "world/grass_policy.h"

#include <cmath>

#include "engine/text/unicode.h"
#include "world/sky_hash.h"

using namespace std::chrono;

namespace {

struct Amount {
  float radius;
  int patches, candidates;
};
constexpr Amount amounts[] = {{11, 9, 48}, {20, 25, 64}, {29, 49, 80}, {38, 81, 80}};

// A negative tier gives zeros, so no patches. Tiers above 3 must be normalized before they get
// here.
Amount Of(int tier) { return tier < 0 ? Amount{} : amounts[tier]; }

constexpr uint8_t bare = 3, grass = 8;  // bits of an attribute
constexpr float steepest = 0.28f;       // m from one step to the next
constexpr float flatFloor = 0.12f;      // m above the ground; a higher one is a bridge
constexpr float autumnDryness = 0.82f;

month MonthOf(QzWorldClimatePolicy::Local date) { return year_month_day(floor<days>(date)).month(); }

}  // namespace

float QzMobileGrassPolicy::Radius(int tier) { return Of(tier).radius; }
int QzMobileGrassPolicy::Patches(int tier) { return Of(tier).patches; }
int QzMobileGrassPolicy::Candidates(int tier) { return Of(tier).candidates; }

bool QzMobileGrassPolicy::MapAllowed(std::string_view map) {
  return map != "kelvor2_map_n_snowm_01" && map != "map_n_snowm_01";
}

bool QzMobileGrassPolicy::OriginalObjectAllowed(std::string_view map, std::string_view source) {
  // An object without a known source stays, and on maps with grass every object does.
  if (source.empty() || MapAllowed(map)) return true;
  return !ContainsIgnoringCase(source, "grass") && !ContainsIgnoringCase(source, "/trawa_");
}

bool QzMobileGrassPolicy::Enabled(QzWorldClimatePolicy::Local date) {
  return MonthOf(date) >= March && MonthOf(date) <= November;
}

float QzMobileGrassPolicy::Dryness(QzWorldClimatePolicy::Local date) {
  // December would count as dry too, but Enabled has ended the season by then.
  return MonthOf(date) >= October ? autumnDryness : 0;
}

int QzMobileGrassPolicy::Flower(QzWorldClimatePolicy::Local date, uint32_t seed) {
  // In spring the last digit of the seed decides: 0 and 1 give the first flower, 2 the second, 3
  // to 9 none.
  if (MonthOf(date) < March || MonthOf(date) > May || seed % 10 > 2) return 0;
  return seed % 10 == 2 ? 2 : 1;
}

uint32_t QzMobileGrassPolicy::Seed(int x, int z, int sample) {
  // Negative coordinates wrap to unsigned. Different factors keep (1, 2) and (2, 1) apart.
  return SkyHash(static_cast<uint32_t>(x) * 0x9E3779B9 ^ static_cast<uint32_t>(z) * 0x85EBCA6B ^
                 static_cast<uint32_t>(sample) * 0xC2B2AE35);
}

// The upper 24 bits fit a float exactly, and the result stays below 1.
float QzMobileGrassPolicy::Unit(uint32_t seed) { return static_cast<float>(seed >> 8) / (1 << 24); }

bool QzMobileGrassPolicy::Surface(uint8_t attribute, bool grassAround, float riseX, float riseZ,
                                  float floorAbove) {
  // Either of the two low bits rules grass out, even with grass all around. A height that is no
  // number fails its comparison.
  return !(attribute & bare) && (attribute & grass || grassAround) && floorAbove <= flatFloor &&
         std::abs(riseX) <= steepest && std::abs(riseZ) <= steepest;
}

int QzMobileGrassLod::Blades(int tier, float metres, int previous) {
  if (tier < 3) return tier < 2 ? 0 : 4;
  // The plain borders are 14 and 27 m, and each previous number holds 2 m beyond its own. At 15 m
  // a patch with 24 blades keeps them, while one with 6 stays at 6.
  if (previous == 24 && metres < 16) return 24;
  if (previous == 6 && metres > 12 && metres < 29) return 6;
  if (previous == 3 && metres > 25) return 3;
  return metres <= 14 ? 24 : metres <= 27 ? 6 : 3;
}
