/*
 * Runs a simulated particle effect and shows its batches as meshes on child nodes. Initialize
 * takes a slot from a budget that all these effects share; Begin then finds the parent, starts the
 * simulation, makes the batches and catches up with the effect's age. In each frame LateUpdate
 * steps the simulation and copies its vertices into the meshes, unless a settled effect may rest.
 * Initialize gives the slot back if it fails, OnDestroy otherwise.
 */
#include "effects/skill_effects.h"

#include <algorithm>
#include <utility>

#include "assets/effect_library.h"
#include "assets/native_assets.h"
#include "effects/effect_bone.h"
#include "effects/effect_material.h"
#include "effects/effect_rules.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/text/numbers.h"
#include "models/original_model.h"

namespace {

// LoopLayers keeps one bit per layer in 32 bits, so `mostLayers` can't grow without a wider mask.
constexpr size_t mostLayers = 32, mostBatches = 1024;
// From this age on a lasting effect looks alike at any time, and may rest while nobody sees it.
constexpr float settled = 8;                        // s
constexpr float seenMargin = 1.5f;                  // m around what was there when it was last seen
constexpr std::array impactLimits{12, 16, 24, 32};  // by graphics tier, from -1 on

struct QzFxBatch {
  std::string file;
  int src = 0, dest = 0, scale = 0, maximum = 0, version = 0, faces = 0, operation = 0;
};
struct QzFxInfo {
  float duration = 0;
  std::optional<std::vector<QzFxBatch>> batches;
};

// Which kind the flags ask for; throws when they contradict each other.
QzEffectClass ClassOf(const QzMorvSkillEffects::Options& options) {
  // A buff, an ambient effect and both pools need loops, an impact must not have them, and an own
  // buff must be a buff as well.
  const bool loops = options.loopLayers.has_value();
  if ((loops && options.impact) || (options.buff && !loops) || (options.ownBuff && !options.buff) ||
      (options.ambient && (!loops || options.buff || options.impact)))
    throw ArgumentError("Hibás folyamatos effektosztály.");
  const bool pooled = options.gather || options.stone;
  if ((options.gather && options.stone) ||
      (pooled && (!loops || options.impact || options.buff || options.ambient)))
    throw ArgumentError("Invalid PC presentation pool");
  if (options.gather) return QzEffectClass::Gather222;
  if (options.stone) return QzEffectClass::Stone222;
  if (options.ambient) return QzEffectClass::Ambient;
  // Tested before `buff`, since an own buff has both flags set.
  if (options.ownBuff) return QzEffectClass::OwnBuff;
  if (options.buff) return QzEffectClass::Buff;
  if (options.impact) return QzEffectClass::Impact;
  return loops ? QzEffectClass::Persistent : QzEffectClass::Skill;
}

}  // namespace

QzEffectBudget QzMorvSkillEffects::effectBudget;

QzMorvSkillEffects::QzMorvSkillEffects(QzMorvNativeAssets& assets) : assets(assets) {}
QzMorvSkillEffects::~QzMorvSkillEffects() = default;

// Takes no slot, so Initialize can still fail if another impact starts in between.
bool QzMorvSkillEffects::CanStartImpact() { return effectBudget.Available(QzEffectClass::Impact); }

void QzMorvSkillEffects::ConfigureImpactsV170(int tier) {
  // Tier -1 and below allow 12 impacts, tier 2 and above 32.
  effectBudget.ConfigureImpacts(impactLimits[std::clamp(tier + 1, 0, 3)]);
}

void QzMorvSkillEffects::Initialize(const Options& options) {
  // A given parent is accepted only for an independent impact, which never asks for its owner's
  // place again.
  if (!QzOmbrelEffectClock::Age(options.initialAge) ||
      (options.parentOverride && !(options.impact && options.descriptor.independent)))
    throw ArgumentError("Hibás eredeti effektidő vagy találati transzformáció.");
  effectClass = ClassOf(options);
  if (!effectBudget.TryAcquire(effectClass)) throw InvalidOperationError("Az effektek aktív kerete megtelt.");
  // Set only once the slot is taken, so that ReleaseSlot can't give back one that was refused.
  counted = true;
  try {
    Begin(options);
  } catch (...) {
    ReleaseSlot();
    throw;
  }
}

void QzMorvSkillEffects::Begin(const Options& options) {
  persistent = options.loopLayers.has_value();
  spec = options.descriptor;
  actor = options.model;
  root = options.actorRoot;
  // Parent reads `spec`, `actor` and `root`, so these are set first. It throws here if the bone is
  // missing.
  fixedParent = options.parentOverride ? *options.parentOverride : Parent();
  assets.Initialize(false);
  effect = std::make_unique<NativeEffect>(spec.file);
  if (persistent) LoopLayers(*options.loopLayers);
  const float duration = MakeBatches();
  // The catch-up also fills the meshes, so loops and batches have to be ready by now.
  if (options.initialAge > 0) Advance(options.initialAge);
  lastStep = GetEngine().clock.Now();
  LogInfo("QZ_MORV_ORIGINAL_SKILL_FX_STARTED skill=" + std::to_string(spec.skill) +
          " batches=" + std::to_string(batches.size()) + " persistent=" + (persistent ? "True" : "False") +
          " age=" + AtMost(options.initialAge, 3));
  // A duration of 2 s and an age of 0.5 s leave 2.5 s, as one second is added. Persistent effects
  // get no such end.
  if (!persistent)
    GetNode().DestroyAfter(std::clamp(duration + 1 - options.initialAge, shortestEffect, longestEffect));
}

void QzMorvSkillEffects::LoopLayers(const std::vector<int>& layers) {
  if (layers.empty() || layers.size() > mostLayers) throw ArgumentError("Hibás folyamatos effekt.");
  uint32_t mask = 0;
  for (size_t i = 0; i < layers.size(); ++i) {
    if (layers[i] != 0 && layers[i] != 1) throw ArgumentError("Hibás effekthurok.");
    // Layer i becomes bit i: {1, 0, 1} gives 5. A mask of 0 is refused below, since nothing would
    // loop.
    mask |= static_cast<uint32_t>(layers[i]) << i;
  }
  if (mask == 0 || !effect->SetLoops(mask))
    throw InvalidOperationError("Az eredeti effekthurok nem indítható.");
}

float QzMorvSkillEffects::MakeBatches() {
  const auto info = ReadRecord<QzFxInfo>(effect->Info());
  // An empty list of batches passes; a missing one doesn't.
  if (!info || !info->batches || info->batches->size() > mostBatches)
    throw InvalidDataError("Hiányos effektfelület.");
  for (const QzFxBatch& from : *info->batches) {
    const int maximum =
        QzItemEffectPolicy::BatchVertices(from.version, from.maximum, from.faces, from.operation);
    Batch& batch = batches.emplace_back(std::make_unique<Mesh>("Eredeti készségeffekt"),
                                        EffectMaterial(assets, GetEngine().graphics.shaders, from.file,
                                                       {from.src, from.dest, from.scale, from.operation}),
                                        maximum);
    batch.mesh->dynamic = true;
    // Starts with nothing to draw. The indices below are made once for the largest size, and later
    // only this count changes.
    batch.mesh->parts = {{0, 0}};
    for (int i = 0; i < maximum; ++i) batch.mesh->indices.push_back(static_cast<uint32_t>(i));

    Node& layer = GetNode().AddChild("Eredeti effektréteg");
    auto& renderer = layer.Add<MeshRenderer>();
    renderer.mesh = *batch.mesh;
    renderer.materials = {*batch.material};
    renderer.castsShadows = renderer.receivesShadows = false;
  }
  return info->duration;
}

Mat4 QzMorvSkillEffects::Parent() const {
  // Without a root the place is the world's origin; LateUpdate destroys such an effect.
  if (!root) return Mat4(1);
  std::optional<Mat4> bone;
  if (spec.attach && !spec.independent)
    bone = EffectBone{spec.bone, spec.weaponSocket, spec.normalizedWeapon259}.On(actor.Get());
  if (const auto parent = QzPcEffectAttachment::TryParent(spec, root->LocalToWorld(), bone)) return *parent;
  throw InvalidOperationError("Az eredeti effektcsont vagy transzformáció hiányzik.");
}

Camera* QzMorvSkillEffects::Viewer() const {
  return PreviewCamera259 ? PreviewCamera259.Get() : GetEngine().graphics.mainCamera.Get();
}

void QzMorvSkillEffects::LateUpdate() {
  const Camera* camera = Viewer();
  if (!effect || !root || !camera) return GetNode().Destroy();
  // Stores the root's present revision and compares it with the one from the last frame, so this
  // has to run before the early return.
  const bool moved = std::exchange(rootPlace, root->PlaceRevision()) != root->PlaceRevision();
  // `lastStep` stays as it is during the rest. After 10 s unseen, the effect therefore goes on
  // with a single advance of 0.8 s, the cap below.
  if (persistent && SimulationAge > settled && !moved && !IsSeen(*camera)) return;
  const double now = GetEngine().clock.Now();
  const float delta = QzOmbrelEffectClock::PresentationDelta(lastStep, now);
  lastStep = now;
  // An effect that plays once and has missed this much is dropped rather than shown late.
  if (delta > QzOmbrelEffectClock::MaximumCatchup && !persistent) return GetNode().Destroy();
  try {
    // Without the cap, Steps would answer 0 for a longer time and StepOriginal would throw.
    Advance(std::min(delta, QzOmbrelEffectClock::MaximumCatchup));
    if (effect->Done()) GetNode().Destroy();
  } catch (const std::exception& failure) {
    LogWarning(std::string("QZ_MORV_SKILL_FX_PENDING ") + failure.what());
    GetNode().Destroy();
  }
}

bool QzMorvSkillEffects::IsSeen(const Camera& camera) const {
  if (!camera.Active()) return false;
  // Without vertices there are no bounds to test, so it counts as seen and goes on.
  if (VisibleVertices == 0) return true;  // who knows where it will be
  const std::array<Plane, 6> frustum = camera.FrustumPlanes();
  return std::ranges::any_of(batches, [&](const Batch& batch) {
    Bounds bounds = batch.mesh->bounds;
    bounds.extents += seenMargin;
    // The bounds are tested without a transform, so the vertices are taken as being in world
    // space. Batches that are empty now are left out.
    return batch.mesh->parts[0].count > 0 && IsInside(frustum, bounds);
  });
}

void QzMorvSkillEffects::Advance(float delta) {
  StepOriginal(delta);
  UploadOriginal();
}

void QzMorvSkillEffects::StepOriginal(float delta) {
  const int steps = QzOmbrelEffectClock::Steps(delta);
  if (steps == 0) throw InvalidOperationError("Az eredeti effekt túl régi a visszajátszáshoz.");
  // An effect that stays keeps the place it began with. For others the place is looked up anew,
  // and a bone that has vanished throws, which ends the effect in LateUpdate.
  const Mat4 parent = QzPcEffectAttachment::Stays(spec) ? fixedParent : Parent();
  // These directions serve when there is no camera, as can happen while Begin catches up.
  Vec3 forward{0, 0, 1}, right{1, 0, 0}, up{0, 1, 0};
  if (const Camera* camera = Viewer()) {
    forward = camera->GetNode().Forward();
    right = camera->ScreenRight();
    up = camera->GetNode().Up();
  }
  // 0.5 s is taken as three equal steps, all with the same parent and camera directions.
  for (int i = 0; i < steps; ++i) effect->Step(delta / static_cast<float>(steps), parent, forward, right, up);
  SimulationAge += delta;
}

void QzMorvSkillEffects::UploadOriginal() {
  VisibleVertices = 0;
  for (size_t i = 0; i < batches.size(); ++i) {
    Mesh& mesh = *batches[i].mesh;
    const int number = static_cast<int>(i), count = effect->Count(number);
    // Only whole triangles are accepted, and no more corners than MakeBatches made indices for.
    if (count < 0 || count % 3 != 0 || count > batches[i].maximum)
      throw InvalidDataError("Túl nagy effektfelület.");
    VisibleVertices += count;
    mesh.parts[0].count = count;
    mesh.positions.resize(count);
    mesh.uvs.resize(count);
    mesh.colors.resize(count);
    const EffectVertex* vertices = effect->Vertices(number);
    for (int vertex = 0; vertex < count; ++vertex) {
      const auto& [position, uv, color] = vertices[vertex];
      mesh.positions[vertex] = position;
      mesh.uvs[vertex] = uv;
      mesh.colors[vertex] = ToColor32({color.r, color.g, color.b, color.a});
    }
    // IsSeen relies on these bounds in the next frame.
    mesh.RecalculateBounds();
    mesh.VerticesChanged();
  }
}

void QzMorvSkillEffects::ReleaseSlot() {
  // Clearing `counted` makes a second call harmless: after a failed Initialize, OnDestroy doesn't
  // give back a slot that another effect may hold by then.
  if (counted) effectBudget.Release(effectClass);
  counted = false;
}

void QzMorvSkillEffects::OnDestroy() {
  ReleaseSlot();
  effect.reset();
}
