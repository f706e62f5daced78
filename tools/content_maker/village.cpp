/*
 * Lays out the starting village and writes its map, world effects and barriers. The steps append
 * things to one shared list, and later ones read what earlier ones left there: the houses come
 * first, furniture is placed around them, and plants are chosen last, on plots that the things
 * leave free. A model is registered before the things that use it are placed. The layout is in
 * metres, and places near the square are given as offsets from `village`.
 */
#include "village.h"

#include <algorithm>
#include <cmath>

#include "barriers.h"
#include "buildings.h"
#include "companions/market_places.h"
#include "companions/practice_world.h"
#include "covers.h"
#include "map_writer.h"
#include "models.h"
#include "plots.h"
#include "smithy.h"
#include "things.h"
#include "village_land.h"
#include "world_effects.h"

namespace {

// The map's corner in centimetres, set so that the village's middle at (480, 444) m falls on
// (villageX, villageY).
constexpr int baseX = villageX - static_cast<int>(village.x * 100),
              baseY = villageY - static_cast<int>(village.y * 100);

// A place near a building: `right` and `ahead` as one sees it from inside, looking out of the door.
Thing Beside(const Thing& building, const Thing& thing, Vec2 place, float yaw) {
  return thing.At(building.Place(place), building.yaw + yaw);
}

std::vector<Thing> Houses(Models& models) {
  const Thing kinds[] = {House(models, {8, 6}, 1, {plaster, thatch}),
                         House(models, {9, 7}, 2, {plaster, tiles}),
                         House(models, {11, 7}, 2, {whitewash, tiles})};
  // Around the square, from the middle: how far, and in which direction.
  constexpr Vec2 places[] = {{24, 2},  {25, 40},  {24, 140}, {26, 180}, {23, 220}, {24, 318},
                             {44, 20}, {46, 160}, {47, 201}, {45, 236}, {44, 303}, {46, 341}};
  std::vector<Thing> houses;
  for (Vec2 place : places) {
    const float angle = glm::radians(place.y);
    const Vec2 way{std::cos(angle), std::sin(angle)};
    // The kinds take turns by the number of houses so far. Yaw is measured from the second axis,
    // hence atan2(x, y): a house at 90 degrees in the table has way (0, 1) and yaw 0, which turns
    // its back away from the square.
    houses.push_back(
        kinds[houses.size() % 3].At(village + place.x * way, glm::degrees(std::atan2(way.x, way.y))));
  }
  return houses;
}

// What people have around their houses.
void FurnishHouses(Models& models, std::vector<Thing>& things) {
  const Thing barrels = models.AddThing(Barrels()), logs = models.AddThing(WoodPile()),
              bench = models.AddThing(Bench()), hay = models.AddThing(Hay()),
              fence = models.AddThing(Fence());
  // Counted before the loop, which appends to the same list; otherwise it would furnish benches
  // and fences too.
  const size_t houses = things.size();
  for (size_t i = 0; i < houses; ++i) {
    // A copy, because push_back may move the list and leave a reference dangling.
    const Thing house = things[i];
    const float x = house.size.x / 2, z = house.size.y / 2;
    things.push_back(Beside(house, bench, {-0.3f * x - 0.6f, -z - 0.6f}, 0));
    things.push_back(Beside(house, i % 2 ? barrels : logs, {x + 1.4f, -0.2f * z}, i % 2 ? 20 : 90));
    if (i % 3 == 0) things.push_back(Beside(house, hay, {-x - 3, z}, 0));
    // The first six places in Houses are the inner ring, so reordering them moves the gardens.
    if (i < 6) continue;  // gardens behind the outer houses
    for (float along : {-4.f, 0.f, 4.f}) things.push_back(Beside(house, fence, {along, z + 7}, 0));
    for (float side : {-6.1f, 6.1f}) things.push_back(Beside(house, fence, {side, z + 4.9f}, 90));
  }
}

void FurnishSquare(Models& models, std::vector<Thing>& things) {
  const Thing well = models.AddThing(Well(false));
  Thing lamp = models.AddThing(Lamp());
  // Set before the lamp is copied to its four places, so that each copy carries the light.
  lamp.lively.lantern = lantern;
  models.Pose(well.model, Well(true), 4);
  things.push_back(well.At(village + Vec2(-8, 7), 20));
  things.push_back(models.AddThing(Barrels()).At(village + Vec2(-15.5f, -4.5f), 100));
  for (Vec2 place : {Vec2(9.5f, 8.5f), Vec2(-11.5f, 2.5f), Vec2(3.5f, -12.5f), Vec2(-3.5f, 13.5f)})
    things.push_back(lamp.At(village + place, glm::degrees(std::atan2(place.x, place.y))));
}

// Behind the smith, open to the square.
void BuildSmithy(Models& models, std::vector<Thing>& things) {
  constexpr Vec2 place{-11.3f, -6.3f};
  Thing smithy = models.AddThing(Smithy()).At(village + place, glm::degrees(std::atan2(place.x, place.y)));
  smithy.lively = {.chimney = smithyChimney, .fire = smithyFire};
  things.push_back(smithy);
}

void LineTheRoad(Models& models, std::vector<Thing>& things) {
  const std::string gate = models.Add(Gate());
  const Thing sign = models.AddThing(Signpost());
  // The road bends, so x is asked for again at each z: at the gate, z = 382, its middle is at x =
  // 473.
  const float gateZ = village.y - 62;
  things.push_back({.model = gate, .at = {VillageLand::RoadX(gateZ), gateZ}, .walled = true});
  things.push_back(sign.At({VillageLand::RoadX(gateZ - 9) + 4, gateZ - 9}, 30));

  const std::vector<QzStaticPart> parts = Bridge();
  const std::string bridge = models.Add(parts);
  models.AddFloor(bridge, parts, wood);
  const Vec2 middle = VillageLand::BridgeMiddle();
  things.push_back({.model = bridge,
                    .at = middle,
                    .size = {bridgeWidth, bridgeLength},
                    .height = streamHeight + 1.1f,
                    .walkway = true});
  things.push_back(sign.At(middle + Vec2(4.5f, 13), 200));
  Thing boat = models.AddThing(Boat()).At(middle + Vec2(38, 9), 70);
  boat.height = streamHeight;
  things.push_back(boat);
}

void AddRocks(Models& models, const Land& land, std::vector<Thing>& things) {
  const Thing rocks[] = {models.AddThing(Rocks(3)), models.AddThing(Rocks(9))};
  for (const Plot& plot : Plots(villageMapLength, 30, 91)) {
    const Vec2 at = plot.at;
    const Ground ground = land.GroundAt(at);
    // Rocks may stand up to 1 m into the water, but not on roads or within 62 m of the middle. On
    // rocky ground about 7 plots in 10 get one, elsewhere 1 in 4.
    if (glm::length(at - village) < 62 || ground == Ground::Earth || VillageLand::ToWater(at) < -1 ||
        plot.Chance(93) > (ground == Ground::Rock ? 0.7f : 0.25f))
      continue;
    things.push_back(rocks[(plot.column + plot.row) % 2].At(at, 360 * plot.Chance(94)));
  }
}

bool InMarket(Vec2 at) {
  return std::ranges::any_of(marketPlaces,
                             [at](Vec2 place) { return glm::distance(at, village + place) < marketRoom; });
}

std::vector<Plant> Plants(const Land& land, const std::vector<Thing>& things) {
  std::vector<Plant> plants;
  for (const Plot& plot : Plots(villageMapLength, 9, 81)) {
    const Vec2 at = plot.at;
    const float toMiddle = glm::length(at - village), kind = plot.Chance(85);
    const Ground ground = land.GroundAt(at);
    if (toMiddle < 15 || ground == Ground::Earth || ground == Ground::Rock || InMarket(at) ||
        !plot.IsFree(things))
      continue;
    // Each trait asks Chance with another number, so that size and turn do not follow from the
    // species.
    const auto add = [&](const char* species, float least, float most) {
      plants.push_back({species, at, glm::mix(least, most, plot.Chance(86)), 360 * plot.Chance(87)});
    };
    // Reeds grow from 2 m up the bank to 1.6 m into the water. Deeper water stays bare, and this
    // branch comes before the sand test because banks are sandy.
    if (const float toWater = VillageLand::ToWater(at); toWater < 2) {
      if (toWater > -1.6f) add("reeds.qzt", 0.8f, 1.2f);
    } else if (ground == Ground::Sand) {
      continue;
    } else if (plot.Chance(84) < 0.07f + 0.75f * VillageLand::Wooded(at)) {
      // Pines take over above 25 m, 11 m over the village.
      if (land.HeightAt(at) > villageHeight + 11)
        add(kind < 0.5f ? "pine-1.qzt" : "pine-2.qzt", 0.7f, 1.35f);
      else
        add(kind < 0.4f ? "oak-1.qzt" : kind < 0.8f ? "oak-2.qzt" : "poplar.qzt", 0.75f, 1.35f);
    } else if (kind < 0.10f) {
      add("bush.qzt", 0.7f, 1.3f);
    }
  }
  return plants;
}

}  // namespace

// `houses` is kept apart from the plan's growing list because WriteBarriers is given the houses
// alone. FurnishHouses must run first, while the plan holds nothing but houses; Plants must run
// after everything that takes up room.
void MakeVillage(const ContentFolder& assets, Models& models) {
  const VillageLand land;
  const std::vector<Thing> houses = Houses(models);
  MapPlan plan{"kelvor2_map_a1", villageColumns, villageRows, baseX, baseY, land, houses, {}};
  FurnishHouses(models, plan.things);
  FurnishSquare(models, plan.things);
  BuildSmithy(models, plan.things);
  LineTheRoad(models, plan.things);
  AddRocks(models, land, plan.things);
  plan.plants = Plants(land, plan.things);
  WriteMap(assets, plan);
  WriteWorldEffects(assets, plan, village);
  WriteBarriers(assets, plan.key, houses, models.Add(Bridge()), models.Add(Gate()));
}
