#pragma once
#include <algorithm>
#include <cmath>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/text/utf8.h"

// Where an actor can be hit: spheres around its model, in the files' axes and centimetres.

// From there to metres as the model has them.
inline Vec3 FightPoint(float x, float y, float z) { return Vec3(-x, z, -y) * 0.01f; }

struct QzDefendingSphere {
  bool attached = false;  // goes along with `bone`
  std::string bone;
  float x = 0, y = 0, z = 0;
  float radius = 0;

  Vec3 Point() const { return FightPoint(x, y, z); }
  bool IsSound() const {
    constexpr float largest = 2000;
    constexpr size_t longestBone = 128;
    return std::isfinite(x) && std::isfinite(y) && std::isfinite(z) && radius > 0 && radius <= largest &&
           (!attached || (!bone.empty() && !IsLonger(bone, longestBone)));
  }
};

struct QzDefendingBody {
  std::string root;  // folder of the models that it fits
  std::vector<QzDefendingSphere> spheres;
};
inline constexpr size_t mostDefendingSpheres = 64;

// One body for several actors.
struct QzRaceDefenderV125 {
  std::vector<int> ids;
  QzDefendingBody body;
  std::string damage;  // the clip that shows a hit; may be empty
};
