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
  game.local = game.map->Position(x, y);
  wasMoving = false;
  lastMove = game.GetEngine().clock.Now();
}

Vec2 OwnMovement::ServerPlace() const { return game.map->ServerPlace(game.local); }

void OwnMovement::Movement(Vec2 stick) {
  const std::optional<QzMovementWindow> window = game.offline ? std::nullopt : TakeCorrections();
  SetHeight();
  QzActorSnapshot& main = *game.state->main;
  const bool free = (game.offline || (window && window->ready)) && !Acts();
  const Vec3 before = game.local;
  localMoving = runIntent.Update(glm::length(stick), free && !main.dead);
  if (localMoving) Step(Normalized(QzPcWorldView::Movement(stick, game.control->Yaw())), window);
  if (!free) wasMoving = false;
  Report(window, before);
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

void OwnMovement::Step(Vec3 direction, const std::optional<QzMovementWindow>& window) {
  const double time = std::min(game.GetEngine().clock.Delta(), longestStep);
  float length =
      footRun * QzMobileOverhaulPolicy::PcMoveRate(game.state->main->moveSpeed) * static_cast<float>(time);
  const Vec2 place = ServerPlace();
  if (!game.offline) length = QzMovementTiming::Advance(*window, place.x, place.y, length);
  const Vec3 to = game.local + direction * length;
  if (game.map->MovementBlocked(game.local, to)) {
    localMoving = false;
    runIntent.Reset();
    return;
  }
  game.local = to;
  SetHeight();
  localFacing = FacingOf(direction);
}

// A stop is told once; then there is nothing to say until the next step.
void OwnMovement::Report(const std::optional<QzMovementWindow>& window, Vec3 before) {
  const double now = game.GetEngine().clock.Now();
  if (now - lastMove < movePause || (!localMoving && !wasMoving)) return;
  if (!game.offline && (!window || !Tell(*window, before))) return;
  lastMove = now;
  wasMoving = localMoving;
}

bool OwnMovement::Tell(const QzMovementWindow& window, Vec3 before) {
  const Vec2 place = ServerPlace();
  if (!QzMovementTiming::CanSend(window, place.x, place.y)) return false;
  const std::optional<QzMoveReceipt> receipt = game.session->MoveChecked(
      static_cast<int>(place.x), static_cast<int>(place.y), localFacing, localMoving);
  if (!receipt || !ownedMovement.Accept(*receipt, *game.state)) {
    game.local = before;
    localMoving = false;
  } else if (!receipt->accepted) {
    SnapTo(static_cast<float>(receipt->x), static_cast<float>(receipt->y));
    localMoving = false;
  }
  return true;
}

void OwnMovement::SetHeight() {
  const Vec2 place = ServerPlace();
  game.local.y = game.map->Height(place.x, place.y);
}
