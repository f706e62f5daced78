/*
 * Holds the rules of effects as functions without state: which ages and frame times are accepted,
 * how large a batch may be, where an effect hangs and how a mesh part turns. Unusable times and
 * places come back as a special value that the caller must check, while unknown formats and kinds
 * throw.
 */
#include "effects/effect_rules.h"

#include <algorithm>
#include <cmath>

#include "assets/effect_records.h"
#include "engine/base/errors.h"

namespace {

constexpr double latestCue = 30;         // s
constexpr float leastDirection = 1e-7f;  // squared; less has no direction

}  // namespace

bool QzOmbrelEffectClock::Age(float age) { return age >= 0 && age <= MaximumCatchup; }

// A clock that runs backwards gives 0. The infinite result fails Age, so Steps answers 0 for it.
float QzOmbrelEffectClock::PresentationDelta(double previous, double now) {
  const auto isReading = [](double time) { return std::isfinite(time) && time >= 0; };
  if (!isReading(previous) || !isReading(now)) return INFINITY;
  return static_cast<float>(std::max(0.0, now - previous));
}

int QzOmbrelEffectClock::VisualState(double cue, double elapsed, double latest) {
  // The negated range also refuses a cue that is NaN. With cue 1 and latest 0.8, an elapsed time
  // of 0.5 gives 0, 1.5 gives 1 and 2 gives -1.
  if (!std::isfinite(elapsed) || elapsed < 0 || !(cue >= 0 && cue <= latestCue)) return -1;
  if (cue > elapsed) return 0;
  return elapsed - cue <= latest ? 1 : -1;
}

int QzOmbrelEffectClock::Steps(float delta) {
  if (!Age(delta)) return 0;
  // 0.5 s takes three steps; 0 s still takes one.
  return std::max(1, static_cast<int>(std::ceil(delta / MaximumStep)));
}

int QzItemEffectPolicy::BatchVertices(int version, int maximum, int faces, int operation) {
  const bool newest = version == 3;
  if (version < 1 || version > 3 || maximum < 1 || maximum > (newest ? 128 : 64) || faces < 1 ||
      faces > (newest ? 3 : 1) || !((operation >= 4 && operation <= 6) || (newest && operation == 10)))
    throw ArgumentError("Invalid original particle batch.");
  // Two triangles for each face: 64 particles with one face need 384 corners.
  return maximum * 6 * faces;
}

bool QzPcEffectAttachment::Stays(const QzSkillFxEvent& spec) {
  return spec.independent || (spec.attach && !spec.follow);
}

std::optional<Mat4> QzPcEffectAttachment::TryParent(const QzSkillFxEvent& spec, const Mat4& world,
                                                    const std::optional<Mat4>& bone) {
  if (!IsFinite(spec.position) || !IsFinite(world)) return std::nullopt;
  const Mat4 base = world * Transform(spec.position, noRotation, Vec3(1));
  if (spec.independent || !spec.attach) return base;
  if (bone) return IsFinite(*bone) ? std::optional(base * *bone) : std::nullopt;
  // Without its bone, an attached effect falls back to its owner only if it follows.
  return spec.follow ? std::optional(base) : std::nullopt;
}

Mat4 QzMeshBillboard267::Rotation(int kind, Quat camera, Vec3 motion) {
  const Quat upright = AngleAxis(90, {1, 0, 0});  // the meshes lie on their backs
  const auto hasDirection = [](Vec3 v) { return glm::dot(v, v) > leastDirection; };
  const auto turned = [&]() -> Quat {
    if (kind == 0) return noRotation;
    if (kind == 1) return camera * upright;
    if (kind == 2) {
      const Vec3 forward = camera * Vec3(0, 0, 1), flat{forward.x, 0, forward.z};
      // A camera that looks straight down has no level direction to turn to.
      return hasDirection(flat) ? LookRotation(flat) * upright : noRotation;
    }
    if (kind == 3) return hasDirection(motion) ? FromTo({0, 0, 1}, glm::normalize(motion)) : noRotation;
    throw ArgumentRangeError("kind");
  };
  return glm::mat4_cast(turned());
}
