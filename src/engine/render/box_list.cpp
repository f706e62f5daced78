/*
 * Tests many boxes against a set of planes, four boxes at a time with vector arithmetic. Add
 * spreads the boxes over the lanes, and Find returns the numbers of those that no plane shuts out.
 */
#include "engine/render/box_list.h"

#include <algorithm>

void BoxList::Clear() {
  fours.clear();
  count = 0;
}

void BoxList::Add(const Bounds& box) {
  // Box 5 goes to lane 1 of the second four.
  const uint32_t lane = count++ % 4;
  if (lane == 0) fours.emplace_back();
  for (int axis = 0; axis < 3; ++axis) {
    fours.back().center[axis][lane] = box.center[axis];
    fours.back().extents[axis][lane] = box.extents[axis];
  }
}

// A plane, ready for four boxes at once.
struct BoxList::Side {
  Four normal[3], size[3], distance;

  explicit Side(const Plane& plane) : distance(Four{} + plane.distance) {
    for (int axis = 0; axis < 3; ++axis) {
      normal[axis] = Four{} + plane.normal[axis];
      size[axis] = Four{} + std::abs(plane.normal[axis]);
    }
  }
  // The signed distance of the box's farthest corner along the normal; below 0 the whole box lies
  // outside.
  Four ReachOf(const FourBoxes& boxes) const {
    const auto& [center, extents] = boxes;
    return distance + center[0] * normal[0] + center[1] * normal[1] + center[2] * normal[2] +
           extents[0] * size[0] + extents[1] * size[1] + extents[2] * size[2];
  }
};

void BoxList::Find(std::span<const Plane> planes, std::vector<Found>& inside) const {
  const std::vector<Side> sides(planes.begin(), planes.end());
  inside.clear();
  for (uint32_t first = 0; first < count; first += 4) {
    Four reach{};
    decltype(reach < reach) outside{};
    for (const Side& side : sides) {
      // Overwritten for each plane, so the value reported belongs to the last one: the order of
      // the planes matters.
      reach = side.ReachOf(fours[first / 4]);
      outside |= reach < 0;
    }
    // The last four may be partly filled: of 6 boxes, the second round reads 2 lanes.
    for (uint32_t lane = 0; lane < std::min(4u, count - first); ++lane)
      if (!outside[lane]) inside.push_back({first + lane, reach[lane]});
  }
}
