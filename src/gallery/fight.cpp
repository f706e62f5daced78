/*
 * Stages short fights around the own player by writing actors and events straight into the world
 * snapshot, and saves a picture of each at a set age. Surround prepares the dogs once; after that
 * SaveFightPictures takes each row of the moments table through the same steps: set the hour,
 * change the cast, let it settle, cause the event, let it age, save. The order of the rows
 * matters, because Assemble removes the dogs and the stone that earlier rows need and leaves the
 * students that later rows use.
 */
#include "gallery/fight.h"

#include <algorithm>
#include <glm/gtc/constants.hpp>

#include "actors/actors.h"
#include "combat/arrows.h"
#include "combat/combat.h"
#include "combat/hit_flashes.h"
#include "combat/hit_frame.h"
#include "combat/skill_show.h"
#include "control/control.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "gallery/album.h"
#include "game/game.h"
#include "models/original_model.h"
#include "session/world_document.h"

namespace {

constexpr int64_t pack = 100;  // the first dog's id
constexpr int dogs = 3;
constexpr float away = 190;  // cm from the player

void Surround(QzWorldSnapshot& state) {
  state.main->attackSpeed = 100;
  const auto wild = std::ranges::find(state.actors, ActorType::monster, &QzActorSnapshot::type);
  // Copied before the erase, which invalidates the iterator.
  const QzActorSnapshot one = *wild;
  state.actors.erase(wild);
  for (int i = 0; i < dogs; ++i) {
    QzActorSnapshot& dog = state.actors.emplace_back(one);
    // Gives -0.7, 0 and 0.7 radians, about 40 degrees to either side.
    const float angle = 0.7f * static_cast<float>(i - 1);  // before the player
    dog.id = pack + i;
    dog.x = state.main->x + away * std::sin(angle);
    dog.y = state.main->y + away * std::cos(angle);
    dog.angle = 180 + glm::degrees(angle);
  }
}

// The last dog is thrown back.
void StrikeDogs(QzMorvGame& game) {
  constexpr int flags[dogs] = {0, 2, 32};
  QzWorldSnapshot& state = *game.state;
  game.actors->Own()->model->Attack(0.2f);
  for (int i = 0; i < dogs; ++i) {
    // Counted on from the list's size, so that the strike at night doesn't repeat the serials of
    // the day while those events are still listed: from an empty list, 1 to 3 and then 4 to 6.
    const int serial = static_cast<int>(state.damageEvents.size()) + 1;
    // The actor must exist by now; the settling time before the strike is what lets it appear.
    const Actor& dog = *game.actors->Find(pack + i);
    QzDamageEvent hit{.serial = serial, .victim = pack + i, .value = 87 + 140 * i, .flags = flags[i]};
    hit.positionKnown = true;
    state.damageEvents.push_back(hit);
    game.combat->flashes->Show(
        dog, {.serial = serial, .frame = QzPcHitEffect::Frame(game.local, dog.node->Position())});
  }
  state.pushEvents223.push_back(
      {.serial = std::ssize(state.pushEvents223) + 1, .victim = pack + dogs - 1, .distance = 300});
}

void GainLevel(QzMorvGame& game) {
  auto& events = game.state->pointEffectEvents;
  events.push_back({.serial = std::ssize(events) + 1, .actor = game.state->main->id, .point = 1});
}

void BreakStone(QzMorvGame& game) {
  game.worldReceivedAt = game.GetEngine().clock.Now();  // stones that fell long ago don't burst
  std::ranges::find(game.state->actors, ActorType::stone, &QzActorSnapshot::type)->dead = true;
}

// One of each class, in a circle.
constexpr int64_t students = 200;  // the first one's id
constexpr int races = 8;

void Assemble(QzMorvGame& game) {
  constexpr int weapons[] = {19, 1009, 19, 5009};
  constexpr float apart = 420;  // cm from the player
  QzWorldSnapshot& state = *game.state;
  std::erase_if(state.actors, [](const QzActorSnapshot& actor) { return actor.type != ActorType::npc; });
  for (int race = 0; race < races; ++race) {
    QzActorSnapshot& student = state.actors.emplace_back(*state.main);
    // The half step puts nobody straight ahead: the first stands at 22.5 degrees, the next at
    // 67.5.
    const float angle = glm::two_pi<float>() * (static_cast<float>(race) + 0.5f) / races;
    student.id = students + race;
    student.race = race;
    student.parts = {0, weapons[race % 4]};
    student.x += apart * std::sin(angle);
    student.y += apart * std::cos(angle);
    student.angle = glm::degrees(angle);
  }
}

void CastAll(QzMorvGame& game) {
  constexpr int skills[races] = {2, 3, 2, 2, 19, 19, 19, 17};  // by their place among those of the class
  // The base is 203, so race 0 plays 205 and race 7 plays 220.
  constexpr int thirdGrade = 128 + 3 * 25;
  for (int race = 0; race < races; ++race)
    game.combat->skills->PlayRemoteSkill({.func = thirdGrade + skills[race]},
                                         *game.actors->Find(students + race));
}

void ShootAndGain(QzMorvGame& game) {
  QzWorldSnapshot& state = *game.state;
  QzSkills shots;
  for (int race : {1, 5}) {
    // The two shoot at each other across the circle: 201 at 205 and 205 at 201.
    const int64_t target = students + (race + 4) % races;
    shots.projectiles.push_back({.serial = race, .shooter = students + race, .target = target});
    state.gatherEvents222.push_back(
        {.serial = race, .from = target, .to = state.main->id, .type = 1, .ageMs = 1100});
  }
  game.combat->arrows->ObserveArrows(shots);
}

struct Moment {
  const char* name;
  int hour;
  void (*happens)(QzMorvGame& game);
  double age;  // s; as it is shown
  // Runs before the settling time, for actors that must be there when happens looks them up; by
  // default nothing changes.
  void (*begins)(QzMorvGame& game) = [](QzMorvGame&) {};
};
constexpr Moment moments[] = {{"day", 10, StrikeDogs, 0.13},
                              {"night", 21, StrikeDogs, 0.13},
                              {"level", 21, GainLevel, 0.45},
                              {"stone", 10, BreakStone, 0.65},
                              {"skills-day", 10, CastAll, 1, Assemble},
                              {"skills-night", 21, CastAll, 1},
                              {"arrows", 10, ShootAndGain, 0.1}};

void Pass(Engine& engine, double seconds) {
  constexpr int frames = 6;  // of which the last one shows
  engine.clock.SetFrameLength(seconds / frames);
  // Runs five frames and leaves the sixth to the picture; for 0.13 s each is about 0.022 s long.
  for (int frame = 1; frame < frames; ++frame) engine.Frame();
}

}  // namespace

void SaveFightPictures(QzMorvGame& game, Album& album) {
  constexpr double settling = 2;  // s, until everybody is there and stands again
  Engine& engine = game.GetEngine();
  Surround(*game.state);
  game.control->Look(160, 28);
  for (const Moment& moment : moments) {
    using namespace std::chrono;
    // Keeps the day and replaces the time, so the clock may go back, as from 21 to 10 between
    // level and stone.
    engine.clock.SetUtc(floor<days>(engine.clock.UtcNow()) + hours(moment.hour));
    moment.begins(game);
    Pass(engine, settling);
    moment.happens(game);
    Pass(engine, moment.age);
    album.Save(engine, std::string("fight-") + moment.name);
  }
}
