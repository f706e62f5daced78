/*
 * Works out the land from formulas of the position alone, with nothing stored between calls. RoadX
 * and StreamZ give the winding middle lines, and HeightAt shapes hills, village, road and water
 * bed around them. GroundAt and IsWater both judge by HeightAt, so a change to the heights also
 * moves sand, rock and closed water.
 */
#include "landscape.h"

#include <algorithm>
#include <cmath>

#include "noise.h"

namespace {

constexpr Vec2 pond = village + Vec2(46, 64);
constexpr float pondRadius = 21, streamHalf = 4.5f, roadHalf = 2.3f;  // m
constexpr float waterDepth = 2.6f;                                    // m
constexpr float steep = 0.75f;                                        // m up for each m ahead

// The stream's distance is taken along z only, not square to its bends. The factor 1.25 squeezes
// the pond to 21 m along x and 16.8 m along z.
float ToWater(Vec2 at) {  // m to the bank; negative in the bed
  const float toStream = std::abs(at.y - StreamZ(at.x)) - streamHalf;
  const float toPond = glm::length((at - pond) * Vec2(1, 1.25f)) - pondRadius;
  return std::min(toStream, toPond);
}

bool OnBridge(Vec2 at) {
  const Vec2 away = glm::abs(at - BridgeMiddle());
  return away.x < bridgeWidth / 2 && away.y < bridgeLength / 2;
}

}  // namespace

float RoadX(float z) { return village.x + 7 * std::sin((z - village.y) / 38); }
float StreamZ(float x) { return village.y + 58 + 9 * std::sin((x - village.x) / 47); }

Vec2 BridgeMiddle() {
  Vec2 at{village.x, 0};
  // Both parts use the old x. The curves are so flat that each round shrinks the error at least 25
  // times, so 20 rounds are plenty.
  for (int i = 0; i < 20; ++i) at = {RoadX(StreamZ(at.x)), StreamZ(at.x)};  // where the two meet
  return at;
}

float HeightAt(Vec2 at) {
  const float hills = 34 * Layered(at.x / 130, at.y / 130, 5, 7) - 9 + 0.05f * glm::length(at - village);
  const float flat = villageHeight + 0.7f * (Layered(at.x / 22, at.y / 22, 3, 19) - 0.5f);
  // Lerp mixes colours, so the height travels in the red channel.
  float height = Lerp({hills, 0, 0}, {flat, 0, 0}, Smooth(150, 55, glm::length(at - village))).r;
  const float toRoad = std::abs(at.x - RoadX(at.y));
  // Dry land stays at least 0.8 m above the water, less 0.12 m on the road; only the bank and bed
  // below can bring it lower. Both are 0.3 m above the water where they meet, so there is no step.
  height = std::max(height, waterHeight + 0.8f) - 0.12f * Smooth(roadHalf + 1, roadHalf, toRoad);

  // Banks rise gently from the water and steeply where hills come close.
  const float toWater = ToWater(at);
  const float bank =
      waterHeight + 0.3f + 0.34f * std::max(toWater, 0.f) * (1 + 0.04f * std::max(toWater, 0.f));
  const float bed = waterHeight + 0.3f - waterDepth * Smooth(0, -5, toWater);
  return std::min(height, toWater > 0 ? bank : bed);
}

Ground GroundAt(Vec2 at) {
  const float here = HeightAt(at);
  const Vec2 slope{HeightAt(at + Vec2(1, 0)) - here, HeightAt(at + Vec2(0, 1)) - here};
  const float rough = Layered(at.x / 5, at.y / 5, 3, 31) - 0.5f;
  // The order decides: sand wins over rock, and rock over the road. The noise frays all these
  // borders.
  if (here < waterHeight + 0.55f + 0.5f * rough) return Ground::Sand;
  if (glm::length(slope) + 0.3f * rough > steep) return Ground::Rock;
  const float toRoad = std::abs(at.x - RoadX(at.y)) + 1.6f * rough;
  const float toSquare = glm::length(at - village) + 5 * rough;
  return toRoad < roadHalf || toSquare < 12 ? Ground::Earth : Ground::Grass;
}

// HeightAt knows nothing of the bridge and gives the bed beneath it, so the bridge has to be left
// out here.
bool IsWater(Vec2 at) { return HeightAt(at) < waterHeight - 0.7f && !OnBridge(at); }
