#pragma once
#include <cstdint>
#include <string>

// What players are called for their rank points, which good deeds give and bad ones take.
struct QzPcRankV156 {
  static std::string Title(int64_t points, bool english);
  static std::string DisplayTitle(int64_t points, bool english);  // empty: it isn't worth showing
  static uint32_t ColorRgb(int64_t points);                       // 0xRRGGBB
};

struct QzRankVisibility {
  static bool Earned(int64_t points) { return points >= 50'000 || points <= -400'000; }
};
