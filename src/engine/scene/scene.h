#pragma once
#include <functional>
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

  Engine& GetEngine() const { return engine; }

  Node& AddNode(std::string name);  // without a parent
  std::span<const std::unique_ptr<Node>> Roots() const { return roots; }
  Node* Find(std::string_view name) const;  // the first of that name, anywhere
  size_t NodeCount() const;

  // The first enabled component of a kind, in the order of their making; none if there isn't one.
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
  void CallImage(Camera& camera, RenderTexture& source, RenderTexture* target);  // the first such one

 private:
  friend class Component;
  friend class Node;
  struct Schedule;  // hooks, routines and the doomed

  Engine& engine;
  std::vector<std::unique_ptr<Node>> roots;
  std::unique_ptr<Schedule> schedule;
};

template <class T>
T* Scene::FindFirst() const {
  for (const auto& root : roots)
    for (T* found : root->FindBelow<T>())
      if (found->Active()) return found;
  return nullptr;
}
