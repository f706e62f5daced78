/*
 * Keeps the tree of nodes: who owns whom, where each one lies and whether it is active. Setters
 * write local numbers; the world matrix is worked out on demand, through the parents, and kept
 * until PlaceChanged marks it stale. World rotations are worked out apart from the matrix, with
 * the signs of the scales above. Activity runs down the tree through RefreshActive, which reports
 * to the scene what it switched off.
 */
#include "engine/scene/node.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_inverse.hpp>

#include "engine/base/errors.h"
#include "engine/scene/scene.h"

namespace {
constexpr int layerCount = 32;

// The same turn, seen from a space whose axes have these signs.
Quat Mirrored(Quat q, Vec3 signs) {
  // For signs (-1, 1, 1) x is kept while y and z are negated, so a turn about y runs backwards.
  // The same signs applied again give q back, which lets Rotation and SetRotation undo each other.
  return {q.w, q.x * signs.y * signs.z, q.y * signs.x * signs.z, q.z * signs.x * signs.y};
}

Vec3 SignsOf(Vec3 v) {
  // A scale of 0 still gives a sign of 1 or -1, so a product of signs is never 0.
  return {std::copysign(1.0f, v.x), std::copysign(1.0f, v.y), std::copysign(1.0f, v.z)};
}
}  // namespace

Node::Node(Scene& scene, std::string name) : name(std::move(name)), scene(scene) { ++scene.nodeCount; }
Node::~Node() { --scene.nodeCount; }

// ---- Tree

Node& Node::AddChild(std::string childName) {
  RequireAlive();
  children.emplace_back(new Node(scene, std::move(childName)));
  Node& child = *children.back();
  child.parent = this;
  child.activeInTree = activeInTree;
  return child;
}

void Node::SetParent(Node* newParent, bool keepWorldPlace) {
  if (newParent == parent) return;
  RequireAlive();
  if (newParent) newParent->RequireAlive();
  if (newParent && newParent->IsInside(*this)) throw ArgumentError("A node can't go below itself: " + name);

  // These go up through the old parent, so they are read before the move.
  Quat worldRotation = Rotation();
  Vec3 worldSigns = Signs();
  Mat4 place = LocalToWorld();

  auto& from = Siblings();
  auto here = std::ranges::find(from, this, &std::unique_ptr<Node>::get);
  std::unique_ptr<Node> self = std::move(*here);
  from.erase(here);
  // Siblings() depends on the parent: the old list has to be left before this line, and the new
  // one looked up after it.
  parent = newParent;
  Siblings().push_back(std::move(self));

  if (keepWorldPlace) {
    Vec3 signs = parent ? parent->Signs() : Vec3(1);
    if (parent) place = parent->WorldToLocal() * place;
    position = Vec3(place[3]);
    // A sign is its own inverse: world -1 below a parent of -1 gives local 1.
    scale = glm::abs(ScaleOf(place)) * worldSigns * signs;
    rotation = parent ? Mirrored(glm::inverse(parent->Rotation()) * worldRotation, signs) : worldRotation;
  }
  PlaceChanged();
  RefreshActive();
}

std::vector<std::unique_ptr<Node>>& Node::Siblings() { return parent ? parent->children : scene.roots; }

bool Node::IsInside(const Node& other) const {
  for (const Node* at = this; at; at = at->parent)
    if (at == &other) return true;
  return false;
}

void Node::Destroy() { scene.Doom(*this); }
void Node::DestroyAfter(double seconds) { scene.DoomAfter(*this, seconds); }

bool Node::Doomed() const {
  for (const Node* at = this; at; at = at->parent)
    if (at->doomed) return true;
  return false;
}

void Node::RequireAlive() const {
  if (gone) throw InvalidOperationError("The node is being destroyed: " + name);
}

Node& Node::Clone(Vec3 worldPosition, Quat worldRotation) const {
  Node& clone = scene.AddNode(name);
  clone.AdoptCopies(*this);
  // The clone has no parent, so its local place is its world place; the scale stays the original's
  // local one.
  clone.SetLocalPlace(worldPosition, worldRotation);
  return clone;
}

void Node::AdoptCopies(const Node& original) {
  layer = original.layer;
  SetLocalPlace(original.position, original.rotation);
  SetLocalScale(original.scale);
  // No component has been adopted yet, so switching off here calls no OnDisable.
  SetActive(original.active);
  for (const auto& component : original.components) {
    std::unique_ptr<Component> copy = component->Copy();
    if (!copy) continue;
    copy->enabled = component->enabled;
    // The hook set comes from the original, as the copy's own type isn't known here.
    Adopt(std::move(copy), component->hooks);
  }
  for (const auto& child : original.children) AddChild(child->name).AdoptCopies(*child);
}

// ---- Activity and layers

void Node::SetActive(bool on) {
  if (active == on) return;
  active = on;
  RefreshActive();
}

// The flags change first; the hooks then see all of them as they will be.
void Node::RefreshActive() {
  bool now = active && (!parent || parent->activeInTree);
  if (now == activeInTree) return;
  std::vector<Component*> wereActive;
  auto visit = [&](auto& self, Node& node, bool on) -> void {
    // A branch that already has the right flag is left whole: a child with active false stays off
    // when its parent goes on.
    if (node.activeInTree == on) return;
    node.activeInTree = on;
    for (const auto& component : node.components)
      if (!on && component->enabled) wereActive.push_back(component.get());
    for (const auto& child : node.children) self(self, *child, on && child->active);
  };
  visit(visit, *this, now);
  // An earlier OnDisable may have switched this one on again; then its own call is left out.
  for (Component* component : wereActive)
    if (!component->Active()) scene.Deactivated(*component);
}

void Node::SetLayer(int newLayer) {
  if (newLayer < 0 || newLayer >= layerCount) throw ArgumentRangeError("layer");
  layer = newLayer;
}

void Node::SetLayerBelow(int newLayer) {
  SetLayer(newLayer);
  for (const auto& child : children) child->SetLayerBelow(newLayer);
}

// ---- Place

void Node::SetLocalPosition(Vec3 p) { SetLocalPlace(p, rotation); }
void Node::SetLocalRotation(Quat r) { SetLocalPlace(position, r); }

void Node::SetLocalScale(Vec3 s) {
  if (s == scale) return;
  scale = s;
  PlaceChanged();
}

void Node::SetLocalPlace(Vec3 p, Quat r) {
  if (p == position && r == rotation) return;
  position = p;
  rotation = r;
  PlaceChanged();
}

void Node::SetPosition(Vec3 p) { SetLocalPosition(parent ? TransformPoint(parent->WorldToLocal(), p) : p); }

void Node::SetRotation(Quat r) {
  SetLocalRotation(parent ? Mirrored(glm::inverse(parent->Rotation()) * r, parent->Signs()) : r);
}

void Node::LookAt(Vec3 target, Vec3 up) { SetRotation(LookRotation(target - Position(), up)); }

Quat Node::Rotation() const {
  return parent ? parent->Rotation() * Mirrored(rotation, parent->Signs()) : rotation;
}

Vec3 Node::Signs() const { return SignsOf(scale) * (parent ? parent->Signs() : Vec3(1)); }

Mat4 Node::WorldToLocal() const {
  const Mat4& place = LocalToWorld();
  // A node shrunk to nothing has no inverse; everything lies in its middle.
  return glm::determinant(glm::mat3(place)) == 0 ? Mat4(0) : glm::affineInverse(place);
}

Vec3 Node::Right() const { return Rotation() * Vec3(1, 0, 0); }
Vec3 Node::Up() const { return Rotation() * Vec3(0, 1, 0); }
Vec3 Node::Forward() const { return Rotation() * Vec3(0, 0, 1); }

void Node::PlaceChanged() {
  // When this is stale, all below is too, so the walk can stop. Two moves without a read in
  // between raise the revision once; PlaceRevision refreshes first, so the next move counts again.
  if (placeStale) return;
  placeStale = true;
  ++placeRevision;
  for (const auto& child : children) child->PlaceChanged();
}

void Node::RefreshPlace() const {
  localToWorld = Transform(position, rotation, scale);
  // Refreshing the parent first keeps the rule that nothing below a stale node is fresh.
  if (parent) localToWorld = parent->LocalToWorld() * localToWorld;
  placeStale = false;
}

// ---- Components

void Node::Adopt(std::unique_ptr<Component> component, const HookSet& hooks) {
  RequireAlive();
  // Adopted reads the hooks and calls Added, so both fields are set before it.
  component->node = this;
  component->hooks = hooks;
  components.push_back(std::move(component));
  scene.Adopted(*components.back());
}

void Node::CollectBelow(std::vector<Component*>& into) const {
  for (const auto& component : components) into.push_back(component.get());
  for (const auto& child : children) child->CollectBelow(into);
}
