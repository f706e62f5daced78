#include "barriers.h"

#include "buildings.h"
#include "content_folder.h"
#include "engine/json/record.h"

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

Quad BridgeWall(float x) {
  constexpr float z = bridgeLength / 2, low = -1, high = 2;  // m
  return {{{x, low, -z}, {x, low, z}, {x, high, -z}, {x, high, z}}};
}

}  // namespace

void WriteBarriers(const ContentFolder& assets, const std::string& map, const std::string& bridge,
                   const std::string& gate) {
  constexpr float wall = bridgeWidth / 2 - 0.15f;
  const Barriers barriers{.profiles = {{bridge, {BridgeWall(-wall), BridgeWall(wall)}, {}},
                                       {gate, {}, {{{-gatePost, -1, 0}, 1, 6}, {{gatePost, -1, 0}, 1, 6}}}}};
  assets.Write("world/bridge-v119/" + map + ".json", WriteRecord(barriers));
  assets.Write("world/bridge-v119/index.txt", map + '\n');
}
