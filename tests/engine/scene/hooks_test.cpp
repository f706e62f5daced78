/*
 * Steps a scene by hand, without drawing, and checks when the hooks of its components are called.
 * Witness components write each call into a Diary they share, and Frame() returns what has been
 * written since the last Take, so an expected string is the exact order of calls in one frame.
 * Tests act from inside a hook by setting onUpdate or onDestroy. Destruction is asked for at any
 * time but carried out in EndFrame, which is why its entries stand at the end of a frame's text.
 */
#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"

namespace {
// Writes down every call; `onUpdate` and the others let a test act from inside a hook.
struct Diary {
  std::string text;
  void Write(const std::string& entry) { text += text.empty() ? entry : " " + entry; }
  // Leaves the diary empty, so that no entry is checked twice.
  std::string Take() { return std::exchange(text, {}); }
};

// Keeps a reference to the diary, which therefore has to outlive the component. A call is written
// down before the test's function runs, so it is on record even if that function throws.
struct Witness : Component {
  Diary& diary;
  std::string name;
  std::function<void()> onUpdate, onDestroy;

  Witness(Diary& diary, std::string name) : diary(diary), name(std::move(name)) {}
  void Start() override { diary.Write(name + ".Start"); }
  void Update() override {
    diary.Write(name + ".Update");
    if (onUpdate) onUpdate();
  }
  void LateUpdate() override { diary.Write(name + ".Late"); }
  void OnGui() override { diary.Write(name + ".Gui"); }
  void OnDisable() override { diary.Write(name + ".Disable"); }
  void OnDestroy() override {
    diary.Write(name + ".Destroy");
    if (onDestroy) onDestroy();
  }
};

struct SceneTest : testing::Test {
  // Declared before the engine and so destroyed after it: the end of the scene still calls
  // OnDisable and OnDestroy, which write here.
  Diary diary;
  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  Scene& scene = engine.scene;

  Witness& AddWitness(const std::string& name) { return scene.AddNode(name).Add<Witness>(diary, name); }
  // One frame without cameras and interface.
  std::string Frame() {
    engine.clock.BeginFrame();
    scene.CallStartAndUpdate();
    scene.StepRoutines();
    scene.CallLateUpdate();
    scene.EndFrame();
    return diary.Take();
  }
};

TEST_F(SceneTest, ComponentsAreCalledInTheOrderOfTheirAdding) {
  // `below` exists before the node of \"a\", but its component is added later. The order of adding
  // components counts, not the order or depth of the nodes.
  Node& below = scene.AddNode("first").AddChild("below");
  AddWitness("a");
  below.Add<Witness>(diary, "b");
  EXPECT_EQ(Frame(), "a.Start b.Start a.Update b.Update a.Late b.Late");
  EXPECT_EQ(Frame(), "a.Update b.Update a.Late b.Late");
}

TEST_F(SceneTest, WhatAnUpdateMakesIsUpdatedFromTheNextFrameOn) {
  Witness& maker = AddWitness("a");
  maker.onUpdate = [&] {
    maker.onUpdate = nullptr;
    // A hundred components join while the scene is going through its components. All but the last
    // are disabled.
    for (int i = 0; i < 100; ++i) scene.AddNode("filler").Add<Witness>(diary, "new").SetEnabled(i == 99);
    // Throws away the Disable entries of the 99 fillers, and with them a.Start and a.Update, which
    // are therefore missing from the first frame below.
    diary.Take();
  };
  // The newcomer is started and gets its LateUpdate in the frame of its making, but no Update yet.
  EXPECT_EQ(Frame(), "a.Late new.Start new.Late");
  EXPECT_EQ(Frame(), "a.Update new.Update a.Late new.Late");
}

TEST_F(SceneTest, AFailureEndsOneCallOnly) {
  AddWitness("a").onUpdate = [] { throw FormatError("bad"); };
  AddWitness("b");
  LogCapture log;
  EXPECT_EQ(Frame(), "a.Start b.Start a.Update b.Update a.Late b.Late");
  EXPECT_EQ(Frame(), "a.Update b.Update a.Late b.Late");
  // One failure for each of the two frames: a component that throws stays enabled and is called
  // again.
  ASSERT_EQ(log.Count("ENGINE_CALL_FAILED"), 2);
  EXPECT_TRUE(log.Lines()[0].text.ends_with("node=\"a\" call=Update type=FormatError text=bad"));
}

TEST_F(SceneTest, DestructionWaitsForTheEndOfTheFrameAndReachesInactiveOnes) {
  Witness& top = AddWitness("top");
  Witness& hidden = top.GetNode().AddChild("hidden").Add<Witness>(diary, "hidden");
  hidden.GetNode().SetActive(false);
  // Takes the entries of the start and of the deactivation out of the diary.
  Frame();
  Handle<Node> node = top.GetNode(), child = hidden.GetNode();
  Handle<Component> component = hidden;
  top.onUpdate = [&] {
    node->Destroy();
    // Destroying a node dooms its children at once, yet handles still find both until the frame
    // ends.
    EXPECT_TRUE(node && node->Doomed() && child->Doomed());
  };
  // A doomed component still gets the rest of its frame, here top.Late. `hidden` has been disabled
  // before, so it gets no second Disable, but OnDestroy reaches it although it was never started.
  EXPECT_EQ(Frame(), "top.Update top.Late top.Disable top.Destroy hidden.Destroy");
  EXPECT_FALSE(node || child || component);
  EXPECT_EQ(node, nullptr);
  EXPECT_EQ(scene.NodeCount(), 0u);
  EXPECT_EQ(Frame(), "");
}

TEST_F(SceneTest, HooksMayDestroyAndAddWhileOthersAreDestroyed) {
  Witness &a = AddWitness("a"), &b = AddWitness("b");
  Node& inside = a.GetNode().AddChild("inside");
  inside.Add<Witness>(diary, "inside");
  Frame();
  // Runs in the midst of EndFrame. Asking twice for the end of b, or for that of a node already
  // doomed, adds no second call, while a doomed node takes no new child and can't be moved.
  a.onDestroy = [&] {
    b.GetNode().Destroy();
    b.Destroy();
    inside.Destroy();
    AddWitness("heir");
    EXPECT_THROW(a.GetNode().AddChild("late"), InvalidOperationError);
    EXPECT_THROW(inside.SetParent(nullptr), InvalidOperationError);
  };
  a.GetNode().Destroy();
  // Within the doomed tree every Disable comes before the first Destroy. b, doomed by the hook,
  // follows in the same frame, while the heir has to wait for the next.
  EXPECT_EQ(Frame(),
            "a.Update b.Update inside.Update a.Late b.Late inside.Late "
            "a.Disable inside.Disable a.Destroy inside.Destroy b.Disable b.Destroy");
  EXPECT_EQ(Frame(), "heir.Start heir.Update heir.Late");
}

TEST_F(SceneTest, AComponentGoesAloneAndIsNotFoundAnyMore) {
  Witness& a = AddWitness("a");
  Node& node = a.GetNode();
  Frame();
  a.Destroy();
  Witness& next = node.Add<Witness>(diary, "next");
  // Find passes over a doomed component at once, although it is still updated until the end of the
  // frame.
  EXPECT_EQ(node.Find<Witness>(), &next);
  EXPECT_EQ(Frame(), "next.Start a.Update next.Update a.Late next.Late a.Disable a.Destroy");
}

TEST_F(SceneTest, OnlyActiveComponentsAreCalled) {
  Witness& a = AddWitness("a");
  Witness& b = a.GetNode().AddChild("child").Add<Witness>(diary, "b");
  b.SetEnabled(false);
  // Disabling is reported even before a Start. The Start itself waits until the component is first
  // active.
  EXPECT_EQ(Frame(), "b.Disable a.Start a.Update a.Late");
  b.SetEnabled(true);
  EXPECT_EQ(Frame(), "b.Start a.Update b.Update a.Late b.Late");
  a.GetNode().SetActive(false);
  // Changes nothing, so it must not bring a second Disable.
  a.GetNode().SetActive(false);
  EXPECT_FALSE(b.Active());
  EXPECT_EQ(Frame(), "a.Disable b.Disable");
  // Out from under the inactive node, b is active again. It goes on without another Start.
  b.GetNode().SetParent(nullptr);
  EXPECT_EQ(Frame(), "b.Update b.Late");
}

TEST_F(SceneTest, TimedDestruction) {
  Handle<Node> late = AddWitness("a").GetNode();
  late->DestroyAfter(0.1);  // three frames
  Frame(), Frame();
  EXPECT_TRUE(late);
  Frame();
  EXPECT_FALSE(late);
}

TEST(Scene, ItsEndReachesEveryComponent) {
  Diary diary;
  LogCapture log;
  {
    Engine engine({.draw = false});
    Witness& a = engine.scene.AddNode("a").Add<Witness>(diary, "a");
    // Adding a node to a closing scene throws. The error is logged and the components after this
    // one are still reached.
    a.onDestroy = [&] { engine.scene.AddNode("too late"); };
    engine.scene.AddNode("b").Add<Witness>(diary, "b").SetEnabled(false);
    diary.Take();
  }
  // No frame has run, so nothing was started, yet OnDestroy is called. b was disabled before and
  // so gets no Disable here.
  EXPECT_EQ(diary.Take(), "a.Disable a.Destroy b.Destroy");
  EXPECT_TRUE(log.Lines().at(0).text.ends_with("text=The scene is closing: too late"));
}
}  // namespace
