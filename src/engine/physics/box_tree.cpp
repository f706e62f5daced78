/*
 * Builds a tree with up to four children per branch by reordering the boxes in place. Add splits
 * its boxes twice, stores the bounds of each part and recurses until a part fits into a leaf.
 * Deeper splits shuffle only within their part, so a leaf can name its boxes by their places in
 * the final order, which Build returns.
 */
#include "engine/physics/box_tree.h"

#include <algorithm>
#include <limits>

std::vector<uint32_t> BoxTree::Build(std::span<const Bounds> bounds) {
  std::vector<Box> boxes;
  boxes.reserve(bounds.size());
  for (const Bounds& box : bounds)
    boxes.push_back({box.Low(), box.High(), static_cast<uint32_t>(boxes.size())});
  branches.clear();
  root.reset();
  if (!boxes.empty()) root = Add(boxes, 0);

  std::vector<uint32_t> order;
  order.reserve(boxes.size());
  for (const Box& box : boxes) order.push_back(box.number);
  return order;
}

// Puts the boxes into their order, in place.
BoxTree::Child BoxTree::Add(std::span<Box> boxes, uint32_t firstPlace) {
  // The low two bits hold the count less one: three boxes from place 5 give 5 * 4 + 2 = 22, read
  // back as place 22 / 4 = 5 and 22 % 4 = 2 more. An empty span would wrap around, so callers keep
  // it out.
  if (boxes.size() <= mostInLeaf)
    return leafMark | (firstPlace * mostInLeaf + static_cast<uint32_t>(boxes.size()) - 1);
  const size_t self = branches.size();
  constexpr float nowhere = std::numeric_limits<float>::infinity();
  Branch branch{};
  // Inside out, so that a sweep misses the children that stay unused.
  branch.low.fill(Four{} + nowhere);
  branch.high.fill(Four{} - nowhere);
  branches.push_back(branch);

  auto [left, right] = Split(boxes);
  auto [a, b] = Split(left);
  auto [c, d] = Split(right);
  int i = 0;
  for (std::span<Box> part : {a, b, c, d}) {
    if (part.empty()) continue;
    Vec3 low = part[0].low, high = part[0].high;
    for (const Box& box : part) low = glm::min(low, box.low), high = glm::max(high, box.high);
    Child child = Add(part, firstPlace + static_cast<uint32_t>(part.data() - boxes.data()));
    for (int axis = 0; axis < 3; ++axis) {
      // By index, because the recursion may have moved the branches in memory.
      branches[self].low[axis][i] = low[axis];
      branches[self].high[axis][i] = high[axis];
    }
    branches[self].children[i++] = child;
  }
  return static_cast<Child>(self);
}

// Through the middle of where they are; when that leaves one side nearly empty, into equal halves.
std::array<std::span<BoxTree::Box>, 2> BoxTree::Split(std::span<Box> boxes) {
  if (boxes.size() <= mostInLeaf) return {boxes, {}};
  Vec3 low = boxes[0].low + boxes[0].high, high = low;
  for (const Box& box : boxes)
    low = glm::min(low, box.low + box.high), high = glm::max(high, box.low + box.high);
  Vec3 size = high - low;
  const int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
  // Twice the middle of the box, on the same scale as `low` and `high` above.
  auto place = [axis](const Box& box) { return box.low[axis] + box.high[axis]; };

  const float center = (low[axis] + high[axis]) / 2;
  auto middle =
      std::partition(boxes.begin(), boxes.end(), [&](const Box& box) { return place(box) < center; });
  const size_t fewest = boxes.size() / 4;
  // Of 8 boxes, 2 and 6 stand, but 1 and 7 become 4 and 4. Boxes that share one middle all land on
  // the right and are halved too, so the recursion ends.
  if (size_t left = middle - boxes.begin(); left < fewest || boxes.size() - left < fewest) {
    middle = boxes.begin() + boxes.size() / 2;
    std::nth_element(boxes.begin(), middle, boxes.end(),
                     [&](const Box& a, const Box& b) { return place(a) < place(b); });
  }
  return {std::span(boxes.begin(), middle), std::span(middle, boxes.end())};
}
