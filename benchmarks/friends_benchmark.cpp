// A thousand friends. The peer shows ten.
#include "session/systems_document.h"
#include "ui/panels.h"
#include "village_interface.h"

namespace {

// The count is a template argument, so each size is a plain function that can be handed to
// MeasureOurs.
template <int count>
void OpenFriends(QzMorvGame& game) {
  auto systems = std::make_shared<QzSystems>(*game.systems);
  systems->social224->revision = 1'000'000;
  systems->social224->friends.clear();
  // Starting at 10,000 keeps all names equally long. Every third is online: 334 of 1,000, or 4 of
  // 10.
  for (int i = 0; i < count; ++i)
    systems->social224->friends.push_back(
        {.name = "Barát" + std::to_string(10'000 + i), .key = i + 1, .online = i % 3 == 0});
  game.StandInDocuments().systems = std::move(systems);
  OpenPanel("Barátok");
}

void Ours(benchmark::State& state) { MeasureOurs(state, OpenFriends<1000>); }
BENCHMARK(Ours)->Unit(benchmark::kMicrosecond);

// The same panel measured the same way, only with a shorter list.
void Peer(benchmark::State& state) { MeasureOurs(state, OpenFriends<10>); }
BENCHMARK(Peer)->Unit(benchmark::kMicrosecond);

}  // namespace
