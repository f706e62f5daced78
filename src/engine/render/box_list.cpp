#include "engine/render/box_list.h"

#include <algorithm>

void BoxList::Clear() {
  fours.clear();
  count = 0;
}

void BoxList::Add(const Bounds& box) {
  const uint32_t lane = count++ % 4;
  if (lane == 0) fours.emplace_back();
  for (int axis = 0; axis < 3; ++axis) {
    fours.back().center[axis][lane] = box.center[axis];
    fours.back().extents[axis][lane] = box.extents[axis];
  }
}

void BoxList::Find(std::span<const Plane> planes, std::vector<Found>& inside) const {
  inside.clear();
  for (uint32_t first = 0; first < count; first += 4) {
    const auto& [center, extents] = fours[first / 4];
    Four reach{};
    decltype(reach < reach) outside{};
    for (const auto& [normal, distance] : planes) {
      const Vec3 size = glm::abs(normal);
      reach = distance + center[0] * normal.x + center[1] * normal.y + center[2] * normal.z +
              extents[0] * size.x + extents[1] * size.y + extents[2] * size.z;
      outside |= reach < 0;
    }
    for (uint32_t lane = 0; lane < std::min(4u, count - first); ++lane)
      if (!outside[lane]) inside.push_back({first + lane, reach[lane]});
  }
}
