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
  // The end that is farthest from `hilt`, both in the world.
  std::optional<Vec3> Tip(const ModelSurfaces& surfaces, size_t side, Vec3 hilt);
  // From the hand; `toHand` leads there from the model's own space.
  std::optional<Mat4> Fit(const ModelSurfaces& surfaces, size_t side, const Mat4& toHand, int subtype);

 private:
  struct Vertex {
    size_t surface, index;
  };
  std::array<std::optional<Vertex>, 2> tips;
  std::array<std::optional<std::optional<Mat4>>, 2> fits;  // also when nothing fits
};
