/*
 * Moves the sleighs and riders of the season's flights along a path worked out from the server's
 * last document and the time since it came. SeasonRides259 runs first in a frame: it takes over a
 * new document, notices when the player's own flight starts or ends, and places everybody. The
 * questions about seats and flights all go through CurrentRide259, so they agree on when a ride is
 * over. While the player flies, their place and facing come from here.
 */
#include "actors/season_rides.h"

#include <algorithm>

#include "actors/actors.h"
#include "assets/actor_layers.h"
#include "control/control.h"
#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/original_model.h"
#include "session/season_policy.h"
#include "session/systems_document.h"
#include "world/map.h"

namespace {

constexpr double freshness = 4;                // s, in which what the server told holds
constexpr float beside = 0.38f, ahead = 0.1f;  // m from the middle of the seat

}  // namespace

double SeasonRides::Age() const { return game.GetEngine().clock.Now() - seasonReceived259; }

// What the server told in ms, plus the time since: 12000 and an age of 0.5 s make 12.5 s.
float SeasonRides::Elapsed(const QzSeasonRide259& ride) const {
  return ride.elapsed / 1000 + static_cast<float>(Age());
}

// Null when nothing fresh is told, when the actor has no part in a ride, or when the ride has
// reached its end. The pointer leads into `told` and holds only as long as that document is kept.
const QzSeasonRide259* SeasonRides::CurrentRide259(int64_t actor) const {
  if (actor <= 0 || !told || !told->season259 || Age() > freshness) return nullptr;
  const auto& rides = told->season259->rides;
  return FindIf(rides, [&](const QzSeasonRide259& each) {
    return (each.pilot == actor || each.passenger == actor) && Elapsed(each) < QzSeasonPolicy259::ends;
  });
}

bool SeasonRides::SeasonOwnedRide259() const {
  return game.state && game.state->main && CurrentRide259(game.state->main->id);
}

bool SeasonRides::Flies(const Actor& view) const {
  return view.mount && view.state.mountVnum == seasonSleigh && CurrentRide259(view.state.id);
}

void SeasonRides::SeasonRides259() {
  // Sleighs hidden in the last frame are shown first, and Place hides them again if the flight
  // goes on. So none stays hidden when a ride just stops being told.
  for (const Handle<Node>& mount : seasonHidden259)
    if (mount) mount->SetActive(true);
  seasonHidden259.clear();
  // `told` keeps the former document alive, so a new one can't lie at the same address and be
  // mistaken for it.
  if (std::exchange(told, game.systems) != game.systems) seasonReceived259 = game.GetEngine().clock.Now();
  // Needs the document and time from the line above. Only a change counts: the start lets go of
  // the controls, the end sets the player down.
  if (std::exchange(flies, SeasonOwnedRide259()) != flies) flies ? game.LetGo() : SetDown();
  if (!told || !told->season259 || !game.map) return;
  for (const QzSeasonRide259& ride : told->season259->rides)
    if (CurrentRide259(ride.pilot) == &ride) Place(ride);
}

// Also when it ended on the way, or in another world: from anywhere else the player couldn't walk.
void SeasonRides::SetDown() {
  if (!game.map || !game.InWorld()) return;
  const QzActorSnapshot& main = *game.state->main;
  game.control->PutPlayer({main.x, main.y}, game.control->Facing());
}

void SeasonRides::Place(const QzSeasonRide259& ride) {
  const float t = Elapsed(ride);
  const Vec4 frame = QzSeasonPolicy259::Frame(t, ride.heading, ride.rx, ride.ry);
  // The policy's third value is the height, and its lengths are centimetres: 250 lifts the sleigh
  // by 2.5 m.
  const Vec3 place = game.map->Position(ride.x, ride.y) + Vec3(frame.x, frame.z, frame.y) * 0.01f;
  const bool onGround = t < QzSeasonPolicy259::takesOff || t > QzSeasonPolicy259::lands;
  PlaceRider(ride.pilot, place, frame.w, onGround);
  PlaceRider(ride.passenger, place, frame.w, onGround);
  const Actor* passenger = game.actors->Find(ride.passenger);
  if (!passenger || !passenger->mount || passenger->state.mountVnum != seasonSleigh) return;
  // The passenger is seen in the pilot's sleigh, so their own is hidden for this frame.
  passenger->mount->GetNode().SetActive(false);
  seasonHidden259.push_back(passenger->mount->GetNode());
}

void SeasonRides::PlaceRider(int64_t id, Vec3 place, float facing, bool onGround) {
  const Actor* view = game.actors->Find(id);
  if (!view || !view->node || !view->mount || view->state.mountVnum != seasonSleigh) return;
  view->node->SetLocalPlace(place, Euler(0, facing, 0));
  if (view->model) view->model->Moving(false);
  view->mount->FollowRiderLocomotion(onGround, false);
  if (id != game.state->main->id) return;
  game.local = place;
  game.control->Turn(facing);
}

bool SeasonRides::SeasonSeat259(const Actor& view, Mat4& saddle) const {
  const QzSeasonRide259* ride = view.mount ? CurrentRide259(view.state.id) : nullptr;
  if (!ride) return false;
  if (const Actor* pilot = game.actors->Find(ride->pilot); pilot && pilot->mount)
    saddle = pilot->mount->BoneTransform("saddle").value_or(saddle);
  // The pilot sits at -0.38 and the passenger at +0.38. Without a saddle bone in the pilot's
  // mount, both offsets start from the saddle that was passed in.
  const float side = view.state.id == ride->pilot ? -beside : beside;
  saddle = Transform({side, 0, ahead}, noRotation, Vec3(1)) * saddle;
  return true;
}
