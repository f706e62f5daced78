// The HUD over the practice village.
#include "village_interface.h"

namespace {

void Play(QzMorvGame&) {}

void Ours(benchmark::State& state) { MeasureOurs(state, Play); }
BENCHMARK(Ours)->Unit(benchmark::kMicrosecond);

void Peer(benchmark::State& state) { MeasurePeer(state, Play); }
BENCHMARK(Peer)->Unit(benchmark::kMicrosecond);

}  // namespace
