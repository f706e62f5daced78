/*
 * Throws random documents, failures and changes of mind at a client and checks that it always
 * comes to rest where the player can do something. BeRude takes one step, Settle brings the round
 * to its end, and Settled judges the outcome. The generator has a fixed seed, so its numbers are
 * the same in each run.
 */
#include <gtest/gtest.h>

#include <random>

#include "assets/native_assets.h"
#include "companions/practice_world.h"
#include "session/world_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/logged_in.h"
#include "tools/content_maker/content_folder.h"

namespace {

// A server that changes its mind at any moment, a phone that loses its connection and its files, and a player
// who comes and goes.
class RudeServer : public LoggedIn {
 public:
  RudeServer() {
    ContentFolder(damaged / "world").Write("height-v079/surfaces.json", "{");
    // Looks at sound when it is called, so BeRude can swap the content under a running client by
    // flipping the flag and initializing the assets again.
    updates->On("activeRoot", [this] { return sound ? std::string() : damaged / ""; });
  }

  void SignIn() {
    game.SetEnabled(true);
    game.LeaveLoginSession();
    Frames(2);
    LogIn(*game.session);
  }

  void BeRude() {
    constexpr const char* stages[] = {
        "connecting",         "select",  "connecting-game", "entering-game", "world-loading", "world-loading",
        "world-assets-ready", "loading", "playing",         "playing",       "error"};
    // The numbers 0 to 5 each stand for one disturbance. The other ten of sixteen send a world
    // document.
    switch (Any(16)) {
      case 0:
        session->Says("tick", "{");
        break;
      case 1:
        session->Fails("tick", "TimeoutError");
        break;
      case 2:
        game.SetEnabled(!game.Enabled());
        break;
      case 3:
        SignIn();
        break;
      case 4:
        sound = !sound;
        game.assets->Initialize(true);
        break;
      case 5:
        game.ClearPresentedWorld();
        break;
      default:
        epoch += !Any(3);
        QzWorldSnapshot world = World(stages[Any(std::size(stages))]);
        // World() always fills main, so it can be written to here. The reset must stay behind this
        // line.
        if (!Any(8)) world.main->x = 1;  // nowhere
        if (!Any(12)) world.main.reset();
        session->Says("tick", world);
    }
    // One time in three up to 59 frames pass, otherwise up to 5. With 0 frames, two steps meet
    // before the client has seen the first.
    Frames(Any(3) == 0 ? Any(60) : Any(6));
  }

  // In the end the server lets the player into a world, or forgets to.
  void Settle() {
    if (!game.session->SessionStarted()) SignIn();
    game.SetEnabled(true);
    const bool waits = Any(2), answers = Any(3);
    session->Says("tick", World(waits ? "world-loading" : "playing"));
    // Counted beforehand, so that only a new report ends the wait, not one from an earlier round.
    const int before = session->Calls("worldPrepared");
    Until([&] { return Settled() || session->Calls("worldPrepared") > before; });
    if (answers) session->Says("tick", World("playing"));
    // Without an answer the client has to give up by itself, which may take longer than one Until
    // allows.
    for (int i = 0; i < 4 && !Settled(); ++i) Until([&] { return Settled(); });
  }

  bool Settled() const {
    // Comes first because the loading text means waiting, whatever the stage says.
    if (Shows("Betöltés...")) return false;
    return game.WorldShows() || Shows("Vissza") || game.Stage() == "idle" || game.Stage() == "error";
  }

 private:
  // Gives 0 to count - 1, so count must be above 0.
  int Any(int count) { return static_cast<int>(random() % count); }
  QzWorldSnapshot World(const char* stage) {
    QzWorldSnapshot world{.stage = stage, .worldEpoch = epoch};
    world.main =
        QzActorSnapshot{.id = Any(12) ? 3 : 4, .race = Any(8) ? 0 : 4242, .x = villageX, .y = villageY};
    return world;
  }

  std::minstd_rand random{26};
  const ScratchFolder damaged;
  bool sound = true;
  int64_t epoch = 7;
};

TEST(RudeServer, NeverLeavesThePlayerWaiting) {
  // One server goes through all the rounds, so each begins with what the last has left behind.
  RudeServer server;
  for (int round = 0; round < 20; ++round) {
    for (int i = 0; i < 12; ++i) server.BeRude();
    server.Settle();
    ASSERT_TRUE(server.Settled()) << "round " << round << ", stage " << server.game.Stage();
  }
}

}  // namespace
