/*
 * Computes the valley from formulas, with no stored map. Two sine curves give the road and the
 * stream, and distances to them, the pond, the middle and the border shape the height. HeightAt
 * takes the lower of the hilly land and the bank or bed, and GroundOn names the ground from a
 * height and slope. The static functions let other code place things by the same curves.
 */
#include "village_land.h"

#include <algorithm>
#include <cmath>

#include "noise.h"

namespace {

constexpr Vec2 pond = village + Vec2(46, 64);
constexpr float pondRadius = 21, streamHalf = 4.5f, roadHalf = 2.3f;  // m
constexpr float waterDepth = 2.6f;                                    // m
constexpr float squareRadius = 11.5f, laneRadius = 35;                // m; of the houses' round lane
constexpr float steep = 0.75f;                                        // m up for each m ahead
constexpr float closedBorder = 14;                                    // m

float ToBorder(Vec2 at) { return std::min({at.x, at.y, villageMapLength - at.x, villageMapLength - at.y}); }
float ToRoad(Vec2 at) { return std::abs(at.x - VillageLand::RoadX(at.y)); }

float Hills(Vec2 at) {
  const float ridge = Smooth(0.36f, 0.72f, Layered(at.x / 115, at.y / 115, 5, 7));
  const float rise = Smooth(70, 230, glm::length(at - village)) * (5 + 46 * ridge) +
                     34 * Smooth(95, 5, ToBorder(at));  // nobody sees where the map ends
  // Within 10 m of the road only 0.16 of the rise is left, so it passes between the hills.
  return rise * (0.16f + 0.84f * Smooth(10, 60, ToRoad(at)));
}

}  // namespace

float VillageLand::RoadX(float z) { return village.x + 7 * std::sin((z - village.y) / 38); }
float VillageLand::StreamZ(float x) { return village.y + 58 + 9 * std::sin((x - village.x) / 47); }

Vec2 VillageLand::BridgeMiddle() {
  Vec2 at{village.x, 0};
  // Each curve's slope is below 0.2, so a round shrinks the error about 28 times and 20 are ample.
  for (int i = 0; i < 20; ++i) at = {RoadX(StreamZ(at.x)), StreamZ(at.x)};  // where the two meet
  return at;
}

float VillageLand::ToWater(Vec2 at) {
  // It springs from the hills and seeps away before it reaches the others.
  const float dry = 60 * Smooth(105, 55, std::min(at.x, villageMapLength - at.x));
  // Where x is within 55 m of either end of the map `dry` adds the full 60 m, so the stream's bed
  // does not count as water there.
  const float toStream = std::abs(at.y - StreamZ(at.x)) - streamHalf + dry;
  const float toPond = glm::length((at - pond) * Vec2(1, 1.25f)) - pondRadius;
  return std::min(toStream, toPond);
}

float VillageLand::Wooded(Vec2 at) {
  const float woods =
      Layered(at.x / 70, at.y / 70, 3, 83) - 0.12f * Smooth(75, 50, glm::length(at - village));
  return Smooth(0.38f, 0.62f, woods);
}

float VillageLand::HeightAt(Vec2 at) const {
  const float bumps = 0.7f * (Layered(at.x / 22, at.y / 22, 3, 19) - 0.5f);
  const float height = std::max(villageHeight + bumps + Hills(at), streamHeight + 0.8f) -
                       0.12f * Smooth(roadHalf + 1, roadHalf, ToRoad(at));

  // Banks rise gently from the water and steeply where hills come close.
  const float toWater = ToWater(at), away = std::max(toWater, 0.f);
  // A ceiling on the land: 13.05 m at 1 m from the water, 24.9 m at 20. Bank and bed both give
  // 12.7 m at the water's edge, so they meet without a step.
  const float bank = streamHeight + 0.3f + 0.34f * away * (1 + 0.04f * away);
  const float bed = streamHeight + 0.3f - waterDepth * Smooth(0, -5, toWater);
  return std::min(height, toWater > 0 ? bank : bed);
}

// The first match wins: sand comes before paving and road, and a steep road stays earth rather
// than rock.
Ground VillageLand::GroundOn(Vec2 at, const Relief& relief) const {
  const float rough = Layered(at.x / 5, at.y / 5, 3, 31) - 0.5f, toMiddle = glm::length(at - village);
  if (relief.height < streamHeight - 1.3f + rough) return Ground::Woods;  // weeds: the water looks deep
  if (relief.height < streamHeight + 0.55f + 0.5f * rough) return Ground::Sand;
  if (toMiddle + 2 * rough < squareRadius) return Ground::Paving;
  if (ToRoad(at) + 1.6f * rough < roadHalf || std::abs(toMiddle - laneRadius) + 2 * rough < 1.3f)
    return Ground::Earth;
  if (glm::length(relief.slope) + 0.3f * rough > steep) return Ground::Rock;
  if (Wooded(at) + 0.5f * rough > 0.55f) return Ground::Woods;
  return Layered(at.x / 34, at.y / 34, 3, 33) + 0.3f * rough > 0.56f ? Ground::Meadow : Ground::Grass;
}

bool VillageLand::IsClosed(Vec2 at, float height) const {
  return height < streamHeight - 0.7f || ToBorder(at) < closedBorder;
}
