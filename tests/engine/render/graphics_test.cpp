#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "tests/engine/render/small_scene.h"

namespace {

struct Finish : Component {
  bool fails = false;
  RenderTexture* source = nullptr;
  void OnImage(RenderTexture& picture, RenderTexture* target) override {
    source = &picture;
    if (fails) throw InvalidOperationError("out of paint");
    GetEngine().graphics.Copy(picture, target);
  }
};

struct PreviewInGui : Component {
  Camera* preview = nullptr;
  void OnGui() override { preview->Render(); }
};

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
    Finish& finish = s.camera.GetNode().Add<Finish>();
    finish.fails = fails;
    const ViewList& view = s.Draw();
    EXPECT_EQ(view.target, finish.source);
    EXPECT_EQ(view.target->Width(), 64);
    EXPECT_TRUE(view.target->Target().halfFloat);
    const auto copies = Copies(s.graphics.LastFrame());
    ASSERT_EQ(copies.size(), 1u) << fails;  // a failure must not cost the player the picture
    EXPECT_EQ(copies[0]->source, finish.source);
    EXPECT_EQ(copies[0]->target, &target);
  }
}

TEST(Graphics, CamerasDrawInTheirOrderAndOnDemand) {
  SmallScene s;
  s.camera.order = 1;
  s.scene.AddNode("first").Add<Camera>();
  Camera& preview = s.scene.AddNode("preview").Add<Camera>();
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

TEST(Graphics, ACameraDoesNotDrawInsideItself) {
  struct Careless : Component {
    void BeforeCull(Camera& camera) override { camera.Render(); }
  };
  SmallScene s;
  LogCapture log;
  s.camera.GetNode().Add<Careless>();
  s.Draw();
  EXPECT_FALSE(log.Lines().empty());
  EXPECT_EQ(s.graphics.LastFrame().items.size(), 1u);
}

TEST(Graphics, TemporaryTargetsComeBack) {
  SmallScene s;
  const TargetOptions deep{.depthBits = 16};
  RenderTexture* first = &s.graphics.TakeTemporary(8, 8);
  EXPECT_NE(&s.graphics.TakeTemporary(8, 8), first);  // still taken
  s.graphics.GiveBack(*first);
  EXPECT_NE(&s.graphics.TakeTemporary(8, 8, deep), first);
  EXPECT_NE(&s.graphics.TakeTemporary(9, 8), first);
  EXPECT_EQ(&s.graphics.TakeTemporary(8, 8), first);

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
  EXPECT_EQ(globals.GetTexture("_QzCloudNoise"), nullptr);
  globals.Set("_QzDay", 0.75f);
  EXPECT_EQ(globals.Float("_QzDay"), 0.75f);
  EXPECT_EQ(globals.Vector("_QzSun"), Vec4(1, 2, 3, 0));
  EXPECT_EQ(globals.Float("_QzSun", 7), 7);  // of another kind
  EXPECT_EQ(globals.Float("_QzCloud", 0.2f), 0.2f);
}
