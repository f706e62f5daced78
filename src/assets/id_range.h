#pragma once
#include <cstddef>
#include <cstdint>

struct IdRange {
  int32_t first, last;
  constexpr bool Contains(int64_t id) const { return first <= id && id <= last; }
  constexpr size_t Count() const { return static_cast<size_t>(last - first + 1); }
};
