#include <benchmark/benchmark.h>
#include <time.h>

#include <algorithm>

#include "assets/native_assets.h"
#include "companions/practice_phone.h"
#include "companions/practice_world.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "world/map.h"

namespace {

// The practice village, without pictures: only the client's own work counts.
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

double ThreadSeconds() {  // of work; other programs don't count
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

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

// From one corner of the map to the other, 6 m a second. `worst_ms` is the longest that one frame took.
void WalkAcrossTheMap(benchmark::State& state) {
  constexpr float cornerX = villageX - 45000, cornerY = villageY - 41000, way = 70000;  // cm
  World world(cornerX, cornerY);
  double worst = 0;
  for (auto _ : state)
    for (float away = 0; away < way; away += 20) {
      const double start = ThreadSeconds();
      world.map->Around(cornerX + away, cornerY + away);
      world.engine.Frame();
      worst = std::max(worst, ThreadSeconds() - start);
    }
  state.counters["worst_ms"] = worst * 1000;
}
BENCHMARK(WalkAcrossTheMap)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
