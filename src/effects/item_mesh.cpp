/*
 * Plays an animated mesh frame by frame. Initialize checks the descriptor, loads the frames and
 * makes a mesh and a material for each part; InitializeEvent does this too and then ties the
 * result to an event's place and time. After that LateUpdate advances the clock, picks the frame,
 * finds the place and draws the parts in view. Frames are shared between components, while each
 * surface remembers the frame and texture it holds, so that only changes are passed on.
 */
#include "effects/item_mesh.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <unordered_map>

#include "assets/effect_mesh_file.h"
#include "assets/native_assets.h"
#include "effects/effect_curves.h"
#include "effects/effect_material.h"
#include "effects/effect_rules.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "models/original_model.h"

namespace {

constexpr float latestStart = 30, longestFrame = 10;  // s
constexpr float longestStep = 0.25f;                  // s that one frame may advance it
constexpr float motionStep = 1 / 60.f;                // s back, to see which way it goes
constexpr float flat = 0.01f;                         // m
constexpr int worldLayer = 0;
constexpr int usualOperation = 4;
constexpr int alongMotion = 3;  // the last of the kinds in which a part turns

// Towards the camera, whichever way the mesh's owner looks.
Mat4 Facing(const Mat4& place, const Mat4& turn) {
  // Only position and scale are taken from `place`; its rotation is dropped. The scale comes
  // first, so it acts along the mesh's own axes before the turn.
  return Transform(Vec3(place[3]), noRotation, Vec3(1)) * turn *
         Transform(Vec3(0), noRotation, ScaleOf(place));
}

// Where the ground slopes, half of a circle that stays level would be under it.
Mat4 OnSlope(const Mat4& place, Quat slope) {
  Mat4 turned = glm::mat4_cast(slope) * place;
  // Turning the whole matrix also swings its position around the world's origin, so the old
  // position is put back.
  turned[3] = place[3];
  return turned;
}

void Show(const QzEffectMesh::Frame& frame, Mesh& mesh) {
  mesh.positions = frame.vertices;
  mesh.uvs = frame.uv;
  mesh.bounds = frame.bounds;
  mesh.VerticesChanged();
  // The vertices are drawn in their own order, so the indices just count up from 0 and change only
  // when the number of vertices does.
  if (mesh.indices.size() == frame.vertices.size()) return;
  mesh.indices.resize(frame.vertices.size());
  std::iota(mesh.indices.begin(), mesh.indices.end(), 0);
  mesh.IndicesChanged();
}

size_t TextureAt(const QzItemFxElement& element, float time, size_t count) {
  // With three textures, a delay of 0.1 s and a start of 1, time 0.25 gives 2 + 1 = 3. Looped,
  // that is texture 0; otherwise it stays at the last, 2. Without a delay the start texture stays.
  // `count` must not be 0.
  const int passed = element.textureDelay > 0 ? static_cast<int>(time / element.textureDelay) : 0;
  const int wanted = std::max(0, passed + element.textureStart), all = static_cast<int>(count);
  return static_cast<size_t>(element.textureLoop ? wanted % all : std::min(wanted, all - 1));
}

}  // namespace

QzMorvItemMesh::QzMorvItemMesh(QzMorvNativeAssets& assets) : assets(assets) {}
QzMorvItemMesh::~QzMorvItemMesh() = default;

std::shared_ptr<const QzEffectMesh> QzMorvItemMesh::Load(QzMorvNativeAssets& assets,
                                                         const std::string& file) {
  // Weak entries let a mesh go when the last component that shows it is gone.
  static std::unordered_map<std::string, std::weak_ptr<const QzEffectMesh>> cache;
  if (!EffectPathSafe(file)) throw InvalidDataError("Hibás eredeti effektútvonal.");
  if (auto known = cache[file].lock()) return known;
  // The lookup above has left an empty entry for this file, which goes here with the expired ones.
  // If reading throws, nothing of it remains in the cache.
  std::erase_if(cache, [](const auto& entry) { return entry.second.expired(); });
  auto source = std::make_shared<const QzEffectMesh>(ReadEffectMesh(assets.Read(file)));
  cache[file] = source;
  return source;
}

void QzMorvItemMesh::Initialize(const QzItemFxMeshSpec& descriptor, QzMorvOriginalModel* model, Node& root,
                                const EffectBone& attachBone) {
  // Written as negated ranges so that NaN is refused as well. A delay of 0 must not pass, since
  // LateUpdate divides by it.
  if (!(descriptor.frameDelay > 0 && descriptor.frameDelay <= longestFrame) ||
      !(descriptor.start >= 0 && descriptor.start <= latestStart))
    throw InvalidDataError("Hibás effektidőzítés.");
  spec = descriptor;
  owner = root;
  actor = model;
  bone = attachBone;
  source = Load(assets, spec.file);
  // Elements, parts and surfaces are matched by index from here on, so their numbers have to
  // agree.
  if (spec.elements.size() != source->parts.size()) throw InvalidDataError("Hiányos effektmodell.");
  // A missing bone is an error only at the start. Later Place returns nothing, and the mesh is
  // left out for that frame.
  if (!bone.name.empty() && !bone.On(model))
    throw InvalidDataError("Az eredeti viseleteffekt csontja hiányzik.");
  for (size_t part = 0; part < source->parts.size(); ++part) surfaces.push_back(MakeSurface(part));
}

QzMorvItemMesh::Surface QzMorvItemMesh::MakeSurface(size_t part) {
  const QzItemFxElement& element = spec.elements[part];
  if (element.billboard267 < 0 || element.billboard267 > alongMotion)
    throw InvalidDataError("Invalid original mesh billboard");
  Surface surface{std::make_unique<Mesh>("Eredeti viselhető effektmodell"), nullptr};
  surface.mesh->dynamic = true;
  const auto& textures = source->parts[part].textures;
  try {
    // Each texture is asked for now, so that a missing one fails here and not in the middle of the
    // animation.
    for (const std::string& texture : textures) assets.Texture(texture, false);
  } catch (const InvalidOperationError&) {
    throw InvalidDataError("Hiányzó viseleteffekt-textúra.");
  }
  // The first texture fits the 0 that a new Surface starts with; Draw sets another only when the
  // number differs.
  surface.material = EffectMaterial(assets, GetEngine().graphics.shaders, textures[0],
                                    {element.src, element.dest, element.rgbScale, usualOperation});
  return surface;
}

void QzMorvItemMesh::InitializeEvent(const QzItemFxMeshSpec& descriptor, QzMorvOriginalModel* model,
                                     Node& root, const QzSkillFxEvent& sourceEvent, float age) {
  if (!QzOmbrelEffectClock::Age(age)) throw InvalidDataError("Original cast mesh age");
  // No bone is passed on, because the event decides the place. This also sets `owner` and `actor`,
  // which EventParent needs.
  Initialize(descriptor, model, root);
  motionEvent = std::make_unique<QzSkillFxEvent>(sourceEvent);
  clock = age;
  // Must come after `motionEvent` is set. It throws at once if the event has no place to hang
  // from.
  frozenEvent = EventParent();
  // MakeSurface gave each part the usual operation, 4; an operation of 0 in the element keeps it.
  for (size_t part = 0; part < surfaces.size(); ++part)
    if (const int operation = spec.elements[part].operation)
      surfaces[part].material->properties.Set("_ColorOperation", operation);
  // Later frames are measured from here, as `age` already covers the time before.
  eventClock = GetEngine().clock.Now();
}

Mat4 QzMorvItemMesh::EventParent() const {
  std::optional<Mat4> place;
  // The bone is looked up only if the event is attached to it; TryParent decides what a missing
  // one means.
  if (actor && motionEvent->attach && !motionEvent->independent)
    place = actor->BoneTransform(motionEvent->bone);
  if (const auto parent = QzPcEffectAttachment::TryParent(*motionEvent, owner->LocalToWorld(), place))
    return *parent;
  throw InvalidDataError("Original cast mesh attachment is unavailable");
}

float QzMorvItemMesh::End() const {
  if (spec.loop && spec.loopCount < 1) return INFINITY;
  const int rounds = spec.loop ? spec.loopCount : 1;
  // A start of 1 s, a delay of 0.1 s and 10 frames in 3 rounds end at 4 s.
  return spec.start + spec.frameDelay * static_cast<float>(source->frames * rounds);
}

void QzMorvItemMesh::LateUpdate() {
  // Draw adds to this, so it starts from zero in each frame and stays there if nothing is drawn.
  VisibleVertices = 0;
  if (!owner || !source || (!bone.name.empty() && !actor)) return GetNode().Destroy();
  // Comes before the returns below, so that time goes on while the mesh is out of sight.
  AdvanceClock();
  const float time = clock - spec.start;
  if (time < 0 || clock >= End()) return;
  Camera* camera = PreviewCamera259 ? PreviewCamera259.Get() : GetEngine().graphics.mainCamera.Get();
  if (!camera || !camera->Active()) return;
  const std::array<Plane, 6> frustum = camera->FrustumPlanes();
  // The remainder makes the rounds: with 12 frames of 0.1 s, time 1.55 is frame 15, shown as frame
  // 3.
  const auto frame = static_cast<size_t>(time / spec.frameDelay) % static_cast<size_t>(source->frames);
  const std::optional<Mat4> place = Place(time);
  if (!place) return;
  for (size_t part = 0; part < surfaces.size(); ++part) {
    const QzEffectMesh::Frame& shown = source->parts[part].frames[frame];
    if (spec.elements[part].disabled259 || shown.visible <= 0) continue;
    const bool isFlat = shown.bounds.extents.y < flat;
    // Only flat parts are tilted with the ground; a tall one, such as a flame, stays upright on a
    // slope.
    const Mat4 at = PartPlace(spec.elements[part], time, isFlat ? OnSlope(*place, slope) : *place,
                              camera->GetNode().Rotation());
    if (IsInside(frustum, shown.bounds.Transformed(at))) Draw(part, time, frame, at, *camera);
  }
}

void QzMorvItemMesh::AdvanceClock() {
  const Clock& time = GetEngine().clock;
  if (!motionEvent) {
    // After a long frame the animation falls behind instead of jumping. With an event it takes the
    // full time passed, to keep pace with that event.
    clock += std::min(static_cast<float>(time.Delta()), longestStep);
    return;
  }
  clock += QzOmbrelEffectClock::PresentationDelta(eventClock, time.Now());
  eventClock = time.Now();
}

std::optional<Mat4> QzMorvItemMesh::Place(float time) const {
  Vec3 position = PositionOn(spec.positions, time);
  if (motionEvent) {
    const bool stays = QzPcEffectAttachment::Stays(*motionEvent);
    // Events mirror the mesh in x, so its path is mirrored too: a stop at x = 2 lies at -2. The
    // scale of -1 below does the same to the vertices.
    position.x = -position.x;
    return (stays ? frozenEvent : EventParent()) * Transform(position, noRotation, {-1, 1, 1});
  }
  const Mat4 way = Transform(position, noRotation, Vec3(1));
  // From right to left: along the path, then to the bone, then from the model's space into the
  // world.
  if (bone.name.empty()) return owner->LocalToWorld() * way;
  const auto anchor = bone.On(actor.Get());
  return anchor ? std::optional(owner->LocalToWorld() * *anchor * way) : std::nullopt;
}

Mat4 QzMorvItemMesh::PartPlace(const QzItemFxElement& element, float time, const Mat4& place,
                               Quat camera) const {
  if (element.billboard267 == 0) return place;
  // At time 0 both points are the same, so there is no motion and Rotation leaves the part
  // unturned.
  const Vec3 motion =
      PositionOn(spec.positions, time) - PositionOn(spec.positions, std::max(0.f, time - motionStep));
  const Mat4 turn = QzMeshBillboard267::Rotation(element.billboard267, camera, motion);
  // Motion is measured in the mesh's own space, so its turn goes inside `place`. The camera's
  // rotation belongs to the world, so there the rotation of `place` has to go.
  return element.billboard267 == alongMotion ? place * turn : Facing(place, turn);
}

void QzMorvItemMesh::Draw(size_t part, float time, size_t frame, const Mat4& at, Camera& camera) {
  const QzEffectMesh::Frame& shown = source->parts[part].frames[frame];
  const QzItemFxElement& element = spec.elements[part];
  Surface& surface = surfaces[part];
  // A new surface holds `nothing`, which equals no frame, so the first draw always fills the mesh.
  if (std::exchange(surface.frame, frame) != frame) Show(shown, *surface.mesh);
  const size_t texture = TextureAt(element, time, source->parts[part].textures.size());
  if (std::exchange(surface.texture, texture) != texture)
    surface.material->properties.Set(
        "_MainTex", Handle<Texture>(assets.Texture(source->parts[part].textures[texture], false)));

  // The curve is limited to 0..1 before the frame's own visibility fades it further.
  const float opaque = std::clamp(Curve(element.alpha, time), 0.f, 1.f) * shown.visible;
  const QzFxColor& tint = element.color;
  surface.material->properties.Set("_Tint", Color{tint.r, tint.g, tint.b, tint.a * opaque});
  VisibleVertices += static_cast<int>(shown.vertices.size());
  GetEngine().graphics.DrawMesh(*surface.mesh, at, *surface.material,
                                PreviewCamera259 ? owner->Layer() : worldLayer, &camera);
}
