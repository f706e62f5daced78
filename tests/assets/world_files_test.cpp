/*
 * Checks which file of a map is used when several releases have one, and how the tables of model
 * sizes and replaced models are read. The fixture writes two indexes, an overlay and a patch, and
 * QzWorldScenePatch picks paths by them; the patch goes before the overlay and the overlay before
 * the plain maps folder. The tables of the original world are parsed from text alone and need no
 * content.
 */
#include "assets/world_files.h"

#include <gtest/gtest.h>

#include "assets/original_world.h"
#include "engine/base/errors.h"
#include "tests/support/content.h"

namespace {

struct WorldFiles : testing::Test {
  Content content;
  // Must stay below content, whose assets it is made with.
  QzWorldScenePatch files{content.assets};

  // Takes the entries between the brackets, without the brackets, and opens the content anew so
  // that the written indexes count. Files that a test writes afterwards need another Open.
  void SetIndexes(const std::string& overlay, const std::string& patch) {
    content.Write("world/maps-v119/index.json", R"({"schema":119,"maps":[)" + overlay + "]}");
    content.Write("world/patch-v151/index.json", R"({"schema":151,"maps":[)" + patch + "]}");
    content.Open();
  }
};

}  // namespace

TEST_F(WorldFiles, LaterReleasesWin) {
  SetIndexes(R"({"map":"a","objects":true},{"map":"b","objects":true,"forest":true})",
             R"({"map":"b","objects":true},{"map":"c","forest":true})");
  content.Write("world/maps-v119/b/materials.tsv", "overlay");
  content.Write("world/patch-v151/materials.tsv", "patch");
  content.Open();

  EXPECT_EQ(files.Objects("a"), "world/maps-v119/a/objects.qzo");
  // No index promises a forest for a, so the plain folder is used. The choice is made for each
  // kind of file: the patch has objects for b but no forest, so that comes from the overlay.
  EXPECT_EQ(files.Forest("a"), "world/maps/a/forest.qzf");
  EXPECT_EQ(files.Objects("b"), "world/patch-v151/b/objects.qzo");
  EXPECT_EQ(files.Forest("b"), "world/maps-v119/b/forest.qzf");
  EXPECT_EQ(files.Forest("c"), "world/patch-v151/c/forest.qzf");
  // Materials are not chosen but joined, the patch last. The index gives c a forest and no
  // objects, so it gets neither text, and just the line break between them is left.
  EXPECT_EQ(files.Materials("b"), "overlay\npatch");
  EXPECT_EQ(files.Materials("c"), "\n");
}

TEST_F(WorldFiles, SomeMapsHaveFoldersOfTheirOwn) {
  // With both indexes empty the map's name alone decides.
  SetIndexes("", "");
  const struct {
    const char *map, *objects, *heights;
  } cases[] = {
      {"kelvor2_map_a1", "world/maps/kelvor2_map_a1/objects.qzo", "world/height-v079/surfaces.json"},
      {"kelvor2_map_milgyo", "world/maps/kelvor2_map_milgyo/objects.qzo",
       "world/height-v119/kelvor2_map_milgyo.json"},
      {"vorsk_pirate_cave", "world/patch-v103/maps-material-isolation/vorsk_pirate_cave.qzo",
       "world/patch-v103/room-heights.json"},
      {"kelvor2_templom", "world/patch-v103/maps/kelvor2_templom.qzo", "world/patch-v103/heights.json"},
      {"vorsk_easter2021_dungeon", "world/patch-v103/maps/vorsk_easter2021_dungeon.qzo",
       "world/patch-v103/heights.json"},
      {"vorsk_andun_catacombs", "world/dungeon-v101/maps/vorsk_andun_catacombs.qzo",
       "world/dungeon-v101/heights.json"},
  };
  for (const auto& [map, objects, heights] : cases) {
    EXPECT_EQ(files.Objects(map), objects);
    EXPECT_EQ(files.Heights(map), heights);
  }
}

TEST_F(WorldFiles, RefuseWrongIndexesUntilTheyAreMended) {
  // An entry with neither objects nor forest, a capital letter, no object at all, and the same map
  // twice.
  for (std::string entry : {R"({"map":"a"})", R"({"map":"A","forest":true})", "null",
                            R"({"map":"a","forest":true},{"map":"a","forest":true})"}) {
    SetIndexes(entry, "");
    EXPECT_EQ(FailureOf([&] { files.Objects("a"); }), "Original object overlay entry");
    SetIndexes("", entry);
    // Asked of a new object, so files itself meets nothing but wrong overlay indexes until the
    // last line. That one shows that a failure isn't remembered.
    EXPECT_EQ(FailureOf([&] { QzWorldScenePatch(content.assets).Objects("a"); }), "Original world patch row");
  }
  content.Write("world/maps-v119/index.json", R"({"schema":118,"maps":[]})");
  content.Open();
  EXPECT_EQ(FailureOf([&] { files.Forest("a"); }), "Original object overlay index");
  SetIndexes("", "");
  EXPECT_EQ(FailureOf([&] { files.Forest("a"); }), "");
}

TEST(OriginalWorld, KnowsHowFarModelsReach) {
  // A carriage return, a blank line and spaces around the number do no harm.
  const QzOriginalMapBounds bounds("world/a.qzs\t1500\r\n \nworld/b.qzs\t 1e1 ");
  // 1500 * 2 would be 3000, but the reach ends at 2000. A model that isn't listed has 0.
  EXPECT_EQ(bounds.Radius("world/a.qzs", 2), 2000);
  EXPECT_EQ(bounds.Radius("world/b.qzs", 0.5f), 5);
  EXPECT_EQ(bounds.Radius("world/b.qzs", 0), 0);
  EXPECT_EQ(bounds.Radius("world/c.qzs", 1), 0);
  // No number, more than 2000, outside the world folder, a path with .., no radius, and a model
  // listed twice.
  for (std::string text : {"world/a.qzs\tNaN", "world/a.qzs\t2001", "ui/a.qzs\t1", "world/../a\t1", "world/a",
                           "world/a\t1\nworld/a\t1"})
    EXPECT_THROW(QzOriginalMapBounds{text}, ArgumentError) << text;
}

TEST(OriginalWorld, ReplacesModels) {
  // Fills the number up with zeros to 64 digits, so different numbers give different paths.
  const auto row = [](int number, const char* radius) {
    std::string hash = std::to_string(number);
    hash.insert(0, 64 - hash.size(), '0');
    return "world/models/" + hash + ".qzs\tworld/posed-v086/" + hash + ".qzs\t" + radius + "\n";
  };
  const std::string hash(64, '0');
  const QzOriginalWorldGeometry geometry(row(0, "2.5"));
  EXPECT_EQ(geometry.Resolve("world/models/" + hash + ".qzs"), "world/posed-v086/" + hash + ".qzs");
  EXPECT_EQ(geometry.Radius("world/models/" + hash + ".qzs"), 2.5f);
  EXPECT_EQ(geometry.Resolve("other"), "other");

  std::string many;
  // The rows all differ, so it is their number that is refused and not a repetition.
  for (int i = 0; i < 513; ++i) many += row(i, "1");
  EXPECT_EQ(FailureOf([&] { QzOriginalWorldGeometry{many}; }), "Original world geometry count");
  EXPECT_EQ(FailureOf([&] { QzOriginalWorldGeometry{row(0, "0")}; }), "Original world geometry row");
  EXPECT_EQ(FailureOf([&] { QzOriginalWorldGeometry{row(0, "1") + row(0, "1")}; }),
            "Original world geometry row");
  EXPECT_EQ(FailureOf([&] { QzOriginalWorldGeometry{"\n"}; }), "Empty original world geometry");
}

TEST(OriginalWorld, HidesTheGroundOfDungeons) {
  EXPECT_TRUE(QzOriginalMapRenderPolicy::TerrainVisible("kelvor2_map_whitedragoncave_01"));
  // The same dungeon with 02 hides its ground and with 04 doesn't, so the beginning of a name
  // isn't enough to decide.
  EXPECT_FALSE(QzOriginalMapRenderPolicy::TerrainVisible("kelvor2_map_monkeydungeon_02"));
  EXPECT_TRUE(QzOriginalMapRenderPolicy::TerrainVisible("kelvor2_map_monkeydungeon_04"));
}
