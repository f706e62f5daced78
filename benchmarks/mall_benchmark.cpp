// A pass of the item mall, full of offers, beside one of the HUD: it may take no longer.
#include "ui/panels.h"
#include "village_interface.h"

namespace {

void OpenMall(QzMorvGame& game) {
  constexpr double answers = 2;  // s
  OpenPanel("Itemshop");
  for (const double end = game.GetEngine().clock.Now() + answers; game.GetEngine().clock.Now() < end;)
    game.GetEngine().Frame();
}

void Mall(benchmark::State& state) { MeasureOurs(state, OpenMall); }
BENCHMARK(Mall)->Unit(benchmark::kMicrosecond);

void HudAlone(benchmark::State& state) {
  MeasureOurs(state, [](QzMorvGame&) {});
}
BENCHMARK(HudAlone)->Unit(benchmark::kMicrosecond);

}  // namespace
