/*
 * Saves pictures of the village and the cove from fixed viewpoints, at set times of day and in set
 * weather, at five graphics tiers. VisitVillage starts the game without a server and waits for the
 * world; SaveWorldPictures then photographs the first stop, the fight and the remaining stops.
 * Time passes only as engine.Frame() is called, so waiting here means running frames. SaveViews
 * takes over camera, clock and weather for one stop and gives them back before the next.
 */
#include "gallery/world.h"

#include <span>

#include "companions/practice_world.h"
#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "gallery/album.h"
#include "gallery/fight.h"
#include "gallery/tripod.h"
#include "game/game.h"
#include "platform/platform.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/panels.h"
#include "world/weather.h"
#include "world/world.h"

using namespace std::chrono_literals;

namespace {

constexpr double longestLoad = 30;  // s
constexpr int settling = 90;        // frames, until everything near has come
constexpr double pause = 0.3;       // s between two pictures, so that what is mirrored is new

struct Sky {
  const char* name;
  std::chrono::minutes time;  // of the game's day
  Weather::Kind weather = Weather::clear;
};
// Times are those of the game's day; where no weather is given, it is clear.
constexpr Sky morning{"morning", 6h + 35min}, noon{"noon", 11h}, evening{"evening", 16h}, night{"night", 21h},
    rain{"rain", 11h, Weather::rain}, storm{"storm", 15h + 30min, Weather::storm};

struct View {
  const char* name;
  Sky sky;
  Vec3 from, to;  // m from the player
};
constexpr View square[] = {{"square", morning, {4, 2.6f, 10}, {-5, 1.6f, -9}},
                           {"square", night, {0, 3.2f, -5.5f}, {0, 1.2f, 3}},
                           {"valley", storm, {-66, 17, 0}, {0, 2, 0}}};
constexpr View shore[] = {{"meadow", noon, {5, 2.4f, 6}, {-5, 1.4f, -6}},
                          {"pond", evening, {-2, 1.6f, 5}, {16, -2.4f, 28}},
                          {"pond", night, {-2, 1.6f, 5}, {16, -2.4f, 28}},
                          {"bridge", rain, {-41, 2.4f, 2}, {-29, 0, 24}}};
constexpr View landing[] = {{"beach", morning, {-18, 3, -22}, {-30, 1, 10}},
                            {"beach", night, {-18, 3, -22}, {-30, 1, 10}},
                            {"houses", rain, {-12, 3.2f, 7}, {4, 1.5f, -3}}};
constexpr View lookout[] = {{"lighthouse", noon, {16, 5, -22}, {-6, 5, 12}},
                            {"lighthouse", night, {-4, 14, 40}, {-10, 5, 10}}};

struct Stop {  // where the player stands
  const char* land;
  float x, y;  // the server's
  std::span<const View> views;
};
// The places are offsets in the server's units, while the views at each are in metres from the
// player. The first stop has to be where VisitVillage leaves the player, as no journey leads to
// it.
constexpr Stop stops[] = {{"village", villageX, villageY, square},
                          {"village", villageX + 3300, villageY + 4200, shore},
                          {"cove", coveX, coveY, landing},
                          {"cove", coveX - 36200, coveY - 41200, lookout}};

// Runs frames until the world shows or 30 s have passed on the engine's clock. The loop can end
// either way, so the world is tested again before the panel that hides the HUD is opened.
void WaitForWorld(QzMorvGame& game) {
  Engine& engine = game.GetEngine();
  const double latest = engine.clock.Now() + longestLoad;
  while (!game.WorldShows() && engine.clock.Now() < latest) engine.Frame();
  if (!game.WorldShows()) throw InvalidOperationError("There is no world; the log says why");
  OpenPanel("Látkép");
}

void Travel(QzMorvGame& game, const Stop& stop) {
  QzWorldSnapshot& state = *game.state;
  // The new epoch marks this as another world, so that the game loads one for the new place even
  // when the land stays the same.
  ++state.worldEpoch;
  state.main->x = stop.x;
  state.main->y = stop.y;
  state.actors.clear();
  // One frame lets the game notice the change. Without it the old world could still count as
  // showing, and the wait below would end at once.
  game.GetEngine().Frame();
  WaitForWorld(game);
}

// At each graphics tier.
void SaveViews(QzMorvGame& game, const Stop& stop, Album& album) {
  Engine& engine = game.GetEngine();
  Tripod& tripod = engine.scene.AddNode("tripod").Add<Tripod>(game);
  // Kept from before the first picture: the views set their times on this day, and the clock
  // returns to it at the end.
  const Clock::Utc before = engine.clock.UtcNow();
  for (int tier = -1; tier <= 3; ++tier) {
    game.world->SetQuality(tier);
    // A new tier changes what is drawn, so it gets its 90 frames at the usual frame length; only
    // the pictures use the longer one.
    for (int frame = 0; frame < settling; ++frame) engine.Frame();
    const double length = engine.clock.FrameLength();
    engine.clock.SetFrameLength(pause);
    for (const View& view : stop.views) {
      tripod.Stand(view.from, view.to);
      // Midnight of the day, plus the view's time, less an hour, as the game's day runs an hour
      // ahead of UTC: morning at 6:35 is set as 5:35 UTC.
      engine.clock.SetUtc(std::chrono::floor<std::chrono::days>(before) + view.sky.time - 1h);
      game.world->weather->SetMode(view.sky.weather);
      // Set outright, as the ground would otherwise need time to get wet or dry and there is just
      // one frame before the picture.
      game.world->weather->Wetness = view.sky.weather == Weather::clear ? 0 : 1;
      engine.Frame();
      // Gives names such as "village-square-night-tier2"; the lowest tier ends in "tier-1", which
      // keeps it apart from "tier1".
      album.Save(engine, std::string(stop.land) + '-' + view.name + '-' + view.sky.name + "-tier" +
                             std::to_string(tier));
    }
    engine.clock.SetFrameLength(length);
  }
  engine.clock.SetUtc(before);
  game.world->weather->SetMode(-1);
  // Each stop adds a tripod of its own, so this one has to go, or two would move the same camera.
  tripod.GetNode().Destroy();
  TryCloseJourneyPanel();
}

}  // namespace

QzMorvGame& VisitVillage(Engine& engine) {
  engine.graphics.facts.dearSamples = false;  // as on phones
  QzMorvGame& game = engine.scene.AddNode("Halvanor").Add<QzMorvGame>();
  while (!game.gameBootReady && engine.clock.Now() < longestLoad) engine.Frame();
  if (game.gameBootReady) game.StartRoutine(game.platform->Offline());
  // Nothing but the world: like the systems' desk, it hides the HUD.
  game.ui->panels.rows.push_back(
      {.names = {"Látkép", "Rendszerek"}, .draw = [] {}, .ownWindow = true, .coversScreen = true});
  WaitForWorld(game);
  return game;
}

void SaveWorldPictures(Engine& engine, Album& album) {
  QzMorvGame& game = VisitVillage(engine);
  SaveViews(game, stops[0], album);
  game.world->SetQuality(2);  // the richest one takes long
  SaveFightPictures(game, album);
  // The first stop is done already. The fight also comes before this loop, since Travel empties
  // the list of actors.
  for (const Stop& stop : std::span(stops).subspan(1)) {
    Travel(game, stop);
    SaveViews(game, stop, album);
  }
}
