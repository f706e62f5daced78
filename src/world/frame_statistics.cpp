/*
 * Collects frame times in a ring and sorts a copy of it when the figures are due, so the ring
 * keeps its order.
 */
#include "world/frame_statistics.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {
constexpr double longestFrame = 10'000;  // ms; what takes longer was a pause
}

void FrameStatistics::Add(double seconds, double now) {
  const double frame = seconds * 1000;
  if (frame > 0 && frame < longestFrame) {
    frames[frameAt++ % kept] = static_cast<float>(frame);
    frameCount = std::min(frameCount + 1, kept);
  }
  if (now < nextStats || frameCount == 0) return;
  nextStats = now + 1;
  Refresh();
}

void FrameStatistics::Refresh() {
  std::array<float, kept> ordered = frames;
  // Until the ring is full, only its first frameCount places hold times.
  const auto end = ordered.begin() + frameCount;
  std::sort(ordered.begin(), end);
  AverageMs = std::accumulate(ordered.begin(), end, 0.f) / static_cast<float>(frameCount);
  // Rounds up: of 120 frames it takes the 114th, of a single frame that one.
  P95Ms = ordered[std::min(frameCount, (frameCount * 95 + 99) / 100) - 1];
}

void FrameStatistics::Clear() {
  frameAt = frameCount = 0;
  AverageMs = P95Ms = 0;
}
