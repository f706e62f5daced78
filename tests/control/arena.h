/*
 * Puts a logged-in client into a small world whose snapshot the test edits itself. A test changes
 * world and calls Tell to make the client adopt it, or uses Says to set what the session answers.
 * Everything that the client asks of the session is recorded in calls, where LastAction looks for
 * the latest action of a name.
 */
#pragma once
#include <algorithm>
#include <string>

#include "companions/practice_world.h"
#include "control/control.h"
#include "session/skills_document.h"
#include "tests/support/logged_in.h"
#include "tests/support/touches.h"
#include "ui/kit.h"
#include "ui/ui.h"

// Who is there.
enum Ids : int64_t { own = 3, dog = 4, otherDog = 5, smith = 6, lili = 7 };

// A player among others, in a world that does only what the test says.
struct Arena : LoggedIn {
  Arena() {
    world.main = Someone(own, ActorType::player, 0, {0, 0});
    world.main->name = "Vándor";
    // The dog is nearest at 1.4, just ahead of Lili at about 1.46, and within the attack range of
    // 280 cm. The other dog at 12 is far outside it.
    world.actors = {
        Someone(dog, ActorType::monster, 101, {0, 1.4f}), Someone(otherDog, ActorType::monster, 101, {0, 12}),
        Someone(smith, ActorType::npc, 20016, {3, 2}), Someone(lili, ActorType::player, 1, {-1.4f, 0.4f})};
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
    Until([this] { return game.WorldShows(); });
    Seconds(0.5);
    // Forgets what the client asked while it was starting, so that LastAction finds just what the
    // test causes.
    session->calls.clear();
  }

  QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
  void Tell() { Adopt(WriteRecord(world)); }
  // Looks among the others, not at world.main, and the id has to be there. Changes to the result
  // reach the client with the next Tell.
  QzActorSnapshot& Find(int64_t id) { return *std::ranges::find(world.actors, id, &QzActorSnapshot::id); }

  static QzActorSnapshot Someone(int64_t id, int type, int race, Vec2 place) {
    QzActorSnapshot someone{.id = id, .race = race, .type = type};
    // Places are given relative to the village and in hundreds of the server's units, so 1.4
    // becomes 140.
    someone.x = villageX + 100 * place.x;
    someone.y = villageY + 100 * place.y;
    someone.moveSpeed = someone.attackSpeed = 100;
    return someone;
  }

  void Tap(int64_t id) {
    if (Find(id).type != ActorType::npc) world.pendingTargetVid = id;  // as the server is going to say
    session->Says("tick", world);
    TapOn(*this, id);
  }
  // Returns the arguments from the bracket on, or nothing if there was no such action. The name is
  // compared as a beginning, so a shortened one would match several actions.
  std::string LastAction(std::string_view name) const {
    const std::string start = "systemAction(\"" + std::string(name);
    const auto found = std::find_if(session->calls.rbegin(), session->calls.rend(),
                                    [&](const std::string& call) { return call.starts_with(start); });
    return found != session->calls.rend() ? found->substr(found->find('[')) : "";
  }
};
