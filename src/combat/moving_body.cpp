/*
 * Keeps the spheres of a body in world space for this frame and the last, so that a blow is tested
 * against their movement and not just one place. Pose has to succeed before TouchedBy, which reads
 * both lists by the same index.
 */
#include "combat/moving_body.h"

#include "actors/actor.h"
#include "assets/defending_bodies.h"
#include "combat/combat_kernel.h"
#include "engine/scene/node.h"
#include "models/original_model.h"

bool MovingBody::Pose(const QzDefendingBody& wanted, const Actor& view, int now) {
  // After a gap, as from frame 8 to 10, the old places don't count as movement.
  const bool goesOn = body == &wanted && frame == now - 1;
  body = &wanted;
  std::swap(prior, current);
  current.clear();
  // Stays so if a sphere fails below, and the next Pose then won't go on from a half-filled list.
  frame = -1;
  for (const QzDefendingSphere& sphere : body->spheres) {
    Vec3 point = sphere.Point();
    if (sphere.attached) {
      const auto bone = view.model->DefendingTransform(sphere.bone);
      if (!bone) return false;
      point = TransformPoint(*bone, point);
    }
    current.push_back(TransformPoint(view.node->LocalToWorld(), point));
    if (!IsFinite(current.back())) return false;
  }
  if (!goesOn) prior = current;
  frame = now;
  return true;
}

// Gives the first sphere in list order that is touched, not the nearest. Radii are in cm, hence
// the division.
int MovingBody::TouchedBy(const Blow& blow) const {
  for (size_t i = 0; i < current.size(); ++i)
    if (QzOmbrelCombat::Contact(blow.a, blow.b, blow.radius, prior[i], current[i],
                                body->spheres[i].radius / 100, blow.flat, blow.extra))
      return static_cast<int>(i);
  return -1;
}
