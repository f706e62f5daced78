#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "actors/actor.h"
#include "actors/spawn_budget.h"
#include "engine/base/backoff.h"
#include "game/room.h"
#include "session/new_events.h"

class ActorBuilder;
class MountPanel;
class MountRequests;
class SeasonRides;
struct QzItemState;

// Who is in the world, as the player sees them.
class Actors : public Room {
 public:
  explicit Actors(QzMorvGame& game);
  ~Actors() override;

  void SynchronizeActors();      // each frame in the world: who comes, goes, walks
  void Witness() override;       // who greets, dances, …
  void PresentPosed() override;  // where the bodies sit
  void Clear();                  // the world is left
  void ForgetWorld() override;
  void Poll() override;
  std::vector<PanelRow> Panels() override;

  void UseMountSeal(const QzItemState& seal);  // who rides gets down

  Actor* Find(int64_t id);  // none: not shown
  Actor* Own();
  const std::unordered_map<int64_t, Actor>& All() const { return actors; }

  const std::unique_ptr<SeasonRides> seasonRides;
  const std::unique_ptr<MountRequests> riding;

 private:
  void PutInOrder(const QzWorldSnapshot& state);
  void ServeOrBackOff(const QzActorSnapshot& actor);
  void Serve(const QzActorSnapshot& actor);
  std::optional<Vec3> RemotePosition(Actor* view, const QzActorSnapshot& actor);
  void HoldMountClear242(Actor& view, const QzActorSnapshot& actor) const;
  bool NeedsBuilding(Actor* view, const QzActorSnapshot& actor) const;
  Actor& Build(Actor* former, const QzActorSnapshot& actor);
  void Place(Actor& view, const QzActorSnapshot& actor, Vec3 place) const;
  void Show(Actor& view, const QzActorSnapshot& actor, Vec3 place);
  bool ActorWalking(const Actor& view, const QzActorSnapshot& actor, Vec3 wanted) const;
  void RetireActors();
  void PollOptionalAppearances();

  void ForgetCorpses();
  bool LayLongEnough(const Actor* view, const QzActorSnapshot& actor) const;
  void Lie(Actor& view, const QzActorSnapshot& actor) const;
  static bool StartCorpseMotion242(Actor& view);

  bool IsOwn(const QzActorSnapshot& actor) const;
  double Now() const;

  const std::unique_ptr<ActorBuilder> builder;
  const std::unique_ptr<MountPanel> mountPanel;
  std::unordered_map<int64_t, Actor> actors;
  QzActorSpawnBudget actorSpawnBudget;
  std::unordered_map<int64_t, Backoff> failing;    // when to try them again
  std::unordered_set<int64_t> retiredCorpsesV169;  // dead as before, and no longer shown
  NewEvents emotions;

  // Of this frame:
  std::vector<const QzActorSnapshot*> actorDrawOrder;
  std::unordered_set<int64_t> actorLiveIds;  // whose views stay
};
