#pragma once
#include <optional>
#include <string>
#include <vector>

#include "land.h"

class ContentFolder;

inline constexpr float chunkLength = 256;  // m

// What smokes, burns and shines on a thing, from its foot.
struct Lively {
  std::optional<Vec3> chimney{}, fire{}, lantern{}, beacon{};
  std::vector<Vec3> windows{};  // in walls that look along the z axis
};

struct Thing {  // a house, a bridge, a barrel
  std::string model;
  Vec2 at{0};            // m from the map's corner
  float yaw = 0;         // degrees
  Vec2 size{0};          // m that nobody can walk on
  Vec2 middle{0};        // of that, from its foot
  float height = 0;      // 0: on the ground
  bool walkway = false;  // its size is what one can walk on instead, even over water
  bool walled = false;   // barriers keep those who walk off its walls
  float doorstep = 0;    // m before its front
  Lively lively{};

  Vec2 Place(Vec2 inside) const;           // on the map
  float Distance(Vec2 place) const;        // m from its size; negative inside
  Thing At(Vec2 place, float turn) const;  // the same there
};

struct Plant {
  std::string species;  // a file in world/vegetation/
  Vec2 at;
  float size = 1, yaw = 0;

  bool HasTrunk() const { return species != "bush.qzt" && species != "reeds.qzt"; }
};

struct MapPlan {
  std::string key;
  int columns, rows;  // chunks
  int baseX, baseY;   // the corner in the server's centimetres
  const Land& land;
  std::vector<Thing> things;
  std::vector<Plant> plants;

  Vec3 OnGround(Vec2 at) const { return {at.x, land.HeightAt(at), at.y}; }
  Vec3 FootOf(const Thing& thing) const {
    return thing.height == 0 ? OnGround(thing.at) : Vec3(thing.at.x, thing.height, thing.at.y);
  }
};

void WriteMap(const ContentFolder& assets, const MapPlan& plan);
