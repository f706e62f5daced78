/*
 * Builds terrain, object, forest and model containers in memory and checks what their readers
 * return and refuse. Ground, Objects and Forest write sound files by default, and a test changes
 * one value to make a single fault. The Maps fixture puts ground files among the assets and looks
 * them up through QzMapSearch, so those tests cover the search and the reader together. The last
 * test damages each kind of container byte by byte, and the readers may fail only with an Error.
 */
#include <gtest/gtest.h>

#include "assets/asset_reader.h"
#include "assets/map_metadata.h"
#include "assets/model_files.h"
#include "assets/placements.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "tests/support/content.h"
#include "tests/support/models.h"
#include "tools/content_maker/container_writer.h"

namespace {

// The ground of a map of 4 x 2 chunks of 256 m at (1000, 2000), whose last chunk is absent.
struct Ground {
  std::string name = "kelvor2_map_a1";
  // Two different layer numbers, one flag for each of the 4 x 2 = 8 chunks, and 0 for the last
  // one.
  uint32_t layer = 7, secondLayer = 255, presence = 8, lastFlag = 0;

  std::string File(uint32_t version = 2) const {
    ContainerWriter writer;
    writer.Name(name);
    for (uint32_t value : {1000, 2000, 4, 2}) writer.Int(value);
    writer.Float(200);
    writer.Float(0.5f);
    writer.Int(2);
    for (uint32_t id : {layer, secondLayer}) {
      writer.Int(id);
      writer.Name("world/grass.png");
      for (float value : {1.f, 2.f, 0.25f, 0.5f}) writer.Float(value);
    }
    // Only version 2 carries the presence list; a version 1 file ends here.
    if (version == 2) {
      writer.Int(presence);
      for (uint32_t flag : {1u, 1u, 1u, 1u, 1u, 1u, 1u, lastFlag}) writer.Int(flag);
    }
    return writer.File("QZTERR1", version);
  }
};
constexpr double chunk = 25600;  // cm

// The one placement names its model by its index in the table of two, so 1 is the gate and 2
// points past the end.
std::string Objects(uint32_t model = 1, Vec3 angles = {}) {
  ContainerWriter writer;
  writer.Int(2);
  writer.Name("world/house.qzs");
  writer.Name("world/gate.qzs");
  writer.Int(1);
  writer.Int(model);
  writer.Position({10, 2, 30});
  for (float angle : {angles.x, angles.y, angles.z}) writer.Float(angle);
  return writer.File("QZOBJ1");
}

// Two tree records are written whatever count is given, so a larger count promises trees that are
// not there.
std::string Forest(float secondScale = 1000, uint32_t trees = 2) {
  ContainerWriter writer;
  writer.Int(1);
  writer.Name("oak.qzt");
  writer.Int(2);
  for (const char* name : {"bark", "old.png", "bark", "new.png"}) writer.Name(name);
  writer.Int(trees);
  for (float scale : {1.5f, secondScale}) {
    writer.Int(0);
    writer.Int(0);
    writer.Position({1, 2, 3});
    writer.Float(scale);
    writer.Float(90);
  }
  return writer.File("QZFOREST");
}

class Maps : public testing::Test {
 protected:
  Content content;
  // Takes content.assets, so content has to be declared first.
  QzMapSearch search{content.assets, "autumn"};

  void Write(const std::string& file, std::string_view bytes) {
    content.Write("world/maps/" + file, bytes);
    content.Open();
  }
  auto Find(double x, double y) { return search.Metadata("kelvor2_map_a1", x, y); }
  // Asks for the lower corner, which lies in a present chunk, so a failure comes from the file and
  // not from the place.
  std::string FailureWith(const Ground& ground) {
    Write("kelvor2_map_a1/terrain.qzm", ground.File());
    return FailureOf([&] { Find(1000, 2000); });
  }
};

}  // namespace

TEST_F(Maps, HoldPlacesInTheirChunks) {
  Write("kelvor2_map_a1/terrain.qzm", Ground().File());
  const auto map = Find(1000 + 2.5 * chunk, 2000 + chunk);
  ASSERT_TRUE(map);
  EXPECT_EQ(map->place.Id(), "kelvor2_map_a1@1000,2000");
  // Column 2 in row 1 is 1 * 4 + 2 = 6; a place exactly on a border belongs to the chunk that
  // begins there.
  EXPECT_EQ(map->ChunkAt(1000 + 2.5 * chunk, 2000 + chunk), 6);
  EXPECT_EQ(map->layers.at(255).vo, 0.5f);
  EXPECT_FALSE(map->present[7]);

  EXPECT_TRUE(Find(1000, 2000));
  // The upper edge, 1000 + 102400, is outside, while the lower one is inside.
  EXPECT_FALSE(Find(1000 + 4 * chunk, 2000));
  EXPECT_FALSE(Find(999, 2000));
  EXPECT_FALSE(Find(NAN, 2000));
  EXPECT_FALSE(Find(1000 + 3 * chunk, 2000 + chunk));  // that chunk is absent
  Write("kelvor2_map_a1/terrain.qzm", Ground().File(1));
  EXPECT_TRUE(Find(1000 + 3 * chunk, 2000 + chunk));  // the older files have all
}

TEST_F(Maps, MustBeSound) {
  EXPECT_EQ(FailureWith({}), "");
  EXPECT_EQ(FailureWith({.name = "kelvor2_map_a2"}), "Hibás pályaleírás.");
  // Layer numbers 0 and 256 are out of range, 255 repeats the second layer, a count of 7 does not
  // match the eight chunks, and a flag must be 0 or 1.
  for (const Ground& ground : {Ground{.layer = 0},
                               {.layer = 256},
                               {.layer = 255},
                               {.presence = 7},
                               {.lastFlag = 2},
                               {.lastFlag = 0xFFFFFFFF}})
    EXPECT_NE(FailureWith(ground), "");
  Write("kelvor2_map_a1/terrain.qzm", Ground().File(3));
  // Even a place outside the map fails, because the file is checked before the place is compared.
  EXPECT_EQ(FailureOf([&] { Find(0, 0); }), "Hibás pályaleírás.");
}

TEST_F(Maps, ChangeWithTheSeason) {
  // Only the seasonal file exists, so the search must build its name from the season given in the
  // fixture.
  Write("kelvor2_map_c1/terrain-autumn.qzm", Ground{.name = "kelvor2_map_c1"}.File());
  EXPECT_TRUE(search.Metadata("kelvor2_map_c1", 1000, 2000));
}

TEST_F(Maps, StandElsewhereAsInstances) {
  Write("kelvor2_map_a1/terrain.qzm", Ground().File());
  Write("instances-v056.txt", "QZMAPINSTANCES\t1\nkelvor2_map_a1\t500000\t0\t4\t2\t200\n");
  const std::string_view names[] = {" kelvor2_map_a1 "};
  EXPECT_FALSE(Find(500000, 0));
  const auto map = search.InstanceMetadata(names, 500000, 0);
  ASSERT_TRUE(map);
  EXPECT_EQ(map->place.Id(), "kelvor2_map_a1@500000,0");

  LogCapture log;
  // Without names the lookup returns nothing and logs the InvalidDataError instead of throwing it.
  EXPECT_FALSE(search.InstanceMetadata({}, 500000, 0));
  EXPECT_TRUE(log.Has("QZ_MORV_MAP_INSTANCE_REJECTED type=InvalidDataError"));
}

TEST(Placements, StandAndTurn) {
  const QzMapObjects objects = ReadMapObjects(Objects(1, {90, 0, 0}));
  ASSERT_EQ(objects.placements.size(), 1u);
  EXPECT_EQ(objects.models[objects.placements[0].model], "world/gate.qzs");
  EXPECT_EQ(objects.placements[0].position, Vec3(10, 2, 30));
  // A first angle of 90 degrees tips the y axis onto x, and further down a third one turns the z
  // axis onto x; the tolerance covers rounding.
  EXPECT_LT(glm::length(objects.placements[0].rotation * Vec3(0, 1, 0) - Vec3(1, 0, 0)), 1e-5f);
  const Quat turned = ReadMapObjects(Objects(1, {0, 0, 90})).placements[0].rotation;
  EXPECT_LT(glm::length(turned * Vec3(0, 0, 1) - Vec3(1, 0, 0)), 1e-5f);
  EXPECT_THROW(ReadMapObjects(Objects(2)), InvalidDataError);
}

TEST(Placements, KeepTheTreesBeforeAFault) {
  QzMapForest forest;
  ReadMapForest(Forest(), forest);
  // The name bark is remapped twice, and the later pair wins.
  EXPECT_EQ(forest.species[0].remaps.at("bark"), "new.png");
  EXPECT_EQ(forest.trees[1].scale, 1000);
  for (float scale : {0.f, 1000.5f}) {
    QzMapForest thinner;
    EXPECT_THROW(ReadMapForest(Forest(scale), thinner), InvalidDataError);
    // The first tree, of scale 1.5, was already stored when the second failed, and it stays.
    EXPECT_EQ(thinner.trees.size(), 1u);
  }
  QzMapForest shorter;
  // The count promises a million trees; the reader keeps the two it finds and then runs out of
  // data.
  EXPECT_THROW(ReadMapForest(Forest(1, 1'000'000), shorter), EndOfDataError);
  EXPECT_EQ(shorter.trees.size(), 2u);
}

TEST(Models, AreReadyToDraw) {
  const auto parts = ReadStaticModel(TriangleModel("world/wall.png"));
  const Mesh& wall = *parts.at(0).mesh;
  EXPECT_EQ(parts[0].texture, "world/wall.png");
  EXPECT_EQ(wall.positions[2], Vec3(0, 2, 0));
  EXPECT_EQ(wall.normals[0], Vec3(0, 0, -1));
  EXPECT_EQ(wall.uvs[0], Vec2(0.25f, 0.75f));
  EXPECT_EQ(wall.indices, (std::vector<uint32_t>{0, 1, 2}));
  EXPECT_EQ(wall.bounds.Size(), Vec3(1, 2, 0));

  const auto tree = ReadTreeModel(TriangleTree());
  EXPECT_TRUE(tree.at(1).hidden);
  EXPECT_EQ(tree.at(2).mesh->tangents[0], Vec4(1, 2, 3, 1));
  EXPECT_EQ(tree.at(2).mesh->colors[0], (Color32{30, 20, 10, 40}));
}

TEST(Models, RefuseWrongTriangles) {
  // The corners are 0 to 2, so 3 is the first number past them; 0xFFFFFFFF would be -1 if read as
  // signed.
  EXPECT_EQ(FailureOf([] { ReadStaticModel(TriangleModel("a", {0, 1, 3})); }), "Hibás objektum-háromszög.");
  EXPECT_EQ(FailureOf([] { ReadTreeModel(TriangleTree({0, 1, 0xFFFFFFFF})); }), "Hibás növényzet-háromszög.");
}

// Each byte in turn becomes others, with a checksum that fits again; and each file ends early everywhere.
TEST(Containers, AreReadSafelyWhateverTheyHold) {
  Content content;
  QzMapSearch search(content.assets, "winter");
  const auto readGround = [&](const std::string& file) {
    search.ReadMetadata(file, "kelvor2_map_a1", 1000, 2000);
  };
  const auto readObjects = [](const std::string& file) { ReadMapObjects(file); };
  const auto readForest = [](const std::string& file) {
    QzMapForest forest;
    ReadMapForest(file, forest);
  };
  const auto readModel = [](const std::string& file) { ReadStaticModel(file); };
  const auto readTree = [](const std::string& file) { ReadTreeModel(file); };
  const struct {
    const char* magic;
    std::string file;
    std::function<void(const std::string&)> read;
  } kinds[] = {{"QZTERR1", Ground().File(1), readGround},
               {"QZOBJ1", Objects(), readObjects},
               {"QZFOREST", Forest(), readForest},
               {"QZMESH1", TriangleModel("a"), readModel},
               {"QZTREE1", TriangleTree(), readTree}};

  Random random(1);
  for (const auto& [magic, file, read] : kinds) {
    SCOPED_TRACE(magic);
    const std::string payload = file.substr(20);
    const auto tryPayload = [&](std::string_view damaged) {
      // The writer makes a new header, so the damage gets past the checksum to the reader itself.
      ContainerWriter writer;
      for (char byte : damaged) writer.Byte(byte);
      try {
        // The writer's default version applies here and has no presence list, hence version 1 for
        // the ground above.
        read(writer.File(magic));
        return true;
      } catch (const Error&) {
        // Only an Error counts as a refusal; another exception escapes and fails the test.
        return false;
      }
    };
    EXPECT_TRUE(tryPayload(payload));
    for (size_t at = 0; at < payload.size(); ++at) {
      EXPECT_FALSE(tryPayload(std::string_view(payload).substr(0, at))) << at;
      for (int byte : {0x00, 0x7F, 0x80, 0xFF, random.Whole(0, 256)}) {
        std::string damaged = payload;
        damaged[at] = static_cast<char>(byte);
        // The result is ignored, since a changed byte can still leave a sound file, such as one
        // with another letter in a name.
        tryPayload(damaged);
      }
    }
  }
}
