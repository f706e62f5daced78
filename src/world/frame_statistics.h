#pragma once
#include <array>

// How long the last frames took, worked out once a second.
class FrameStatistics {
 public:
  void Add(double seconds, double now);  // each frame
  void Clear();

  float AverageMs = 0;
  float P95Ms = 0;  // only one frame in twenty takes longer

 private:
  void Refresh();

  static constexpr int kept = 120;
  std::array<float, kept> frames{};  // ms
  int frameAt = 0, frameCount = 0;
  double nextStats = 0;  // s
};
