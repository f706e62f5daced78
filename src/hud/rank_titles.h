#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

// What players are called for their rank points, which good deeds give and bad ones take.
struct QzPcRankV156 {
  static std::string Title(int64_t points, bool english);
  static std::string DisplayTitle(int64_t points, bool english);  // empty: it isn't worth showing
  static uint32_t ColorRgb(int64_t points);                       // 0xRRGGBB

  // The way to the next title
  static int64_t Next(int64_t points);  // where it begins; -1: there is none
  static int64_t Remaining(int64_t points);
  static double Progress(int64_t points);  // 0..1

  // What a rank gives: the first is a number, the others are percentages.
  static constexpr int bonuses = 8;
  static std::array<int64_t, bonuses> Bonuses(int64_t points);
  static std::string_view BonusName(int bonus, bool english);

  static std::string Format(int64_t points);  // such as 1.250.000, in both languages
};

struct QzRankVisibility {
  static bool Earned(int64_t points) { return points >= 50'000 || points <= -400'000; }
};
