#pragma once
#include <benchmark/benchmark.h>
#include <time.h>

#include <algorithm>
#include <numeric>
#include <string>
#include <vector>

#include "engine/engine.h"

inline double ThreadTime() {  // s that this thread had
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

// The client's own work in each frame of runs that repeat: time that the main thread had. Of the same frame
// in several runs the shortest time counts, because the rest is the machine's.
class FrameWork {
 public:
  // Memory that was in use before is there at once. How long the machine takes to find new one isn't ours.
  FrameWork() {
    const Engine engine({.draw = false});  // the first one sets up the heap
    std::vector<std::string> used;
    for (int i = 0; i < 5; ++i) used.emplace_back(30 << 20, ' ');
  }

  void BeginRun() { frame = 0; }
  void Frame(Engine& engine) {
    Frame([&] { engine.Frame(); });
  }
  template <class Work>
  void Frame(Work work) {
    const double start = ThreadTime();
    work();
    const double time = ThreadTime() - start;
    if (frame == shortest.size()) shortest.push_back(time);
    shortest[frame] = std::min(shortest[frame], time);
    ++frame;
  }
  double Seconds() const { return std::accumulate(shortest.begin(), shortest.end(), 0.0); }  // of a run
  // `frame_ms`: of a frame on average. `worst_ms`: of the one that took the longest; a player would notice 8.
  void Tell(benchmark::State& state) const {
    state.counters["frame_ms"] = 1000 * Seconds() / static_cast<double>(shortest.size());
    state.counters["worst_ms"] = 1000 * *std::ranges::max_element(shortest);
  }

 private:
  std::vector<double> shortest;  // s, by frame
  size_t frame = 0;
};
