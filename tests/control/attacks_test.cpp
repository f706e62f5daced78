#include "control/attacks.h"

#include <gtest/gtest.h>

#include "actors/actors.h"
#include "companions/practice_world.h"
#include "control/control.h"
#include "core/world_load.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "session/skills_document.h"
#include "tests/support/logged_in.h"
#include "ui/ui.h"
#include "world/world_projection.h"

namespace {

using namespace ActorType;

constexpr Vec2 attackButton{1147, 155};  // pixels from the bottom left, on a screen of the canvas's size
enum Ids : int64_t { own = 3, dog = 4, otherDog = 5, smith = 6, lili = 7 };

// A player among others, in a world that does only what the test says.
struct Arena : LoggedIn {
  Arena() {
    world.main = Someone(own, player, 0, {0, 0});
    world.main->name = "Vándor";
    world.actors = {Someone(dog, monster, 101, {0, 2}), Someone(otherDog, monster, 101, {0, 12}),
                    Someone(smith, npc, 20016, {3, 2}), Someone(lili, player, 1, {-3, 2})};
    world.actors.back().name = "Lili";
    session->Says("movementWindow", QzMovementWindow{.known = true,
                                                     .ready = true,
                                                     .worldEpoch = 7,
                                                     .id = own,
                                                     .x = villageX,
                                                     .y = villageY,
                                                     .limitCm = 400});
    session->Says("skills", QzSkills{.worldEpoch = 7, .attackRangeCm = 280, .ready = true});
    Tell();
    Until([this] { return game.worldLoad->WorldShows(); });
    Seconds(0.5);
    session->calls.clear();
  }

  QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
  void Tell() { Adopt(WriteRecord(world)); }
  QzActorSnapshot& Find(int64_t id) { return *std::ranges::find(world.actors, id, &QzActorSnapshot::id); }

  static QzActorSnapshot Someone(int64_t id, int type, int race, Vec2 place) {
    QzActorSnapshot someone{.id = id, .race = race, .type = type};
    someone.x = villageX + 100 * place.x;
    someone.y = villageY + 100 * place.y;
    someone.moveSpeed = someone.attackSpeed = 100;
    return someone;
  }

  void TapOn(int64_t id) {
    const Vec3 body = game.actors->Find(id)->node->Position() + Vec3(0, 0.5f, 0);
    engine.input.TouchDown(5, Vec2(QzWorldProjection::ScreenPoint(*game.view, body)));
    Frames(2);
    engine.input.TouchUp(5);
    Frames(2);
  }
  std::string LastAction(std::string_view name) const {
    const std::string start = "systemAction(\"" + std::string(name);
    const auto found = std::find_if(session->calls.rbegin(), session->calls.rend(),
                                    [&](const std::string& call) { return call.starts_with(start); });
    return found != session->calls.rend() ? found->substr(found->find('[')) : "";
  }
};

TEST(Attacks, TheButtonStrikesWhoIsNearInTheSameFrame) {
  Arena client;
  client.engine.input.TouchDown(1, attackButton);
  client.Frames(1);
  EXPECT_EQ(client.LastAction("melee_combo"), "[7 4])");
  EXPECT_EQ(client.LastAction("melee_hold_v138"), "[7 1 4])");
  client.engine.input.TouchMove(1, {700, 400});
  client.Seconds(0.5);
  EXPECT_EQ(client.LastAction("melee_hold_v138"), "[7 1 4])") << "wherever the finger slides";
  client.Find(dog).dead = true;
  client.Tell();
  EXPECT_EQ(client.LastAction("melee_hold_v138"), "[7 1 0])");
}

TEST(Attacks, NothingIsHeldOnceTheHandLetsGo) {
  const std::pair<const char*, std::function<void(Arena&)>> ways[] = {
      {"the finger is lifted", [](Arena& c) { c.engine.input.TouchUp(1); }},
      {"the touch is cancelled", [](Arena& c) { c.engine.input.TouchCancel(1); }},
      {"the window loses the player", [](Arena& c) { c.game.OnFocus(false); }},
      {"a panel covers the screen", [](Arena&) { OpenPanel("Beállítások"); }},
      {"the player dies", [](Arena& c) { c.world.main->dead = true, c.Tell(); }},
      {"the world is another", [](Arena& c) { c.world.worldEpoch = 8, c.Tell(); }},
      {"the player leaves it", [](Arena& c) { c.world.stage = "select", c.Tell(); }},
      {"the player walks away", [](Arena& c) { c.engine.input.KeyDown(Key::W); }},
  };
  for (const auto& [what, letGo] : ways) {
    Arena client;
    client.engine.input.TouchDown(1, attackButton);
    client.Frames(2);
    ASSERT_EQ(client.LastAction("melee_hold_v138"), "[7 1 4])") << what;
    letGo(client);
    client.Frames(2);
    const std::string last = client.LastAction("melee_hold_v138");
    EXPECT_TRUE(last == "[7])" || last == "[8])" || last == "[7 0 0])") << what << ": " << last;
    client.session->calls.clear();
    client.Seconds(0.3);
    EXPECT_EQ(client.LastAction("melee_hold_v138"), "") << what;
    EXPECT_EQ(client.LastAction("melee_combo"), "") << what;
  }
}

}  // namespace
