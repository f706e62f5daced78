/*
 * Draws the world upside down into a small square picture and hands it to the water's shader
 * through globals. BeforeCull asks for the height of the water that the owner camera sees, then
 * redraws if the pause is over, or else decides whether the old picture still fits. Prepare makes
 * the camera and target, Draw sets up and renders the mirror camera, and Tell publishes the
 * outcome. They share `valid`: while it is false, the shader is told that no picture is ready.
 */
#include "world/water_reflection.h"

#include <algorithm>
#include <cmath>

#include "engine/base/at_exit.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "game/layers.h"
#include "world/pc_world_view.h"
#include "world/sky_shell.h"
#include "world/water_tile.h"

namespace {

struct Fineness {
  int side;        // pixels
  double pause;    // s between two pictures
  float farthest;  // m
};
Fineness Of(int tier) { return tier == 3 ? Fineness{512, 0.125, 220} : Fineness{384, 0.2, 160}; }

constexpr float sameHeight = 0.02f;  // m; water that counts as one
constexpr float cut = 0.035f;        // m above the water, where the mirrored world begins
constexpr uint32_t unseen = 1u << 5 | 1u << mountPreviewLayer | 1u << dragonPreviewLayer |
                            1u << QzMorvWaterTile::layer | 1u << skyLayer | 1u << previewLayer;

// Turns the world upside down at that height.
Mat4 Mirrored(float height) {
  // y becomes 2 * height - y: with water at 10, a point at 13 goes to 7 and one at 10 stays.
  Mat4 mirrored(1);
  mirrored[1][1] = -1;
  mirrored[3][1] = 2 * height;
  return mirrored;
}

}  // namespace

QzPlanarWaterReflection::QzPlanarWaterReflection() = default;
QzPlanarWaterReflection::~QzPlanarWaterReflection() = default;

int QzPlanarWaterReflection::Resolution() const { return target ? target->Width() : 0; }

void QzPlanarWaterReflection::Configure(bool worldActive, int quality, Material* newSky) {
  owner = GetNode().Find<Camera>();
  sky = newSky;
  active = worldActive && quality > 1;
  quality = std::clamp(quality, 0, 3);
  // Another tier may need another size, so the picture goes. Setting `due` to 0 lets the next one
  // come at once and lifts the INFINITY that Prepare leaves after a failure.
  if (quality != tier || !active) {
    Forget();
    due = 0;
  }
  tier = quality;
}

void QzPlanarWaterReflection::Forget() {
  valid = false;
  Tell();
  // The mirror camera must let go of the target before it is destroyed.
  if (mirror) mirror->target = nullptr;
  target.reset();
}

void QzPlanarWaterReflection::OnDestroy() {
  Forget();
  if (mirror) mirror->GetNode().Destroy();
}

void QzPlanarWaterReflection::BeforeCull(Camera& camera) {
  if (!active || &camera != owner.Get()) return;
  const auto height =
      QzMorvWaterTile::ReflectionPlane(camera.GetNode().Position(), camera.FrustumPlanes(), camera.farthest);
  const double now = GetEngine().clock.RealTime();
  // A picture of water at 10 m still serves at 10.01 but not at 10.05; once dropped, it stays so
  // until Draw makes a new one.
  const bool shown = height && valid && std::abs(*height - plane) < sameHeight;
  if (height && now >= due && Prepare()) {
    Draw(*height);
    due = now + Of(tier).pause;
  } else {
    valid = shown;
  }
  Tell();
}

bool QzPlanarWaterReflection::Prepare() {
  if (!mirror) {
    mirror = GetScene().AddNode("Qz egyetlen víztükör kamera").Add<Camera>();
    mirror->SetEnabled(false);
  }
  const int side = Of(tier).side;
  if (Resolution() == side) return true;
  Graphics& graphics = GetEngine().graphics;
  // Tier 3 asks for mipmaps first and settles for a target without them.
  for (bool mipmaps : {tier == 3, false}) {
    target = std::make_unique<RenderTexture>(
        side, side,
        TargetOptions{
            .depthBits = 16, .mipmaps = mipmaps, .filter = mipmaps ? Filter::Trilinear : Filter::Bilinear},
        "Qz korlátozott víztükör");
    if (graphics.Create(*target)) return true;
  }
  target.reset();
  due = INFINITY;  // until another tier wants another one
  return false;
}

void QzPlanarWaterReflection::Draw(float height) {
  const Mat4 turn = Mirrored(height), view = owner->View() * turn;
  mirror->CopySettings(*owner);
  mirror->target = target.get();
  mirror->viewport = {0, 0, 1, 1};
  mirror->allowsHdr = mirror->allowsSamples = mirror->wantsDepth = mirror->castsShadows = false;
  mirror->farthest = std::min(owner->farthest, Of(tier).farthest);
  mirror->layers = owner->layers & ~(unseen | (tier < 3 ? 1u << surfaceLayer : 0));
  mirror->clear = sky ? ClearMode::Sky : ClearMode::Color;
  mirror->sky = sky;
  // The target is square, so the owner's proportions are set by hand, or the picture would cover
  // another width than the owner sees.
  mirror->aspect = static_cast<float>(owner->PixelSize().x) / static_cast<float>(owner->PixelSize().y);
  const Node& eye = owner->GetNode();
  mirror->GetNode().SetPosition(TransformPoint(turn, eye.Position()));
  mirror->GetNode().SetRotation(
      LookRotation(TransformDirection(turn, eye.Forward()), TransformDirection(turn, eye.Up())));
  // Carries the mirroring, which a rotation of the node can't hold.
  mirror->viewOverride = view;
  mirror->projectionOverride.reset();

  // The plane is given in the mirrored camera's space, with what lies above the cut on its
  // positive side: with water at 10 m, a point at y = 12 is at 1.965 and one at y = 9 at -1.035.
  const Vec3 normal = Normalized(TransformDirection(view, {0, 1, 0}));
  const Vec3 onWater = TransformPoint(view, {0, height + cut, 0});
  mirror->projectionOverride = mirror->ObliqueProjection({normal, -glm::dot(normal, onWater)});
  worldToPicture = *mirror->projectionOverride * view;

  Graphics& graphics = GetEngine().graphics;
  const auto* turned = GetNode().Find<QzPcWorldView>();
  const bool before = graphics.invertFaces;
  if (!turned || !turned->Mirrored()) graphics.invertFaces = !before;  // else it is mirrored twice
  // Other cameras draw with the same `graphics`, so the change must not outlast this picture.
  const AtExit restored([&] { graphics.invertFaces = before; });
  mirror->Render();
  if (target->Levels() > 1) graphics.MakeMipmaps(*target);
  valid = true;
  plane = height;
  ++RenderCount;
}

void QzPlanarWaterReflection::Tell() const {
  PropertySet& globals = GetEngine().graphics.globals;
  globals.Set("_QzWaterReflectionReady", valid);
  // The other globals keep their last values, so they mean something only while the ready flag is
  // set.
  if (!valid) return;
  globals.Set("_QzWaterReflection", Handle<Texture>(*target));
  globals.Set("_QzWaterReflectionVP", worldToPicture);
  globals.Set("_QzWaterReflectionY", plane);
  globals.Set("_QzWaterReflectionMips188", target->Levels() - 1);
}
