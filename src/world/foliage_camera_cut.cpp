#include "world/foliage_camera_cut.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"

namespace {

const PropertyId eyeGlobal = "_QzFoliageEye147";  // w: 1 while leaves are cut
const PropertyId focusGlobal = "_QzFoliageFocus147";

constexpr float leastSight = 0.2f;            // m; what is nearer has nothing before it
constexpr float radius = 0.75f, edge = 0.5f;  // m around the line of sight, and where it fades
constexpr float start = 0.15f;                // m before the eye
constexpr float end = 0.2f, endFades = 0.3f;  // m before the target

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

float QzFoliageCameraCutV147::Opacity(Vec3 point, Vec3 eye, Vec3 target) {
  const float sight = glm::distance(target, eye);
  if (!IsFinite(point) || !IsFinite(eye) || !IsFinite(target) || sight <= leastSight) return 1;
  const Vec3 line = (target - eye) / sight;
  const float along = glm::dot(point - eye, line);
  const float away = glm::distance(point - eye, line * along);
  const float kept = SmoothStep((away - radius) / edge), begins = SmoothStep(along / start),
              ends = SmoothStep((along - (sight - end)) / endFades);
  return std::clamp(1 - begins * (1 - kept) * (1 - ends), 0.0f, 1.0f);
}

void QzFoliageCameraCutV147::BeforeCull(Camera& camera) {
  if (&camera.GetNode() != &GetNode()) return;
  const Vec3 eye = GetNode().Position();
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
