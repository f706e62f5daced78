#pragma once
#include <chrono>
#include <string_view>

// Rules of the world's weather and calendar that need no server.
struct QzWorldClimatePolicy {
  using Utc = std::chrono::sys_time<std::chrono::microseconds>;
  using Local = std::chrono::local_time<std::chrono::microseconds>;

  static Local Budapest(Utc utc);               // the game's date and time
  static std::string_view Season(Local local);  // "winter", "spring", "summer" or "autumn"
  // How wet the ground is, 0..1, after some seconds of weather: 0 clear, 1 drizzle, 2 rain, 3 storm.
  static float AdvanceMoisture(float previous, int weather, double seconds);
  static int RainBudget(int tier);            // drops at a time, by graphics tier
  static bool Outdoor(std::string_view map);  // where mist may lie
};
