// An exchange with 20,000 recipes, one of which is looked at.
#include "companions/item_list.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "ui/panels.h"
#include "village_interface.h"

namespace {

// Works on a copy of the game's systems, which then takes the place of the old one before the
// panel opens.
void OpenExchange(QzMorvGame& game) {
  auto systems = std::make_shared<QzSystems>(*game.systems);
  QzCubeState& cube = systems->cube;
  // Assigning a whole new value empties the rows and resets each field that isn't named here, so
  // it has to come before the loop. The cube carries the revision of the inventory that the game
  // has now, so the two agree.
  cube = {.revision = 1'000'000, .inventory = game.inventory->revision, .open = true, .ready = true};
  for (int i = 0; i < 20'000; ++i)
    cube.rows.push_back({.index = i,
                         .reward = practice_items::all[size_t(i) % std::size(practice_items::all)].vnum,
                         .count = 1,
                         .percent = 80,
                         .gold = 1000,
                         .affordable = true,
                         .category = "weapon",
                         .materials = {{practice_items::ore, 2, 40}, {practice_items::resin, 1, 12}}});
  game.StandInDocuments().systems = systems;
  OpenPanel("Cube · átváltás");
}

void Ours(benchmark::State& state) { MeasureOurs(state, OpenExchange); }
BENCHMARK(Ours)->Unit(benchmark::kMicrosecond);

void Peer(benchmark::State& state) { MeasurePeer(state, OpenExchange); }
BENCHMARK(Peer)->Unit(benchmark::kMicrosecond);

}  // namespace
