/*
 * Copies what has been drawn so far into a temporary texture just before the transparent things
 * are drawn, and gives it back right after them. BeforeCull decides for its own node's camera
 * whether two command buffers hang on it. Record makes the pair, Detach takes them off but keeps
 * them for the next sight of water, and Release destroys them too.
 */
#include "world/water_refraction.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/command_buffer.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "world/post_processing.h"
#include "world/water_tile.h"

namespace {

constexpr IVec2 largest{640, 360};  // pixels
const PropertyId scene = "_QzSceneOpaqueV142", ready = "_QzRefractionReadyV142";

}  // namespace

QzUltraRefractionV142::QzUltraRefractionV142() = default;
QzUltraRefractionV142::~QzUltraRefractionV142() = default;

void QzUltraRefractionV142::Configure(bool active) {
  requested = active;
  if (!active) Release();
}

bool QzUltraRefractionV142::SeesWater(const Camera& camera) const {
  const auto* graphics = GetNode().Find<QzMorvGraphics>();
  return requested && graphics && graphics->WorldActive &&
         QzMorvWaterTile::ReflectionPlane(camera.GetNode().Position(), camera.FrustumPlanes(),
                                          camera.farthest);
}

void QzUltraRefractionV142::BeforeCull(Camera& camera) {
  if (&camera.GetNode() != &GetNode()) return;
  owner = camera;
  if (!SeesWater(camera)) return Detach();
  // Each axis is clamped on its own: 1920x1080 halves to 960x540 and ends as 640x360, and a target
  // one pixel wide halves to 0 and is raised to 1.
  const IVec2 wanted = glm::clamp(camera.PixelSize() / 2, IVec2(1), largest);
  const bool wantsHalfFloat = camera.allowsHdr && GetEngine().graphics.facts.halfFloatTargets;
  // Record detaches the old pair first, so `attached` is false afterwards and the block below
  // hangs up the new one.
  if (!before || wanted != size || wantsHalfFloat != halfFloat) Record(wanted, wantsHalfFloat);
  if (!attached) {
    camera.AddCommands(CameraEvent::BeforeForwardAlpha, *before);
    camera.AddCommands(CameraEvent::AfterForwardAlpha, *after);
    attached = true;
  }
  ++CaptureRequests;
}

void QzUltraRefractionV142::Record(IVec2 newSize, bool newHalfFloat) {
  // Has to come before the buffers are replaced, as Detach needs the old ones to take them off the
  // camera.
  Release();
  size = newSize;
  halfFloat = newHalfFloat;
  ++Rebuilds;
  before = std::make_unique<CommandBuffer>("Qz Ultra142 opaque refraction");
  before->GetTemporary(scene, size.x, size.y, {.halfFloat = halfFloat});
  before->CopyActiveTargetTo(scene);
  before->SetGlobal(ready, 1.f);
  after = std::make_unique<CommandBuffer>("Qz Ultra142 release refraction");
  after->SetGlobal(ready, 0.f);
  // The global gets the black texture before the temporary one is released, so that it doesn't go
  // on naming a texture that was given back.
  after->SetGlobal(scene, Handle<Texture>(GetEngine().graphics.Black()));
  after->ReleaseTemporary(scene);
}

void QzUltraRefractionV142::Detach() {
  if (!attached) return;
  attached = false;
  if (!owner) return;
  owner->RemoveCommands(CameraEvent::BeforeForwardAlpha, *before);
  owner->RemoveCommands(CameraEvent::AfterForwardAlpha, *after);
  GetEngine().graphics.globals.Set(ready, 0);
}

void QzUltraRefractionV142::Release() {
  Detach();
  before.reset();
  after.reset();
}
