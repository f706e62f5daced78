/*
 * Starts a short-lived effect node where a strike lands, within a share per frame. Show tries at
 * once and queues the hit if it can't begin; PresentQueuedImpactsV138 then offers the queue what
 * is left of the share. Both count into contactFxCount. A direct call of PresentOriginalImpact
 * neither asks for the share nor uses it up.
 */
#include "combat/hit_flashes.h"

#include <utility>

#include "actors/actors.h"
#include "effects/effects.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "world/world.h"

namespace {

constexpr float farthest = 30;                   // m from the player
constexpr int usualShare = 4, richestShare = 6;  // flashes that begin in one frame
constexpr double warningPause = 5;               // s

}  // namespace

int HitFlashes::Share() {
  const int frame = game.GetEngine().clock.Frame();
  // A count from an earlier frame is dropped here, so contactFxCount holds for this frame only
  // after Share() has run. With a quality of 1 and 3 flashes begun, 1 is left.
  if (std::exchange(contactFxFrame, frame) != frame) contactFxCount = 0;
  return (game.world->Quality() < 2 ? usualShare : richestShare) - contactFxCount;
}

bool HitFlashes::IsNear(const Actor& victim) const {
  return victim.node && glm::distance(victim.node->Position(), game.local) <= farthest;
}

bool HitFlashes::Show(const Actor& victim, const Hit& hit) {
  if (Share() > 0 && PresentOriginalImpact(victim, hit.frame, hit.age, hit.file)) {
    ++contactFxCount;
    return true;
  }
  // The time of birth is kept instead of the age, so a waiting hit goes on ageing: 0.1 s old at
  // 20.0 means born at 19.9, and 0.3 s old at 20.2.
  const double born = game.GetEngine().clock.Now() - double{hit.age};
  acceptedImpactsV138.Add(victim.state.id, hit.serial, hit.group, born,
                          {hit.frame, hit.file, victim.state.race});
  return false;
}

void HitFlashes::PresentQueuedImpactsV138() {
  const auto present = [&](int64_t id, const HitFxV170& hit, double age) {
    const Actor* victim = game.actors->Find(id);
    // The race is compared too, since the body under this id may have changed while the hit
    // waited.
    if (!victim || victim->state.race != hit.race || !IsNear(*victim)) return true;  // it isn't seen any more
    return PresentOriginalImpact(*victim, hit.frame, static_cast<float>(age), hit.file);
  };
  // The right side is evaluated first, so Share() has cleared an old count before the sum is added
  // to it.
  contactFxCount += acceptedImpactsV138.Present(game.GetEngine().clock.Now(), Share(), present);
}

bool HitFlashes::PresentOriginalImpact(const Actor& victim, const Mat4& frame, float age,
                                       const std::string& file) {
  if (!QzMorvSkillEffects::CanStartImpact() || !IsNear(victim)) return false;
  try {
    Start(victim, frame, age, file);
    return true;
  } catch (const std::exception& failure) {
    // A failed start counts as not begun, so Show queues the hit. The log gets at most one warning
    // in 5 s, however many hits fail.
    const double now = game.GetEngine().clock.Now();
    if (now >= nextImpactWarningV170) {
      nextImpactWarningV170 = now + warningPause;
      LogWarning(std::string("QZ_PC_IMPACT_PENDING ") + failure.what());
    }
    return false;
  }
}

void HitFlashes::Start(const Actor& victim, const Mat4& frame, float age, const std::string& file) {
  QzSkillFxEvent flash;
  flash.independent = true;
  flash.file = file;
  game.GetNode().AddChild("Eredeti PC találati villanás", [&](Node& node) {
    node.Add<QzMorvSkillEffects>(*game.assets)
        .Initialize({.descriptor = flash,
                     .model = victim.model,
                     .actorRoot = victim.node,
                     .impact = true,
                     .initialAge = age,
                     .parentOverride = frame});
  });
}
