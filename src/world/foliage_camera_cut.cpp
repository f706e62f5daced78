/*
 * Publishes the line from the camera to its target as two global shader values just before this
 * camera culls, and clears them after it has rendered, so that other cameras see no cut. Bind has
 * to be repeated to keep the cut alive.
 */
#include "world/foliage_camera_cut.h"

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"

namespace {

const PropertyId eyeGlobal = "_QzFoliageEye147";  // w: 1 while leaves are cut
const PropertyId focusGlobal = "_QzFoliageFocus147";

constexpr float leastSight = 0.2f;  // m; what is nearer has nothing before it

void Publish(Graphics& graphics, Vec4 eye, Vec4 focus) {
  graphics.globals.Set(eyeGlobal, eye);
  graphics.globals.Set(focusGlobal, focus);
}

}  // namespace

void QzFoliageCameraCutV147::Bind(Camera& camera, Vec3 target) {
  auto& cut = camera.GetNode().FindOrAdd<QzFoliageCameraCutV147>();
  cut.focus = target;
  cut.boundFrame = cut.GetEngine().clock.Frame();
}

void QzFoliageCameraCutV147::BeforeCull(Camera& camera) {
  if (&camera.GetNode() != &GetNode()) return;
  const Vec3 eye = GetNode().Position();
  // A target bound in frame 10 still counts in frame 11 but not in 12. The start value of -10
  // keeps an unbound camera from cutting in the first frames.
  const bool cuts = GetEngine().clock.Frame() - boundFrame < 2 && IsFinite(eye) && IsFinite(focus) &&
                    glm::distance(eye, focus) > leastSight;
  Publish(GetEngine().graphics, Vec4(eye, cuts), Vec4(focus, 0));
}

void QzFoliageCameraCutV147::AfterRender(Camera& camera) {
  if (&camera.GetNode() == &GetNode()) Publish(GetEngine().graphics, {}, {});
}

void QzFoliageCameraCutV147::OnDisable() {
  boundFrame = -10;
  Publish(GetEngine().graphics, {}, {});
}
