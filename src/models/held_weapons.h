#pragma once
#include <array>
#include <optional>
#include <span>

#include "engine/base/math.h"

class ModelSurfaces;

// The box that a held weapon fills, as a matrix from a unit of 1 cm; y leads along the blade. `points` are
// some of its vertices, in m from the hand. None: no weapon is like that.
std::optional<Mat4> FitWeapon(std::span<const Vec3> points, int subtype);

// The weapons in a model's hands: 0 the right one, 1 the left. What is found out about them stays, since a
// weapon doesn't bend.
class HeldWeapons {
 public:
  bool Any(const ModelSurfaces& surfaces) const;
  // Both are places from the hand; `toHand` leads there from the model's own space. The tip is what is
  // farthest from it; none: too near or too far for a trace.
  std::optional<Vec3> Tip(ModelSurfaces& surfaces, size_t side, const Mat4& toHand);
  std::optional<Mat4> Fit(ModelSurfaces& surfaces, size_t side, const Mat4& toHand, int subtype);

 private:
  std::array<std::optional<Vec3>, 2> tips;
  std::array<std::optional<std::optional<Mat4>>, 2> fits;  // also when nothing fits
};
