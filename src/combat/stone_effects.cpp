/*
 * Runs the effects of stones: smoke chosen by their affect flags, a burst when they strike and a
 * row of timed cues when they die. The poll of each frame notes new deaths, plays the cues that
 * are due and, at most every 0.2 s, revises the smoke. Smoke is tied to the stone's present node,
 * while a death gets an anchor of its own in the scene, so its cues don't depend on the body.
 * Reset destroys the nodes of both.
 */
#include "combat/stone_effects.h"

#include <algorithm>

#include "actors/actors.h"
#include "combat/presentation_effects.h"
#include "effects/effect_rules.h"
#include "engine/base/clock.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "game/game.h"
#include "models/original_model.h"
#include "world/map.h"

namespace {

constexpr double smokePause = 0.2;                 // s
// The gap keeps smoke from switching on and off at the border: at 45 m running smoke stays, but
// none begins.
constexpr float smokeBegins = 40, smokeEnds = 50;  // m from the player
constexpr size_t mostSmoke = 12;
constexpr float deathSeen = 45;    // m from the player
constexpr double oldestDeath = 2;  // s
constexpr double deathLasts = 8;   // s after the last cue

}  // namespace

void StoneEffects::Reset() {
  // Nodes are destroyed before the containers are cleared, because the handles to them are lost
  // with these. A handle may be empty already if its node has gone by itself.
  for (auto& [id, live] : smoke222)
    if (live.smoke) live.smoke->Destroy();
  for (Death& death : deaths)
    if (death.anchor) death.anchor->Destroy();
  smoke222.clear();
  deaths.clear();
}

void StoneEffects::PollCombat222() {
  // Goes through the snapshots, not the actors on show, so a death is noticed even if the stone
  // has no body here. The state must exist by now.
  for (const QzActorSnapshot& actor : game.state->actors)
    if (actor.type == ActorType::stone) ObserveStoneDeath223(actor);
  PlayDeaths();
  const double now = game.GetEngine().clock.Now();
  if (now < nextSmoke222) return;
  nextSmoke222 = now + smokePause;
  PollSmoke();
}

// ---- Smoke

// The highest of the first flags counts.
int StoneEffects::SmokePhase222(const std::vector<uint32_t>& affectFlags) {
  // Flags 0x12 give phase 2: 0x10 lies within 0x70 and outranks the 0x02 of phase 1. No flags at
  // all give 0.
  const uint32_t flags = affectFlags.empty() ? 0 : affectFlags[0];
  return flags & 0x80 ? 3 : flags & 0x70 ? 2 : flags & 0x0e ? 1 : 0;
}

void StoneEffects::PollSmoke() {
  const auto distance = [&](const Actor& stone) { return glm::distance(stone.node->Position(), game.local); };
  // Old smoke goes first, which frees places under the limit for stones found below. Smoke that
  // has ended by itself is forgotten here too and may start anew.
  std::erase_if(smoke222, [&](auto& each) {
    auto& [id, live] = each;
    const Actor* stone = game.actors->Find(id);
    if (live.smoke && live.stone && stone && stone->node == live.stone && !stone->state.dead &&
        distance(*stone) <= smokeEnds)
      return false;
    if (live.smoke) live.smoke->Destroy();
    return true;
  });
  const QzCombatCatalog222* catalogue = effects.Catalogue();
  if (!catalogue) return;
  for (const auto& [id, view] : game.actors->All()) {
    if (view.state.type != ActorType::stone || view.state.dead || !view.model || !view.model->Loaded() ||
        view.state.affectFlags.empty() || distance(view) > smokeBegins)
      continue;
    if (const QzStoneFx222* smoke = catalogue->SmokeOf(view.state.race)) Smoke(view, *smoke);
  }
}

void StoneEffects::Smoke(const Actor& stone, const QzStoneFx222& smoke) {
  const int phase = SmokePhase222(stone.state.affectFlags);
  if (const auto live = smoke222.find(stone.state.id); live != smoke222.end()) {
    if (live->second.phase == phase) return;
    // PollSmoke has just removed entries whose smoke is gone, so this handle still has its node.
    live->second.smoke->Destroy();
    smoke222.erase(live);
  }
  // Checked after the old phase has been removed, so a stone that changes its phase while 12 smoke
  // finds its own place free.
  if (smoke222.size() >= mostSmoke) return;
  const Handle<Node> started = effects.StartFx222(
      smoke.files[static_cast<size_t>(phase)],
      {.root = stone.node, .model = stone.model, .bone = smoke.bone, .persistent = true, .stone = true});
  // A failed start leaves no entry, so the next poll tries again.
  if (started) smoke222[stone.state.id] = {stone.node, started, phase};
}

// ---- Strikes and death

void StoneEffects::StoneAttack222(const Actor& stone, float age) {
  const QzCombatCatalog222* catalogue = effects.Catalogue();
  if (!catalogue || stone.state.type != ActorType::stone || stone.state.dead ||
      !QzOmbrelEffectClock::Age(age))
    return;
  const QzStoneAttackFx222& cue = catalogue->stoneAttack;
  // With a cue at 0.25 s and a strike aged 0.75 s, the effect starts 0.5 s in. An age below the
  // cue's time counts as 0.
  effects.StartFx222(cue.file,
                     {.root = stone.node, .model = stone.model, .age = std::max(0.f, age - cue.time)});
}

void StoneEffects::ObserveStoneDeath223(const QzActorSnapshot& stone) {
  auto* known = FindIn(deaths, stone.id, &Death::stone);
  if (!stone.dead) {
    // Gives the id free, so that a later death of this stone counts as new while the cues of the
    // old one play on.
    if (known) known->stone = 0;
    return;
  }
  // The age was true when the snapshot came: received at 100 with 500 ms, the death began at 99.5
  // and is too old after 101.5.
  const double began = game.worldReceivedAt - static_cast<double>(stone.deathAgeMs) / 1000;
  if (known || game.GetEngine().clock.Now() - began > oldestDeath) return;
  const Vec3 place = game.map->Position(stone.x, stone.y);
  const QzCombatCatalog222* catalogue = effects.Catalogue();
  // Nothing is noted in this case, so a player who comes near within those 2 s still sees the
  // death.
  if (glm::distance(place, game.local) > deathSeen || !catalogue) return;
  Node& anchor = game.GetScene().AddNode("Original PC stone death timeline");
  anchor.SetLocalPlace(place, Euler(0, stone.angle, 0));
  anchor.SetLocalScale({-1, 1, 1});
  anchor.DestroyAfter(double{catalogue->stoneDeath.back().time} + deathLasts);
  deaths.push_back({stone.id, anchor, began});
  LogInfo("QZ_STONE223_DEATH_EFFECTS_STARTED count=" + std::to_string(catalogue->stoneDeath.size()));
}

void StoneEffects::PlayDeaths() {
  const double now = game.GetEngine().clock.Now();
  // An anchor destroys itself after its time, and that is what ends the entry.
  std::erase_if(deaths, [](const Death& death) { return !death.anchor; });
  for (Death& death : deaths) {
    const auto& cues = effects.Catalogue()->stoneDeath;
    const float age = static_cast<float>(now - death.began);
    // Cues must be sorted by time, as the loop stops at the first that isn't due. At age 0.75,
    // cues at 0 and 0.5 are passed and one at 1 waits. A cue that is too late is skipped but still
    // counted as shown.
    for (; death.shown < cues.size() && cues[death.shown].time <= age; ++death.shown)
      if (const float late = age - cues[death.shown].time; QzOmbrelEffectClock::Age(late))
        effects.StartFx222(cues[death.shown].file, {.root = death.anchor, .age = late});
  }
}
