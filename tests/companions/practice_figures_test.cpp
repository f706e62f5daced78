/*
 * Loads the figures and clips of the practice content through ModelLibrary and measures them, so
 * that faults in generated geometry or motion show up as numbers. The fixture points the native
 * asset library to the practice folder before a test builds its first model. A test then builds a
 * model, samples a clip at a chosen time and asks where bones and vertices are. The last test goes
 * past the library and reads the figure files directly.
 */
#include <gtest/gtest.h>

#include <numeric>
#include <set>
#include <sstream>

#include "assets/actor_layers.h"
#include "assets/model_library.h"
#include "companions/asset_library/figure_file.h"
#include "companions/practice_beings.h"
#include "engine/modules/native_library.h"
#include "models/motion_folders.h"
#include "models/player_deaths.h"
#include "tests/support/content.h"

// The people, the dog and the stone of the practice content, as the client's library shows them.

namespace {

struct Motion {
  const char *folder, *clip;
  float speed;                     // m/s
  std::vector<std::string> soles;  // bones that lie on the ground while a foot carries
};
// Who strolls does so at a third of the usual speed, and plays this as slowly.
const std::string stroller = originalsV088[0].Root(originalsFolderV088), stroll = stroller + "run.gr2";
// The entries only borrow the characters of stroller and stroll. Both strings must stand above
// this list, since objects in one source file are initialised in the order of their definitions.
const std::vector<Motion> motions{
    {stroller.c_str(), stroll.c_str(), 4.5f, {"Bip01 R Toe0", "Bip01 L Toe0"}},
    {"models/warrior/", "models/warrior/run.gr2", 4.5f, {"Bip01 R Toe0", "Bip01 L Toe0"}},
    {"models/shaman/", "appearance/motions-v1/3/fan/run.gr2", 4.5f, {"Bip01 R Toe0", "Bip01 L Toe0"}},
    {"models/warrior_f/", "models/warrior_f/walk.gr2", 1.5f, {"Bip01 R Toe0", "Bip01 L Toe0"}},
    {"actors/base/101/",
     "actors/base/101/run.gr2",
     4.5f,
     {"Bip01 R Hand", "Bip01 L Hand", "Bip01 R Foot", "Bip01 L Foot"}},
    {"actors/morv_mount/horse/",
     "actors/morv_mount/horse/run.gr2",
     6.5f,
     {"Bip01 R Finger0", "Bip01 L Finger0", "Bip01 R Toe0", "Bip01 L Toe0"}}};

struct PracticeFigures : testing::Test {
  ModelLibrary library;

  PracticeFigures() {
    NativeLibrary("qzmorv_assets")
        .Find<int64_t(const char*, const char*)>("QzMorvSetup")(PracticeFolder().c_str(), "");
  }
  // Measures the pose that was sampled last. The search begins at 9, so a model without vertices
  // would yield 9 and pass every check against the ground.
  float Lowest(int64_t model) const {
    float lowest = 9;
    for (int part = 0; part < library.Parts(model); ++part)
      for (const ModelVertex& vertex : library.Vertices(model, part))
        lowest = std::min(lowest, vertex.position.y);
    return lowest;
  }
  // The fourth column of the bone's matrix holds its position. The bone must exist, because the
  // result is dereferenced.
  Vec3 Place(int64_t model, const std::string& bone) const { return Vec3((*library.Bone(model, bone))[3]); }
};

}  // namespace

TEST_F(PracticeFigures, AreThereWithAllThatTheirTablesName) {
  std::istringstream rows(PracticeFile("appearance/catalog.tsv"));
  std::set<std::string> seen;
  // Fields are split at white space. The file and the overrides are made anew for each row, so a
  // row that ends early leaves them empty.
  for (std::string kind, side, look, rest, row; std::getline(rows, row);) {
    std::istringstream fields(row);
    std::string file, overrides;
    fields >> kind >> side >> look >> file >> overrides;
    // Rows that name the same file with the same overrides would build the same thing, so only the
    // first is tried.
    if (!seen.insert(file + overrides).second) continue;
    // A row of kind W is not a body of its own: the plain figure is built, and the row's file is
    // attached to it.
    const int64_t model = library.Build("models/warrior/", kind == "W" ? "" : file, "", overrides);
    ASSERT_NE(model, 0) << row << ' ' << library.Error();
    if (kind == "W") {
      EXPECT_TRUE(library.Attach(model, file, "", side == "1")) << row;
    }
    for (int part = 0; part < library.Parts(model); ++part)
      EXPECT_NE(PracticeFile(library.Texture(model, part, 0)), "");
    library.Free(model);
  }
}

TEST_F(PracticeFigures, HaveTheClipsOfAFightWhereTheClientLooksForThem) {
  const int64_t model = library.Build("models/shaman/", "", "", "");
  for (const char* clip : {"appearance/motions-v1/3/fan/attack.gr2",
                           "appearance/combos-v020/3/fan/combo_01.gr2", "combat/v154/hurt/3/fan/0.gr2"})
    EXPECT_GT(library.MotionSeconds(model, clip), 0) << clip;
  library.Free(model);
}

TEST_F(PracticeFigures, CanGreetWhereTheyDo) {
  // Only the kinds that greet need the clip, which lies in a folder named after their race.
  for (const PracticeBeing& being : Villagers(1, 0))
    if (being.kind.greets) {
      const std::string clip = "motions/emotions/" + std::to_string(being.kind.race) + "/1.gr2";
      EXPECT_NE(PracticeFile(clip), "") << being.actor.name;
    }
}

// The clips run on the spot, so a foot that carries must move backwards under the body as fast as
// the figure goes forwards. Each clip is cut into 60 steps, and the sole's way along z during a
// step, divided by the step's time, is compared with the speed in the table.
TEST_F(PracticeFigures, DoNotSlideOverTheGround) {
  constexpr int steps = 60;
  for (const Motion& motion : motions) {
    const int64_t model = library.Build(motion.folder, "", "", "");
    const float seconds = library.MotionSeconds(model, motion.clip), pause = seconds / steps;
    ASSERT_GT(seconds, 0) << motion.clip;
    for (const std::string& sole : motion.soles) {
      ASSERT_TRUE(library.SampleAlone(model, "", 0, true));
      const float flat = Place(model, sole).y;
      int carried = 0;
      for (int step = 0; step < steps; ++step) {
        // Place and Lowest read the current pose, so both must be asked before the next moment is
        // sampled.
        library.SampleAlone(model, motion.clip, pause * float(step), true);
        const Vec3 before = Place(model, sole);
        EXPECT_GT(Lowest(model), -0.03f) << motion.clip << ' ' << step;
        library.SampleAlone(model, motion.clip, pause * float(step + 1), true);
        const Vec3 after = Place(model, sole);
        // The higher of the two positions decides, so a step in which the foot lands or lifts off
        // is left out.
        if (std::max(before.y, after.y) > flat + 0.004f) continue;
        ++carried;
        // At 4.5 m/s the tolerance is 0.54, so speeds from 3.96 to 5.04 pass.
        EXPECT_NEAR((before.z - after.z) / pause, motion.speed, motion.speed * 0.12f)
            << motion.clip << ' ' << sole << ' ' << step;
      }
      // Without this, a sole that never comes near the ground would pass unmeasured. With 60 steps
      // it must carry during at least 11.
      EXPECT_GT(carried, steps / 6) << motion.clip << ' ' << sole;
    }
    library.Free(model);
  }
}

TEST_F(PracticeFigures, NeitherFallNorDanceThroughTheGround) {
  const QzPlayerDeathCatalogueV171 deaths(PracticeFile(std::string(playerDeathCatalogue)));
  for (const int race : {0, 4}) {
    const std::string folder = DefaultBase(race);
    // Both deaths must be in the catalogue, since each result is dereferenced.
    std::vector<std::string> clips{deaths.Try(race, folder, false)->clip,
                                   deaths.Try(race, folder, true)->clip};
    for (const char* emotion : {"1", "2", "3", "4", "5"})
      clips.push_back("motions/emotions/" + std::to_string(race) + '/' + emotion + ".gr2");
    const int64_t model = library.Build(folder, "", "", "");
    for (const std::string& clip : clips) {
      const float seconds = library.MotionSeconds(model, clip);
      ASSERT_GT(seconds, 0) << clip;
      for (int moment = 0; moment <= 12; ++moment) {
        // Dividing by 12.1 keeps the last moment, 12, just inside the clip, at about 99 percent of
        // its length.
        library.SampleAlone(model, clip, seconds * float(moment) / 12.1f, false);
        EXPECT_GT(Lowest(model), -0.06f) << clip << ' ' << moment;
      }
    }
    library.Free(model);
  }
}

TEST_F(PracticeFigures, HaveSoundSurfaces) {
  for (const char* file :
       {"models/warrior/model.gr2", "models/assassin/model.gr2", "models/sura_f/hair.gr2",
        "models/shaman_m/model.gr2", "actors/base/101/model.gr2", "actors/base/8001/model.gr2",
        "actors/base/20016/model.gr2", "appearance/weapons/bow.gr2", "actors/morv_mount/horse/model.gr2"}) {
    const Figure figure = ReadFigure(PracticeFile(file));
    const FigurePart& part = figure.parts.at(0);
    for (const FigureVertex& vertex : part.vertices) {
      // The first bad vertex ends the test, instead of one message for each of them.
      ASSERT_NEAR(std::accumulate(vertex.weights.begin(), vertex.weights.end(), 0.f), 1, 0.001f) << file;
      ASSERT_NEAR(glm::length(vertex.normal), 1, 0.001f) << file;
    }
    size_t inside = 0;  // triangles that look the other way than their corners
    for (size_t i = 0; i < part.indices.size(); i += 3) {
      const auto corner = [&](size_t k) -> const FigureVertex& { return part.vertices[part.indices[i + k]]; };
      // The cross product of two edges points to the side that the order of the corners makes the
      // front. If it points away from the sum of the corners' normals, the dot product is negative
      // and the comparison adds 1.
      const Vec3 seen =
          glm::cross(corner(1).position - corner(0).position, corner(2).position - corner(0).position);
      inside += glm::dot(seen, corner(0).normal + corner(1).normal + corner(2).normal) < 0;
    }
    // Fewer than one triangle in a hundred may be wrong: 3000 indices make 1000 triangles, of
    // which 9 are tolerated and 10 are not.
    EXPECT_LT(inside * 100, part.indices.size() / 3) << file;
  }
}
