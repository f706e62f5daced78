#pragma once
#include <array>
#include <span>
#include <vector>

#include "engine/physics/sweep.h"

// Finds the boxes that a sweep meets. It is built as a whole, which is quick.
class BoxTree {
 public:
  // Answers the order in which the owner has to keep what the boxes stand for: `Along` counts that way,
  // so that neighbours in space are neighbours in memory.
  std::vector<uint32_t> Build(std::span<const Bounds> boxes);

  // Calls visit(place in that order) for each box that the sweep meets, or comes as close to as `reach`,
  // roughly the nearest first. The visitor may shorten the sweep.
  template <class Visit>
  void Along(const Sweep& sweep, Vec3 reach, Visit visit) const;

 private:
  using Four = float __attribute__((vector_size(16)));  // one number for each child
  using Child = uint32_t;  // a branch; or a leaf: its mark, its first place and how many more

  struct Branch {
    std::array<Four, 3> low, high;
    std::array<Child, 4> children;
  };
  struct Box {
    Vec3 low, high;
    uint32_t number;
  };
  Child Add(std::span<Box> boxes, uint32_t firstPlace);
  static std::array<std::span<Box>, 2> Split(std::span<Box> boxes);

  static constexpr Child leafMark = 1u << 31;
  static constexpr uint32_t mostInLeaf = 4;
  // Each level adds three at most, and leaves at most 9/16 of the boxes to the next.
  static constexpr size_t mostWaiting = 128;
  static constexpr float roundingSlack = 1.00001f;

  std::vector<Branch> branches;
  std::optional<Child> root;  // none: no boxes
};

template <class Visit>
void BoxTree::Along(const Sweep& sweep, Vec3 reach, Visit visit) const {
  if (!root) return;
  struct Waiting {
    Child child;
    float from;
  };
  std::array<Waiting, mostWaiting> stack;
  size_t waiting = 0;
  stack[waiting++] = {*root, 0};
  const Vec3 inverse = 1.0f / sweep.direction;
  const Vec3 least = sweep.origin - reach, most = sweep.origin + reach;

  while (waiting > 0) {
    auto [child, from] = stack[--waiting];
    if (from > sweep.distance) continue;
    if (child & leafMark) {
      const uint32_t first = (child & ~leafMark) / mostInLeaf;
      for (uint32_t i = 0; i <= child % mostInLeaf; ++i) visit(first + i);
      continue;
    }
    const Branch& branch = branches[child];
    Four enter{}, leave = Four{} + sweep.distance;
    for (int axis = 0; axis < 3; ++axis) {
      Four low = (branch.low[axis] - most[axis]) * inverse[axis];
      Four high = (branch.high[axis] - least[axis]) * inverse[axis];
      if (inverse[axis] < 0) std::swap(low, high);
      enter = enter < low ? low : enter;
      leave = high < leave ? high : leave;
    }
    const size_t first = waiting;
    for (int i = 0; i < 4; ++i) {
      if (!(enter[i] <= leave[i] * roundingSlack)) continue;
      size_t at = waiting++;
      for (; at > first && stack[at - 1].from < enter[i]; --at) stack[at] = stack[at - 1];
      stack[at] = {branch.children[i], enter[i]};
    }
  }
}
