/*
 * Checks the invisible obstacles that models carry with them. Profiles in JSON describe quads and
 * cylinders for a mesh, the field takes a copy of them for each model that is added, and Blocked
 * tells whether a walker of a given radius and height may make a move. The walking tests share one
 * wall and one post; the reading tests go through faulty documents and the failure that each
 * causes. The last test finds which document belongs to a map.
 */
#include "world/static_barriers.h"

#include <gtest/gtest.h>

#include <cmath>

#include "tests/support/content.h"

namespace {

const std::string fence = "world/models/fence.qzs";

std::string Profile(const std::string& quads, const std::string& cylinders, const std::string& mesh = fence) {
  return R"({"mesh":")" + mesh + R"(","quads":[)" + quads + R"(],"cylinders":[)" + cylinders + "]}";
}
std::string Document(const std::string& profiles, int schema = 2) {
  return R"({"schema":)" + std::to_string(schema) + R"(,"profiles":[)" + profiles + "]}";
}

// A wall across x = 0, 4 m wide and 2 m high, and a post at (10, 0).
const std::string wall = R"({"corners":[{"y":0,"z":-2},{"y":0,"z":2},{"y":2,"z":-2},{"y":2,"z":2}]})";
// Coordinates left out count as 0, so this post stands at y = 0 and z = 0.
const std::string post = R"({"bottom":{"x":10},"radius":1,"height":3})";

struct Fence : testing::Test {
  QzStaticBarrierField field{Document(Profile(wall, post))};
  Fence() { field.Add(fence, {}, noRotation, 1); }
  // The walker is 0.65 in radius and 2.2 high, and the positions are those of the feet.
  bool Blocked(Vec3 from, Vec3 to) { return field.Blocked(from, to, 0.65f, 2.2f); }
};

}  // namespace

TEST_F(Fence, StopsWhoWalksIntoIt) {
  EXPECT_EQ(field.Count(), 2);
  EXPECT_TRUE(Blocked({-2, 0, 0}, {2, 0, 0}));
  // Ends 0.5 from the wall, closer than the radius of 0.65. The next move ends 1 away and is free,
  // as the wall has not been reached.
  EXPECT_TRUE(Blocked({-2, 0, 0}, {-0.5f, 0, 0}));
  EXPECT_FALSE(Blocked({-2, 0, 0}, {-1, 0, 0}));
  // The start is already within the radius, at 0.3. Only coming closer is forbidden then,
  // otherwise someone pressed against a wall could never leave it.
  EXPECT_FALSE(Blocked({-0.3f, 0, 0}, {-0.5f, 0, 0}));   // away from it
  EXPECT_FALSE(Blocked({-0.3f, 0, -1}, {-0.3f, 0, 1}));  // along it
  EXPECT_FALSE(Blocked({-2, 0, 3}, {2, 0, 3}));          // past its end
  EXPECT_FALSE(Blocked({-2, 3, 0}, {2, 3, 0}));          // over it
  // The head is at -2.3 + 2.2 = -0.1, just below the foot of the wall.
  EXPECT_FALSE(Blocked({-2, -2.3f, 0}, {2, -2.3f, 0}));  // under it
}

TEST_F(Fence, LetsOutWhoIsInside) {
  EXPECT_TRUE(Blocked({14, 0, 0}, {6, 0, 0}));
  // The post reaches 1 + 0.65 = 1.65 from its centre, so x = 11 is already inside. Going deeper is
  // stopped, the same way back is not.
  EXPECT_TRUE(Blocked({11, 0, 0}, {10.5f, 0, 0}));
  EXPECT_FALSE(Blocked({10.5f, 0, 0}, {11, 0, 0}));
  EXPECT_FALSE(Blocked({14, 3.1f, 0}, {6, 3.1f, 0}));
}

TEST_F(Fence, StopsImpossibleMoves) {
  // Nothing stands here, so what is refused is the move itself: 99 is accepted and 100.1 is too
  // far for one step. NaN, a radius of 2.01 and a height of 1 are refused too, rather than let
  // through.
  EXPECT_FALSE(Blocked({50, 0, 50}, {50, 0, 149}));
  EXPECT_TRUE(Blocked({50, 0, 50}, {50, 0, 150.1f}));
  EXPECT_TRUE(Blocked({50, 0, 50}, {NAN, 0, 50}));
  EXPECT_TRUE(field.Blocked({50, 0, 50}, {50, 0, 51}, 2.01f, 5));
  EXPECT_TRUE(field.Blocked({50, 0, 50}, {50, 0, 51}, 0.65f, 1));
}

TEST(Barriers, AreReadWholeOrNotAtAll) {
  // The other three corners are (0, 0), (1, 0) and (1, 1), so a third one of y = 1 completes a
  // unit square. An empty one falls on the first corner and leaves an edge without length.
  const auto quad = [](const char* third) {
    return R"({"corners":[{},{"x":1},)" + std::string(third) + R"(,{"x":1,"y":1}]})";
  };
  const struct {
    // An empty failure means that the document is accepted. Two profiles for the same mesh, a path
    // with ".." and a missing list of cylinders all count as a faulty profile.
    std::string document, failure;
  } cases[] = {{"", "Static barrier size"},
               {Document(""), "Static barrier schema"},
               {Document(Profile("", ""), 1), "Static barrier schema"},
               {Document(Profile("", "") + "," + Profile("", "")), "Static barrier profile"},
               {Document(Profile("", "", "world/../a.qzs")), "Static barrier profile"},
               {Document(R"({"mesh":"world/a.qzs","quads":[]})"), "Static barrier profile"},
               {Document(Profile(R"({"corners":[{},{},{}]})", "")), "Static barrier quad"},
               {Document(Profile(quad(R"({"y":20000})"), "")), "Static barrier point"},
               {Document(Profile(quad("{}"), "")), "Static barrier edge"},
               {Document(Profile("", R"({"radius":1})")), "Static barrier cylinder"},
               {Document(Profile(quad(R"({"y":1})"), post)), ""}};
  for (const auto& [document, failure] : cases)
    EXPECT_EQ(FailureOf([&] { QzStaticBarrierField{document}; }), failure) << document;

  // A corner that is 0.02 off the right angle passes the reading and is refused only when the
  // model is added.
  QzStaticBarrierField skewed(Document(Profile(quad(R"({"x":0.02,"y":1})"), "")));
  EXPECT_EQ(FailureOf([&] { skewed.Add(fence, {}, noRotation, 1); }), "Static barrier axes");
}

TEST(Barriers, AreKeptByMap) {
  Content content;
  QzWorldBridgeSurfaces surfaces(content.assets);
  content.Write("world/bridge-v119/index.txt", "a1\nA2\n");
  content.Open();
  EXPECT_EQ(surfaces.Catalogue("kelvor2_map_c1"), "world/collision-v176/kelvor2_map_c1.json");
  // Asked twice, because a failed reading must not be remembered as an empty index. The corrected
  // file below is then read by the same object, with its Windows line ends and blank line.
  for (int i = 0; i < 2; ++i)
    EXPECT_EQ(FailureOf([&] { surfaces.Catalogue("a1"); }), "Original bridge map index");
  content.Write("world/bridge-v119/index.txt", "a1\r\n\r\na2");
  EXPECT_EQ(surfaces.Catalogue("a1"), "world/bridge-v119/a1.json");
  EXPECT_EQ(surfaces.Catalogue("a3"), std::nullopt);
}
