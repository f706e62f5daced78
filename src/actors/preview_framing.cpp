/*
 * Works out where a preview camera has to stand so that a figure fills the picture. EntryBounds
 * measures what is visible now, while Capture gives a steadier box that doesn't change with each
 * pose or turn. Distance turns a box into a camera distance, Fit places the camera there, and
 * FitOnPodium then shifts it so that the feet stand near the lower edge.
 */
#include "actors/preview_framing.h"

#include <algorithm>
#include <cmath>

#include "engine/base/errors.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"

namespace {

constexpr float smallest = 0.000001f;         // m²; squared size of what can be framed
constexpr float narrowest = 20, widest = 60;  // field of view, degrees
constexpr float margin = 1.16f;
constexpr float nearest = 0.8f, farthest = 1.8f;  // zoom
constexpr float feet = 0.04f;                     // of the picture, above its lower edge
constexpr Vec3 person{0.8f, 1.05f, 0.4f};         // half the size that people are given, m
constexpr float thinnest = 0.25f;                 // half the size of anything else, m

float HalfHeight(float fieldOfView) { return std::tan(glm::radians(fieldOfView) / 2); }  // 1 m away

}  // namespace

Bounds EntryBounds(const Node& figure) {
  std::optional<Bounds> all;
  for (const Renderer* part : figure.FindBelow<Renderer>()) {
    if (!part->Enabled()) continue;
    if (all)
      all->Include(part->WorldBounds());
    else
      all = part->WorldBounds();
  }
  if (!all) throw InvalidOperationError("EMPTY_ENTRY_MODEL");
  const float size = glm::dot(all->Size(), all->Size());
  // Written as a negation so that NaN is refused, too. The size is squared: the limit is a
  // diagonal of 1 mm.
  if (!(size >= smallest)) throw InvalidOperationError("INVALID_ENTRY_BOUNDS");
  return *all;
}

float QzEntryPreviewFraming::Distance(const Bounds& figure, float aspect, float fieldOfView) {
  const float half = HalfHeight(std::clamp(fieldOfView, narrowest, widest));
  // Each value is the distance at which that half of the figure just fills the picture. For a
  // person at 60 degrees and aspect 1, high is 1.05 / 0.577 = 1.82 and wide 1.39, so the result is
  // 0.4 + 1.16 * 1.82 = 2.51 m. The depth is added because the front of the box is nearer than its
  // centre.
  const float high = figure.extents.y / half, wide = figure.extents.x / (std::max(aspect, 0.1f) * half);
  return std::max(figure.extents.z + margin * std::max(high, wide), 0.05f);
}

void QzEntryPreviewFraming::Fit(Camera& camera, const Bounds& figure, float zoom) {
  const float distance =
      Distance(figure, camera.aspect.value_or(1), camera.fieldOfView) * std::clamp(zoom, nearest, farthest);
  const float size = glm::length(figure.Size());
  camera.nearest = std::max(distance - 1.2f * figure.extents.z - size, 0.01f);
  camera.farthest = std::max(camera.nearest + 10, distance + 2 * size + 10);
  camera.GetNode().SetPosition(figure.center + Vec3(0, 0, distance));
  camera.GetNode().LookAt(figure.center);
}

void QzEntryPreviewFraming::FitOnPodium(Camera& camera, const Bounds& figure, float zoom) {
  Fit(camera, figure, zoom);
  // Needs the camera that Fit has just placed, since it asks where the feet appear in the picture.
  const Vec3 at = camera.WorldToViewport(figure.center - Vec3(0, figure.extents.y, 0));
  const float height = 2 * at.z * HalfHeight(camera.fieldOfView);  // of the picture, where the feet are
  Node& eye = camera.GetNode();
  // Raising the camera lowers the feet in the picture: at 0.1 with a height of 3 m it goes up by
  // 0.06 * 3 = 0.18 m. It is moved but not turned, so the depth of the feet stays the same.
  eye.SetPosition(eye.Position() + eye.Up() * ((at.y - feet) * height) +
                  eye.Right() * ((at.x - 0.5f) * height * camera.aspect.value_or(1)));
}

Bounds QzStablePreview225::Capture(const Bounds& now, Vec3 origin, bool character) {
  // People get a fixed size, so clothes and gestures don't change the zoom. Only the height of
  // their lowest point is measured.
  if (character) return {{origin.x, now.Low().y + person.y, origin.z}, person};
  // The radius around the upright axis covers each angle of turning: half sizes 0.3 and 0.4 give
  // 0.5 m.
  const float round = std::max(glm::length(Vec2(now.extents.x, now.extents.z)), thinnest);
  return {{origin.x, now.center.y, origin.z}, {round, std::max(now.extents.y, thinnest), round}};
}
