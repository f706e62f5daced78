/*
 * Boots the game by itself, enters an offline world and saves one picture for each view and
 * quality tier: five tiers by five views make 25. SaveWorldPictures turns the frames itself, while
 * Tripod, added to the scene after the game, overrides the camera in each of them. Pictures of
 * fights follow at the end.
 */
#include "core/world_gallery.h"

#include "core/fight_gallery.h"
#include "core/game.h"
#include "core/world_load.h"
#include "engine/base/errors.h"
#include "engine/device/screenshot.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "platform/platform.h"
#include "ui/kit.h"
#include "ui/panels.h"
#include "world/world.h"

namespace {

// One limit for both waits, on the same clock: if the boot is ready at 20, the world has 10 left.
constexpr double longestLoad = 30;  // s
constexpr int settling = 90;        // frames, until everything near has come
struct View {
  const char* name;
  Vec3 from, to;  // m from where the player stands
};
// The first four look from 17 m down to 2 m, 66 m away on each side. The last stands low and looks
// about 21 m across the ground.
constexpr View views[] = {{"north", {0, 17, -66}, {0, 2, 0}},
                          {"east", {66, 17, 0}, {0, 2, 0}},
                          {"south", {0, 17, 66}, {0, 2, 0}},
                          {"west", {-66, 17, 0}, {0, 2, 0}},
                          {"meadow", {20, 1.7f, 6}, {34, 0.4f, 22}}};

// Takes the camera away from the player; it comes after the game, which has just moved it there.
class Tripod : public Component {
 public:
  explicit Tripod(QzMorvGame& game) : game(game) {}
  const View* view = nullptr;  // none: the camera rests, which is much quicker

  void Update() override {
    game.view->SetEnabled(view);
    if (!view) return;
    Node& camera = game.view->GetNode();
    camera.SetPosition(game.local + view->from);
    camera.LookAt(game.local + view->to);
  }

 private:
  QzMorvGame& game;
};

}  // namespace

void SaveWorldPictures(Engine& engine, const std::string& folder) {
  QzMorvGame& game = engine.scene.AddNode("Halvanor").Add<QzMorvGame>();
  while (!game.gameBootReady && engine.clock.Now() < longestLoad) engine.Frame();
  if (game.gameBootReady) game.StartRoutine(game.platform->Offline());
  while (!game.worldLoad->WorldShows() && engine.clock.Now() < longestLoad) engine.Frame();
  if (!game.worldLoad->WorldShows()) throw InvalidOperationError("There is no world; the log says why");

  // Nothing but the world.
  game.ui->panels.rows.push_back(
      {.names = {"Látkép"}, .draw = [] {}, .ownWindow = true, .coversScreen = true});
  OpenPanel("Látkép");
  Tripod& tripod = engine.scene.AddNode("tripod").Add<Tripod>(game);
  for (int tier = -1; tier <= 3; ++tier) {
    game.world->SetQuality(tier);
    tripod.view = nullptr;
    for (int frame = 0; frame < settling; ++frame) engine.Frame();
    // By reference, since Tripod keeps the address.
    for (const View& view : views) {
      tripod.view = &view;
      // The camera moves during the first frame; the second begins with it in place.
      engine.Frame();
      engine.Frame();
      SaveScreenshot(engine.graphics,
                     folder + "/village-" + view.name + "-tier" + std::to_string(tier) + ".png");
    }
  }
  // Without the tripod the game moves the camera again, as the fights need. The last view has left
  // it enabled.
  tripod.GetNode().Destroy();
  TryCloseJourneyPanel();
  SaveFightPictures(game, folder);
}
