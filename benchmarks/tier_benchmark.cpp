#include <benchmark/benchmark.h>

#include "engine/base/log.h"
#include "tests/support/in_the_village.h"
#include "world/world.h"

namespace {

// What a picture of the village costs at each graphics tier: the client's work, and that of all processors
// which draw in place of a graphics card. Read the column CPU. No tier may cost more than the next one.
void PictureAtTier(benchmark::State& state) {
  const LogCapture log;
  static InTheVillage client({.draw = true});
  client.game.world->SetQuality(static_cast<int>(state.range(0)));
  client.Frames(30);
  for (auto _ : state) client.Frames(1);
}
BENCHMARK(PictureAtTier)->DenseRange(-1, 3)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}  // namespace
