#pragma once
#include <optional>
#include <vector>

#include "engine/base/math.h"
#include "models/original_model.h"

class Mesh;

// The way that a blade has just taken, as a band that fades behind it. Times are seconds, places are in the
// world.
class QzPcWeaponTraceSpline {
 public:
  using Blade = QzMorvOriginalModel::WeaponTrace;
  void Observe(double now, const std::optional<Blade>& blade);  // each frame; none: it isn't swung
  void Reset() { samples.clear(); }

  // Makes the band's corners, two for each of its places; none: there is nothing to see.
  void Fill(double now, const Mat4& worldToLocal, Mesh& mesh) const;

 private:
  struct Sample {
    double born;
    Blade blade;
  };
  std::vector<Vec3> Rail(double now, Vec3 Blade::*end) const;
  std::vector<Vec3> Tangents(Vec3 Blade::*end) const;
  float Between(size_t later) const;  // s from the next older sample

  std::vector<Sample> samples;  // the newest first
  double lastNow = 0;
};
