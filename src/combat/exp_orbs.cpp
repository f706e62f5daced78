/*
 * Starts an orb for each experience event and a burst where it arrives. PollGather223 queues new
 * events as waiting souls and tries each one every frame; Start checks that victor, model and
 * catalogue are ready and that a place is free, and Fly builds the node. A soul leaves the queue
 * when it starts or has waited too long. Finished orbs destroy their own nodes, and their empty
 * handles are cleared at the next poll.
 */
#include "combat/exp_orbs.h"

#include "actors/actors.h"
#include "combat/exp_orb.h"
#include "combat/presentation_effects.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/contain.h"
#include "engine/scene/node.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "models/original_model.h"
#include "world/map.h"

namespace {

constexpr int experience = 1;  // type of its events
constexpr size_t mostWaiting = 128, mostFlying = 24;
constexpr int mostTold = 8;                          // in the log
constexpr double longestWait = 2, warningPause = 5;  // s
constexpr float burstTime = 3;                       // s
constexpr Vec3 mirrored{-1, 1, 1};

}  // namespace

void ExpOrbs::PollGather223() {
  const double now = game.GetEngine().clock.Now();
  // Must come before the souls are tried, since the size of this list is what limits the orbs in
  // flight.
  std::erase_if(gatherFlights222, [](const auto& orb) { return !orb; });
  gatherSeen222.Each(game.state->gatherEvents222, [&](const QzGatherEvent222& event) {
    if (event.type == experience && waitingSouls223.size() < mostWaiting)
      waitingSouls223.push_back({event, now - event.ageMs / 1000.0});
  });
  // The test itself launches the soul, and a true result removes it. Start comes last so that an
  // expired soul, or one whose birth lies ahead of the clock, doesn't fly.
  std::erase_if(waitingSouls223, [&](const WaitingSoul223& soul) {
    return now < soul.born || now - soul.born > longestWait || Start(soul);
  });
}

bool ExpOrbs::Start(const WaitingSoul223& soul) {
  const Actor* victor = game.actors->Find(soul.value.to);
  const QzCombatCatalog222* catalogue = effects.Catalogue();
  if (gatherFlights222.size() >= mostFlying || !catalogue || !victor || !victor->model ||
      !victor->model->Loaded())
    return false;
  if (const std::optional<Vec3> center = victor->model->FlyTargetWorldV129()) {
    Contain(game, "ExpOrbs", [&] { Fly(soul, *victor, *center, catalogue->exp); });
    // True even if Fly gave up early, so that the soul isn't launched again in the next frame.
    return true;
  }
  const double now = game.GetEngine().clock.Now();
  // One pause for all souls, or each that waits would write a warning in every frame.
  if (now >= gatherWarning223) {
    gatherWarning223 = now + warningPause;
    LogWarning("QZ_EXP223_WAITING_TARGET_CENTER race=" + std::to_string(victor->state.race));
  }
  return false;
}

void ExpOrbs::Fly(const WaitingSoul223& soul, const Actor& victor, Vec3 center, const QzExpSpec222& spec) {
  const Actor* fallen = game.actors->Find(soul.value.from);
  // The time spent waiting counts too, so an orb that starts late appears farther along its way.
  const float age = static_cast<float>(game.GetEngine().clock.Now() - soul.born);
  // The same event in the same world gives the same curve; the cast keeps the low 32 bits.
  const auto seed = static_cast<uint32_t>(soul.value.serial ^ game.state->worldEpoch);
  game.GetNode().AddChild("Original PC EXP soul", [&](Node& node) {
    node.SetPosition(fallen && fallen->node ? fallen->node->Position()
                                            : game.map->Position(soul.value.x, soul.value.y));
    node.SetLocalScale(mirrored);
    auto& orb = node.Add<QzMorvGather222>();
    // Who disappears meanwhile was last seen there.
    orb.target = [this, id = victor.state.id, center]() mutable {
      // The captured centre is overwritten at each call, so the orb goes on to the last one known
      // even after the actor or its model is gone.
      const Actor* actor = game.actors->Find(id);
      const auto now = actor && actor->model ? actor->model->FlyTargetWorldV129() : std::nullopt;
      return center = now.value_or(center);
    };
    orb.arrived = [this](Vec3 place) { Burst(place); };
    // Comes after both callbacks, which it may call. If the flight is over by now, no particles
    // start and the orb isn't counted.
    if (!orb.Initialize(spec, age, seed)) return;
    effects.StartFx222(spec.file, {.root = node, .persistent = true});
    gatherFlights222.push_back(orb);
    if (gatherStarted223++ < mostTold)
      LogInfo("QZ_EXP232_STARTED pc_six_vertex_tail=1 age_width=1 constant_argb=1 age=" + AtMost(age, 3));
  });
}

void ExpOrbs::Burst(Vec3 place) {
  // The burst needs a node of its own, because the orb's node is destroyed right after the
  // arrival.
  Node& node = game.GetNode().AddChild("Original PC EXP arrival");
  node.SetPosition(place);
  node.SetLocalScale(mirrored);
  node.DestroyAfter(burstTime);
  effects.StartFx222(effects.Catalogue()->exp.bomb, {.root = node});
}

void ExpOrbs::ResetGather() {
  gatherSeen222 = {};
  waitingSouls223.clear();
  // The list is emptied before the nodes go. A handle may be empty already, if its orb has ended
  // since the last poll.
  for (const Handle<QzMorvGather222>& orb : std::exchange(gatherFlights222, {}))
    if (orb) orb->GetNode().Destroy();
}
