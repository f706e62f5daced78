/*
 * Writes small figures, a weapon and motions into a Content and checks what ModelLibrary makes of
 * them. Build returns a number for the model, or 0 on failure; the other calls take that number,
 * and the corners and bones read back show the pose. The figures share one triangle, whose third
 * corner is 1 m to the right of the hip, so that a turn can be followed in it.
 */
#include "assets/model_library.h"

#include <gtest/gtest.h>

#include "companions/asset_library/figure_file.h"
#include "tests/support/content.h"
#include "tests/support/models.h"

namespace {

// There must be at least one bone. With two, the corners hang half on each.
FigurePart Triangle(std::vector<uint16_t> bones, const std::string& texture) {
  FigurePart part{.indices = {0, 1, 2}, .ranges = {{0, 3, texture}}};
  for (Vec3 corner : {Vec3(0, 1, 0), Vec3(0, 2, 0), Vec3(1, 1, 0)}) {
    part.vertices.push_back({corner, {0, 0, 1}, {corner.x, corner.y}, {bones[0]}});
    if (bones.size() > 1) {
      part.vertices.back().bones[1] = bones[1];
      part.vertices.back().weights = {0.5f, 0.5f};
    }
  }
  return part;
}

// Turns the hip by a right angle within a second, so that what was at the right goes to the back.
Figure Turning() {
  return {.seconds = 1,
          .tracks = {{"hip", {{0, {0, 1, 0}}, {1, {0, 1, 0}, AngleAxis(90, {0, 1, 0})}}}, {"tail", {{0}}}}};
}

// A figure whose hip is 1 m high, with a hand half a metre to its right.
class ModelLibraryTest : public testing::Test {
 protected:
  ModelLibraryTest() {
    // Places are relative to the parent, which is given by its index: the head is 1 + 1 = 2 m
    // high, the hand is at 0.5, 1, 0.
    const std::vector<FigureBone> bones{
        {"hip", -1, {0, 1, 0}}, {"head", 0, {0, 1, 0}}, {"equip_right", 0, {0.5f, 0, 0}}};
    content.Write(
        "warrior/model.gr2",
        WriteFigure({.bones = bones, .parts = {Triangle({0}, "skin.png"), Triangle({0, 1}, "face.png")}}));
    // The hip is bone 1 here but bone 0 in the body, so an index alone doesn't say which bone of
    // the warrior is meant.
    content.Write("hair.gr2", WriteFigure({.bones = {{"braid", -1, {0, 2, 0}}, {"hip", -1, {0, 1, 0}}},
                                           .parts = {Triangle({1}, "hair.png")}}));
    content.Write("sword.qzs", TriangleModel("steel.png"));
    content.Write("warrior/turn.gr2", WriteFigure(Turning()));
    content.Open();
  }

  // With an empty body the model.gr2 of the folder is taken.
  int64_t Warrior(const std::string& hair = {}, const std::string& overrides = {}) const {
    return library.Build("warrior/", {}, hair, overrides);
  }
  Vec3 Corner(int64_t model, int part, int vertex) const {
    return library.Vertices(model, part)[vertex].position;
  }

  Content content;
  ModelLibrary library;
};

void ExpectNear(Vec3 point, Vec3 expected) {
  EXPECT_LT(glm::distance(point, expected), 0.0001f) << point.x << ' ' << point.y << ' ' << point.z;
}

}  // namespace

TEST_F(ModelLibraryTest, PutsAFigureTogether) {
  // Bars separate the pairs of old and new texture and may stand at both ends. face.png isn't
  // named and stays. The body's parts come first, then the hair, then what is attached.
  const int64_t model = Warrior("hair.gr2", "|skin.png=tan.png|hair.png=red.png|");
  ASSERT_TRUE(library.Attach(model, "sword.qzs", "steel.png=gold.png", false));
  ASSERT_EQ(library.Parts(model), 4);
  for (int part = 0; const char* texture : {"tan.png", "face.png", "red.png", "gold.png"})
    EXPECT_EQ(library.Texture(model, part++, 0), texture);
  EXPECT_EQ(library.Vertices(model, 0).size(), 3u);
  EXPECT_EQ(library.Range(model, 0, 0).count, 3);
  ExpectNear(Corner(model, 0, 2), {1, 1, 0});
  ExpectNear(Corner(model, 3, 0), {0.5f, 1, 0});   // the sword's grip is in the hand
  ExpectNear(Corner(model, 3, 1), {-0.5f, 1, 0});  // buildings' models are mirrored
  library.Free(model);
  EXPECT_EQ(content.OpenHandles(), 0);
}

TEST_F(ModelLibraryTest, MovesAllThatHangsOnABone) {
  const int64_t model = Warrior("hair.gr2");
  library.Attach(model, "sword.qzs", {}, false);
  EXPECT_EQ(library.MotionSeconds(model, "warrior/turn.gr2"), 1);
  for (auto [seconds, loop] : {std::pair{1.0f, false}, {5.0f, false}}) {  // the last pose is held
    ASSERT_TRUE(library.SampleAlone(model, "warrior/turn.gr2", seconds, loop));
    // The face hangs half on the head, but the head is a child of the hip and turns with it. Seen
    // from the hip the corner is at 1, 0, 0, which a right angle about the upright axis takes to
    // 0, 0, -1.
    for (int part : {0, 1, 2}) ExpectNear(Corner(model, part, 2), {0, 1, -1});
    ExpectNear(library.Vertices(model, 0)[0].normal, {1, 0, 0});
    ExpectNear(Corner(model, 3, 0), {0, 1, -0.5f});
    ExpectNear(Vec3((*library.Bone(model, "equip_right"))[3]), {0, 1, -0.5f});
  }
  // After three whole rounds of one second the clip is at its beginning again.
  ASSERT_TRUE(library.SampleAlone(model, "warrior/turn.gr2", 3, true));
  ExpectNear(Corner(model, 0, 2), {1, 1, 0});
  // Turned first, or the rest pose that the empty name brings back couldn't be told from what was
  // there before.
  ASSERT_TRUE(library.SampleAlone(model, "warrior/turn.gr2", 1, false));
  ASSERT_TRUE(library.SampleAlone(model, {}, 0, true));
  ExpectNear(Corner(model, 0, 2), {1, 1, 0});
  library.Free(model);
}

TEST_F(ModelLibraryTest, PosesAnewWhatCanBeSeen) {
  content.Write("rise.gr2",
                WriteFigure({.seconds = 1, .tracks = {{"hip", {{0, {0, 1, 0}}, {1, {0, 1.01f, 0}}}}}}));
  content.Open();
  const int64_t model = Warrior();
  // The hip rises 10 mm in a second. At 0.1 s it is 1 mm up and the corners stay; at 0.3 s they
  // are posed anew, 3 mm up; 0.4 s is just 1 mm further, so they stay again. The bone itself is
  // exact each time, 1.004 at the last.
  for (auto [seconds, height] : {std::pair{0.0f, 1.0f}, {0.1f, 1.0f}, {0.3f, 1.003f}, {0.4f, 1.003f}}) {
    library.SampleAlone(model, "rise.gr2", seconds, false);
    EXPECT_NEAR(Corner(model, 0, 0).y, height, 0.0001f) << seconds;
    EXPECT_NEAR((*library.Bone(model, "hip"))[3].y, 1 + seconds / 100, 0.0001f);
  }
  library.Free(model);
}

TEST_F(ModelLibraryTest, BlendsFromThePoseBefore) {
  const int64_t model = Warrior();
  const std::string turn = "warrior/turn.gr2";
  // Nobody has seen it yet, so there is nothing to blend from.
  ASSERT_GT(library.Play(model, turn, false, 0.1f, 1, 10), 0);
  ASSERT_TRUE(library.Sample(model, turn, 1, false, 1, 10));
  ExpectNear(Corner(model, 0, 2), {0, 1, -1});

  ASSERT_GT(library.Play(model, turn, false, 0.2f, 1, 20), 0);
  const float diagonal = std::sqrt(0.5f);
  // Goes from the turned pose to the clip's beginning in 0.2 s. Half of that leaves 45 degrees, so
  // the corner is at 0.707, 1, -0.707: it is the turn that is blended, as blending places would
  // give 0.5, 1, -0.5.
  for (auto [now, corner] : {std::pair{20.0, Vec3(0, 1, -1)},
                             {20.1, Vec3(diagonal, 1, -diagonal)},
                             {20.2, Vec3(1, 1, 0)},
                             {20.0, Vec3(1, 1, 0)}}) {  // over is over
    ASSERT_TRUE(library.Sample(model, turn, 0, false, 1, now));
    ExpectNear(Corner(model, 0, 2), corner);
  }
  library.Free(model);
}

TEST_F(ModelLibraryTest, KnowsWhereProjectilesAim) {
  const int64_t plain = Warrior();
  // Without a fly target of its own the figure is aimed at in the middle of its corners: x from 0
  // to 1, y from 1 to 2.
  ExpectNear(*library.FlyTarget(plain), {0.5f, 1.5f, 0});
  // The first point starts at 1, 1, 0 and turns with the hip. The second hangs on a bone that the
  // dog doesn't have, so it has no place.
  content.Write("dog.gr2", WriteFigure({.bones = {{"hip", -1, {0, 1, 0}}},
                                        .parts = {Triangle({0}, "fur.png")},
                                        .points = {{"fly target", "hip", {1, 0, 0}}, {"lost", "none"}}}));
  content.Open();
  const int64_t dog = library.Build("unused/", "dog.gr2", {}, {});
  library.SampleAlone(dog, "warrior/turn.gr2", 1, false);
  ExpectNear(*library.FlyTarget(dog), {0, 1, -1});
  EXPECT_TRUE(library.DefendingPoint(dog, "hip"));
  EXPECT_FALSE(library.DefendingPoint(dog, "lost"));
  library.Free(plain);
  library.Free(dog);
}

TEST_F(ModelLibraryTest, ReallyFailsForWhatIsMissing) {
  content.Write("bones.gr2", WriteFigure({.bones = {{"hip"}}}));
  content.Write("torn.gr2", "QZFIGURE");
  content.Write("circle.gr2", WriteFigure({.sameAs = "circle.gr2"}));
  content.Write("other_turn.gr2", WriteFigure({.sameAs = "warrior/turn.gr2"}));
  content.Open();

  // In turn: no file, bones without parts, a file that ends after its first word, one that refers
  // to itself and must not be followed for ever, and a mere motion.
  for (const char* body : {"missing.gr2", "bones.gr2", "torn.gr2", "circle.gr2", "warrior/turn.gr2"}) {
    EXPECT_EQ(library.Build("warrior/", body, {}, {}), 0) << body;
    EXPECT_NE(library.Error(), "");
  }
  EXPECT_EQ(library.Build("nobody/", {}, {}, {}), 0);
  EXPECT_EQ(Warrior("missing.gr2"), 0);

  const int64_t model = Warrior();
  for (const char* clip : {"missing.gr2", "warrior/model.gr2", "circle.gr2"}) {
    EXPECT_FALSE(library.MotionSeconds(model, clip) > 0) << clip;
    EXPECT_FALSE(library.Play(model, clip, true, 0.1f, 1, 0) > 0) << clip;
    EXPECT_FALSE(library.Sample(model, clip, 0, true, 1, 0)) << clip;
  }
  // This reference leads to a real motion, whose length it takes over.
  EXPECT_EQ(library.MotionSeconds(model, "other_turn.gr2"), 1);
  EXPECT_FALSE(library.Bone(model, "tail"));
  for (const char* weapon : {"missing.qzs", "bones.gr2"})
    EXPECT_FALSE(library.Attach(model, weapon, {}, false)) << weapon;
  EXPECT_FALSE(library.Attach(model, "sword.qzs", {}, true));  // no left hand
  EXPECT_EQ(library.Parts(model), 2);
  library.Free(model);
  // The number may still be asked about after Free; it just has nothing to tell.
  EXPECT_EQ(library.Parts(model), 0);
  EXPECT_FALSE(library.FlyTarget(model));
}
