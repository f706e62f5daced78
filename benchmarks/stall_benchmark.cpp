/*
 * Puts 128 things before the player and times whole engine frames with them there. Both benchmarks
 * go the same way: they change what the test server answers, wait until the client's own list
 * holds the new things, let two seconds pass and hand over to Frames. Place gives both the same
 * spots, so that their times can be compared.
 */
#include <benchmark/benchmark.h>

#include "actors/actors.h"
#include "commerce/city_stalls.h"
#include "commerce/commerce.h"
#include "commerce/market.h"
#include "engine/base/log.h"
#include "engine/json/record.h"
#include "tests/support/in_the_village.h"

// Frames on the square with 128 stalls of players' shops before the player's eyes, with their banners, and
// without a graphics device. The peer are as many villagers who stand there, with their names.

namespace {

constexpr int shown = 128;

// Sixteen to a row, 190 apart, with rows 260 apart that start 700 from the player. Number 0 lies
// at (-1520, -700) from the player, number 17 at (-1330, -960) and the last, 127, at (1330,
// -2520).
Vec2 Place(const QzWorldSnapshot& state, int i) {  // cm
  return Vec2(state.main->x, state.main->y) + Vec2(190 * (i % 16 - 8), -700 - 260 * (i / 16));
}

void Frames(benchmark::State& state, InTheVillage& client) {
  client.game.control->Look(0, 14);
  for (auto _ : state) client.engine.Frame();
}

void Stalls(benchmark::State& state) {
  const LogCapture log;
  InTheVillage client;
  const QzWorldSnapshot& told = *client.game.state;
  QzShopWorld197 city{.actor = told.main->id, .worldEpoch = told.worldEpoch, .connected = true};
  for (int i = 0; i < shown; ++i) {
    const IVec2 place(Place(told, i));
    city.entities.push_back({.vid = 1 + i,
                             .type = i % stallTypes,
                             .banner = i % 6,
                             .x = place.x,
                             .y = place.y,
                             .title = "Bolt " + std::to_string(i)});
  }
  // The text is written once and kept in the answer, so a request during the timed frames doesn't
  // write 128 records again.
  client.server->On("offlineShop", [text = WriteRecord(city)] { return text; });
  client.Until([&] { return client.game.commerce->market->stalls->All().size() == shown; });
  client.Seconds(2);
  Frames(state, client);
}

void PeerVillagers(benchmark::State& state) {
  const LogCapture log;
  InTheVillage client;
  // A copy, as the villagers are added to what the client was told already; the actors from before
  // stay in it and have to be counted in the wait below.
  QzWorldSnapshot told = *client.game.state;
  const size_t before = told.actors.size();
  const int races[] = {9004, 9010, 20005, 20016, 20040, 20128};
  for (int i = 0; i < shown; ++i) {
    const Vec2 place = Place(told, i);
    told.actors.push_back({.id = 1000 + i,
                           .race = races[i % std::size(races)],
                           .type = ActorType::npc,
                           .x = place.x,
                           .y = place.y,
                           .name = "Falusi " + std::to_string(i)});
  }
  client.server->On("tick", [text = WriteRecord(told)] { return text; });
  client.Until([&] { return client.game.actors->All().size() >= before + shown; });
  client.Seconds(2);
  Frames(state, client);
}

}  // namespace

BENCHMARK(Stalls)->Unit(benchmark::kMillisecond);
BENCHMARK(PeerVillagers)->Unit(benchmark::kMillisecond);
