// The HUD over the practice village, with a hundred players on the square.
#include "engine/render/camera.h"
#include "gallery/crowd.h"
#include "hud/hud.h"
#include "hud/minimap.h"
#include "village_interface.h"

namespace {

void Gather(QzMorvGame& game) {
  game.offline = true;
  GatherCrowd(game, 100);
}

void Ours(benchmark::State& state) { MeasureOurs(state, Gather); }
BENCHMARK(Ours)->Unit(benchmark::kMicrosecond);

void Peer(benchmark::State& state) { MeasurePeer(state, Gather); }
BENCHMARK(Peer)->Unit(benchmark::kMicrosecond);

// What the minimap's camera sees, a few times a second, beside what the player sees in each frame.
void Look(benchmark::State& state, Prepare look) {
  const LogCapture log;
  Player player;
  player.Settle([](QzMorvGame&) {});
  for (auto _ : state) {
    player.engine.graphics.BeginFrame();
    look(player.game);
    player.engine.graphics.EndFrame();
  }
}

void MinimapLooks(benchmark::State& state) {
  Look(state, [](QzMorvGame& game) { game.hud->minimap->ground.Look(QzMinimapZoom::Range(1)); });
}
BENCHMARK(MinimapLooks)->Unit(benchmark::kMicrosecond);

void PlayerLooks(benchmark::State& state) {
  Look(state, [](QzMorvGame& game) { game.view->Render(); });
}
BENCHMARK(PlayerLooks)->Unit(benchmark::kMicrosecond);

}  // namespace
