#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

// A thing in the scene: a place, a layer and components. It belongs to its parent or to the scene.
class Node final : public Tracked {
 public:
  std::string name;

  Scene& GetScene() const { return scene; }

  // Tree
  Node* Parent() const { return parent; }
  std::span<const std::unique_ptr<Node>> Children() const { return children; }
  Node& AddChild(std::string childName);
  // With what `fill` puts into it. When that fails, the child goes, and the failure reaches the caller.
  template <class Fill>
  Node& AddChild(std::string childName, Fill fill) {
    Node& child = AddChild(std::move(childName));
    try {
      fill(child);
    } catch (...) {
      child.SetActive(false);
      child.Destroy();
      throw;
    }
    return child;
  }
  // The place in the world stays, or the local numbers do.
  void SetParent(Node* newParent, bool keepWorldPlace = true);
  bool IsInside(const Node& other) const;  // is `other`, or somewhere below it
  void Destroy();                          // at the end of the frame
  void DestroyAfter(double seconds);
  bool Doomed() const;  // will go at the end of this frame, by itself or with one above
  // Without a parent, at a place in the world; with all below it and the components that can be copied.
  Node& Clone(Vec3 worldPosition, Quat worldRotation) const;

  bool ActiveSelf() const { return active; }
  bool Active() const { return activeInTree; }  // with all above it
  void SetActive(bool on);

  int Layer() const { return layer; }  // 0..31
  void SetLayer(int newLayer);
  void SetLayerBelow(int newLayer);  // this node and all below it

  // Place
  Vec3 LocalPosition() const { return position; }
  Vec3 LocalScale() const { return scale; }
  void SetLocalPosition(Vec3 p);
  void SetLocalRotation(Quat r);
  void SetLocalScale(Vec3 s);
  void SetLocalPlace(Vec3 p, Quat r);

  Vec3 Position() const { return Vec3(LocalToWorld()[3]); }
  // A mirrored node above turns it the other way round, as it does what is seen.
  Quat Rotation() const;
  void SetPosition(Vec3 p);
  void SetRotation(Quat r);
  void LookAt(Vec3 target, Vec3 up = {0, 1, 0});
  const Mat4& LocalToWorld() const {
    if (placeStale) RefreshPlace();
    return localToWorld;
  }
  Mat4 WorldToLocal() const;
  Vec3 Right() const;
  Vec3 Up() const;
  Vec3 Forward() const;
  // Another number whenever the place in the world has changed.
  unsigned PlaceRevision() const {
    if (placeStale) RefreshPlace();
    return placeRevision;
  }

  // Components
  template <class T, class... Args>
  T& Add(Args&&... args) {
    auto made = std::make_unique<T>(std::forward<Args>(args)...);
    T& component = *made;
    Adopt(std::move(made), HookSet::Of<T>());
    return component;
  }
  template <class T>
  T* Find() const {
    for (const auto& component : components)
      if (T* found = dynamic_cast<T*>(component.get()); found && !component->doomed) return found;
    return nullptr;
  }
  template <class T>
  T& FindOrAdd() {
    T* found = Find<T>();
    return found ? *found : Add<T>();
  }
  // All on this node and below it, in the order of the tree.
  template <class T>
  std::vector<T*> FindBelow(bool withInactive = false) const;

 private:
  friend class Component;
  friend class Scene;
  Node(Scene& scene, std::string name);
  ~Node() override;
  friend std::default_delete<Node>;

  void Adopt(std::unique_ptr<Component> component, const HookSet& hooks);
  void AdoptCopies(const Node& original);
  std::vector<std::unique_ptr<Node>>& Siblings();
  void RequireAlive() const;  // what is being destroyed takes nothing new
  void RefreshActive();
  void CollectBelow(std::vector<Component*>& into) const;
  void PlaceChanged();
  void RefreshPlace() const;
  Vec3 Signs() const;  // of the scale in the world: -1 for a mirrored axis

  Scene& scene;
  Node* parent = nullptr;
  std::vector<std::unique_ptr<Node>> children;
  std::vector<std::unique_ptr<Component>> components;

  Vec3 position{0};
  Quat rotation = noRotation;
  Vec3 scale{1};
  mutable Mat4 localToWorld{1};
  mutable bool placeStale = true;  // if so, then also all below
  unsigned placeRevision = 1;

  int layer = 0;
  bool active = true;
  bool activeInTree = true;
  bool doomed = false;
  bool gone = false;  // its components' OnDestroy are being called or were
};

inline bool Component::Active() const { return enabled && node && node->Active(); }

template <class T>
constexpr HookSet HookSet::Of() {
  // The type of &T::Update names the class that has the last word on it.
  constexpr auto overrides = []<class Ours, class Theirs>(Ours, Theirs) {
    return !std::is_same_v<Ours, Theirs>;
  };
  return {
      overrides(&T::Start, &Component::Start),
      overrides(&T::Update, &Component::Update),
      overrides(&T::LateUpdate, &Component::LateUpdate),
      overrides(&T::BeforeCull, &Component::BeforeCull),
      overrides(&T::BeforeRender, &Component::BeforeRender),
      overrides(&T::AfterRender, &Component::AfterRender),
      overrides(&T::OnImage, &Component::OnImage),
      overrides(&T::OnGui, &Component::OnGui),
  };
}

template <class T>
std::vector<T*> Node::FindBelow(bool withInactive) const {
  std::vector<T*> found;
  auto visit = [&](auto& self, const Node& at) -> void {
    if (!withInactive && !at.active) return;
    for (const auto& component : at.components)
      if (T* match = dynamic_cast<T*>(component.get()); match && !component->doomed) found.push_back(match);
    for (const auto& child : at.children) self(self, *child);
  };
  visit(visit, *this);
  return found;
}
