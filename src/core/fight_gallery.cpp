/*
 * Stages fights by writing into the world snapshot, and saves a screenshot of each moment.
 * Surround prepares the scene once; then every moment sets the hour, lets the scene settle, makes
 * its change and runs until the effect has the wanted age. Changes carry over from one moment to
 * the next. The snapshot must hold the main character, a monster and a stone, which the lookups
 * take for granted.
 */
#include "core/fight_gallery.h"

#include <algorithm>

#include "actors/actors.h"
#include "combat/combat.h"
#include "combat/hit_flashes.h"
#include "combat/hit_frame.h"
#include "control/control.h"
#include "core/game.h"
#include "engine/device/screenshot.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "models/original_model.h"
#include "session/world_document.h"

namespace {

constexpr int64_t pack = 100;  // the first dog's id
constexpr int dogs = 3;
constexpr float away = 190;  // cm from the player

void Surround(QzWorldSnapshot& state) {
  state.main->attackSpeed = 100;
  const auto wild = std::ranges::find(state.actors, ActorType::monster, &QzActorSnapshot::type);
  // A copy, because the erase below ends the life of what `wild` points to.
  const QzActorSnapshot one = *wild;
  state.actors.erase(wild);
  for (int i = 0; i < dogs; ++i) {
    QzActorSnapshot& dog = state.actors.emplace_back(one);
    // Gives -0.7, 0 and 0.7 rad, about 40 degrees apart. The last dog stands 122 cm along x and
    // 145 cm along y from the player, and its angle of 220 turns it back towards them.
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
    // Counts on from the events already there: an empty list gives 1, 2 and 3, and a second strike
    // on the same list goes on with 4.
    const int serial = static_cast<int>(state.damageEvents.size()) + 1;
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
  std::ranges::find(game.state->actors, ActorType::stone, &QzActorSnapshot::type)->dead = true;
}

struct Moment {
  const char* name;
  int hour;
  void (*happens)(QzMorvGame& game);
  double age;  // s; as it is shown
};
constexpr Moment moments[] = {{"day", 10, StrikeDogs, 0.13},
                              {"night", 21, StrikeDogs, 0.13},
                              {"level", 21, GainLevel, 0.45},
                              {"stone", 10, BreakStone, 0.65}};

void Pass(Engine& engine, double seconds) {
  constexpr int frames = 6;  // each is drawn, which takes its time
  // Splits the time evenly, so the picture shows the effect at its exact age however long drawing
  // takes: 0.13 s makes six steps of about 0.022 s.
  engine.clock.SetFrameLength(seconds / frames);
  for (int frame = 0; frame < frames; ++frame) engine.Frame();
}

}  // namespace

void SaveFightPictures(QzMorvGame& game, const std::string& folder) {
  constexpr double settling = 2;  // s, until everybody is there and stands again
  Engine& engine = game.GetEngine();
  Surround(*game.state);
  game.control->Look(160, 28);
  for (const Moment& moment : moments) {
    using namespace std::chrono;
    // Goes back to midnight and adds the hour, so the date stays: 15:40 becomes 10:00 of the same
    // day, even if that is earlier.
    engine.clock.SetUtc(floor<days>(engine.clock.UtcNow()) + hours(moment.hour));
    Pass(engine, settling);
    moment.happens(game);
    Pass(engine, moment.age);
    SaveScreenshot(engine.graphics, folder + "/fight-" + moment.name + ".png");
  }
}
