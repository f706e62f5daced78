/*
 * Runs a flight on a scene node and feeds its tail. Initialize and Update both go through Advance,
 * which turns elapsed time into fixed steps, places the node, reports an arrival and removes the
 * node at the end. LateUpdate draws the tail after the frame's movement.
 */
#include "combat/exp_orb.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"

namespace {

constexpr float longestFrame = 0.25f, oldest = 2;  // s

}  // namespace

// Both callbacks must be set before this: target is called at once, and catching up on the age may
// already end in arrived.
bool QzMorvGather222::Initialize(const QzExpSpec222& spec, float age, uint32_t seed) {
  origin = GetNode().Position();
  flight.emplace(spec, target() - origin, seed);
  tail.emplace(GetEngine(), spec);
  tail->Add(0, origin);
  Advance(std::clamp(age, 0.f, oldest));
  return Flies();
}

void QzMorvGather222::Update() {
  Advance(std::min(static_cast<float>(GetEngine().clock.Delta()), longestFrame));
}

void QzMorvGather222::Advance(float seconds) {
  const Vec3 to = target();
  // What is left over waits for the next frame: 0.04 s makes two steps and keeps about 0.0067 s.
  for (pending += seconds; pending >= QzGatherFlight222::step && Flies();
       pending -= QzGatherFlight222::step) {
    flight->Step(to - origin);
    // The node and the tail keep their last good place.
    if (flight->Expired) break;  // it may be nowhere
    const Vec3 at = origin + flight->Position + flight->Waving();
    GetNode().SetLocalPlace(at, flight->Spun());
    tail->Add(flight->Age, at);
  }
  if (flight->Arrived) arrived(origin + flight->Position);
  if (!Flies()) GetNode().Destroy();
}

void QzMorvGather222::LateUpdate() {
  if (Camera* camera = GetEngine().graphics.mainCamera.Get(); camera && Flies()) tail->Render(*camera);
}
