/*
 * Checks the heights of walkable bridges, which are read from a JSON document of triangles per
 * mesh and then placed in the world. A field is built from the document first; Add places a known
 * mesh, and Height returns the higher of the ground it is given and the deck above that point. Bad
 * documents and bad placements are refused with a message, which the second test compares.
 */
#include "world/bridge_heights.h"

#include <gtest/gtest.h>

#include <cmath>

#include "tests/support/content.h"

namespace {

const std::string bridge = "world/models/bridge.qzs";

// The vertices come without their brackets, so that cases can append to the list or join several
// triangles.
std::string Profile(const std::string& mesh, const std::string& vertices) {
  return R"({"mesh":")" + mesh + R"(","vertices":[)" + vertices + "]}";
}
std::string Document(const std::string& profiles, int schema = 2) {
  return R"({"schema":)" + std::to_string(schema) + R"(,"profiles":[)" + profiles + "]}";
}

// A deck of 4 x 4 m that rises from 3 to 4 m, and a wall.
const std::string deck = Profile(bridge, R"(
    {"x":0,"y":3,"z":0},{"x":0,"y":3,"z":4},{"x":4,"y":4,"z":4},
    {"x":0,"y":3,"z":0},{"x":4,"y":4,"z":4},{"x":4,"y":4},
    {"x":0,"y":0,"z":2},{"x":0,"y":9,"z":2},{"x":4,"y":9,"z":2})");

}  // namespace

TEST(BridgeHeights, LiftWhoStandsOnThem) {
  // In the deck's last vertex z is left out and counts as 0.
  QzBridgeHeightField field(Document(deck));
  // A mesh without a profile is no error; it is just not placed, and the count stays as it was.
  EXPECT_FALSE(field.Add("world/models/house.qzs", {}, noRotation, 1));
  EXPECT_TRUE(field.Add(bridge, {30, 1, 10}, noRotation, 1));  // across the edge of two squares
  EXPECT_EQ(field.Count(), 1);
  EXPECT_FLOAT_EQ(field.Height(30, 12, 0), 4);
  // Halfway along the deck: 1 + 3.5. The wall passes through this point too and reaches 10, but
  // upright triangles don't count as ground.
  EXPECT_FLOAT_EQ(field.Height(32, 12, 0), 4.5f);
  EXPECT_FLOAT_EQ(field.Height(34, 10, 0), 5);
  EXPECT_EQ(field.Height(32, 12, 6), 6);  // the ground is higher there
  EXPECT_EQ(field.Height(34.1f, 12, 0), 0);
  EXPECT_EQ(field.Height(NAN, 12, 2), 2);

  field.Add(bridge, {100, 0, 0}, AngleAxis(90, {0, 1, 0}), 2);
  // Turned and doubled, the deck's end at x = 4, z = 2 lies at (100 + 2 * 2, -2 * 4), and its
  // height is 4 * 2 = 8.
  EXPECT_FLOAT_EQ(field.Height(104, -8, 0), 8);
}

TEST(BridgeHeights, AreReadWholeOrNotAtAll) {
  const std::string three = R"({"x":0},{"x":1},{"z":1})";
  std::string many;
  // One bridge under schema 1 fails as a profile, but 33 fail as a schema: the number is checked
  // before the profiles are read.
  for (int i = 0; i < 33; ++i) many += Profile(bridge, three) + (i < 32 ? "," : "");
  const struct {
    std::string document, failure;
  } cases[] = {{"", "Walking heights size"},
               {Document("", 3), "Walking heights schema"},
               {R"({"schema":2})", "Walking heights schema"},
               {Document(many, 1), "Walking heights schema"},
               {Document(deck, 1), "Walking heights profile"},  // the old ones know only a few bridges
               {Document(deck + "," + deck), "Walking heights profile"},
               {Document(Profile("ui/bridge.qzs", three)), "Walking heights profile"},
               {Document(Profile(bridge, three + ",{}")), "Walking heights profile"},
               {Document(Profile(bridge, R"({"x":20001},{},{})")), "Walking heights vertex"},
               {Document(""), ""}};
  for (const auto& [document, failure] : cases)
    EXPECT_EQ(FailureOf([&] { QzBridgeHeightField{document}; }), failure) << document.substr(0, 200);
  QzBridgeHeightField field(Document(deck));
  EXPECT_EQ(FailureOf([&] { field.Add(bridge, {}, noRotation, 0); }), "Walking placement");
  EXPECT_EQ(FailureOf([&] { field.Add(bridge, {}, AngleAxis(0, {0, 1, 0}), 100.5f); }), "Walking placement");
}
