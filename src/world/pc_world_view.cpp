/*
 * Mirrors one camera by flipping x in its view and turns the face order round while it draws.
 * BeforeCull makes the mirrored view anew; BeforeRender and AfterRender bracket the face change.
 */
#include "world/pc_world_view.h"

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"

Vec3 QzPcWorldView::Offset(float pitch, float yaw) { return Euler(-pitch, -yaw, 0) * Vec3(0, 0, 1); }

Vec3 QzPcWorldView::Movement(Vec2 stick, float yaw) { return Euler(0, -yaw, 0) * Vec3(stick.x, 0, -stick.y); }

void QzPcWorldView::Configure(bool mirrored) {
  if (!owner) owner = GetNode().Find<Camera>();
  active = mirrored;
  Apply();
}

void QzPcWorldView::Apply() {
  if (!owner) return;
  // Dropped first, so View() is asked without the last mirror in it.
  owner->viewOverride.reset();
  if (active) owner->viewOverride = glm::scale(Mat4(1), Vec3(-1, 1, 1)) * owner->View();
}

void QzPcWorldView::BeforeCull(Camera& camera) {
  if (&camera == owner.Get()) Apply();
}

void QzPcWorldView::BeforeRender(Camera& camera) {
  if (!active || &camera != owner.Get()) return;
  bool& inverted = GetEngine().graphics.invertFaces;
  savedCulling = inverted;
  // A mirrored triangle winds the other way, so front and back must change places.
  inverted = !inverted;
  rendering = true;
}

void QzPcWorldView::AfterRender(Camera& camera) {
  if (&camera == owner.Get()) RestoreFaces();
}

void QzPcWorldView::RestoreFaces() {
  // OnDisable may come too; `rendering` lets only the first restore.
  if (rendering) GetEngine().graphics.invertFaces = savedCulling;
  rendering = false;
}

void QzPcWorldView::OnDisable() {
  RestoreFaces();
  if (owner) owner->viewOverride.reset();
}
