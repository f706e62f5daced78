// What the server tells, as plain figures.
#include "gallery/snapshot_preview.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "session/world_document.h"

namespace {

// Who is on the square: the player, a dog, somebody dead and a stone.
constexpr char fixture[] = R"({"stage":"playing","worldEpoch":3,"level":12,
  "main":{"id":1,"type":6,"x":969600,"y":274800,"angle":90,"name":"Halvan"},
  "actors":[{"id":1,"x":0,"y":0},{"id":4,"race":101,"x":969900,"y":274400,"name":"<b>Vadkutya"},
            {"id":5,"dead":true,"x":969600,"y":274800},{"id":6,"type":2,"x":969600,"y":275800}]})";

// Counts its attacks in an int that belongs to the test. Copies share that counter, so the blows
// of a figure made from the model are seen too. One built without a counter must neither attack
// nor be copied.
struct Legs : QzPreviewAnimator {
  Legs() = default;
  explicit Legs(int& all) : blows(&all) {}
  std::unique_ptr<Component> Copy() const override { return std::make_unique<Legs>(*blows); }
  void SetMoving(bool) override {}
  void Attack() override { ++*blows; }
  int* blows = nullptr;
};

struct Preview : testing::Test {
  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    // Doomed children may still hang on the node for a while, so they are left out.
    for (const auto& child : preview.GetNode().Children())
      if (!child->Doomed()) names.push_back(child->name);
    return names;
  }

  Engine engine{{.draw = false}};
  QzMorvSnapshotPreview& preview = engine.scene.AddNode("preview").Add<QzMorvSnapshotPreview>();
  QzWorldSnapshot world = *ReadRecord<QzWorldSnapshot>(fixture);
};

}  // namespace

TEST_F(Preview, ShowsWhomTheServerTellsOf) {
  preview.snapshotFixture = fixture;
  engine.Frame();
  // The player is also among the actors, with id 1, but gets one figure, from main. The dead one
  // has none, the stone keeps an empty name, and the dog's markup stays plain text.
  EXPECT_EQ(Names(), (std::vector<std::string>{"Qz 1 Halvan", "Qz 4 <b>Vadkutya", "Qz 6 "}));
  // The dog is 300 further in x and 400 less in y than the player. 100 units make 1, and y is
  // turned round, hence 3 and 4.
  EXPECT_EQ(preview.GetNode().Children()[1]->LocalPosition(), Vec3(3, 0, 4));

  world.actors.resize(513);
  // Too many actors or a broken text are refused as a whole, and the three figures stay. A
  // readable "select" stage, however, clears them.
  EXPECT_FALSE(preview.Apply(WriteRecord(world)));
  EXPECT_FALSE(preview.Apply("{"));
  EXPECT_EQ(Names().size(), 3u);
  EXPECT_TRUE(preview.Apply(R"({"stage":"select"})"));
  EXPECT_TRUE(Names().empty());
}

TEST_F(Preview, BeginsAnewFarAway) {
  EXPECT_TRUE(preview.Apply(fixture));
  // That is 1500 in the scene's measure, so the player becomes the new origin and stands at zero
  // instead of far out.
  world.main->x += 150'000;
  EXPECT_TRUE(preview.Apply(WriteRecord(world)));
  engine.Frame();
  EXPECT_EQ(preview.GetNode().Children()[0]->LocalPosition(), Vec3(0));
}

TEST_F(Preview, MovesAModelOnceForEachEvent) {
  int blows = 0;
  Node& dog = engine.scene.AddNode("dog");
  dog.Add<Legs>(blows);
  // Set before the first Apply, as the dog's figure is made from this model.
  preview.monsterModel = dog;
  world.actorMotionEvents = {{.serial = 7, .actor = 4, .func = 2}};
  // Both snapshots carry the event with serial 7, so the second one must not strike again.
  for (int i = 0; i < 2; ++i) EXPECT_TRUE(preview.Apply(WriteRecord(world)));
  EXPECT_EQ(blows, 1);
}
