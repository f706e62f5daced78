/*
 * Turns the bow shots in the skills document into flying arrows. ObserveArrows gathers the shots,
 * ArrowsLate launches them later, and Aim ties an arrow to its victim so that its arrival shows a
 * flash and a reaction. A shot gets one attempt: what Launch turns down isn't kept for another
 * frame.
 */
#include "combat/arrows.h"

#include "actors/actors.h"
#include "combat/arrow.h"
#include "combat/combat.h"
#include "combat/hit_flashes.h"
#include "combat/hurt_reactions.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/original_model.h"
#include "world/map.h"

namespace {

constexpr size_t mostPending = 32, mostFlying = 48;
constexpr int64_t oldest = 800;                       // ms since the shot
constexpr float sight = 40;                           // m from the player to the shooter
constexpr float ridersRange = 50;                     // m
constexpr Vec3 shoulder{0, 1.1f, 0}, chest{0, 1, 0};  // above the feet, m
constexpr float handToArrow = 0.3f;                   // m
constexpr int contactGroup = 7;                       // that no strike has

// The hand that draws the bow.
Vec3 StartOf(const Actor& shooter) {
  const QzMorvOriginalModel& model = *shooter.model;
  // The arrow starts 0.3 m along the hand's own z axis. A model without that bone shoots from 1.1
  // m above its feet, shifted by the body's offset.
  if (const auto hand = model.BoneTransform("equip_right"))
    return TransformPoint(shooter.node->LocalToWorld() * *hand, {0, 0, handToArrow});
  return shooter.node->Position() + model.BodyOffset() + shoulder;
}

}  // namespace

void Arrows::ObserveArrows(const QzSkills& skills) {
  seenArrow.Each(skills.projectiles, [&](const QzArrowEvent& event) {
    if (event.shooter > 0 && event.ageMs >= 0 && event.ageMs <= oldest && pendingArrows.size() < mostPending)
      pendingArrows.push_back(event);
  });
}

void Arrows::ArrowsLate() {
  std::erase_if(arrows, [](const Handle<QzMorvArrow>& arrow) { return !arrow; });
  // The list is emptied before the first launch, and each failure is caught by itself, so one bad
  // shot neither comes back next frame nor holds up the others.
  for (const QzArrowEvent& event : std::exchange(pendingArrows, {})) {
    try {
      Launch(event);
    } catch (const std::exception& failure) {
      LogWarning("QZ_ARROW_PENDING " + KindOf(failure));
    }
  }
}

void Arrows::Launch(const QzArrowEvent& event) {
  const Actor* shooter = game.actors->Find(event.shooter);
  if (!shooter || !shooter->node || !shooter->model || !shooter->model->Loaded() ||
      arrows.size() >= mostFlying || glm::distance(shooter->node->Position(), game.local) > sight)
    return;
  game.GetNode().AddChild("Eredeti PC-nyíl", [&](Node& node) {
    node.SetPosition(StartOf(*shooter));
    auto& arrow = node.Add<QzMorvArrow>(*game.assets);
    const Actor* victim = game.actors->Find(event.target);
    // Without a living victim the arrow keeps no one to follow and flies to the event's place, at
    // chest height.
    if (victim && !victim->state.dead && victim->node) Aim(arrow, *victim, event);
    arrow.destination = game.map->Position(event.x, event.y) + chest;
    if (event.mounted) arrow.range = ridersRange;
    // Last of the settings, because it flies at once: a shot 300 ms old covers 12 m here, and may
    // reach its victim before this call returns.
    arrow.Initialize(static_cast<float>(event.ageMs) / 1000);
    arrows.push_back(arrow);
  });
}

// It follows the victim, as long as that is the same body in the same world.
void Arrows::Aim(QzMorvArrow& arrow, const Actor& victim, const QzArrowEvent& event) {
  // The node is remembered along with the id. If the same id later stands for an actor with
  // another node, this gives null and the arrow vanishes instead of turning towards the new body.
  arrow.victim = [this, id = event.target, body = victim.node]() -> const Actor* {
    const Actor* actor = game.actors->Find(id);
    return actor && body && actor->node == body && !actor->state.dead && actor->model ? actor : nullptr;
  };
  // The event is captured by copy, as the list that it came from is gone long before the arrow
  // lands.
  arrow.arrivedV170 = [this, event](const Actor& hit, Vec3 point) {
    PresentArrowContactV170(hit, event, point);
  };
}

void Arrows::PresentArrowContactV170(const Actor& victim, const QzArrowEvent& event, Vec3 point) {
  game.combat->flashes->Show(victim, {.serial = static_cast<int>(event.serial),
                                      .group = contactGroup,
                                      .frame = Transform(point, noRotation, {-1, 1, 1}),
                                      .file = std::string(arrowFlash)});
  game.combat->reactions->PresentOriginalReaction(victim, 0);
}

void Arrows::ResetArrows() {
  seenArrow = {};
  pendingArrows.clear();
  // Arrows that have ended by themselves may still be listed, so each handle is tested first.
  for (const Handle<QzMorvArrow>& arrow : std::exchange(arrows, {}))
    if (arrow) arrow->GetNode().Destroy();
}
