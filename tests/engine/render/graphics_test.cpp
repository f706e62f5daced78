/*
 * Looks at the list of views and copies that a frame leaves behind, not at pixels, to check what
 * is drawn, in which order and into which target. Small components call back into the graphics
 * from their hooks: one copies the finished picture, others render a camera on demand, and one
 * draws a reflection before its camera. The last tests cover the reuse of temporary targets and
 * the reading of global shader values.
 */
#include "engine/base/at_exit.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/render/command_buffer.h"
#include "tests/engine/render/small_scene.h"

namespace {

struct Finish : Component {
  bool fails = false;
  RenderTexture* source = nullptr;
  void OnImage(RenderTexture& picture, RenderTexture* target) override {
    source = &picture;
    // It throws before its copy, so a copy found in the frame afterwards can't be its own.
    if (fails) throw InvalidOperationError("out of paint");
    GetEngine().graphics.Copy(picture, target);
  }
};

struct PreviewInGui : Component {
  Camera* preview = nullptr;
  void OnGui() override { preview->Render(); }
};

// The pointers lead into the frame's own items and are good only as long as that frame is kept.
std::vector<const CopyItem*> Copies(const FrameList& frame) {
  std::vector<const CopyItem*> copies;
  for (const FrameItem& item : frame.items)
    if (const CopyItem* copy = std::get_if<CopyItem>(&item)) copies.push_back(copy);
  return copies;
}

}  // namespace

TEST(Graphics, ImageHookStandsBetweenCameraAndTarget) {
  for (bool fails : {false, true}) {
    SmallScene s;
    LogCapture log;
    RenderTexture target(64, 32);
    s.camera.target = target;
    s.graphics.quality.samples = 4;
    Finish& finish = s.camera.GetNode().Add<Finish>();
    finish.fails = fails;
    const ViewList& view = s.Draw();
    // The camera draws into the picture that the hook is given and not into its target. That
    // picture has the target's size but keeps half-float numbers.
    EXPECT_EQ(view.target, finish.source);
    EXPECT_EQ(view.target->Width(), 64);
    EXPECT_TRUE(view.target->Target().halfFloat);
    EXPECT_EQ(view.samples, 4);
    const auto copies = Copies(s.graphics.LastFrame());
    // One copy in both cases: the hook's own, or after a failure the one that stands in for it.
    ASSERT_EQ(copies.size(), 1u) << fails;  // a failure must not cost the player the picture
    EXPECT_EQ(copies[0]->source, finish.source);
    EXPECT_EQ(copies[0]->target, &target);
  }
}

TEST(Graphics, CamerasDrawInTheirOrderAndOnDemand) {
  SmallScene s;
  // This camera was there before "first" but has the higher order, so it must be drawn later.
  s.camera.order = 1;
  s.scene.AddNode("first").Add<Camera>();
  Camera& preview = s.scene.AddNode("preview").Add<Camera>();
  // A disabled camera is left out of the ordinary round and appears here because OnGui renders it,
  // after the other two.
  preview.SetEnabled(false);
  s.scene.AddNode("panel").Add<PreviewInGui>().preview = &preview;
  s.engine.Frame();
  std::vector<std::string> names;
  for (const FrameItem& item : s.graphics.LastFrame().items)
    if (const ViewList* view = std::get_if<ViewList>(&item)) names.push_back(view->name);
  ASSERT_GE(names.size(), 3u);
  EXPECT_EQ(names[0], "first");
  EXPECT_EQ(names[1], "eye");
  EXPECT_EQ(names[2], "preview");
}

TEST(Graphics, WhatNobodyWatchesIsntDrawn) {
  SmallScene s;
  RenderTexture picture(64, 32);
  s.scene.AddNode("portrait").Add<Camera>().target = picture;
  s.graphics.mainCamera = s.camera;
  for (const bool watched : {false, true}) {
    s.graphics.watched = watched;
    s.engine.Frame();
    EXPECT_EQ(s.graphics.LastFrame().View("eye") != nullptr, watched);
    // A picture in a texture is still drawn when nobody watches the screen, because other things
    // may use it.
    EXPECT_TRUE(s.graphics.LastFrame().View("portrait"));
  }
}

TEST(Graphics, ACameraWhoseTargetIsGoneDrawsNothing) {
  SmallScene s;
  auto target = std::make_unique<RenderTexture>(64, 32);
  s.camera.target = *target;
  target.reset();
  s.engine.Frame();
  // The lost target must not turn into no target at all, or the camera would suddenly draw on the
  // screen.
  EXPECT_EQ(s.graphics.LastFrame().View("eye"), nullptr);
}

TEST(Graphics, ACameraDoesNotDrawInsideItself) {
  struct Careless : Component {
    void BeforeCull(Camera& camera) override { camera.Render(); }
  };
  SmallScene s;
  LogCapture log;
  s.camera.GetNode().Add<Careless>();
  s.Draw();
  // The nested call is refused with a message instead of recursing without end, and the outer view
  // remains the frame's single item.
  EXPECT_FALSE(log.Lines().empty());
  EXPECT_EQ(s.graphics.LastFrame().items.size(), 1u);
}

// Water that shows the world upside down: its own camera draws just before the one that looks at it.
struct Reflection : Component {
  Camera* mirror = nullptr;
  RenderTexture picture{32, 32};

  void Start() override {
    mirror = &GetScene().AddNode("mirror").Add<Camera>();
    mirror->SetEnabled(false);
  }
  void BeforeCull(Camera& camera) override {
    // The mirror camera sits on a node of its own, so a call on its behalf ends here and doesn't
    // start a mirror within the mirror.
    if (&camera.GetNode() != &GetNode()) return;
    Graphics& graphics = GetEngine().graphics;
    // Puts the old value back on every way out, also when rendering throws. The value is toggled
    // below and not set to true, because mirroring reverses whatever winding held before.
    const AtExit restored([&graphics, before = graphics.invertFaces] { graphics.invertFaces = before; });
    graphics.invertFaces = !graphics.invertFaces;
    // Stays 0 while the mirror draws and turns 1 when its picture is finished, so a material can
    // tell whether there is one to show.
    graphics.globals.Set("_QzWaterReflectionReady", 0);

    // Comes first because it copies the settings that the lines below then replace for the mirror.
    mirror->CopySettings(camera);
    mirror->target = picture;
    mirror->castsShadows = false;
    // Leaves out layer 24, which holds the water itself.
    mirror->layers &= ~(1u << 24);
    mirror->viewOverride = camera.View() * Transform(Vec3(0), noRotation, {1, -1, 1});
    // The water plane y = 0, carried into the mirrored view's space, where the oblique projection
    // expects it. It cuts off what lies under water.
    const Vec3 up = TransformDirection(*mirror->viewOverride, {0, 1, 0});
    const Vec3 surface = TransformPoint(*mirror->viewOverride, {0, 0, 0});
    mirror->projectionOverride = mirror->ObliqueProjection({up, -glm::dot(up, surface)});
    mirror->Render();
    graphics.globals.Set("_QzWaterReflectionReady", 1);
  }
};

TEST(Graphics, AReflectionIsDrawnBeforeTheCameraThatShowsIt) {
  SmallScene s;
  s.camera.GetNode().SetPosition({0, 2, 0});
  s.AddLight({0, -1, 0}).shadows = ShadowMode::All;
  s.AddCube({1, 3, 10}, s.solid);
  s.AddCube({2, -3, 10}, s.solid);                        // under water
  s.AddCube({3, 0, 10}, s.solid).GetNode().SetLayer(24);  // the water itself
  Reflection& reflection = s.camera.GetNode().Add<Reflection>();
  CommandBuffer grab("refraction");
  s.camera.AddCommands(CameraEvent::BeforeForwardAlpha, grab);
  s.engine.Frame();

  const std::vector<FrameItem>& items = s.graphics.LastFrame().items;
  ASSERT_GE(items.size(), 2u);
  const ViewList &mirrored = std::get<ViewList>(items[0]), &world = std::get<ViewList>(items[1]);
  EXPECT_EQ(mirrored.target, &reflection.picture);
  EXPECT_TRUE(mirrored.facesInverted);
  // Of the cubes at x = 1, 2 and 3, the second is under water and the third is on the layer left
  // out.
  EXPECT_EQ(Places(mirrored.opaque), (std::vector<float>{1}));
  EXPECT_TRUE(mirrored.lights[0].shadows.empty());
  // The commands belong to the camera they were added to and don't come along with its settings.
  EXPECT_TRUE(mirrored.beforeAlpha.empty());

  EXPECT_EQ(world.target, nullptr);
  EXPECT_FALSE(world.facesInverted);
  EXPECT_EQ(world.opaque.size(), 3u);
  EXPECT_EQ(world.lights[0].shadows.size(), 1u);
  EXPECT_EQ(world.beforeAlpha, std::vector<const CommandBuffer*>{&grab});
}

TEST(Graphics, TemporaryTargetsComeBack) {
  SmallScene s;
  const TargetOptions deep{.depthBits = 16};
  RenderTexture* first = &s.graphics.TakeTemporary(8, 8);
  EXPECT_NE(&s.graphics.TakeTemporary(8, 8), first);  // still taken
  s.graphics.GiveBack(*first);
  // A free target is handed out again only if both size and options fit, so neither this request
  // nor the one for 9 by 8 may get it.
  EXPECT_NE(&s.graphics.TakeTemporary(8, 8, deep), first);
  EXPECT_NE(&s.graphics.TakeTemporary(9, 8), first);
  EXPECT_EQ(&s.graphics.TakeTemporary(8, 8), first);

  // The handle watches the target without keeping it: once it has lain unused for long enough it
  // is destroyed, and the handle turns empty.
  Handle<Texture> unused(first);
  s.graphics.GiveBack(*first);
  for (int i = 0; i < 100; ++i) s.engine.Frame();
  EXPECT_FALSE(unused);
}

TEST(Graphics, GlobalsReadBack) {
  SmallScene s;
  PropertySet& globals = s.graphics.globals;
  globals.Set("_QzDay", 0.5f);
  globals.Set("_QzSun", Vec4{1, 2, 3, 0});
  {
    Texture noise(2, 2);
    globals.Set("_QzCloudNoise", noise);
    EXPECT_EQ(globals.GetTexture("_QzCloudNoise"), &noise);
  }
  // The texture died at the end of its block, and the global must notice that and not return a
  // dangling pointer.
  EXPECT_EQ(globals.GetTexture("_QzCloudNoise"), nullptr);
  globals.Set("_QzDay", 0.75f);
  EXPECT_EQ(globals.Float("_QzDay"), 0.75f);
  EXPECT_EQ(globals.Vector("_QzSun"), Vec4(1, 2, 3, 0));
  // The name holds a vector, so asking for a number gives the fallback, just as for a name that
  // was never set.
  EXPECT_EQ(globals.Float("_QzSun", 7), 7);  // of another kind
  EXPECT_EQ(globals.Float("_QzCloud", 0.2f), 0.2f);
}
