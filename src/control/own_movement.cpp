#include "control/own_movement.h"

#include <algorithm>
#include <cmath>

#include "actors/actors.h"
#include "control/control.h"
#include "core/game.h"
#include "engine/engine.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/phone_layout.h"
#include "world/map.h"
#include "world/pc_world_view.h"

namespace {

constexpr float footRun = 4.5f;  // m/s at a speed of 100
constexpr double longestStep = 0.1,
                 movePause = 0.1;  // s; of walking in one frame, and between two moves told
constexpr float probe = 0.5f;      // m; no wall fits between two looks at the way

float FacingOf(Vec3 direction) {
  const float degrees = glm::degrees(std::atan2(direction.x, direction.z));
  return std::clamp(degrees - std::floor(degrees / 360) * 360, 0.0f, 360.0f);
}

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

void OwnMovement::Movement(Vec2 stick) {
  const std::optional<QzMovementWindow> window = game.offline ? std::nullopt : TakeCorrections();
  SetHeight();
  QzActorSnapshot& main = *game.state->main;
  const bool free = (game.offline || (window && window->ready)) && !main.dead && !Acts();
  const Vec3 before = game.local;
  localMoving = runIntent.Update(glm::length(stick), free);
  if (localMoving) Step(Normalized(QzPcWorldView::Movement(stick, game.control->Yaw())), window);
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

// In pieces, because one step of somebody fast would lead over a wall.
bool OwnMovement::WayIsFree(Vec3 way) const {
  const int looks = std::max(1, static_cast<int>(std::ceil(glm::length(way) / probe)));
  const Vec3 part = way / static_cast<float>(looks);
  Vec3 at = game.local;
  for (int i = 0; i < looks; ++i, at += part)
    if (game.map->MovementBlocked(at, at + part)) return false;
  return true;
}

void OwnMovement::Step(Vec3 direction, const std::optional<QzMovementWindow>& window) {
  const double time = std::min(game.GetEngine().clock.Delta(), longestStep);
  float length =
      footRun * QzMobileOverhaulPolicy::PcMoveRate(game.state->main->moveSpeed) * static_cast<float>(time);
  const Vec2 place = ServerPlace();
  if (!game.offline) length = QzMovementTiming::Advance(*window, place.x, place.y, length);
  if (!WayIsFree(direction * length)) {
    localMoving = false;
    runIntent.Reset();
    return;
  }
  game.local += direction * length;
  SetHeight();
  localFacing = FacingOf(direction);
  untold = true;
}

// A stop is told once; then there is nothing to say until the next step.
void OwnMovement::Report(const QzMovementWindow& window, Vec3 before) {
  const double now = game.GetEngine().clock.Now();
  const Vec2 place = ServerPlace();
  if (!untold || now - lastMove < movePause || !QzMovementTiming::CanSend(window, place.x, place.y)) return;
  lastMove = now;
  const std::optional<QzMoveReceipt> receipt = game.session->MoveChecked(
      static_cast<int>(place.x), static_cast<int>(place.y), localFacing, localMoving);
  if (!receipt || !ownedMovement.Accept(*receipt, *game.state)) {  // it may have been taken or not
    game.local = before;
    localMoving = false;
  } else if (!receipt->accepted) {
    SnapTo(static_cast<float>(receipt->x), static_cast<float>(receipt->y));
    localMoving = false;
  } else {
    untold = localMoving;
  }
}

// The last one stays while the ground can't be read.
void OwnMovement::SetHeight() {
  const Vec2 place = ServerPlace();
  game.local.y = game.map->TryHeight(place.x, place.y).value_or(game.local.y);
}
