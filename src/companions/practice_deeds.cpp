#include "companions/practice_session.h"
#include "engine/json/record.h"

// What the player's figure does without any thing or skill: it walks, turns to others, and gets up again.
class PracticeDeeds : public PracticeAddition {
 public:
  explicit PracticeDeeds(PracticeSession& session) : PracticeAddition(session) {
    server.On("movementWindow", [this] { return WriteRecord(world.hero.Window()); });
    server.On("moveChecked", [this](int32_t x, int32_t y, float angle, bool) {
      return WriteRecord(world.hero.Move(x, y, angle));
    });
    server.On("target", [this](int32_t id) { return server.Playing() && world.Target(id); });
    server.On("restart", [this] { return world.hero.Restart(); });
    server.OnWorldAction("npc_interact",
                         [this](auto who) { return who.size() == 2 && world.TalkTo(who[0]); });
    server.OnWorldAction("combat_panel_v155", [](auto arguments) { return arguments.size() == 2; });
  }
};

const PartOfVillage<PracticeDeeds> added;
