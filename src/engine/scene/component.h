#pragma once
#include <memory>

#include "engine/base/handle.h"
#include "engine/scene/routine.h"

class Camera;
class Engine;
class Node;
class RenderTexture;
class Scene;

// Which hooks a component class overrides; worked out once, when the component is added.
struct HookSet {
  bool start, update, lateUpdate, beforeCull, beforeRender, afterRender, image, gui;

  template <class T>
  static constexpr HookSet Of();
};

// What gives a node its behaviour. Override the hooks you need, and keep them public:
// Node::Add looks at which ones are overridden, and only those are called.
//
// A failure that escapes a hook is logged and ends that one call; everything else goes on.
class Component : public Tracked {
 public:
  ~Component() override = default;

  // Known once the component is on its node, so not yet in its constructor.
  Node& GetNode() const {
    if (!node) FailWithoutNode();
    return *node;
  }
  Scene& GetScene() const;
  Engine& GetEngine() const;

  bool Enabled() const { return enabled; }
  void SetEnabled(bool on);
  bool Active() const;  // enabled, on a node that is active

  // Runs it at once to its first pause, then frame by frame. It ends with the component, and when
  // the component is disabled or its node made inactive. An inactive component can't start one.
  StartedRoutine StartRoutine(Routine routine);

  // Takes the component off its node at the end of the frame; until then it reads as before.
  void Destroy();
  bool Doomed() const;  // will go at the end of this frame, alone or with its node

  // For Node::Clone: the same component for another node. None: it can't be copied and stays away.
  virtual std::unique_ptr<Component> Copy() const { return nullptr; }

  // In the order of a frame:
  virtual void Start() {}       // once, before any of the following
  virtual void Update() {}      // in the order in which components were added
  virtual void LateUpdate() {}  // after animation and routines, same order
  virtual void BeforeCull(Camera&) {}
  virtual void BeforeRender(Camera&) {}
  virtual void AfterRender(Camera&) {}
  // On a camera's own node: the finished picture on its way to the screen.
  virtual void OnImage(RenderTexture& /*source*/, RenderTexture* /*target, none: the screen*/) {}
  virtual void OnGui() {}  // once for each interface event

  virtual void OnPause(bool /*paused*/) {}
  virtual void OnFocus(bool /*focused*/) {}
  virtual void OnDisable() {}  // no longer active; also before OnDestroy
  virtual void OnDestroy() {}  // of inactive components too

 protected:
  // For the engine's own kinds, which keep lists of themselves: once it is on its node.
  virtual void Added() {}

 private:
  friend class Node;
  friend class Scene;
  [[noreturn]] static void FailWithoutNode();

  Node* node = nullptr;
  HookSet hooks{};
  bool enabled = true;
  bool started = false;
  bool doomed = false;  // goes at the end of the frame
  bool gone = false;    // its OnDestroy was called
};
