#include <benchmark/benchmark.h>

#include "actors/actors.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "frame_work.h"
#include "tests/support/content.h"
#include "tests/support/in_the_village.h"
#include "tests/support/logged_in.h"
#include "world/map.h"
#include "world/water_reflection.h"
#include "world/water_refraction.h"
#include "world/weather.h"
#include "world/world.h"

// The real client in the practice village, without a graphics device. The peer does only what nobody can do
// without when someone new arrives: it reads a figure's files.

namespace {

constexpr int arriving = 30, classes = 8;
constexpr int weapons[] = {19, 1009, 2009, 3009, 5009, 7009};           // items
constexpr int others[] = {101, 8001, 20016, 9004, 9010, 20009};         // dog, stone, and villagers
constexpr Vec2 tour[] = {{0, 30}, {0, 55}, {0, 0}, {14, 10}, {-8, 6}};  // m from the square's middle

// Every fifth isn't a player. They stand in rows before the player.
QzActorSnapshot Guest(int number) {
  QzActorSnapshot guest{.id = 2 + number, .race = number % classes, .type = ActorType::player};
  guest.parts = {number % 2, weapons[number % std::size(weapons)], 0, 0, 0, 0};
  if (number % 5 == 0) guest = {.id = guest.id, .race = others[number / 5], .type = ActorType::npc};
  guest.x = static_cast<float>(villageX + 150 * (number % 6) - 375);
  guest.y = static_cast<float>(villageY + 150 * (number / 6) + 300);
  return guest;
}

// Each run has another client, which has seen none of them yet.
void ThirtyArriveAtOnce(benchmark::State& state) {
  const LogCapture log;
  FrameWork work;
  for (auto _ : state) {
    state.PauseTiming();
    QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
    world.main = QzActorSnapshot{.id = 1, .type = ActorType::player, .x = villageX, .y = villageY};
    LoggedIn client(WriteRecord(world));
    client.Until([&] { return client.game.WorldShows(); });
    client.Seconds(3);
    for (int number = 0; number < arriving; ++number) world.actors.push_back(Guest(number));
    client.session->Says("tick", world);
    work.BeginRun();
    state.ResumeTiming();
    while (client.game.actors->All().size() <= arriving) work.Frame(client.engine);
  }
  work.Tell(state);
}
BENCHMARK(ThirtyArriveAtOnce)->Unit(benchmark::kMillisecond)->Iterations(5);

// Grass, rain, and water that mirrors the village.
void BeRich(QzMorvGame& game, bool rich) {
  game.world->SetQuality(3);
  game.world->weather->SetMode(rich ? Weather::rain : Weather::clear);
  if (rich) return;
  game.map->ConfigureGrass(-1);
  game.view->GetNode().Find<QzPlanarWaterReflection>()->SetEnabled(false);
  game.view->GetNode().Find<QzUltraRefractionV142>()->SetEnabled(false);
}

void Walk(InTheVillage& client, FrameWork& work) {
  client.Seconds(1);
  client.engine.input.KeyDown(Key::W);
  work.BeginRun();
  for (const Vec2& place : tour)
    for (int frame = 0; frame < 300; ++frame) {
      const Vec2 way = place - client.Place();
      client.game.control->Look(180 - glm::degrees(std::atan2(way.x, way.y)), 34);
      work.Frame(client.engine);
    }
}

// Past houses and people, who walk, too. `times_plain`: as much work as the same walk without all that
// BeRich adds.
void WalkThroughTheVillage(benchmark::State& state) {
  const LogCapture log;
  FrameWork work, plain;
  for (auto _ : state) {
    state.PauseTiming();
    {
      InTheVillage client;
      BeRich(client.game, false);
      Walk(client, plain);
    }
    InTheVillage client;
    BeRich(client.game, true);
    state.ResumeTiming();
    Walk(client, work);
  }
  work.Tell(state);
  state.counters["times_plain"] = work.Seconds() / plain.Seconds();
}
BENCHMARK(WalkThroughTheVillage)->Unit(benchmark::kMillisecond)->Iterations(5);

// From the cove's landing place to its lighthouse, 6 m a second, while new ground comes.
void WalkAcrossTheCove(benchmark::State& state) {
  constexpr Vec2 way{-360, -400};  // m
  constexpr int frames = 2700;
  const LogCapture log;
  FrameWork work;
  for (auto _ : state) {
    state.PauseTiming();
    QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
    world.main = QzActorSnapshot{.id = 1, .type = ActorType::player, .x = coveX, .y = coveY};
    LoggedIn client(WriteRecord(world));
    client.Until([&] { return client.game.WorldShows(); });
    BeRich(client.game, true);
    client.Seconds(5);
    work.BeginRun();
    state.ResumeTiming();
    for (int frame = 0; frame < frames; ++frame) {
      client.game.local += Vec3(way.x, 0, way.y) / float{frames};
      work.Frame(client.engine);
    }
  }
  work.Tell(state);
}
BENCHMARK(WalkAcrossTheCove)->Unit(benchmark::kMillisecond)->Iterations(5);

void PeerReadsAFigure(benchmark::State& state) {
  const std::string folder = PracticeFolder() + "/models/warrior/";
  for (auto _ : state)
    for (const char* file : {"model.gr2", "body.tga", "hair.gr2", "hair.tga"})
      benchmark::DoNotOptimize(ReadFile(folder + file));
}
BENCHMARK(PeerReadsAFigure)->Unit(benchmark::kMillisecond);

}  // namespace
