/*
 * Plays an effect mesh in a small scene and checks what reaches the camera. Add and AddEvent hang
 * a mesh on a new node with the spec as it is then, so a test changes spec first. Seconds runs
 * frames, and Height and Drawn read the last one. Four pictures of 0.1 s let the triangle's height
 * tell the age of the effect.
 */
#include "effects/item_mesh.h"

#include <gtest/gtest.h>

#include "tests/effects/small_effects.h"

namespace {

struct ItemMesh : EffectScene {
  QzItemFxMeshSpec spec = EffectMeshSpec();

  QzMorvItemMesh& Add() {
    auto& mesh = scene.AddNode("mesh").Add<QzMorvItemMesh>(content.assets);
    mesh.Initialize(spec, nullptr, place);
    return mesh;
  }
  QzMorvItemMesh& AddEvent(const QzSkillFxEvent& event) {
    auto& mesh = scene.AddNode("mesh").Add<QzMorvItemMesh>(content.assets);
    mesh.InitializeEvent(spec, nullptr, place, event, 0);
    return mesh;
  }
  // -1 means that nothing is drawn, which must differ from picture 0 with its height of 0.
  float Height() {  // of the triangle that is seen; its picture's number
    return Drawn().empty() ? -1 : Drawn()[0]->mesh->bounds.Size().y;
  }
};

}  // namespace

TEST_F(ItemMesh, ShowsPictureAfterPicture) {
  spec.start = 0.2f;
  Add();
  Seconds(0.15);
  EXPECT_EQ(Height(), -1);
  Seconds(0.1);
  EXPECT_EQ(Height(), 0);
  // About 0.25 s have passed; 0.3 more make 0.55, which is 0.35 after the start and so in picture
  // 3. By 0.75 all four pictures are over.
  Seconds(0.3);
  EXPECT_EQ(Height(), 3);
  Seconds(0.2);
  EXPECT_EQ(Height(), -1);
}

TEST_F(ItemMesh, LoopsAsOftenAsAsked) {
  spec.loop = true;
  spec.loopCount = 2;
  Add();
  // Two rounds of 0.4 s end at 0.8, so 0.75 lies in picture 3 of the second round.
  Seconds(0.75);
  EXPECT_EQ(Height(), 3);
  Seconds(0.2);
  EXPECT_EQ(Height(), -1);
}

TEST_F(ItemMesh, IsReadOnceForAll) {
  const auto source = QzMorvItemMesh::Load(content.assets, meshFile);
  // With the file spoilt, Add can only succeed with the data already loaded.
  content.Write(meshFile, "broken");
  Add();
  EXPECT_EQ(source.use_count(), 2);
  EXPECT_EQ(FailureOf([&] { QzMorvItemMesh::Load(content.assets, "world/flag.qzm"); }),
            "Hibás eredeti effektútvonal.");
}

// The mirrored place and the mirrored mesh make a right one, which goes along with its owner.
TEST_F(ItemMesh, OfAnEventStandsAsItWasMade) {
  place.SetLocalScale({-1, 1, 1});
  // The spec counts in hundredths: 100 comes out as 1.
  spec.positions = {{.x = 100}};
  QzSkillFxEvent event;
  event.follow = true;
  AddEvent(event);
  Seconds(0.1);
  ASSERT_EQ(Drawn().size(), 1u);
  EXPECT_FALSE(Drawn()[0]->mirrored);
  EXPECT_EQ(Vec3(Drawn()[0]->place[3]), Vec3(1, 0, 10));
}

TEST_F(ItemMesh, FacesTheCameraWhicheverWayItsOwnerLooks) {
  spec.elements[0].billboard267 = 1;
  Add();
  for (float yaw : {0.f, 60.f, 180.f}) {
    place.SetRotation(Euler(0, yaw, 0));
    Seconds(0.05);
    ASSERT_EQ(Drawn().size(), 1u);
    // They lie on their backs, so what was up looks away from the camera.
    EXPECT_NEAR(Normalized(Vec3(Drawn()[0]->place[1])).z, 1, 1e-5) << yaw;
  }
}

TEST_F(ItemMesh, LiesOnASlopeWhereItIsFlat) {
  Add().slope = AngleAxis(30, {1, 0, 0});
  const auto steepness = [&] { return AngleBetween(noRotation, glm::quat_cast(Drawn().at(0)->place)); };
  // Picture 0 has every corner at y 0 and takes on the slope; at 0.25 s picture 2 is 2 m high and
  // stays upright.
  Seconds(0.05);
  EXPECT_NEAR(steepness(), 30, 0.1f);
  Seconds(0.2);
  EXPECT_NEAR(steepness(), 0, 0.1f) << "it stands";
}

TEST_F(ItemMesh, RefusesWhatDoesNotFit) {
  const auto failure = [&](auto change) {
    // A fresh spec for each case leaves its own change as the only reason to fail.
    spec = EffectMeshSpec();
    change();
    return FailureOf([&] { Add(); });
  };
  EXPECT_EQ(failure([] {}), "");
  EXPECT_EQ(failure([&] { spec.frameDelay = 0; }), "Hibás effektidőzítés.");
  EXPECT_EQ(failure([&] { spec.start = 31; }), "Hibás effektidőzítés.");
  EXPECT_EQ(failure([&] { spec.elements.clear(); }), "Hiányos effektmodell.");
  EXPECT_EQ(failure([&] { spec.elements[0].billboard267 = 4; }), "Invalid original mesh billboard");
  content.Write("skills/effects/items/bare.qzm", EffectMesh(1, 1, "skills/effects/items/none.tga"));
  content.Open();
  EXPECT_EQ(failure([&] { spec.file = "skills/effects/items/bare.qzm"; }), "Hiányzó viseleteffekt-textúra.");
}

TEST_F(ItemMesh, IsSeenByThePreviewOfItsOwner) {
  constexpr int layer = 30;
  place.SetLayer(layer);
  auto& preview = scene.AddNode("preview").Add<Camera>();
  preview.layers = 1u << layer;
  Add().PreviewCamera259 = preview;
  Seconds(0.15);
  EXPECT_EQ(content.engine.graphics.LastFrame().View("preview")->transparent.size(), 1u);
  EXPECT_TRUE(Drawn().empty());
}
