#pragma once
#include <string>
#include <vector>

#include "engine/base/math.h"

class QzMorvNativeAssets;

// How the two halves of the season's wings hang on somebody of one race.
struct QzSeasonWingRig259 {
  int race = 0;
  std::vector<float> values;  // four vectors, in the files' axes; the first two in cm

  // 0 and 1: where the halves turn, m; 2 and 3: what they flap and sway around.
  Vec3 Vector(int number) const;
};

struct QzSeasonWingRigs259 {
  int schema = 0;
  std::vector<QzSeasonWingRig259> rigs;
};

struct QzSeasonWingPose259 {
  static Quat Rotation(const QzSeasonWingRig259& rig, int half, double seconds);
};

std::vector<QzSeasonWingRig259> ReadSeasonWingRigs(QzMorvNativeAssets& assets);  // by race; throws
