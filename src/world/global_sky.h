#pragma once
#include <chrono>
#include <string_view>

// The sky of the whole world at an instant: the same for every player, without a server. Its day follows the
// game's standard time, an hour ahead of UTC all year.
struct QzGlobalSkyV168 {
  using Utc = std::chrono::sys_time<std::chrono::microseconds>;

  float Day = 0;          // 0 at night, 1 by day
  float Cloud = 0.06f;    // share of the sky
  float Clock = 0;        // s since midnight
  float Elevation = -12;  // of the sun, degrees
  float Progress = 0;     // of the day, 0..1
  bool Night = true;

  static QzGlobalSkyV168 At(Utc utc);
  static float Coverage(int64_t hour);  // clouds of that hour since 2020
  static bool Outdoor(std::string_view map);
};
