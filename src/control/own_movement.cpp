#include "control/own_movement.h"

#include <algorithm>
#include <cmath>

#include "actors/actor_tables.h"
#include "actors/actors.h"
#include "actors/season_rides.h"
#include "assets/catalogues.h"
#include "combat/combat.h"
#include "combat/swept_combat.h"
#include "control/combat_policy.h"
#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/session.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "ui/phone_layout.h"
#include "world/map.h"
#include "world/pc_world_view.h"

namespace {

constexpr double longestStep = 0.1,
                 movePause = 0.1;                 // s; of walking in one frame, and between two moves told
constexpr double strikePause = 0.04;              // s; the same, before a strike
constexpr float strikeTolerance = 2;              // cm that the server may have the player elsewhere then
constexpr float probe = 0.5f, rootProbe = 0.15f;  // m; no wall fits between two looks at the way

}  // namespace

void OwnMovement::Place() {
  const QzActorSnapshot& main = *game.state->main;
  SnapTo(main.x, main.y);
  localFacing = main.angle;
  localMoving = false;
  ownedMovement.Reset(game.state->worldEpoch, main.id, game.state->positionRevision);
}

void OwnMovement::SnapTo(float x, float y) {
  const Vec2 place = game.map->Local(x, y);
  game.local = {place.x, game.local.y, place.y};
  SetHeight();
  untold = false;
  lastMove = game.GetEngine().clock.Now();
}

Vec2 OwnMovement::ServerPlace() const { return game.map->ServerPlace(game.local); }

void OwnMovement::Movement(Vec2 stick, Vec3 led) {
  if (game.actors->seasonRides->SeasonOwnedRide259()) {  // the sleigh flies by itself
    localMoving = false;
    return;
  }
  const std::optional<QzMovementWindow> window = game.offline ? std::nullopt : TakeCorrections();
  CombatRootMovement();
  SetHeight();
  if (window && window->ready) EndFinishedStrike();
  QzActorSnapshot& main = *game.state->main;
  const bool free = (game.offline || (window && window->ready)) && !main.dead && !Acts();
  const Vec3 before = game.local;
  const bool leads = led != Vec3(0);
  localMoving = runIntent.Update(leads ? 1 : glm::length(stick), free);
  if (localMoving)
    Step(leads ? led : Normalized(QzPcWorldView::Movement(stick, game.control->Yaw())), window);
  if (free && window) Report(*window, before);
  if (!game.offline) return;
  const Vec2 place = ServerPlace();
  main.x = place.x;
  main.y = place.y;
  main.angle = localFacing;
}

// The server's word on where the player is goes before what the player does now.
std::optional<QzMovementWindow> OwnMovement::TakeCorrections() {
  const QzWorldSnapshot& state = *game.state;
  if (ownedMovement.TakeCorrection(state)) SnapTo(state.main->x, state.main->y);
  const std::optional<QzMovementWindow> window = game.session->ReadMovementWindow();
  bool correction = false;
  if (!window || !ownedMovement.ObserveWindow(*window, state, correction)) return {};
  if (correction) SnapTo(static_cast<float>(window->x), static_cast<float>(window->y));
  return window;
}

// The figure does something that walking doesn't cut short.
bool OwnMovement::Acts() const {
  const Actor* own = game.actors->Own();
  return own && own->model && own->model->ActionPlaying();
}

// The server is done with a strike that the figure still plays.
void OwnMovement::EndFinishedStrike() {
  const Actor* own = game.actors->Own();
  if (own && own->model && game.skills) own->model->ReleaseFinishedMeleeV138(game.skills->meleeClip);
}

// A strike carries the player along, as far as nothing is in the way.
void OwnMovement::CombatRootMovement() {
  SweptCombat& strike = *game.combat->swept;
  const auto step = strike.NextRootStep();
  if (!step || game.offline || game.state->main->dead) return;
  const Vec3 way = strike.Blocked() ? Vec3(0) : FreeWay(step->way, rootProbe);
  strike.Blocked() |= way != step->way;
  const Vec2 place = game.map->ServerPlace(game.local + way);
  if (!game.session->SystemAction("melee_root", {LowBits(game.state->worldEpoch), strike.Serial(),
                                                 RoundHalfEven(double{step->until} * 1000),
                                                 static_cast<int>(place.x), static_cast<int>(place.y)}))
    return;
  game.local += way;
  strike.TookRootStep(step->until);
}

// The part of it before the first wall. It is walked in pieces, because one long step would lead over a wall.
// Whom the server has put where nobody can stand may leave it in every direction.
Vec3 OwnMovement::FreeWay(Vec3 way, float piece) const {
  const Vec2 place = ServerPlace();
  if (game.map->Blocked(place.x, place.y)) return way;
  const int looks = std::max(1, static_cast<int>(std::ceil(glm::length(way) / piece)));
  const Vec3 part = way / static_cast<float>(looks);
  for (int i = 0; i < looks; ++i) {
    const Vec3 at = game.local + part * static_cast<float>(i);
    if (game.map->MovementBlocked(at, at + part)) return part * static_cast<float>(i);
  }
  return way;
}

float OwnMovement::OwnBaseRun() const {
  const auto mount = static_cast<int32_t>(game.state->main->mountVnum);
  const auto root = game.catalogues->actorPaths.find(mount);
  return root == game.catalogues->actorPaths.end() ? footRun : game.actorTables->BaseRun(mount, root->second);
}

void OwnMovement::Step(Vec3 direction, const std::optional<QzMovementWindow>& window) {
  const double time = std::min(game.GetEngine().clock.Delta(), longestStep);
  float length = OwnBaseRun() * QzMobileOverhaulPolicy::PcMoveRate(game.state->main->moveSpeed) *
                 static_cast<float>(time);
  const Vec2 place = ServerPlace();
  if (!game.offline) length = QzMovementTiming::Advance(*window, place.x, place.y, length);
  const Vec3 way = direction * length;
  if (FreeWay(way, probe) != way) {
    localMoving = false;
    runIntent.Reset();
    return;
  }
  game.local += way;
  SetHeight();
  localFacing = QzMorvCombatPolicy::Facing(direction, localFacing);
  untold = true;
}

// A stop is told once; then there is nothing to say until the next step.
void OwnMovement::Report(const QzMovementWindow& window, Vec3 before) {
  const Vec2 place = ServerPlace();
  if (untold && SinceLastMove() >= movePause && QzMovementTiming::CanSend(window, place.x, place.y))
    Tell(before);
}

// False: the server has the player elsewhere.
bool OwnMovement::Tell(Vec3 before) {
  const Vec2 place = ServerPlace();
  lastMove = game.GetEngine().clock.Now();
  const std::optional<QzMoveReceipt> receipt = game.session->MoveChecked(
      static_cast<int>(place.x), static_cast<int>(place.y), localFacing, localMoving);
  if (!receipt || !ownedMovement.Accept(*receipt, *game.state)) {  // it may have been taken or not
    game.local = before;
    localMoving = false;
    return false;
  }
  if (!receipt->accepted) {
    SnapTo(static_cast<float>(receipt->x), static_cast<float>(receipt->y));
    localMoving = false;
    return false;
  }
  untold = localMoving;
  return true;
}

bool OwnMovement::CommitAttackOriginV138() {
  if (game.offline) return true;
  const std::optional<QzMovementWindow> window = game.session->ReadMovementWindow();
  if (!window || window->worldEpoch != game.state->worldEpoch || window->id != game.state->main->id)
    return false;
  const Vec2 place = ServerPlace();
  if (!window->ready || glm::distance(glm::trunc(place), Vec2(window->x, window->y)) <= strikeTolerance)
    return true;
  return SinceLastMove() >= strikePause && QzMovementTiming::CanSend(*window, place.x, place.y) &&
         Tell(game.local);
}

double OwnMovement::SinceLastMove() const { return game.GetEngine().clock.Now() - lastMove; }

// The last one stays while the ground can't be read.
void OwnMovement::SetHeight() {
  const Vec2 place = ServerPlace();
  game.local.y = game.map->TryHeight(place.x, place.y).value_or(game.local.y);
}
