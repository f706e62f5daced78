/*
 * Flies one arrow towards a moving victim or a fixed place, and removes its node at the end.
 * Initialize and Update both go through Advance, which aims, moves and decides whether the flight
 * is over. The public fields must be set before Initialize, since that call already flies the
 * first stretch and may even arrive.
 */
#include "combat/arrow.h"

#include <algorithm>

#include "actors/actor.h"
#include "assets/fixed_effects.h"
#include "effects/effects.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "models/original_model.h"

namespace {

constexpr float speed = 40;                                 // m/s
constexpr float longestFlight = 1.8f, longestStep = 0.15f;  // s
constexpr float near = 0.2f;                                // m; it reaches what is that close
constexpr float leastWay = 0.001f;                          // m; less has no direction

QzItemFxMeshSpec Shaft() {
  QzItemFxElement look{.src = 3, .dest = 8, .rgbScale = 1, .textureLoop = true, .textureDelay = 0.02f};
  look.color = {1, 1, 1, 1};
  return {.file = std::string(arrowMesh), .frameDelay = 0.02f, .loop = true, .elements = {look}};
}

}  // namespace

QzMorvArrow::QzMorvArrow(QzMorvNativeAssets& assets) : assets(assets) {}
QzMorvArrow::~QzMorvArrow() = default;

void QzMorvArrow::Initialize(float aged) {
  GetNode().Add<QzMorvItemMesh>(assets).Initialize(Shaft(), nullptr, GetNode());
  streak = std::make_unique<Material>(GetEngine().graphics.shaders.Find("Sprites/Default"));
  auto& trail = GetNode().Add<TrailRenderer>();
  trail.materials = {*streak};
  trail.time = 0.18f;
  trail.startWidth = 0.01f;
  trail.shortestStep = 0.025f;
  trail.startColor = {0.88235295f, 0.88235295f, 0.88235295f, 0.4f};
  trail.endColor = {0, 0, 0, 0};
  // Catches up with the time since the shot in one go, without the cap that Update has: 0.3 s
  // gives 12 m.
  Advance(std::max(aged, 0.f));
}

void QzMorvArrow::Update() { Advance(std::min(static_cast<float>(GetEngine().clock.Delta()), longestStep)); }

void QzMorvArrow::Advance(float seconds) {
  if (finished) return;
  const Actor* hunted = victim ? victim() : nullptr;
  const std::optional<Vec3> aim = hunted ? hunted->model->FlyTargetWorldV129() : std::nullopt;
  // A victim that is lost, or has no point to fly to, ends the flight without an arrival, and so
  // does a used-up range.
  if ((victim && !aim) || travelled >= range || age > longestFlight) return Finish();
  destination = aim.value_or(destination);
  const Vec3 way = destination - GetNode().Position();
  const float distance = glm::length(way);
  const float step = std::min(std::max(range - travelled, 0.f), speed * seconds);
  if (distance > leastWay) GetNode().SetRotation(LookRotation(way));
  // At 0.02 s a step is 0.8 m, so from 0.9 m away the arrow arrives now, within 0.8 + 0.2. As near
  // is above zero, the division below never meets a zero distance.
  if (distance > step + near) {
    GetNode().SetPosition(GetNode().Position() + way * (step / distance));
    travelled += step;
    age += seconds;
    return;
  }
  GetNode().SetPosition(destination);
  // A flight to a mere place tells nobody. With a victim set, arrivedV170 must be set too, as
  // calling an empty function throws.
  if (hunted) arrivedV170(*hunted, destination);
  Finish();
}

void QzMorvArrow::Finish() {
  finished = true;
  GetNode().Destroy();
}
