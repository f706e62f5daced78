/*
 * Merges the bounds of an actor's renderers in the actor's own space and, if the result has a size
 * and place that a figure could have, adds a child with a slightly larger box collider; otherwise
 * the actor stays unchanged.
 */
#include "actors/npc_hit_bounds.h"

#include <optional>

#include "engine/physics/collider.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"

namespace {

constexpr float widest = 20, highest = 30, farthest = 30;  // m
constexpr float least = 0.01f;                             // m from corner to corner
constexpr Vec3 aroundIt{0.16f, 0.12f, 0.16f};              // m

bool CouldBeAFigure(const Bounds& box) {
  const Vec3 size = box.Size();
  return size.x <= widest && size.z <= widest && size.y <= highest && glm::length(size) >= least &&
         glm::length(box.center) <= farthest;
}

}  // namespace

BoxCollider* QzNpcHitBounds245::Configure(Node& actor) {
  std::optional<Bounds> box;
  for (const Renderer* part : actor.FindBelow<Renderer>(true)) {
    const Bounds bounds = part->WorldBounds().Transformed(actor.WorldToLocal());
    // A single NaN or infinite part would spoil the merged box, so it is left out.
    if (!IsFinite(bounds.center) || !IsFinite(bounds.extents)) continue;
    if (box)
      box->Include(bounds);
    else
      box = bounds;
  }
  if (!box || !CouldBeAFigure(*box)) return nullptr;
  // The margin counts for both sides together: 0.6 x 1.8 x 0.4 m becomes 0.76 x 1.92 x 0.56 m.
  BoxCollider& collider =
      actor.AddChild("NPC touch bounds 245").Add<BoxCollider>(box->center, box->Size() + aroundIt);
  collider.trigger = true;
  return &collider;
}
