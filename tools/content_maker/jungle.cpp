/*
 * Writes a one-chunk map of wooded, uneven land, where height, ground, closed places, rocks and
 * trees all depend on how far a place is from the entrance.
 */
#include "jungle.h"

#include "companions/practice_beings.h"
#include "map_writer.h"
#include "models.h"
#include "noise.h"
#include "plots.h"
#include "things.h"

namespace {

constexpr Vec2 entrance{128, 128};             // m
constexpr float half = 12, closedBorder = 14;  // m
// Taking off 128 m, as 12800 cm, puts the entrance itself at jungleX, jungleY.
constexpr int baseX = jungleX - static_cast<int>(entrance.x * 100),
              baseY = jungleY - static_cast<int>(entrance.y * 100);

class JungleLand : public Land {
 public:
  float HeightAt(Vec2 at) const override {
    return 12 + 3 * Layered(at.x / 40, at.y / 40, 4, 61) - 1.5f * Smooth(half, half - 3, FromEntrance(at));
  }
  float WaterHeight() const override { return 0; }
  Ground GroundOn(Vec2 at, const Relief&) const override {
    return FromEntrance(at) < half ? Ground::Rock : Ground::Woods;
  }
  bool IsClosed(Vec2 at, float) const override {
    return FromEntrance(at) < half || FromEntrance(at) > chunkLength / 2 - closedBorder;
  }
  // The greater of the two distances makes the area a square: (138, 131) counts as 10 m away, so
  // it is rock and closed.
  static float FromEntrance(Vec2 at) {
    const Vec2 away = glm::abs(at - entrance);
    return std::max(away.x, away.y);
  }
};

}  // namespace

void MakeJungle(const ContentFolder& assets, Models& models) {
  const JungleLand land;
  MapPlan plan{"natural_map", 1, 1, baseX, baseY, land, {}, {}};
  const Thing rocks = models.AddThing(Rocks(5));
  for (Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)})
    plan.things.push_back(rocks.At(entrance + (half - 2) * corner, 70 * corner.x + 30 * corner.y));
  // Trees start more than 18 m out, which leaves a strip of 6 m between them and the closed
  // square.
  for (const Plot& plot : Plots(chunkLength, 9, 67))
    if (JungleLand::FromEntrance(plot.at) > half + 6)
      plan.plants.push_back({plot.Chance(68) < 0.5f ? "oak-1.qzt" : "oak-2.qzt", plot.at,
                             0.8f + 0.6f * plot.Chance(69), 360 * plot.Chance(70)});
  WriteMap(assets, plan);
}
