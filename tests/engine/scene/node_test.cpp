/*
 * Checks how a node's local position, rotation and scale combine with those of its parents into
 * its place in the world, and how setting a world place or changing the parent works back to local
 * numbers. Also covers the errors for impossible parents and layers, and the copying of whole
 * trees. AddNode puts its nodes at the top of the scene, where local and world numbers are the
 * same until a parent is set.
 */
#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"

namespace {
void ExpectNear(Vec3 actual, Vec3 expected) {
  EXPECT_LT(glm::distance(actual, expected), 1e-4f)
      << actual.x << " " << actual.y << " " << actual.z << " instead of " << expected.x << " " << expected.y
      << " " << expected.z;
}

struct NodeTest : testing::Test {
  Engine engine{{.draw = false, .time = Clock::Mode::Manual}};
  Node& AddNode(Vec3 position, Quat rotation, Vec3 scale) {
    Node& node = engine.scene.AddNode("node");
    node.SetLocalPlace(position, rotation);
    node.SetLocalScale(scale);
    return node;
  }
};

TEST_F(NodeTest, ChildrenFollow) {
  Node& parent = AddNode({10, 0, 0}, Euler(0, 90, 0), {1, 1, 1});
  Node& child = parent.AddChild("child");
  child.SetLocalPosition({0, 0, 2});
  Node& grandchild = child.AddChild("grandchild");
  ExpectNear(grandchild.Position(), {12, 0, 0});  // forward has become right
  ExpectNear(grandchild.Forward(), {1, 0, 0});
  unsigned before = grandchild.PlaceRevision();
  parent.SetLocalPosition({20, 0, 0});
  // The revision of a node changes when something above it moves, even two levels up, so whoever
  // keeps a world place can tell that it is out of date.
  EXPECT_NE(grandchild.PlaceRevision(), before);
  ExpectNear(grandchild.Position(), {22, 0, 0});
  before = grandchild.PlaceRevision();
  // The same position again is no change and must leave the revision alone.
  parent.SetLocalPosition({20, 0, 0});
  EXPECT_EQ(grandchild.PlaceRevision(), before);
}

// Models come mirrored: their nodes have a negative scale, and what they carry must still turn right.
TEST_F(NodeTest, PlacesInTheWorldHoldBelowMirroredAndStretchedNodes) {
  // One mirrored axis turns the handedness round, two cancel out into a rotation. Both kinds are
  // tried, and a stretched one.
  for (Vec3 scale : {Vec3(1), Vec3(-1, 1, 1), Vec3(2, 2, -2), Vec3(-1, -1, 1)}) {
    Node& parent = AddNode({1, 2, 3}, Euler(10, 70, 0), scale);
    Node& child = parent.AddChild("child");
    Quat turned = Euler(20, 40, 60);
    child.SetPosition({4, 5, 6});
    child.SetRotation(turned);
    ExpectNear(child.Position(), {4, 5, 6});
    // Rotations are compared by what they do to a vector, since a quaternion and its negative are
    // the same rotation.
    ExpectNear(child.Rotation() * Vec3(1, 2, 3), turned * Vec3(1, 2, 3));
    // Forward() comes from the rotation alone, while the matrix also holds the mirroring. With a
    // mirrored z axis the two point in opposite directions.
    ExpectNear(Normalized(TransformDirection(child.LocalToWorld(), {0, 0, 1})),
               child.Forward() * (scale.z < 0 ? -1.0f : 1.0f));

    Mat4 before = child.LocalToWorld();
    // Without a second argument SetParent keeps the place in the world. The scale is equally large
    // on all axes, as an uneven one could call for a shear that position, rotation and scale can't
    // express.
    child.SetParent(&AddNode({7, 0, 0}, Euler(0, 200, 30), {-3, 3, 3}));
    // The origin and the ends of the three axes settle an affine matrix completely.
    for (Vec3 point : {Vec3(0), Vec3(1, 0, 0), Vec3(0, 1, 0), Vec3(0, 0, 1)})
      ExpectNear(TransformPoint(child.LocalToWorld(), point), TransformPoint(before, point));
    child.LookAt({0, 0, 0});
    ExpectNear(child.Forward(), Normalized(-child.Position()));
  }
}

TEST_F(NodeTest, ReparentingWithoutKeepingThePlaceKeepsTheLocalNumbers) {
  Node &parent = AddNode({1, 0, 0}, noRotation, Vec3(1)), &child = AddNode({0, 5, 0}, noRotation, Vec3(1));
  child.SetParent(&parent, false);
  ExpectNear(child.Position(), {1, 5, 0});
  // A node can't hang below its own child or below itself, for the tree would become a ring.
  EXPECT_THROW(parent.SetParent(&child), ArgumentError);
  EXPECT_THROW(parent.SetParent(&parent), ArgumentError);
  // Layers are bits of a 32-bit mask, so 31 is the last.
  EXPECT_THROW(child.SetLayer(32), ArgumentRangeError);
}

struct Tag : Component {
  int number;
  explicit Tag(int number) : number(number) {}
  // Hands on the number alone. That the component is disabled has to be carried over by Clone.
  std::unique_ptr<Component> Copy() const override { return std::make_unique<Tag>(number); }
};

TEST_F(NodeTest, ACloneIsWhole) {
  Node& original = AddNode({1, 0, 0}, noRotation, {-1, 1, 1});
  original.SetActive(false);
  original.AddChild("part").Add<Tag>(7).SetEnabled(false);
  original.Children()[0]->SetLayer(29);
  original.Children()[0]->SetLocalPosition({0, 3, 0});
  Node& clone = original.Clone({5, 0, 0}, Euler(0, 90, 0));
  EXPECT_FALSE(clone.Active());
  EXPECT_EQ(clone.LocalScale(), Vec3(-1, 1, 1));
  // With `true` the search includes what is inactive. Without it nothing is found, as the clone is
  // inactive like its original.
  ASSERT_EQ(clone.FindBelow<Tag>(true).size(), 1u);
  EXPECT_TRUE(clone.FindBelow<Tag>().empty());
  const Tag& tag = *clone.FindBelow<Tag>(true)[0];
  EXPECT_EQ(tag.number, 7);
  EXPECT_FALSE(tag.Enabled());
  EXPECT_EQ(tag.GetNode().Layer(), 29);
  // The part's offset {0, 3, 0} lies on the axis of the turn, so neither rotation nor mirrored x
  // changes it: {5, 0, 0} + {0, 3, 0}.
  ExpectNear(tag.GetNode().Position(), {5, 3, 0});
}
}  // namespace
