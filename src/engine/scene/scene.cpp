/*
 * Calls the components' hooks in the order of their adding and takes out what was destroyed at the
 * frame's end. Adopted enters a component in the list of each hook it overrides, and Call walks
 * such a list, starting first what hasn't started. Destroying only marks a thing and queues a
 * handle; EndFrame later retires it with its last hooks, clears it from the lists and frees it.
 * The lists hold plain pointers, so that order keeps them valid.
 */
#include "engine/scene/scene.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/render/camera.h"
#include "engine/scene/contain.h"
#include "engine/scene/routine_runner.h"

using Components = std::vector<Component*>;

struct Scene::Schedule {
  // Those with the hook, in the order of their adding.
  Components unstarted, update, lateUpdate, beforeCull, beforeRender, afterRender, image, gui;
  RoutineRunner routines;

  struct Timed {
    // The node may go before its time; the handle is empty then.
    Handle<Node> node;
    double at;
  };
  std::vector<Timed> timed;
  std::vector<Handle<Node>> doomedNodes;
  std::vector<Handle<Component>> doomedComponents;

  explicit Schedule(const Engine& engine) : routines(engine) {}
  std::array<Components*, 8> Lists() {
    // The order has to match the array in Adopted, which pairs the two by index.
    return {&unstarted, &update, &lateUpdate, &beforeCull, &beforeRender, &afterRender, &image, &gui};
  }

  static void StartOnce(Component& component);
  template <class Hook>
  static void Call(const Components& list, const char* name, Hook hook);
};

void Scene::Schedule::StartOnce(Component& component) {
  if (component.started) return;
  // Set before the call, so a Start that fails isn't tried again.
  component.started = true;
  if (component.hooks.start) Contain(component, "Start", [&] { component.Start(); });
}

// Hooks may add components, which wait for the next call; none leaves the list before the frame's end.
template <class Hook>
void Scene::Schedule::Call(const Components& list, const char* name, Hook hook) {
  for (size_t i = 0, count = list.size(); i < count; ++i) {
    Component& component = *list[i];
    if (!component.Active()) continue;
    StartOnce(component);
    // Start may have switched the component off.
    if (component.Active()) Contain(component, name, [&] { hook(component); });
  }
}

Scene::Scene(Engine& engine) : engine(engine), schedule(std::make_unique<Schedule>(engine)) {}

Scene::~Scene() {
  // From here AddNode refuses, so hooks can't keep the loop going with new roots.
  closing = true;
  while (!roots.empty()) {  // a hook may save a child from the first round
    for (const auto& root : roots) root->Destroy();
    DestroyDoomed();
  }
}

Node& Scene::AddNode(std::string name) {
  if (closing) throw InvalidOperationError("The scene is closing: " + name);
  roots.emplace_back(new Node(*this, std::move(name)));
  return *roots.back();
}

Node* Scene::Find(std::string_view name) const {
  auto search = [&](auto& self, const std::vector<std::unique_ptr<Node>>& nodes) -> Node* {
    for (const auto& node : nodes) {
      // Skips all below it as well, since that goes with it.
      if (node->doomed) continue;
      if (node->name == name) return node.get();
      if (Node* below = self(self, node->children)) return below;
    }
    return nullptr;
  };
  return search(search, roots);
}

void Scene::Adopted(Component& component) {
  components.push_back(&component);

  const HookSet& hooks = component.hooks;
  const std::array wanted{hooks.start,        hooks.update,      hooks.lateUpdate, hooks.beforeCull,
                          hooks.beforeRender, hooks.afterRender, hooks.image,      hooks.gui};
  const auto lists = schedule->Lists();
  for (size_t i = 0; i < lists.size(); ++i)
    if (wanted[i]) lists[i]->push_back(&component);
  // Comes last, when the component is in its lists. Nothing contains it here, so a failure reaches
  // the caller of Add.
  component.Added();
}

// ---- The frame

void Scene::CallStartAndUpdate() {
  Components& unstarted = schedule->unstarted;
  // The size is read each round, so what a Start adds is started in this pass too, if active.
  // Inactive ones stay in the list for a later frame.
  for (size_t i = 0; i < unstarted.size(); ++i)
    if (unstarted[i]->Active()) Schedule::StartOnce(*unstarted[i]);
  std::erase_if(unstarted, [](Component* component) { return component->started; });

  Schedule::Call(schedule->update, "Update", [](Component& component) { component.Update(); });
}

void Scene::StepRoutines() { schedule->routines.Step(); }

void Scene::CallLateUpdate() {
  Schedule::Call(schedule->lateUpdate, "LateUpdate", [](Component& component) { component.LateUpdate(); });
}

void Scene::CallBeforeCull(Camera& camera) {
  Schedule::Call(schedule->beforeCull, "BeforeCull",
                 [&](Component& component) { component.BeforeCull(camera); });
}

void Scene::CallBeforeRender(Camera& camera) {
  Schedule::Call(schedule->beforeRender, "BeforeRender",
                 [&](Component& component) { component.BeforeRender(camera); });
}

void Scene::CallAfterRender(Camera& camera) {
  Schedule::Call(schedule->afterRender, "AfterRender",
                 [&](Component& component) { component.AfterRender(camera); });
}

static Component* ImageHook(const Components& list, const Camera& camera) {
  auto found = std::ranges::find_if(list, [&](Component* component) {
    return component->Active() && &component->GetNode() == &camera.GetNode();
  });
  return found == list.end() ? nullptr : *found;
}

bool Scene::HasImageHook(const Camera& camera) const { return ImageHook(schedule->image, camera); }

bool Scene::CallImage(Camera& camera, RenderTexture& source, RenderTexture* target) {
  Component* hook = ImageHook(schedule->image, camera);
  if (!hook) return false;
  Schedule::StartOnce(*hook);
  return Contain(*hook, "OnImage", [&] { hook->OnImage(source, target); });
}

void Scene::CallGui() {
  Schedule::Call(schedule->gui, "OnGui", [](Component& component) {
    gui::BeginHook();
    component.OnGui();
  });
}

void Scene::CallPause(bool paused) {
  // This goes through the list of all components, as the hook set has no flag for OnPause.
  Schedule::Call(components, "OnPause", [&](Component& component) { component.OnPause(paused); });
}

void Scene::CallFocus(bool focused) {
  Schedule::Call(components, "OnFocus", [&](Component& component) { component.OnFocus(focused); });
}

// ---- Routines and the end of things

StartedRoutine Scene::StartRoutine(Component& owner, Routine routine) {
  // Routines end when their component is switched off; one started after that would miss its end.
  if (!owner.Active()) throw InvalidOperationError("An inactive component can't start a routine");
  return schedule->routines.Start(owner, std::move(routine));
}

void Scene::Deactivated(Component& component) {
  // The routines end first, so OnDisable finds them marked as ended.
  schedule->routines.EndAll(component);
  Contain(component, "OnDisable", [&] { component.OnDisable(); });
}

void Scene::Doom(Node& node) {
  if (std::exchange(node.doomed, true)) return;
  schedule->doomedNodes.emplace_back(node);
}

void Scene::DoomAfter(Node& node, double seconds) {
  schedule->timed.push_back({node, engine.clock.Now() + seconds});
}

void Scene::Doom(Component& component) {
  if (std::exchange(component.doomed, true)) return;
  schedule->doomedComponents.emplace_back(component);
}

void Scene::EndFrame() {
  // Comes before the destruction, so these routines still find what was destroyed in this frame.
  schedule->routines.StepAtEndOfFrame();
  std::erase_if(schedule->timed, [&](const Schedule::Timed& timed) {
    // Asked at 2.0 for 0.5 seconds, the node goes in the first EndFrame with Now() at 2.5 or
    // later.
    if (timed.node && engine.clock.Now() < timed.at) return false;
    if (timed.node) timed.node->Destroy();
    return true;
  });
  DestroyDoomed();
}

// Takes the gone ones out first: what their destructors see is in order again.
template <class T>
static void FreeGone(std::vector<std::unique_ptr<T>>& all, bool T::*gone) {
  std::vector<std::unique_ptr<T>> freed;
  for (auto& one : all)
    if ((*one).*gone) freed.push_back(std::move(one));
  std::erase(all, nullptr);
}

// Hooks may destroy more, which goes in the next round.
void Scene::DestroyDoomed() {
  while (!schedule->doomedNodes.empty() || !schedule->doomedComponents.empty()) {
    // Taken out whole, so hooks can queue more while these are walked.
    auto nodes = std::exchange(schedule->doomedNodes, {});
    auto single = std::exchange(schedule->doomedComponents, {});
    for (const auto& component : single)
      if (component) Retire(*component);
    for (const auto& node : nodes)
      if (node) Retire(*node);
    // The last hooks of this round have run and nothing is freed yet; the plain pointers have to
    // leave the lists before FreeGone.
    ForgetGone();
    for (const auto& component : single)
      if (component) FreeGone(component->node->components, &Component::gone);
    // A node that was freed along with a parent or sibling leaves an empty handle.
    for (const auto& node : nodes)
      if (node) FreeGone(node->Siblings(), &Node::gone);
  }
}

void Scene::Retire(Node& node) {
  if (node.gone) return;
  auto mark = [](auto& self, Node& at) -> void {
    at.gone = true;
    for (const auto& child : at.children) self(self, *child);
  };
  // Marks all first, so from the first hook on none of them takes a child or component.
  mark(mark, node);
  // What is still active below gets its OnDisable here, before the first OnDestroy.
  node.SetActive(false);
  Components below;
  // Hooks may change the tree, so they are called from a list made beforehand; freeing comes
  // later, so its pointers stay good.
  node.CollectBelow(below);
  for (Component* component : below) Retire(*component);
}

void Scene::Retire(Component& component) {
  // Reached twice when it was destroyed by itself and with its node; OnDestroy comes once.
  if (component.gone) return;
  component.SetEnabled(false);
  component.gone = true;
  Contain(component, "OnDestroy", [&] { component.OnDestroy(); });
}

void Scene::ForgetGone() {
  auto isGone = [](Component* component) { return component->gone; };
  std::erase_if(components, isGone);
  for (Components* list : schedule->Lists()) std::erase_if(*list, isGone);
}
