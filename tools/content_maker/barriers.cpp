#include "barriers.h"

#include <algorithm>

#include "buildings.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "map_writer.h"
#include "world/static_barriers.h"

namespace {

struct Point {
  float x = 0, y = 0, z = 0;
};

struct Quad {
  std::vector<Point> corners;
};
struct Cylinder {
  Point bottom;
  float radius = 0, height = 0;
};
struct Barrier {
  std::string mesh;
  std::vector<Quad> quads;
  std::vector<Cylinder> cylinders;
};
struct Barriers {
  int schema = 2;
  std::vector<Barrier> profiles;
};

constexpr float bridgeWall = bridgeWidth / 2 - 0.15f;     // m from its middle
constexpr float bridgePillar = 0.3f, houseCorner = 0.1f;  // m around

// A quad keeps them off beyond its ends, too, as if it were that much longer; so it is shorter than its wall,
// and posts at the ends let everybody round the corner.
Quad Wall(Vec2 from, Vec2 to) {
  constexpr float low = -1, high = 2;  // m
  const Vec2 end = bodyRadius * glm::normalize(to - from);
  from += end, to -= end;
  return {{{from.x, low, from.y}, {to.x, low, to.y}, {from.x, high, from.y}, {to.x, high, to.y}}};
}

Cylinder Post(Vec2 at, float radius) { return {{at.x, -1, at.y}, radius, 3}; }

// A wall on each side, with a pillar at each end.
Barrier BridgeWalls(const std::string& bridge) {
  Barrier walls{bridge, {}, {}};
  for (float x : {-bridgeWall, bridgeWall}) {
    const Vec2 from{x, -bridgeLength / 2}, to{x, bridgeLength / 2};
    walls.quads.push_back(Wall(from, to));
    for (Vec2 end : {from, to}) walls.cylinders.push_back(Post(end, bridgePillar));
  }
  return walls;
}

Barrier Walls(const Thing& house) {
  const Vec2 a = house.size / 2.0f, b{a.x, -a.y};
  Barrier walls{house.model, {Wall(a, b), Wall(b, -a), Wall(-a, -b), Wall(-b, a)}, {}};
  for (Vec2 corner : {a, b, -a, -b}) walls.cylinders.push_back(Post(corner, houseCorner));
  return walls;
}

}  // namespace

void WriteBarriers(const ContentFolder& assets, const std::string& map, std::span<const Thing> houses,
                   const std::string& bridge, const std::string& gate) {
  Barriers barriers;
  if (!bridge.empty()) barriers.profiles.push_back(BridgeWalls(bridge));
  if (!gate.empty())
    barriers.profiles.push_back({gate, {}, {{{-gatePost, -1, 0}, 1, 6}, {{gatePost, -1, 0}, 1, 6}}});
  for (const Thing& house : houses)
    if (std::ranges::find(barriers.profiles, house.model, &Barrier::mesh) == barriers.profiles.end())
      barriers.profiles.push_back(Walls(house));
  assets.Write("world/bridge-v119/" + map + ".json", WriteRecord(barriers));
}
