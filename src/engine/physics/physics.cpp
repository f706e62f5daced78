/*
 * Keeps the scene's colliders sorted into one search tree for each of 32 layers and runs casts
 * through them. SyncTransforms takes over moved places and marks the layers concerned; the next
 * cast that asks for a marked layer rebuilds its tree first. The casts share VisitTouched and
 * differ in their visitor: one shortens the sweep to find the nearest hit, the other leaves it
 * alone to gather them.
 */
#include "engine/physics/physics.h"

#include <array>
#include <bit>
#include <cmath>
#include <vector>

#include "engine/physics/collider.h"
#include "engine/scene/node.h"

// A layer's tree is built anew at the first cast after something in it has changed. So the actors,
// which always move and are only tapped now and then, cost next to nothing.
struct Physics::State {
  struct Layer {
    std::vector<Collider*> colliders;  // in the tree's order
    BoxTree tree;
  };
  std::vector<Collider*> colliders;
  std::array<Layer, 32> layers;
  uint32_t changed = 0;  // layers, by bit

  void Rebuild(int layer);
};

Physics::Physics() : state(std::make_unique<State>()) {}
Physics::~Physics() = default;

void Physics::Add(Collider& collider) { state->colliders.push_back(&collider); }

// The layer's list still holds the pointer after this. The mark makes the next cast on that layer
// rebuild the list before reading it. `layerSeen` is used as a shift, so it has to stay within 0
// to 31.
void Physics::Remove(Collider& collider) {
  std::erase(state->colliders, &collider);
  state->changed |= 1u << collider.layerSeen;
}

void Physics::SyncTransforms() {
  for (Collider* collider : state->colliders) {
    const Node& node = collider->GetNode();
    // An inactive collider keeps its old revision, so a move made meanwhile is noticed once it is
    // active again.
    if (!collider->Active()) continue;
    if (collider->placeSeen == node.PlaceRevision() && collider->layerSeen == node.Layer()) continue;
    collider->placeSeen = node.PlaceRevision();
    collider->bounds = collider->TakePlace(node.LocalToWorld());
    // Both the layer it leaves and the one it enters need a new tree: going from 3 to 5 sets bits
    // 3 and 5. The old number must be read before the next line replaces it.
    state->changed |= 1u << collider->layerSeen | 1u << node.Layer();
    collider->layerSeen = node.Layer();
  }
}

void Physics::State::Rebuild(int number) {
  std::vector<Collider*> found;
  std::vector<Bounds> boxes;
  for (Collider* collider : colliders) {
    // A box whose high corner is NaN or infinite stays out of the tree, as does a collider with no
    // place taken yet.
    Vec3 high = collider->bounds.High();
    if (collider->layerSeen != number || collider->placeSeen == 0 || !std::isfinite(high.x + high.y + high.z))
      continue;
    found.push_back(collider);
    boxes.push_back(collider->bounds);
  }
  Layer& layer = layers[number];
  layer.colliders.clear();
  for (uint32_t i : layer.tree.Build(boxes)) layer.colliders.push_back(found[i]);
}

// Calls visit(collider, contact) for what the sweep touches; the visitor may shorten the sweep.
template <class Visit>
void Physics::VisitTouched(Sweep& sweep, uint32_t layers, Triggers triggers, Visit visit) const {
  // Clearing the lowest set bit each round visits just the layers asked for: 0b1010 gives 1, then
  // 3.
  for (uint32_t rest = layers; rest != 0; rest &= rest - 1) {
    const int number = std::countr_zero(rest);
    if (state->changed >> number & 1) state->Rebuild(number);
    const State::Layer& layer = state->layers[number];
    layer.tree.Along(sweep, Vec3(sweep.radius), [&](uint32_t i) {
      Collider& collider = *layer.colliders[i];
      if (!collider.Active() || (collider.trigger && triggers == Triggers::Ignored)) return;
      if (std::optional<Contact> contact = collider.Touch(sweep)) visit(collider, *contact);
    });
  }
  // Marks of layers that this cast didn't ask for remain: changed 0b110 with layers 0b010 leaves
  // 0b100.
  state->changed &= ~layers;
}

std::optional<CastHit> Physics::CastRay(const Ray& ray, float distance, uint32_t layers,
                                        Triggers triggers) const {
  return CastSphere(ray, 0, distance, layers, triggers);
}

std::optional<CastHit> Physics::CastSphere(const Ray& ray, float radius, float distance, uint32_t layers,
                                           Triggers triggers) const {
  Sweep sweep{ray.origin, Normalized(ray.direction), distance, radius};
  std::optional<CastHit> nearest;
  VisitTouched(sweep, layers, triggers, [&](Collider& collider, const Contact& contact) {
    // Replacing without comparing is right as long as Touch reports nothing beyond the sweep's
    // distance, which the next line shortens.
    nearest = {&collider, contact.distance, contact.point, contact.normal};
    sweep.distance = contact.distance;
  });
  return nearest;
}

size_t Physics::CastRayAll(const Ray& ray, float distance, std::span<CastHit> hits, uint32_t layers,
                           Triggers triggers) const {
  Sweep sweep{ray.origin, Normalized(ray.direction), distance};
  size_t count = 0;
  VisitTouched(sweep, layers, triggers, [&](Collider& collider, const Contact& contact) {
    // Once `hits` is full, the walk goes on but the count stands still, so it never exceeds the
    // size of the span.
    if (count < hits.size()) hits[count++] = {&collider, contact.distance, contact.point, contact.normal};
  });
  return count;
}
