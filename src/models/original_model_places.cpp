// Places on a model, and where the model itself is placed.
#include <cmath>

#include "assets/model_library.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "models/model_kit.h"
#include "models/original_model.h"

namespace {

// Both ends are refused themselves: a scale of exactly 0.01 or 100 doesn't pass.
constexpr float thinnest = 0.01f, thickest = 100;  // scale of a place that a body can take
constexpr float largestTilt = 0.01f;               // of a matrix's bottom row

// Whether a saddle's place can be used. It can't while its mount is being built.
bool CanCarryBody(const Mat4& basis) {
  // glm keeps matrices by column, so basis[3][3] and the three values summed below are the bottom
  // row. It has to be close to 0, 0, 0, 1, as in a matrix that only moves, turns and scales.
  if (!IsFinite(basis) || std::abs(basis[3][3] - 1) >= largestTilt) return false;
  if (std::abs(basis[0][3]) + std::abs(basis[1][3]) + std::abs(basis[2][3]) >= largestTilt) return false;
  // The length of a column is the scale along that axis. A body flattened to 0 on one axis would
  // make the sockets built from it impossible to invert, and both the fit and the trace of weapons
  // invert them.
  for (int axis = 0; axis < 3; ++axis)
    if (const float scale = glm::length(Vec3(basis[axis])); scale <= thinnest || scale >= thickest)
      return false;
  return true;
}

Vec3 Shake(Random& random) {  // m
  Vec3 shift;
  // Size and sign are drawn apart: 7 with a minus gives -0.07, so an axis moves by at most 9 cm
  // either way.
  for (int axis = 0; axis < 3; ++axis)
    shift[axis] = static_cast<float>(random.Whole(0, 9) * (random.Whole(0, 1) ? 1 : -1)) / 100;
  return shift;
}

size_t SideOf(std::string_view logical) { return logical == "equip_left_hand" ? 1 : 0; }

}  // namespace

// The result is in the space of the model's node. Whoever needs it in the world still has to apply
// the node's LocalToWorld, as WeaponTraceEndpoints does.
std::optional<Mat4> QzMorvOriginalModel::BoneTransform(const std::string& name) const {
  const auto bone = handle ? kit.Library().Bone(handle, name) : std::nullopt;
  if (!bone) return {};
  return bodyBasis * *bone;
}

std::optional<Mat4> QzMorvOriginalModel::DefendingTransform(const std::string& name) const {
  const auto point = handle ? kit.Library().DefendingPoint(handle, name) : std::nullopt;
  if (!point) return {};
  return bodyBasis * *point;
}

std::optional<Vec3> QzMorvOriginalModel::FlyTargetWorldV129() const {
  const auto center = handle ? kit.Library().FlyTarget(handle) : std::nullopt;
  if (!center) return {};
  // Read from the right: the body's place puts the point into the node's space, then the node puts
  // it into the world.
  const Vec3 world = TransformPoint(GetNode().LocalToWorld() * bodyBasis, *center);
  if (!IsFinite(world)) return {};
  return world;
}

// ---- Weapons

std::optional<Mat4> QzMorvOriginalModel::WeaponSocketTransform(std::string_view logical) const {
  const std::string bone = QzWeaponSocketPolicy::Resolve(combatRace, logical);
  if (bone.empty()) return {};
  return BoneTransform(bone);
}

std::optional<Mat4> QzMorvOriginalModel::SeasonWeaponTransform259(std::string_view logical) {
  const auto socket = WeaponSocketTransform(logical);
  if (!socket) return {};
  // The socket is bodyBasis times the bone, so its inverse times bodyBasis leaves only the inverse
  // of the bone: the step from the model's space into the hand's, wherever the body stands. The
  // fit is found in the hand's space, and the socket in front of it below leads back to the
  // node's.
  const auto fit = weapons.Fit(surfaces, SideOf(logical), glm::inverse(*socket) * bodyBasis, combatSubtype);
  if (!fit) return {};
  return *socket * *fit;
}

bool QzMorvOriginalModel::WeaponTraceSupported() const {
  const bool leavesTrace =
      combatSubtype == oneHandSword || combatSubtype == dagger || combatSubtype == twoHandSword;
  return handle && leavesTrace && weapons.Any(surfaces);
}

bool QzMorvOriginalModel::WeaponTraceActive() const {
  // A strike that plays isn't enough. The sampled revision has to match the playback's, so a
  // playback that has moved on since the last sampling has no trace yet.
  return StrikePlaying() && WeaponTraceSupported() &&
         clips.SampledPlaybackRevision() == clips.PlaybackRevision();
}

std::optional<QzMorvOriginalModel::WeaponTrace> QzMorvOriginalModel::WeaponTraceEndpoints(bool left) {
  if (!WeaponTraceSupported()) return {};
  const auto socket = WeaponSocketTransform(left ? "equip_left_hand" : "equip_right_hand");
  if (!socket) return {};
  const auto tip = weapons.Tip(surfaces, left, glm::inverse(*socket) * bodyBasis);
  if (!tip) return {};
  const Mat4 hand = GetNode().LocalToWorld() * *socket;
  if (!IsFinite(hand)) return {};
  // The fourth column of the hand's matrix is its origin, which serves as the hilt. The tip was
  // found in the hand's space and takes the same matrix.
  return WeaponTrace{.hilt = Vec3(hand[3]), .tip = TransformPoint(hand, *tip)};
}

// ---- The body's place

void QzMorvOriginalModel::SetBodyTransform(const Mat4& basis) {
  bodyBasis = CanCarryBody(basis) ? basis : Transform(BodyOffset(), noRotation, Vec3(1));
  // A new shift is drawn at each call until the time is up. It stays out of bodyBasis, so bones
  // and sockets don't shake with the surfaces.
  const Vec3 shake = Now() < battleShakeUntil ? Shake(GetEngine().random) : Vec3(0);
  // Place is skipped only if neither basis nor shift has changed. The first call after a shake has
  // a shift of zero, differs from the last one and so brings the body back to rest.
  if (placedBasis == bodyBasis && placedShake == shake) return;
  placedBasis = bodyBasis;
  placedShake = shake;
  surfaces.Place(shake, bodyBasis);
}
