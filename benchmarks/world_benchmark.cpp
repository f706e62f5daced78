#include <benchmark/benchmark.h>

#include <cmath>
#include <filesystem>

#include "assets/native_assets.h"
#include "companions/practice_phone.h"
#include "companions/practice_world.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "frame_work.h"
#include "tests/support/content.h"
#include "world/map.h"

namespace {

// The practice village, without pictures: only the client's own work counts. Its map may take 1 s, a height
// 1 µs.
struct World {
  LogCapture log;
  Engine engine{EngineOptions{.draw = false, .time = Clock::Mode::Steady}};
  QzMorvNativeAssets assets{engine};
  QzMorvMap* map;

  explicit World(float x = villageX, float y = villageY) {
    PracticePhone().AddTo(engine);
    map = &engine.scene.AddNode("map").Add<QzMorvMap>(assets);
    map->StartRoutine(map->Prepare(x, y, false));
    while (!map->Ready && !map->Failure) engine.Frame();
  }
};

void PrepareTheVillage(benchmark::State& state) {
  for (auto _ : state) World();
}
BENCHMARK(PrepareTheVillage)->Unit(benchmark::kMillisecond);

void AskForAHeight(benchmark::State& state) {
  World world;
  for (int i = 0; i < 3; ++i) world.engine.Frame();
  float away = 0;
  for (auto _ : state) {
    away = away < 2000 ? away + 1.5f : 0;  // a new place each time
    benchmark::DoNotOptimize(world.map->Height(villageX + away, villageY));
  }
}
BENCHMARK(AskForAHeight);

// From one corner of the map to the other, 6 m a second.
void WalkAcrossTheMap(benchmark::State& state) {
  constexpr float cornerX = villageX - 45000, cornerY = villageY - 41000, way = 70000;  // cm
  FrameWork work;
  for (auto _ : state) {
    state.PauseTiming();
    World world(cornerX, cornerY);
    work.BeginRun();
    state.ResumeTiming();
    for (float away = 0; away < way; away += 20) {
      world.map->Around(cornerX + away, cornerY + away);
      work.Frame(world.engine);
    }
  }
  work.Tell(state);
}
BENCHMARK(WalkAcrossTheMap)->Unit(benchmark::kMillisecond)->Iterations(5);

// What nobody can do without who shows the village.
void PeerReadsTheMap(benchmark::State& state) {
  for (auto _ : state)
    for (const char* folder : {"maps/kelvor2_map_a1", "models", "vegetation", "textures"})
      for (const auto& entry :
           std::filesystem::recursive_directory_iterator(PracticeFolder() + "/world/" + folder))
        if (entry.is_regular_file()) benchmark::DoNotOptimize(ReadFile(entry.path()));
}
BENCHMARK(PeerReadsTheMap)->Unit(benchmark::kMillisecond);

// Between the corners of a square of a single array.
void PeerMixesFourHeights(benchmark::State& state) {
  constexpr int side = 1024;
  const std::vector<float> heights(side * side, 1);
  float away = 0;
  for (auto _ : state) {
    away = away < side - 2 ? away + 0.75f : 0;
    const int column = static_cast<int>(away);
    const float* at = &heights[static_cast<size_t>(column) * side + column];
    const float share = away - static_cast<float>(column);
    benchmark::DoNotOptimize(
        std::lerp(std::lerp(at[0], at[1], share), std::lerp(at[side], at[side + 1], share), share));
  }
}
BENCHMARK(PeerMixesFourHeights);

}  // namespace
