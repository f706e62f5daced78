#pragma once
#include <memory>

#include "engine/base/handle.h"
#include "engine/scene/routine.h"

class Camera;
class Engine;
class Node;
class RenderTexture;
class Scene;

// What gives a node its behaviour. Override the hooks you need, and keep them public:
// Node::Add looks at which ones are overridden, and only those are called.
//
// A failure that escapes a hook is logged and ends that one call; everything else goes on.
class Component : public Tracked {
 public:
  ~Component() override = default;

  Node& GetNode() const { return *node; }
  Scene& GetScene() const;
  Engine& GetEngine() const;

  bool Enabled() const { return enabled; }
  void SetEnabled(bool on);
  bool Active() const;  // enabled, on a node that is active

  // Runs it at once to its first pause, then frame by frame. It ends with the component,
  // and when the component's node is made inactive.
  StartedRoutine StartRoutine(Routine routine);

  // Takes the component off its node at the end of the frame; until then it reads as before.
  void Destroy();

  // For Node::Clone: the same component for another node. None: it can't be copied and stays away.
  virtual std::unique_ptr<Component> Copy() const { return nullptr; }

  // In the order of a frame:
  virtual void Start() {}       // once, before the first Update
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
  virtual void OnDisable() {}  // also before OnDestroy
  virtual void OnDestroy() {}

 protected:
  // For the engine's own kinds, which keep lists of themselves: once it is on its node.
  virtual void Added() {}

 private:
  friend class Node;
  friend class Scene;
  Node* node = nullptr;
  bool enabled = true;
  bool started = false;
  bool doomed = false;
};
