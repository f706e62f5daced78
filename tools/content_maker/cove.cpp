/*
 * Sets out one map on the land of CoveLand and writes it. A single list of things passes through
 * the steps and grows: houses, harbour, lighthouse, rocks. Plants are chosen last, since they keep
 * clear of what already stands there. Most places are relative to landing and lookout or found by
 * walking to the shore, so they follow when those move.
 */
#include "cove.h"

#include <algorithm>
#include <cmath>

#include "barriers.h"
#include "buildings.h"
#include "companions/practice_world.h"
#include "cove_land.h"
#include "covers.h"
#include "map_writer.h"
#include "models.h"
#include "plots.h"
#include "things.h"
#include "world_effects.h"

namespace {

// Puts landing at coveX, coveY: it lies 70000 by 72000 from the map's corner, counted in
// hundredths of a metre.
constexpr int baseX = coveX - static_cast<int>(landing.x * 100),
              baseY = coveY - static_cast<int>(landing.y * 100);
constexpr float deckHeight = seaHeight + 0.9f;  // m

// Walks west from landing's column in half metres until ToSea is no longer positive, so the result
// lies up to half a metre past the shore. The open sea in the west ends the loop.
float ShoreAt(float z) {
  float x = landing.x;
  while (CoveLand::ToSea({x, z}) > 0) x -= 0.5f;
  return x;
}

void BuildHouses(Models& models, std::vector<Thing>& things) {
  const Thing kinds[] = {House(models, {8, 6}, 1, {weathered, shingles}),
                         House(models, {7, 5.5f}, 1, {whitewash, thatch}),
                         House(models, {9, 6.5f}, 2, {whitewash, shingles})};
  constexpr Vec2 places[] = {{21, -14}, {25, 8}, {13, 27}, {2, -27}, {43, -6}, {36, 28}, {-8, 40}};
  // The list's length picks the kind, and the bearing from landing gives the turn: the first
  // place, {21, -14}, finds an empty list and gets kinds[0], turned by about 124 degrees.
  for (Vec2 place : places)
    things.push_back(
        kinds[things.size() % 3].At(landing + place, glm::degrees(std::atan2(place.x, place.y))));
  things.push_back(kinds[1].At(lookout + Vec2(14, 18), 38));  // the keeper's
}

void BuildHarbour(Models& models, std::vector<Thing>& things) {
  const std::vector<QzStaticPart> parts = Jetty();
  const Thing boat = models.AddThing(Boat()), barrels = models.AddThing(Barrels()),
              rack = models.AddThing(FishRack());
  Thing lamp = models.AddThing(Lamp()), afloat = boat,
        jetty{.model = models.Add(parts),
              .size = {jettyWidth, jettyLength},
              .height = deckHeight,
              .walkway = true};
  lamp.lively.lantern = lantern;
  afloat.height = seaHeight + 0.1f;
  models.AddFloor(jetty.model, parts, weathered);
  for (float z : {landing.y - 8, landing.y + 20}) {
    // Turned by 90 degrees, the jetty runs east and west. Its landward end lies 3 m behind the
    // shore, and the boats are placed from its middle.
    const float shore = ShoreAt(z), middle = shore + 3 - jettyLength / 2;
    things.push_back(jetty.At({middle, z}, 90));
    things.push_back(afloat.At({middle - 5, z + 3.5f}, 80));
    things.push_back(afloat.At({middle + 1, z - 3.5f}, 263));
    things.push_back(lamp.At({shore + 4, z + 2.2f}, 100));
    things.push_back(barrels.At({shore + 6, z - 3.5f}, 30));
  }
  for (float z : {landing.y + 2, landing.y + 8}) things.push_back(rack.At({ShoreAt(z) + 12, z}, 8));
  things.push_back(boat.At({ShoreAt(landing.y + 30) + 6, landing.y + 30}, 60));
}

void AddLighthouse(Models& models, std::vector<Thing>& things) {
  const Thing fence = models.AddThing(Fence());
  Thing lighthouse = models.AddThing(Lighthouse());
  lighthouse.lively.beacon = {0, 13.9f, 0};
  things.push_back(lighthouse.At(lookout + Vec2(-9, 21), 337));
  things.push_back(models.AddThing(Bench()).At(lookout + Vec2(-6, 9), 20));
  for (int i = 0; i < 5; ++i)
    things.push_back(fence.At(lookout + Vec2(-12 + 4.1f * static_cast<float>(i), -14), 0));
  things.push_back(models.AddThing(Signpost()).At(landing + Vec2(9, -12), 200));
  things.push_back(models.AddThing(Well(false)).At(landing + Vec2(-6, 6), 15));
  things.push_back(models.AddThing(Stall()).At(landing + Vec2(8, 3), 70));
}

void AddRocks(Models& models, const Land& land, std::vector<Thing>& things) {
  const Thing rocks[] = {models.AddThing(Rocks(3)), models.AddThing(Rocks(9))};
  for (const Plot& plot : Plots(coveMapLength, 26, 95)) {
    const Vec2 at = plot.at;
    const float toSea = CoveLand::ToSea(at);
    const bool surf = toSea > -12 && toSea < 2 && glm::length(at - landing) > 75;
    // Dense in the surf, sparse from 20 m inland; the share of 0 keeps the strip between them
    // bare.
    const float share = surf ? 0.9f : toSea > 20 ? 0.2f : 0;
    // The 60 m around landing also clear the houses, the farthest of which stands about 46 m away.
    if (land.GroundAt(at) == Ground::Earth || glm::length(at - landing) < 60 ||
        glm::length(at - lookout) < 24 || plot.Chance(97) > share)
      continue;
    things.push_back(rocks[(plot.column + plot.row) % 2].At(at, 360 * plot.Chance(98)));
  }
}

std::vector<Plant> Plants(const Land& land, const std::vector<Thing>& things) {
  std::vector<Plant> plants;
  for (const Plot& plot : Plots(coveMapLength, 9, 101)) {
    const Vec2 at = plot.at;
    const Ground ground = land.GroundAt(at);
    if (CoveLand::ToSea(at) < 9 || ground == Ground::Earth || ground == Ground::Rock ||
        std::min(glm::length(at - landing), glm::length(at - lookout)) < 13 || !plot.IsFree(things))
      continue;
    const float kind = plot.Chance(103);
    const auto add = [&](const char* species, float least, float most) {
      plants.push_back({species, at, glm::mix(least, most, plot.Chance(104)), 360 * plot.Chance(105)});
    };
    // Trees take about 6 percent of the free plots in a clearing and 81 in full wood. A bush gets
    // its chance only where no tree came up.
    if (plot.Chance(106) < 0.06f + 0.75f * CoveLand::Wooded(at))
      add(kind < 0.45f ? "pine-1.qzt" : kind < 0.9f ? "pine-2.qzt" : "oak-2.qzt", 0.65f, 1.3f);
    else if (kind < 0.08f)
      add("bush.qzt", 0.6f, 1.2f);
  }
  return plants;
}

}  // namespace

void MakeCove(const ContentFolder& assets, Models& models) {
  const CoveLand land;
  MapPlan plan{"kelvor2_map_a3", coveColumns, coveRows, baseX, baseY, land, {}, {}};
  BuildHouses(models, plan.things);
  // At this point the list holds the houses alone; what is added below comes too late for this
  // call.
  WriteBarriers(assets, plan.key, plan.things);
  BuildHarbour(models, plan.things);
  AddLighthouse(models, plan.things);
  AddRocks(models, land, plan.things);
  plan.plants = Plants(land, plan.things);
  WriteMap(assets, plan);
  WriteWorldEffects(assets, plan, landing);
}
