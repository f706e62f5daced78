#include "gallery/world.h"

#include "core/game.h"
#include "core/world_load.h"
#include "engine/base/errors.h"
#include "engine/device/screenshot.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "gallery/fight.h"
#include "gallery/tripod.h"
#include "platform/platform.h"
#include "ui/kit.h"
#include "ui/panels.h"
#include "world/weather.h"
#include "world/world.h"

using namespace std::chrono_literals;

namespace {

constexpr double longestLoad = 30;  // s
constexpr int settling = 90;        // frames, until everything near has come
struct View {
  const char* name;
  Vec3 from, to;  // m from where the player stands
};
constexpr View views[] = {{"north", {0, 17, -66}, {0, 2, 0}},
                          {"east", {66, 17, 0}, {0, 2, 0}},
                          {"south", {0, 17, 66}, {0, 2, 0}},
                          {"west", {-66, 17, 0}, {0, 2, 0}},
                          {"meadow", {20, 1.7f, 6}, {34, 0.4f, 22}}};
constexpr View pond{"pond", {31, 1.6f, 47}, {49, -2.4f, 70}};

// By the pond, at a time of the game's day.
struct Sky {
  const char* name;
  std::chrono::minutes time;
  Weather::Kind weather;
};
constexpr Sky skies[] = {
    {"morning", 6h + 35min, Weather::clear}, {"noon", 11h, Weather::clear}, {"evening", 16h, Weather::clear},
    {"night", 21h, Weather::clear},          {"rain", 11h, Weather::rain},  {"storm", 14h, Weather::storm}};

}  // namespace

QzMorvGame& VisitVillage(Engine& engine) {
  QzMorvGame& game = engine.scene.AddNode("Halvanor").Add<QzMorvGame>();
  while (!game.gameBootReady && engine.clock.Now() < longestLoad) engine.Frame();
  if (game.gameBootReady) game.StartRoutine(game.platform->Offline());
  while (!game.worldLoad->WorldShows() && engine.clock.Now() < longestLoad) engine.Frame();
  if (!game.worldLoad->WorldShows()) throw InvalidOperationError("There is no world; the log says why");

  // Nothing but the world.
  game.ui->panels.rows.push_back(
      {.names = {"Látkép"}, .draw = [] {}, .ownWindow = true, .coversScreen = true});
  OpenPanel("Látkép");
  return game;
}

void SaveWorldPictures(Engine& engine, const std::string& folder) {
  QzMorvGame& game = VisitVillage(engine);
  Tripod& tripod = engine.scene.AddNode("tripod").Add<Tripod>(game);
  for (int tier = -1; tier <= 3; ++tier) {
    game.world->SetQuality(tier);
    tripod.rests = true;
    for (int frame = 0; frame < settling; ++frame) engine.Frame();
    for (const View& view : views) {
      tripod.Stand(view.from, view.to);
      engine.Frame();
      engine.Frame();
      SaveScreenshot(engine.graphics,
                     folder + "/village-" + view.name + "-tier" + std::to_string(tier) + ".png");
    }
    tripod.Stand(pond.from, pond.to);
    const Clock::Utc before = engine.clock.UtcNow();
    for (const Sky& sky : skies) {
      engine.clock.SetUtc(std::chrono::floor<std::chrono::days>(before) + sky.time - 1h);
      game.world->weather->SetMode(sky.weather);
      game.world->weather->Wetness = sky.weather == Weather::clear ? 0 : 1;
      for (int frame = 0; frame < 8; ++frame) engine.Frame();  // for the reflection, too
      SaveScreenshot(engine.graphics, folder + "/pond-" + sky.name + "-tier" + std::to_string(tier) + ".png");
    }
    engine.clock.SetUtc(before);
    game.world->weather->SetMode(-1);
  }
  tripod.GetNode().Destroy();
  TryCloseJourneyPanel();
  SaveFightPictures(game, folder);
}
