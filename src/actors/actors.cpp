#include "actors/actors.h"

#include <algorithm>
#include <tuple>

#include "actors/actor_builder.h"
#include "control/control.h"
#include "core/game.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "session/world_document.h"
#include "world/map.h"

namespace {

constexpr float sight = 150;           // m from the player; who is farther away isn't shown
constexpr auto trouble = "any looks";  // what a failure is remembered for

void Remove(const Actor& view) {
  if (!view.node) return;       // it went with the scene
  view.node->SetActive(false);  // it isn't drawn in this frame any more
  view.node->Destroy();
}

}  // namespace

Actors::Actors(QzMorvGame& game) : game(game), builder(std::make_unique<ActorBuilder>(game)) {}
Actors::~Actors() = default;

Actor* Actors::Find(int64_t id) {
  const auto found = actors.find(id);
  return found != actors.end() ? &found->second : nullptr;
}

Actor* Actors::Own() { return game.state && game.state->main ? Find(game.state->main->id) : nullptr; }

double Actors::Now() const { return game.GetEngine().clock.Now(); }

void Actors::SynchronizeActors() {
  const QzWorldSnapshot* state = game.state.get();
  if (!state || !state->main) return;
  actorSpawnBudget.Begin(game.GetEngine().clock.RealTime());
  PutInOrder(*state);
  actorLiveIds.clear();
  for (const QzActorSnapshot* actor : actorDrawOrder) ServeOrBackOff(*actor);
  RetireActors();
}

// Who is built first when many come at once: the player, the target, then the nearest.
void Actors::PutInOrder(const QzWorldSnapshot& state) {
  actorDrawOrder.clear();
  for (const QzActorSnapshot& actor : state.actors)
    if (actor.id != state.main->id) actorDrawOrder.push_back(&actor);
  const Vec2 own = game.control->ServerPlace();
  std::ranges::sort(actorDrawOrder, {}, [&](const QzActorSnapshot* actor) {
    const double x = double{actor->x} - own.x, y = double{actor->y} - own.y;
    return std::tuple(actor->id != state.targetVid, x * x + y * y, actor->id);
  });
  actorDrawOrder.insert(actorDrawOrder.begin(), &*state.main);
}

// One that fails stays as it is for a while, and doesn't keep the others from being shown.
void Actors::ServeOrBackOff(const QzActorSnapshot& actor) {
  const auto known = failing.find(actor.id);
  if (known != failing.end() && !known->second.Due(trouble, Now())) {
    actorLiveIds.insert(actor.id);
    return;
  }
  try {
    Serve(actor);
    if (known != failing.end()) failing.erase(known);
  } catch (const std::exception& failure) {
    actorLiveIds.insert(actor.id);
    failing[actor.id].Record(trouble, false, Now());
    LogWarning("QZ_ACTOR_PENDING race=" + std::to_string(actor.race) + " type=" + KindOf(failure) +
               " reason=" + failure.what());
  }
}

void Actors::Serve(const QzActorSnapshot& actor) {
  const bool own = &actor == &*game.state->main;
  Actor* view = Find(actor.id);
  const std::optional<Vec3> place = own ? game.local : RemotePosition(view, actor);
  if (!place) return;
  actorLiveIds.insert(actor.id);
  if (NeedsBuilding(view, actor) && actorSpawnBudget.TryTake(own, game.GetEngine().clock.RealTime()))
    view = &Build(view, actor, own);
  if (view) Show(*view, actor, *place, own);
}

// None: too far away to be shown.
std::optional<Vec3> Actors::RemotePosition(Actor* view, const QzActorSnapshot& actor) {
  Vec2 at{actor.x, actor.y};
  if (view) {
    view->path.Observe(actor, game.worldReceivedAt);
    at = view->path.Sample(Now());
  }
  if (!(glm::distance(at, game.control->ServerPlace()) <= sight * 100)) return {};  // whatever its height
  const Vec3 place = game.map->Position(at.x, at.y);
  if (glm::distance(place, game.local) > sight) return {};
  return place;
}

bool Actors::NeedsBuilding(Actor* view, const QzActorSnapshot& actor) const {
  return !view || view->visualRetry.Due(view->visualIdentity.Get(actor), Now());
}

Actor& Actors::Build(Actor* former, const QzActorSnapshot& actor, bool own) {
  Actor made = builder->CreateActor(actor, own);
  const bool sameLooks = former && former->signature == made.signature;
  if (sameLooks) made.visualRetry = former->visualRetry;
  made.visualRetry.Record(made.signature, made.visualReady, Now());
  if (former && QzActorVisualRetry::PreserveVisible(sameLooks, former->renderable, made.renderable)) {
    former->visualRetry = made.visualRetry;
    Remove(made);
    return *former;
  }
  if (former) Remove(*former);
  return actors[actor.id] = std::move(made);
}

void Actors::Show(Actor& view, const QzActorSnapshot& actor, Vec3 place, bool own) {
  view.state = actor;
  view.path.Observe(actor, game.worldReceivedAt);
  view.node->SetLocalPlace(place, Euler(0, own ? game.control->Facing() : actor.angle, 0));
}

void Actors::RetireActors() {
  const auto gone = [&](auto& each) { return !actorLiveIds.contains(each.first); };
  std::erase_if(actors, [&](auto& each) {
    if (!gone(each)) return false;
    Remove(each.second);
    return true;
  });
  std::erase_if(failing, gone);
}

void Actors::Clear() {
  for (auto& [id, view] : actors) Remove(view);
  actors.clear();
  failing.clear();
}
