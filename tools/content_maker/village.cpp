#include "village.h"

#include <algorithm>
#include <cmath>

#include "barriers.h"
#include "buildings.h"
#include "covers.h"
#include "map_writer.h"
#include "models.h"
#include "noise.h"
#include "smithy.h"
#include "things.h"
#include "village_land.h"
#include "world_effects.h"

namespace {

// Players start in the village's middle.
constexpr int baseX = 969600 - static_cast<int>(village.x * 100),
              baseY = 274800 - static_cast<int>(village.y * 100);

// A place near a building: `right` and `ahead` as one sees it from inside, looking out of the door.
Thing Beside(const Thing& building, const std::string& model, Vec2 place, float yaw, Vec2 size) {
  const float turn = glm::radians(building.yaw);
  const Vec2 away{place.x * std::cos(turn) + place.y * std::sin(turn),
                  -place.x * std::sin(turn) + place.y * std::cos(turn)};
  return {model, building.at + away, building.yaw + yaw, size};
}

std::vector<Thing> Houses(Models& models) {
  const struct {
    Vec2 size;
    std::string model;
    Lively life;
  } kinds[] = {{{8, 6}, models.Add(House(8, 6, 1, {plaster, thatch})), HouseLife(8, 6, 1)},
               {{9, 7}, models.Add(House(9, 7, 2, {plaster, tiles})), HouseLife(9, 7, 2)},
               {{11, 7}, models.Add(House(11, 7, 2, {whitewash, tiles})), HouseLife(11, 7, 2)}};
  // Around the square, from the middle: how far, and in which direction.
  constexpr Vec2 places[] = {{24, 2},  {25, 40},  {24, 140}, {26, 180}, {23, 220}, {24, 318},
                             {44, 20}, {46, 160}, {47, 201}, {45, 236}, {44, 303}, {46, 341}};
  std::vector<Thing> houses;
  for (Vec2 place : places) {
    const float angle = glm::radians(place.y);
    const Vec2 way{std::cos(angle), std::sin(angle)};
    const auto& kind = kinds[houses.size() % 3];
    houses.push_back(
        {kind.model, village + place.x * way, glm::degrees(std::atan2(way.x, way.y)), kind.size});
    houses.back().lively = kind.life;
  }
  return houses;
}

// What people have around their houses.
void FurnishHouses(Models& models, std::vector<Thing>& things) {
  const std::string barrels = models.Add(Barrels()), logs = models.Add(WoodPile()),
                    bench = models.Add(Bench()), hay = models.Add(Hay()), fence = models.Add(Fence());
  const size_t houses = things.size();
  for (size_t i = 0; i < houses; ++i) {
    const Thing house = things[i];
    const float x = house.size.x / 2, z = house.size.y / 2;
    things.push_back(Beside(house, bench, {-0.3f * x - 0.6f, -z - 0.6f}, 0, {1.8f, 0.6f}));
    things.push_back(
        Beside(house, i % 2 ? barrels : logs, {x + 1.4f, -0.2f * z}, i % 2 ? 20 : 90, {2.2f, 2.2f}));
    if (i % 3 == 0) things.push_back(Beside(house, hay, {-x - 3, z}, 0, {3.4f, 3.4f}));
    if (i < 6) continue;  // gardens behind the outer houses
    for (float along : {-4.f, 0.f, 4.f})
      things.push_back(Beside(house, fence, {along, z + 7}, 0, {4.2f, 1.1f}));
    for (float side : {-6.1f, 6.1f})
      things.push_back(Beside(house, fence, {side, z + 4.9f}, 90, {4.2f, 1.1f}));
  }
}

void FurnishSquare(Models& models, std::vector<Thing>& things) {
  const std::string well = models.Add(Well(false)), stall = models.Add(Stall()), lamp = models.Add(Lamp()),
                    barrels = models.Add(Barrels());
  models.Pose(well, Well(true), 4);
  things.push_back({well, village + Vec2(-8, 7), 20, {2, 2}});
  things.push_back({stall, village + Vec2(8.5f, -9.5f), 142, {3.4f, 2.4f}});
  things.push_back({stall, village + Vec2(-4.5f, -12.5f), 200, {3.4f, 2.4f}});
  things.push_back({barrels, village + Vec2(-15.5f, -4.5f), 100, {2, 2}});
  for (Vec2 place : {Vec2(9.5f, 8), Vec2(-11, 2), Vec2(3.5f, -12), Vec2(-3, 13)})
    things.push_back({lamp,
                      village + place,
                      glm::degrees(std::atan2(place.x, place.y)),
                      {1, 1},
                      0,
                      false,
                      {.lantern = lantern}});
}

// Behind the smith, open to the square.
void BuildSmithy(Models& models, std::vector<Thing>& things) {
  constexpr Vec2 place{-11.3f, -6.3f};
  Thing smithy{
      models.Add(Smithy()), village + place, glm::degrees(std::atan2(place.x, place.y)), {5.6f, 3.2f}};
  smithy.lively = {.chimney = smithyChimney, .fire = smithyFire};
  things.push_back(smithy);
}

void LineTheRoad(Models& models, std::vector<Thing>& things) {
  const std::string gate = models.Add(Gate()), sign = models.Add(Signpost());
  const float gateZ = village.y - 62;
  things.push_back({gate, {VillageLand::RoadX(gateZ), gateZ}});
  things.push_back({sign, {VillageLand::RoadX(gateZ - 9) + 4, gateZ - 9}, 30, {1, 1}});

  const std::vector<QzStaticPart> parts = Bridge();
  const std::string bridge = models.Add(parts);
  models.AddFloor(bridge, parts, wood);
  const Vec2 middle = VillageLand::BridgeMiddle();
  things.push_back({bridge, middle, 0, {bridgeWidth, bridgeLength}, streamHeight + 1.1f, true});
  things.push_back({sign, middle + Vec2(4.5f, 13), 200, {1, 1}});
  things.push_back({models.Add(Boat()), middle + Vec2(38, 9), 70, {0, 0}, streamHeight});
}

void AddRocks(Models& models, const Land& land, std::vector<Thing>& things) {
  const std::string rocks[] = {models.Add(Rocks(3)), models.Add(Rocks(9))};
  constexpr int spacing = 30, places = static_cast<int>(villageMapLength) / spacing;  // m
  for (int i = 0; i < places * places; ++i) {
    const int column = i % places, row = i / places;
    const Vec2 at =
        float{spacing} * (Vec2(column, row) + Vec2(Random(column, row, 91), Random(column, row, 92)));
    const Ground ground = land.GroundAt(at);
    if (glm::length(at - village) < 62 || ground == Ground::Earth || VillageLand::ToWater(at) < -1 ||
        Random(column, row, 93) > (ground == Ground::Rock ? 0.7f : 0.25f))
      continue;
    things.push_back({rocks[i % 2], at, 360 * Random(column, row, 94), {3, 2.4f}});
  }
}

std::vector<Plant> Plants(const Land& land, const std::vector<Thing>& things) {
  std::vector<Plant> plants;
  constexpr int spacing = 9, places = static_cast<int>(villageMapLength) / spacing;  // m
  for (int i = 0; i < places * places; ++i) {
    const int column = i % places, row = i / places;
    const auto chance = [&](uint32_t what) { return Random(column, row, what); };
    const Vec2 at = float{spacing} * (Vec2(column, row) + Vec2(chance(81), chance(82)));
    const float toMiddle = glm::length(at - village), wooded = VillageLand::Wooded(at), kind = chance(85);
    const Ground ground = land.GroundAt(at);
    const auto isClose = [&](const Thing& thing) {
      return glm::length(thing.at - at) < 2.5f + std::max(thing.size.x, thing.size.y);
    };
    if (toMiddle < 15 || ground == Ground::Earth || ground == Ground::Rock ||
        std::ranges::any_of(things, isClose))
      continue;
    const auto add = [&](const char* species, float least, float most) {
      plants.push_back({species, at, glm::mix(least, most, chance(86)), 360 * chance(87)});
    };
    if (const float toWater = VillageLand::ToWater(at); toWater < 2) {
      if (toWater > -1.6f) add("reeds.qzt", 0.8f, 1.2f);
    } else if (ground == Ground::Sand) {
      continue;
    } else if (chance(84) < 0.07f + 0.75f * wooded) {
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
