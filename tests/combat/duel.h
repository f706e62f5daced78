/*
 * A fixture for fights at close quarters that keeps its own copies of the world and of the skills
 * document. A test changes those copies and sends them with Tell or Strike; the client's answers
 * are then read from the calls that the session recorded. Places are in centimetres, so a distance
 * of 5 m puts the dog 500 further along y.
 */
#pragma once
#include "actors/actors.h"
#include "combat/combat.h"
#include "companions/practice_world.h"
#include "engine/scene/node.h"
#include "models/original_model.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "tests/support/logged_in.h"

// A swordsman who looks at a wild dog, on the village's square. The test says what the server tells of them.
struct Duel : LoggedIn {
  static constexpr int64_t player = 1, dog = 2;

  // At is static because the base class needs a first world before the member of that name exists.
  explicit Duel(float distance, const Options& options = {}) : LoggedIn(WriteRecord(At()), options) {  // m
    QzActorSnapshot& foe = world.actors.emplace_back();
    foe = {.id = dog, .race = 101, .type = ActorType::monster, .x = villageX, .angle = 180};
    foe.y = villageY + 100 * distance;
    foe.attackSpeed = 100;
    Tell();
    Until([this] { return game.WorldShows() && game.actors->Find(dog); });
    // Calls from logging in are forgotten, so Contacts counts what came of the test's own strikes.
    session->calls.clear();
  }

  void Tell() { session->Says("tick", world); }
  void Strike(const std::string& clip = "appearance/combos-v020/0/onehand_sword/combo_01.gr2") {
    // A higher serial makes it a new strike, even with the same clip.
    ++skills.meleeSerial;
    skills.meleeClip = clip;
    session->Says("skills", skills);
  }
  int Contacts() const {  // that the server was told of
    return static_cast<int>(std::ranges::count_if(session->calls, [](const std::string& call) {
      return call.starts_with("systemAction(\"melee_contact\"");
    }));
  }
  QzMorvOriginalModel& Model(int64_t id) { return *game.actors->Find(id)->model; }

  QzSkills skills{.worldEpoch = 7, .meleeRate = 1};
  QzWorldSnapshot world = At();

 private:
  static QzWorldSnapshot At() {
    QzWorldSnapshot at{.stage = "playing", .worldEpoch = 7};
    at.main = {.id = player, .equippedWeapon = 19, .race = 0, .type = ActorType::player};
    at.main->x = villageX;
    at.main->y = villageY;
    at.main->parts = {0, 19, 0, 0, 0, 0};
    at.main->attackSpeed = 100;
    return at;
  }
};
