/*
 * Stages the world around the player for pictures of the HUD: night and day, a fight, a crowd,
 * death. The entries write straight into the game's state and swap in a changed skills document,
 * and what one sets stays for the next unless it is undone. So the order counts, and later entries
 * rely on what Fight has added.
 */
#include "hud/hud.h"

#include <algorithm>
#include <chrono>

#include "actors/actors.h"
#include "control/control.h"
#include "engine/engine.h"
#include "gallery/crowd.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "hud/system_tray.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/panels.h"

namespace {

constexpr std::chrono::sys_days today = std::chrono::year(2025) / 6 / 2;

// Wild dogs have come close, and one is fought.
void Fight(QzMorvGame& game) {
  constexpr int64_t pack = 900;                                        // the first dog's id
  constexpr Vec2 places[] = {{170, -210}, {-60, -260}, {-250, -120}};  // cm from the player
  QzWorldSnapshot& state = *game.state;
  // The new dogs are copies of the first monster in the world, so at least one must be there
  // already. The copy also keeps the pattern apart from the list, which grows below.
  QzActorSnapshot dog = *std::ranges::find(state.actors, ActorType::monster, &QzActorSnapshot::type);
  dog.path.reset();
  dog.level = 3;
  // The ids run on from the first: 900, 901 and 902.
  for (int64_t id = pack; const Vec2& place : places) {
    dog.id = id++;
    dog.x = state.main->x + place.x;
    dog.y = state.main->y + place.y;
    // The offset is negated to turn the dog towards the player: for the place (170, -210) it is
    // atan2(-170, 210), about -39 degrees.
    dog.angle = glm::degrees(std::atan2(-place.x, -place.y));
    state.actors.push_back(dog);
    game.actors->SynchronizeActors();
  }
  // This is the second dog, 901, which stands at (-60, -260).
  state.targetVid = pack + 1;
  state.targetHpKnown = true;
  state.targetHp = 62;
  state.main->hp = state.main->maxHp / 5;
  // The 16 entries share a type and differ in the bonus they apply. Each has ten minutes left.
  for (int bonus = 1; bonus <= 16; ++bonus)  // one has drunk all that there is
    state.affects.push_back({.type = 516, .apply = bonus, .value = 5, .remainingMs = 600'000});
  state.character.stats = {.exp = 1640, .nextExp = 2600};
  // The change is made to a copy, which then stands in for the document the game holds.
  auto skills = std::make_shared<QzSkills>(*game.skills);
  // Skills with an odd index have 12.4 s left to wait and the others none, so both looks are in
  // one picture.
  for (size_t i = 0; i < skills->skills.size(); ++i) skills->skills[i].remainingMs = i % 2 ? 12'400 : 0;
  game.StandInDocuments().skills = skills;
}

// From now on the world is what the moments make of it.
const Moment moments[] = {
    {"hud",
     [](QzMorvGame& game) {
       game.offline = true;
       game.state->notice.clear();
       game.state->character.statPoints = 1200;  // more than are counted
     }},
    {"hud-map", [](QzMorvGame&) { OpenPanel("Térkép"); }},
    {"hud-night",
     [](QzMorvGame& game) {
       TryCloseJourneyPanel();
       game.GetEngine().clock.SetUtc(today + std::chrono::hours(22));
       game.control->selection.PlayerTappedV166(
           *std::ranges::find(game.state->actors, ActorType::player, &QzActorSnapshot::type));
     }},
    {"hud-tray",
     [](QzMorvGame& game) {
       // Ends the night of the entry before; the hour stays at ten for the rest of the list.
       game.GetEngine().clock.SetUtc(today + std::chrono::hours(10));
       game.control->selection.ClearPlayerTargetV166(false);
       game.hud->tray->systemTrayOpen = true;
     }},
    {"hud-fight",
     [](QzMorvGame& game) {
       game.hud->tray->systemTrayOpen = false;
       // hud-affect opens the first of the affects, so it needs those that are added here.
       Fight(game);
     }},
    {"hud-status", [](QzMorvGame&) { OpenPanel("Erőforrások"); }},
    {"hud-pages", [](QzMorvGame&) { OpenPanel("Gyorslap"); }},
    {"hud-pickup", [](QzMorvGame&) { OpenPanel("Tárgyfelszedő beállításai"); }},
    {"hud-nearby", [](QzMorvGame&) { OpenPanel("Közeli NPC-k"); }},
    {"hud-affect", [](QzMorvGame& game) { game.hud->OpenAffect241(game.state->affects.front()); }},
    {"hud-crowd",
     [](QzMorvGame& game) {
       TryCloseJourneyPanel();
       GatherCrowd(game, 100);
     }},
    {"hud-farm", [](QzMorvGame&) { OpenPanel("Automatikus farmolás"); }},
    {"hud-dead",
     [](QzMorvGame& game) {
       TryCloseJourneyPanel();
       game.state->main->hp = 0;
       game.state->main->dead = true;
     }},
};

}  // namespace

std::span<const Moment> HudMoments() { return moments; }
