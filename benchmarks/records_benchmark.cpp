/*
 * Times four passes over one large world document: reading it into records, parsing it with
 * simdjson and with nlohmann-json into their own trees, and writing the records back to text.
 * Document builds the text from Actor's made-up actors on its first call and keeps it, so the four
 * share the same bytes. Finish turns iterations into a byte rate by that text's length, also for
 * the writer.
 */
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <nlohmann/json.hpp>

#include "engine/json/record.h"
#include "session/world_document.h"

// A state document of 4096 actors, which arrives 25 times a second, into records. It may take at most three
// times as long as simdjson's parse into its own tree, and has to be eight times as fast as nlohmann-json's.

namespace {

// The same number gives the same actor in each run. Multiples of 4 are players, whose race comes
// out as 0 or 4; number 5 gets id 100005, race 105 and type 0.
QzActorSnapshot Actor(int number) {
  const bool player = number % 4 == 0;
  const auto spread = static_cast<float>(number);
  QzActorSnapshot actor{
      .id = 100000 + number, .race = player ? number % 8 : 100 + number, .type = player ? 6 : 0};
  actor.x = 969600 + 0.25f * spread;
  actor.y = 274800 - 0.37f * spread;
  actor.angle = static_cast<float>(number % 3600) / 10;
  actor.name = (player ? "Őrző" : "Szürke farkas ") + std::to_string(number);
  actor.level = 1 + number % 120;
  actor.hp = actor.maxHp = 1200 + number;
  actor.moveSpeed = actor.attackSpeed = 100;
  actor.affectFlags = {0, 0};
  if (player) {
    actor.playerId = 7000000000 + number;
    actor.parts = {11299, 189, 0, 5004, 85001, 0};
    actor.shining = {0, 0, 65011, 0};
  }
  // Odd numbers walk. Players are even, so none of them has a path: a quarter are players, half
  // are walking others and a quarter are standing others.
  if (number % 2)
    actor.path = {.known = true,
                  .fromX = actor.x,
                  .fromY = actor.y,
                  .toX = actor.x + 250.5,
                  .toY = actor.y,
                  .durationMs = 900};
  return actor;
}

const std::string& Document() {
  static const std::string text = [] {
    // Actor 0 is written twice, as `main` and as the first of the list.
    QzWorldSnapshot world{.stage = "playing", .worldEpoch = 777, .main = Actor(0)};
    for (int i = 0; i < 4096; ++i) world.actors.push_back(Actor(i));
    return WriteRecord(world);
  }();
  return text;
}

void Finish(benchmark::State& state) { state.SetBytesProcessed(state.iterations() * Document().size()); }

void Records(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(ReadRecord<QzWorldSnapshot>(Document()));
  Finish(state);
}
BENCHMARK(Records)->Unit(benchmark::kMillisecond);

void SimdjsonTree(benchmark::State& state) {
  // The copy with the padding that simdjson reads beyond the text is made once, outside the timed
  // loop. The parser is kept as well, so later rounds reuse its buffers.
  const simdjson::padded_string text(Document());
  simdjson::dom::parser parser;
  for (auto _ : state) benchmark::DoNotOptimize(parser.parse(text).error());
  Finish(state);
}
BENCHMARK(SimdjsonTree)->Unit(benchmark::kMillisecond);

void NlohmannTree(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(Document()));
  Finish(state);
}
BENCHMARK(NlohmannTree)->Unit(benchmark::kMillisecond);

void WriteRecords(benchmark::State& state) {
  const auto world = ReadRecord<QzWorldSnapshot>(Document());
  for (auto _ : state) benchmark::DoNotOptimize(WriteRecord(*world));
  Finish(state);
}
BENCHMARK(WriteRecords)->Unit(benchmark::kMillisecond);

}  // namespace
