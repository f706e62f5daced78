/*
 * Computes the land from the position alone, so the same place gives the same answer whenever it
 * is asked. ToSea is the base: its sign parts sea from land, and its size shapes beach, cliffs and
 * hills. The kind of ground then follows from the finished height and slope, the path and the
 * woods.
 */
#include "cove_land.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "flat_shapes.h"
#include "noise.h"

namespace {

constexpr Vec2 bay{430, 640}, bayHalf{255, 165};                // m
constexpr float beach = 2.6f, cliff = 11, seaDepth = 7;         // m above and below the sea
constexpr float yardRadius = 6, pathHalf = 1.5f, plateau = 16;  // m
constexpr float steep = 0.7f;                                   // m up for each m ahead
constexpr float closedBorder = 14;                              // m
constexpr std::array path{landing, Vec2(748, 610), Vec2(700, 490), Vec2(575, 405), Vec2(440, 345), lookout};

float ToPath(Vec2 at) {
  float nearest = coveMapLength;
  for (size_t i = 0; i + 1 < path.size(); ++i) nearest = std::min(nearest, Line(at, path[i], path[i + 1], 0));
  return nearest + 5 * (Layered(at.x / 30, at.y / 30, 2, 43) - 0.5f);  // nobody walks straight
}

float ToBorder(Vec2 at) { return std::min({at.x, at.y, coveMapLength - at.x, coveMapLength - at.y}); }

// 0 at the beach, 1 where the shore is high.
float Cliffs(Vec2 at) { return Smooth(585, 470, at.y); }

// Two rises add up: hills growing from 45 m inland, and a rim along the map's border. The path
// keeps 15 percent of them, so a 50 m hill is 7.5 m there, and the village within 38 m of landing
// none.
float Hills(Vec2 at, float toSea) {
  const float ridge = Smooth(0.36f, 0.72f, Layered(at.x / 125, at.y / 125, 5, 41));
  const float rise =
      Smooth(45, 230, toSea) * (6 + 44 * ridge) + 36 * Smooth(95, 5, ToBorder(at)) * Smooth(30, 100, toSea);
  return rise * (0.15f + 0.85f * Smooth(8, 55, ToPath(at))) * Smooth(38, 100, glm::length(at - landing));
}

}  // namespace

float CoveLand::ToSea(Vec2 at) {
  // Metres only roughly, as the ellipse is scaled by one number for both axes. At landing the bay
  // gives about 30 before the noise; the smaller of the two distances wins, which joins bay and
  // open sea.
  const float toBay = (glm::length((at - bay) / bayHalf) - 1) * 180;
  const float toOpenSea = at.x - 300 - 22 * std::sin(at.y / 55);
  return std::min(toBay, toOpenSea) + 16 * (Layered(at.x / 30, at.y / 30, 4, 42) - 0.5f);
}

float CoveLand::Wooded(Vec2 at) {
  const float open = 0.2f * Smooth(70, 40, std::min(glm::length(at - landing), glm::length(at - lookout)));
  return Smooth(0.36f, 0.6f, Layered(at.x / 75, at.y / 75, 3, 44) - open);
}

float CoveLand::HeightAt(Vec2 at) const {
  const float toSea = ToSea(at), bumps = 0.8f * (Layered(at.x / 20, at.y / 20, 3, 45) - 0.5f);
  // Starts at 10.3 m, where the beach also begins, and reaches 3.3 m at 45 m out.
  if (toSea < 0) return seaHeight + 0.3f - seaDepth * Smooth(0, -45, toSea);
  const float low = std::min(0.3f + 0.085f * toSea, beach) + bumps * Smooth(5, 25, toSea);
  const float high = cliff * Smooth(-2, 9, toSea) + 2 * bumps;
  const float land = seaHeight + glm::mix(low, high, Cliffs(at)) + Hills(at, toSea);
  // Level ground for the lighthouse: flat but for small bumps within 16 m of lookout, blended into
  // the land by 35 m.
  return glm::mix(seaHeight + cliff + 0.4f * bumps, land,
                  Smooth(plateau, 2.2f * plateau, glm::length(at - lookout)));
}

Ground CoveLand::GroundOn(Vec2 at, const Relief& relief) const {
  const float rough = Layered(at.x / 5, at.y / 5, 3, 46) - 0.5f;
  // The first match wins, so a steep piece of the path stays rock. The noise frays the borders.
  if (relief.height < seaHeight - 2 + rough) return Ground::Woods;  // weeds: the sea looks deep
  if (glm::length(relief.slope) + 0.3f * rough > steep) return Ground::Rock;
  if (relief.height < seaHeight + 1.5f + rough) return Ground::Sand;
  if (ToPath(at) + 1.4f * rough < pathHalf || glm::length(at - landing) + 3 * rough < yardRadius)
    return Ground::Earth;
  if (Wooded(at) + 0.5f * rough > 0.55f) return Ground::Woods;
  return Layered(at.x / 34, at.y / 34, 3, 47) + 0.3f * rough > 0.52f ? Ground::Meadow : Ground::Grass;
}

bool CoveLand::IsClosed(Vec2 at, float height) const {
  return height < seaHeight - 0.7f || ToBorder(at) < closedBorder;
}
