#pragma once
#include <span>
#include <vector>

#include "engine/base/math.h"

// Boxes side by side, so that several are tested at once.
class BoxList {
 public:
  void Clear();
  void Add(const Bounds& box);

  struct Found {
    uint32_t box;  // in the order of adding
    float beyond;  // m that it reaches behind the last plane, on its inner side
  };
  // Those that lie wholly or in part on the inner side of all planes.
  void Find(std::span<const Plane> planes, std::vector<Found>& inside) const;

 private:
  using Four = float __attribute__((vector_size(16)));
  struct FourBoxes {
    Four center[3], extents[3];  // by axis
  };
  struct Side;
  std::vector<FourBoxes> fours;
  uint32_t count = 0;
};
