/*
 * Ranges of ids that include both ends: {5, 7} contains 5 and 7 and counts 3.
 */
#pragma once
#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <span>

struct IdRange {
  int32_t first, last;
  /* Takes 64 bits, so a larger id isn't cut down into the range. */
  constexpr bool Contains(int64_t id) const { return first <= id && id <= last; }
  constexpr size_t Count() const { return static_cast<size_t>(last - first + 1); }
};

inline bool IsInAny(std::span<const IdRange> ranges, int64_t id) {
  return std::ranges::any_of(ranges, [id](const IdRange& range) { return range.Contains(id); });
}
