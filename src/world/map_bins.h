#pragma once
#include <cmath>
#include <cstdint>

// The squares in which a map's floors and barriers are sorted, so that a question looks at one or two of
// them.
struct MapBins {
  static constexpr double size = 32;  // m
  int64_t left, right, near, far;     // with both ends

  static int64_t Of(double place) { return static_cast<int64_t>(std::floor(place / size)); }
  static uint64_t Key(int64_t column, int64_t row) {
    return static_cast<uint64_t>(column) << 32 | static_cast<uint32_t>(row);
  }
  MapBins(double lowX, double highX, double lowZ, double highZ)
      : left(Of(lowX)), right(Of(highX)), near(Of(lowZ)), far(Of(highZ)) {}

  int64_t Count() const { return (right - left + 1) * (far - near + 1); }
  // Row by row; ends early, with true, when `visit` gives true.
  template <class Visit>
  bool Any(Visit visit) const {
    for (int64_t row = near; row <= far; ++row)
      for (int64_t column = left; column <= right; ++column)
        if (visit(Key(column, row))) return true;
    return false;
  }
};
