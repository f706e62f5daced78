#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/scene/node.h"

// All nodes, and the order in which their components are called.
class Scene {
 public:
  explicit Scene(Engine& engine);
  ~Scene();
  Scene(const Scene&) = delete;
  Scene& operator=(const Scene&) = delete;

  Engine& GetEngine() const { return engine; }

  Node& AddNode(std::string name);  // without a parent
  // The first of that name, anywhere. What is on its way out isn't found.
  Node* Find(std::string_view name) const;
  size_t NodeCount() const { return nodeCount; }

  // The first active component of a kind; none if there isn't one.
  // It looks at all of them: keep the answer in a handle.
  template <class T>
  T* FindFirst() const;

  // The engine's loop calls these, in this order.
  void CallStartAndUpdate();
  void StepRoutines();
  void CallLateUpdate();
  void CallGui();   // once for each interface event
  void EndFrame();  // routines that wait for it, then what was destroyed goes
  void CallPause(bool paused);
  void CallFocus(bool focused);

  // Camera hooks, for the renderer.
  void CallBeforeCull(Camera& camera);
  void CallBeforeRender(Camera& camera);
  void CallAfterRender(Camera& camera);
  bool HasImageHook(const Camera& camera) const;  // an active component on its node overrides OnImage
  // Calls the first such one. False: it failed, and the picture has yet to reach the target.
  bool CallImage(Camera& camera, RenderTexture& source, RenderTexture* target);

 private:
  friend class Component;
  friend class Node;
  struct Schedule;  // hooks, routines and the doomed

  void Adopted(Component& component);
  void Deactivated(Component& component);  // ends its routines and calls OnDisable
  StartedRoutine StartRoutine(Component& owner, Routine routine);
  void Doom(Node& node);
  void DoomAfter(Node& node, double seconds);
  void Doom(Component& component);
  void DestroyDoomed();
  void Retire(Node& node);  // all hooks that it and everything below it are owed
  void Retire(Component& component);
  void ForgetGone();

  Engine& engine;
  std::vector<std::unique_ptr<Node>> roots;
  std::vector<Component*> components;  // in the order of their adding
  size_t nodeCount = 0;
  bool closing = false;
  std::unique_ptr<Schedule> schedule;
};

template <class T>
T* Scene::FindFirst() const {
  for (Component* component : components)
    if (T* found = dynamic_cast<T*>(component); found && component->Active() && !component->Doomed())
      return found;
  return nullptr;
}
