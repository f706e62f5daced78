/*
 * Keeps the figures in the scene in step with the actors the server tells of. SynchronizeActors
 * sorts the actors, serves them one by one and then takes away the figures whose numbers weren't
 * put into actorLiveIds on the way. Serving finds a place, builds a figure if one is needed and
 * the budget allows it, and then shows it alive or lying. A failure with one actor is caught and
 * tried again later. PresentPosed is a separate step that puts the bodies on their seats.
 */
#include "actors/actors.h"

#include <algorithm>
#include <tuple>

#include "actors/actor_builder.h"
#include "actors/attack_rules.h"
#include "actors/mount_panel.h"
#include "actors/mount_requests.h"
#include "actors/mounts.h"
#include "actors/season_rides.h"
#include "control/control.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/original_model.h"
#include "models/rider_motions.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/phone_layout.h"
#include "world/map.h"

namespace {

constexpr float sight = 15000;                   // cm over the ground; who is farther away isn't shown
constexpr float leastStep = 0.04f;               // m between two frames that count as walking
constexpr Vec3 mirrored{-1, 1, 1};               // as the models are made
constexpr double firstPause = 0.5;               // s until one that failed is tried again
constexpr double mountClear = 0.25;              // s
constexpr float usualFall = 2, shortestLie = 3;  // s

void Remove(const Actor& view) {
  if (!view.node) return;       // it went with the scene
  view.node->SetActive(false);  // it isn't drawn in this frame any more
  view.node->Destroy();
}

}  // namespace

Actors::Actors(QzMorvGame& game)
    : Room(game),
      seasonRides(std::make_unique<SeasonRides>(game)),
      riding(std::make_unique<MountRequests>(game)),
      builder(std::make_unique<ActorBuilder>(game)),
      mountPanel(std::make_unique<MountPanel>(game)) {}
Actors::~Actors() = default;

void Actors::ForgetWorld() {
  riding->ResetMountRequest();
  mountPanel->ForgetWorld();
}

void Actors::Poll() { riding->MountUsePoll(); }
void Actors::UseMountSeal(const QzItemState& seal) { riding->UseMountSeal(seal); }

std::vector<PanelRow> Actors::Panels() { return {mountPanel->Row()}; }

Actor* Actors::Find(int64_t id) {
  const auto found = actors.find(id);
  return found != actors.end() ? &found->second : nullptr;
}

// Null as long as there is no player in the state or no figure has been built for it.
Actor* Actors::Own() { return game.state && game.state->main ? Find(game.state->main->id) : nullptr; }

// Compares addresses, not numbers: it must be given the snapshot's own `main`, as PutInOrder lists
// it. A copy such as view.state would count as somebody else. The state and its `main` must exist.
bool Actors::IsOwn(const QzActorSnapshot& actor) const { return &actor == &*game.state->main; }
double Actors::Now() const { return game.GetEngine().clock.Now(); }

void Actors::SynchronizeActors() {
  const QzWorldSnapshot* state = game.state.get();
  // Without a state or a player the figures stay as they are; Clear is what removes them.
  if (!state || !state->main) return;
  actorSpawnBudget.Begin(game.GetEngine().clock.RealTime());
  // Comes first, as the corpses and the loop below both read this order. Its pointers lead into
  // the snapshot and are good for as long as that is kept.
  PutInOrder(*state);
  ForgetCorpses();
  // Has to be emptied before the loop fills it, or RetireActors would keep those who left since
  // the last time.
  actorLiveIds.clear();
  for (const QzActorSnapshot* actor : actorDrawOrder) ServeOrBackOff(*actor);
  RetireActors();
  PollOptionalAppearances();
  seasonRides->SeasonRides259();
}

// The player's first, then those of the nearest.
void Actors::PollOptionalAppearances() {
  int left = 2;
  for (const QzActorSnapshot* actor : actorDrawOrder)
    if (Actor* view = Find(actor->id); view && view->model) ShowOptionalAppearances(game, *view, left);
}

// Who is built first when many come at once: the player, the target, then the nearest.
void Actors::PutInOrder(const QzWorldSnapshot& state) {
  actorDrawOrder.clear();
  // The player is left out here and put in front after the sorting, so that it is served once.
  for (const QzActorSnapshot& actor : state.actors)
    if (actor.id != state.main->id) actorDrawOrder.push_back(&actor);
  const Vec2 own = game.control->ServerPlace();
  std::ranges::sort(actorDrawOrder, {}, [&](const QzActorSnapshot* actor) {
    const double x = double{actor->x} - own.x, y = double{actor->y} - own.y;
    // False sorts before true, so the target goes first even if others are nearer: at 900 cm it
    // still comes before someone at 100 cm. The squared distance gives the same order as the
    // distance, and the number settles ties, so the order doesn't depend on that of the snapshot.
    return std::tuple(actor->id != state.targetVid, x * x + y * y, actor->id);
  });
  actorDrawOrder.insert(actorDrawOrder.begin(), &*state.main);
}

// One that fails stays as it is for a while, and doesn't keep the others from being shown.
void Actors::ServeOrBackOff(const QzActorSnapshot& actor) {
  const auto known = failing.find(actor.id);
  if (known != failing.end() && !known->second.Due(Now())) {
    // Counted as live during the pause. Otherwise RetireActors would take the figure away and
    // forget the pause with it.
    actorLiveIds.insert(actor.id);
    return;
  }
  try {
    Serve(actor);
    if (known != failing.end()) failing.erase(known);
  } catch (const std::exception& failure) {
    // Serve may have thrown before it got to this.
    actorLiveIds.insert(actor.id);
    // try_emplace leaves a known Backoff alone, so a further failure is added to it and not to a
    // fresh one.
    failing.try_emplace(actor.id, Backoff{.first = firstPause}).first->second.Failed(Now());
    LogWarning("QZ_ACTOR_PENDING race=" + std::to_string(actor.race) + " type=" + KindOf(failure) +
               " reason=" + failure.what());
  }
}

void Actors::Serve(const QzActorSnapshot& actor) {
  Actor* view = Find(actor.id);
  // Returning before the number is marked as live is what lets RetireActors remove the corpse.
  // Having no place, below, works the same way.
  if (actor.dead && LayLongEnough(view, actor)) return;
  const std::optional<Vec3> place = IsOwn(actor) ? game.local : RemotePosition(view, actor);
  if (!place) return;
  actorLiveIds.insert(actor.id);
  // Must come before NeedsBuilding, which reads the time set here, and before Show or Lie
  // overwrite the state it compares with.
  if (view) HoldMountClear242(*view, actor);
  // The budget is asked last, so nothing is taken from it for those who need no building. If it
  // refuses, a former figure is used on, and someone without one waits for a later pass.
  if (NeedsBuilding(view, actor) &&
      actorSpawnBudget.TryTake(IsOwn(actor), game.GetEngine().clock.RealTime())) {
    view = &Build(view, actor);
    // Lie doesn't move anybody, so a body that is built dead gets its place here.
    Place(*view, actor, *place);
  }
  if (!view) return;
  if (actor.dead)
    Lie(*view, actor);
  else
    Show(*view, actor, *place);
}

// None: too far away to be shown.
std::optional<Vec3> Actors::RemotePosition(Actor* view, const QzActorSnapshot& actor) {
  const Vec2 at = view ? view->walk.Follow(actor, game.worldReceivedAt, Now()) : Vec2(actor.x, actor.y);
  // Written as a negation so that a distance that is not a number also counts as too far. Exactly
  // 15000 cm, which is 150 m, is still shown.
  if (!(glm::distance(at, game.control->ServerPlace()) <= sight)) return {};
  return game.map->Position(at.x, at.y);
}

// A mount that vanishes may be there again at once, and then nobody has to be built anew.
void Actors::HoldMountClear242(Actor& view, const QzActorSnapshot& actor) const {
  const auto sameBody = [](const QzActorSnapshot& a, const QzActorSnapshot& b) {
    return a.type == b.type && a.race == b.race && a.parts == b.parts;
  };
  // The time is set once, when the mount is first missing, and later calls don't push it back. If
  // it goes at 10.00 s, the figure is kept until 10.25 s. A mount that returns or a changed body
  // sets it to 0 and ends the wait.
  if (!view.mount || actor.mountVnum != 0 || !sameBody(view.state, actor))
    view.mountClear242 = 0;
  else if (view.mountClear242 == 0)
    view.mountClear242 = Now() + mountClear;
}

// Someone who got up can't go on with a body that fell.
bool Actors::NeedsBuilding(Actor* view, const QzActorSnapshot& actor) const {
  if (!view) return true;
  if (actor.dead && view->model) return false;
  if (!actor.dead && view->deadUntil > 0) return true;
  if (Now() < view->mountClear242) return false;
  const std::string& wanted = view->visualIdentity.Get(actor);
  const bool busy = view->model && view->model->OneShotPlaying() && view->signature == wanted;
  return !busy && view->visualRetry.Due(wanted, Now());
}

Actor& Actors::Build(Actor* former, const QzActorSnapshot& actor) {
  // If the mount alone is missing, it may be added to the figure that is there, and the rest of
  // the body is spared.
  if (former && AddMissingMount(game, *former, actor)) return *former;
  Actor made = builder->CreateActor(actor, IsOwn(actor));
  // Keeps the movement going from where the former figure was.
  if (former) made.walk = former->walk;
  const bool gotUp = former && former->deadUntil > 0 && !actor.dead;
  // Someone who got up never counts as having the same looks. Otherwise deadUntil would be carried
  // over, and NeedsBuilding would ask for a new body again and again.
  const bool sameLooks = former && !gotUp && former->signature == made.signature;
  if (sameLooks) {
    made.visualRetry = former->visualRetry;
    made.deadUntil = former->deadUntil;
  }
  // Recorded after the former record was taken over, so that attempts at the same looks stay in
  // one record.
  made.visualRetry.Record(made.signature, made.visualReady, Now());
  if (former && QzActorVisualRetry::PreserveVisible(sameLooks, former->renderable, made.renderable)) {
    // The former figure stays but has to learn of this attempt. The new one already has a node in
    // the scene, so it must be removed and not just dropped.
    former->visualRetry = made.visualRetry;
    Remove(made);
    return *former;
  }
  // `former` is the very entry that is overwritten next, and its node would be out of reach after
  // that.
  if (former) Remove(*former);
  return actors[actor.id] = std::move(made);
}

void Actors::Place(Actor& view, const QzActorSnapshot& actor, Vec3 place) const {
  const float facing = IsOwn(actor) ? game.control->Facing() : view.walk.Turn(actor.angle, Now());
  view.node->SetLocalPlace(place, Euler(0, facing, 0));
  view.node->SetLocalScale(view.model ? mirrored : Vec3(1));
}

void Actors::Show(Actor& view, const QzActorSnapshot& actor, Vec3 place) {
  // Asked before Place: ActorWalking measures the way from the node's present position to the new
  // one, which would be zero afterwards.
  const bool walking = IsOwn(actor) ? game.control->Walking() : ActorWalking(view, actor, place);
  view.state = actor;
  Place(view, actor, place);
  if (!view.model) return;
  // Waits for the same moment as NeedsBuilding, so the rider isn't set up anew for a mount that
  // may be back at once.
  if (Now() >= view.mountClear242) builder->ConfigureActorCombat231(view, IsOwn(actor));
  view.model->Rate = QzMobileOverhaulPolicy::PcMoveRate(actor.moveSpeed);
  // The same rate for both keeps mount and rider in step.
  if (view.mount) view.mount->Rate = view.model->Rate;
  if (seasonRides->Flies(view)) return;  // the ride moves them
  view.model->Moving(walking);
  if (view.mount) view.mount->FollowRiderLocomotion(walking, view.model->OneShotPlaying());
}

// Being pushed never looks like walking, however far it goes. Otherwise the known movement
// decides, and then the step since the last placing: 0.03 m is standing, 0.05 m is walking.
bool Actors::ActorWalking(const Actor& view, const QzActorSnapshot& actor, Vec3 wanted) const {
  if (actor.pushed) return false;
  if (view.walk.Walking(Now()) || (!actor.path && actor.moveRemainingMs > 0)) return true;
  return glm::distance(view.node->LocalPosition(), wanted) > leastStep;
}

// Whoever was taken away doesn't come back while the server still tells of the same death.
void Actors::ForgetCorpses() {
  std::erase_if(retiredCorpsesV169, [&](int64_t id) {
    return std::ranges::none_of(actorDrawOrder, [&](auto* actor) { return actor->id == id && actor->dead; });
  });
}

// Players lie until they get up, others for a while.
bool Actors::LayLongEnough(const Actor* view, const QzActorSnapshot& actor) const {
  if (IsOwn(actor) || actor.type == ActorType::player) return false;
  if (retiredCorpsesV169.contains(actor.id)) return true;
  // A corpse without a figure that wasn't retired gives false, so it is still built, and its time
  // starts in Lie.
  return view && view->deadUntil > 0 && Now() >= view->deadUntil;
}

void Actors::Lie(Actor& view, const QzActorSnapshot& actor) const {
  view.state = actor;
  // Has to be read before the next line, which may start that very motion.
  const bool fellBefore = view.model && view.model->DeathMotionStarted();
  const bool falls = view.model && StartCorpseMotion242(view);
  // This runs again and again while the actor is dead. The time is set the first time, and once
  // more if a fall begins only later, so that it can be seen to its end.
  if (view.deadUntil > 0 && (fellBefore || !falls)) return;
  const float fall = view.model ? view.model->DeathDuration : usualFall;
  // One second is left after the fall, but never less than 3 s in all: a fall of 2 s gives 3 s,
  // one of 4 s gives 5 s.
  view.deadUntil = Now() + std::max(shortestLie, fall + 1);
}

// Who dies on a mount falls off, and the mount falls, too.
bool Actors::StartCorpseMotion242(Actor& view) {
  const uint32_t mount = view.mount ? view.clipsFor.second : 0;
  if (mount != 0) view.mount->Death(static_cast<int>(mount));
  return view.model->Death(view.state.race, mount != 0 && !QzMountedPoseBasis::Board(mount));
}

void Actors::RetireActors() {
  std::erase_if(actors, [&](const auto& each) {
    const auto& [id, view] = each;
    // A dead one that is no longer live, perhaps because the server stopped telling of it, still
    // lies until its time is up.
    if (actorLiveIds.contains(id) || (view.state.dead && Now() < view.deadUntil)) return false;
    // Remembered so that LayLongEnough turns it away next time; otherwise the corpse would be
    // built again at once.
    if (view.state.dead) retiredCorpsesV169.insert(id);
    Remove(view);
    return true;
  });
  // Pauses end with their actors. Those still waiting were marked as live for this reason.
  std::erase_if(failing, [&](const auto& each) { return !actorLiveIds.contains(each.first); });
}

void Actors::Witness() {
  if (!game.systems) return;
  emotions.Each(game.systems->emoteEvents, [this](const QzEmotionEvent& emotion) {
    const Actor* view = Find(emotion.actor);
    if (!view || !view->model || view->state.dead) return;
    // Race 3 and emotion 12 give "motions/emotions/3/12.gr2".
    view->model->Play(
        "motions/emotions/" + std::to_string(view->state.race) + '/' + std::to_string(emotion.id) + ".gr2",
        false, 0);
  });
}

void Actors::PresentPosed() {
  for (auto& [id, view] : actors) {
    if (!view.model) continue;
    view.model->AttackRate = QzMountCombatClock::AttackRate(view.state.attackSpeed);
    if (view.mount) view.mount->AttackRate = view.model->AttackRate;
    // The seat goes through SeasonSeat259 before the body gets it, and the optional appearances
    // follow when the body is in place.
    Mat4 seat = SeatOf(view);
    seasonRides->SeasonSeat259(view, seat);
    view.model->SetBodyTransform(seat);
    PlaceOptionalAppearances(view);
  }
}

void Actors::Clear() {
  for (auto& [id, view] : actors) {
    // At once: they live on the content.
    if (view.node)
      for (QzMorvOriginalModel* model : view.node->FindBelow<QzMorvOriginalModel>()) model->Release();
    Remove(view);
  }
  actors.clear();
  // Pauses, corpses and emotions are tied to numbers of actors, so they go with the figures, and a
  // number that appears again starts afresh.
  failing.clear();
  retiredCorpsesV169.clear();
  emotions = {};
}
