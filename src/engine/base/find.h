#pragma once
#include <algorithm>
#include <functional>

// The first element that has this value, or that fits. None: a null pointer.
template <class Range, class Value, class Of = std::identity>
auto* FindIn(Range& range, const Value& value, Of of = {}) {
  const auto found = std::ranges::find(range, value, of);
  return found == std::ranges::end(range) ? nullptr : &*found;
}
template <class Range, class Fits>
auto* FindIf(Range& range, Fits fits) {
  const auto found = std::ranges::find_if(range, fits);
  return found == std::ranges::end(range) ? nullptr : &*found;
}
