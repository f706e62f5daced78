#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

// Where the buildings and trees of a map stand, in metres from the map's corner.

struct QzObjectPlacement {
  int model = 0;  // in `models`
  Vec3 position;
  Quat rotation = noRotation;
};
struct QzMapObjects {
  std::vector<std::string> models;  // content paths
  std::vector<QzObjectPlacement> placements;
};
QzMapObjects ReadMapObjects(std::string_view file);

// What a tree's model calls its textures, and the ones to use instead.
using QzTextureRemaps = std::map<std::string, std::string, std::less<>>;

struct QzTreeSpecies {
  std::string model;  // a file in world/vegetation/
  QzTextureRemaps remaps;
};
struct QzTreePlacement {
  int species = 0;
  Vec3 position;
  float scale = 1;
  float yaw = 0;  // degrees
};
struct QzMapForest {
  std::vector<QzTreeSpecies> species;
  std::vector<QzTreePlacement> trees;
};
// Adds to `forest`. What stands there already when an error is thrown is sound: most maps do with fewer
// trees.
void ReadMapForest(std::string_view file, QzMapForest& forest);
