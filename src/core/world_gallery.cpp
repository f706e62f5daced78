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
#include "world/world.h"

namespace {

constexpr double longestLoad = 30;     // s
constexpr float away = 66, high = 17;  // m from where the player stands
constexpr int settling = 30;           // frames, until everything near has come
constexpr struct {
  const char* name;
  Vec3 way;
} sides[] = {{"north", {0, 0, -1}}, {"east", {1, 0, 0}}, {"south", {0, 0, 1}}, {"west", {-1, 0, 0}}};

// Takes the camera away from the player; it comes after the game, which has just moved it there.
class Tripod : public Component {
 public:
  explicit Tripod(QzMorvGame& game) : game(game) {}
  Vec3 way{0};

  void Update() override {
    Node& camera = game.view->GetNode();
    camera.SetPosition(game.local + away * way + Vec3(0, high, 0));
    camera.LookAt(game.local + Vec3(0, 2, 0));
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

  Tripod& tripod = engine.scene.AddNode("tripod").Add<Tripod>(game);
  for (int frame = 0; frame < settling; ++frame) engine.Frame();
  for (int tier = -1; tier <= 3; ++tier) {
    game.world->SetQuality(tier);
    for (const auto& [name, way] : sides) {
      tripod.way = way;
      engine.Frame();
      engine.Frame();
      SaveScreenshot(engine.graphics, folder + "/village-" + name + "-tier" + std::to_string(tier) + ".png");
    }
  }
  tripod.GetNode().Destroy();
  SaveFightPictures(game, folder);
}
