/*
 * Checks the catalogue of a map's effects from its text to the scene: what the parser refuses,
 * which placements the budget picks and how the objects come and go. Village is the sound
 * catalogue that the tests damage or extend. Select answers with indices into the placements,
 * nearest first, not with the crc that ties a placement to its definition. The scene tests write
 * the catalogue and its files into the content, open it and let time pass, since objects appear
 * over the frames.
 */
#include "world/world_effects.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/json/record.h"
#include "tests/effects/small_effects.h"
#include "world/world_objects.h"

namespace {

const std::string folder = "skills/effects/world-v118/";

// An effect of particles. Its list of meshes is there but empty, because a missing list makes a
// definition incomplete. The budget counts its maximum.
QzWorldEffectDefinition Smoke(int64_t crc, int maximum) {
  QzWorldEffectDefinition smoke{.crc = crc, .file = folder + "definitions/smoke.qzs", .maximum = maximum};
  smoke.loops = {1};
  smoke.meshes.emplace();
  return smoke;
}

// An effect of one mesh and no particles; the budget counts its triangles. The mesh must lie in
// this folder to be accepted.
QzWorldEffectDefinition Flag(int64_t crc, int triangles = 0) {
  QzWorldEffectDefinition flag{.crc = crc, .triangles = triangles};
  flag.loops.emplace();
  flag.meshes.emplace(1, EffectMeshSpec());
  flag.meshes->front().file = folder + "meshes/" + std::string(64, 'a') + ".qzm";
  return flag;
}

// `metres` along the x axis.
QzWorldEffectPlacement At(int64_t crc, double metres) { return {crc, {metres * 100, 0, 0}, {0, 0, 0}}; }

using Placements = std::vector<QzWorldEffectPlacement>;

QzWorldEffectCatalogue Village() {
  return {119, "a1", {Smoke(1, 40), Flag(2)}, Placements{At(1, 5), At(2, 3)}};
}

using Indices = std::vector<int>;
Indices Select(const QzWorldEffectCatalogue& catalogue, int tier, float workload = 1) {
  return QzWorldEffectBudget::Select(catalogue, Vec3(0), tier, workload);
}

}  // namespace

TEST(WorldEffects, MustBeSound) {
  const auto failure = [](auto change) {
    QzWorldEffectCatalogue catalogue = Village();
    change(catalogue);
    // The damage is done to the record and then written out, so each case reaches the parser as
    // text that is still well formed.
    return FailureOf([&] { ParseWorldEffects(WriteRecord(catalogue), "a1"); });
  };
  EXPECT_EQ(failure([](auto&) {}), "");
  EXPECT_EQ(FailureOf([] { ParseWorldEffects("{}", "A1"); }), "World effect catalogue bounds");
  const std::string invalid = "Invalid original world catalogue",
                    incomplete = "Incomplete original world object",
                    misplaced = "Invalid original world placement";
  EXPECT_EQ(failure([](auto& c) { c.map = "a2"; }), invalid);
  EXPECT_EQ(failure([](auto& c) { c.schema = 118; }), invalid);
  // Both definitions now have crc 1, and a placement couldn't tell which one it means.
  EXPECT_EQ(failure([](auto& c) { c.definitions[1].crc = 1; }), invalid);
  EXPECT_EQ(failure([](auto& c) { c.definitions[0].loops = {0}; }), incomplete);
  EXPECT_EQ(failure([](auto& c) { c.definitions[0].file = folder + "definitions/../x"; }), incomplete);
  EXPECT_EQ(failure([](auto& c) { c.definitions[1].meshes->clear(); }), incomplete);
  EXPECT_EQ(failure([](auto& c) { c.definitions[1].meshes->front().file = "world/x.qzm"; }), incomplete);
  // No definition has crc 3.
  EXPECT_EQ(failure([](auto& c) { c.placements->front().crc = 3; }), misplaced);
  EXPECT_EQ(failure([](auto& c) { c.placements->front().position = {1, 2}; }), misplaced);
  EXPECT_EQ(failure([](auto& c) { c.placements->front().rotation = {0, 0, 1e9}; }), misplaced);
  // No list is something else than an empty one.
  EXPECT_EQ(failure([](auto& c) { c.placements->clear(); }), "");
  EXPECT_EQ(failure([](auto& c) { c.placements.reset(); }), invalid);
  EXPECT_EQ(failure([](auto& c) { c.definitions[1].loops.reset(); }), incomplete);
}

TEST(WorldEffects, AreChosenFromNearToFar) {
  EXPECT_EQ(Select(Village(), 0), (Indices{1, 0}));
  EXPECT_EQ(Select(Village(), -1), Indices());
  // Equally far: the first one first; beyond 40 m nothing.
  QzWorldEffectCatalogue catalogue{
      119, "a1", {Flag(1)}, Placements{At(1, 41), At(1, -9), At(1, 9), At(1, 40)}};
  // 40 m is still near enough, 41 m isn't. The two at 9 m keep their order in the list, whichever
  // side they are on.
  EXPECT_EQ(Select(catalogue, 0), (Indices{1, 2, 3}));
}

TEST(WorldEffects, KeepToTheBudget) {
  QzWorldEffectCatalogue catalogue{
      119, "a1", {Smoke(1, 300), Smoke(2, 213), Smoke(3, 212), Flag(4, 50'000)}, Placements()};
  // Each lies as many metres away as its index, so near to far is the order of the list.
  for (int64_t crc : {1, 2, 3, 4, 4})
    catalogue.placements->push_back(At(crc, static_cast<double>(catalogue.placements->size())));
  // 300 + 213 = 513 particles are one too many, but 300 + 212 = 512 fit: what doesn't fit is
  // passed over, and the search goes on with what is farther. The second flag would make 100,000
  // triangles and is left out as well.
  EXPECT_EQ(Select(catalogue, 2), (Indices{0, 2, 3}));  // 513 particles and 100,000 triangles are too many
  EXPECT_EQ(Select(catalogue, 2, 0.84f), Indices{0});
  // Tier 3 has room for both flags, but 513 particles are still too many.
  EXPECT_EQ(Select(catalogue, 3), (Indices{0, 2, 3, 4}));
}

TEST(WorldEffects, MadeFromGrassNeedGrass) {
  QzWorldEffectCatalogue catalogue = Village();
  catalogue.definitions[0].source = "d:/World/Grass01";
  EXPECT_EQ(Select(catalogue, 0).size(), 2u);
  catalogue.map = "map_n_snowm_01";
  // The same catalogue on another map: the smoke made from grass drops out and only the flag,
  // index 1, is left.
  EXPECT_EQ(Select(catalogue, 0), Indices{1});
}

struct WorldObjects : EffectScene {
  QzMorvWorldObjects& objects = scene.AddNode("map").Add<QzMorvWorldObjects>(content.assets);

  // All files must be written before the content is opened, and the content opened before the
  // objects ask for them. Only the mesh named with 'a' exists, which the test of failures relies
  // on.
  void Load(const QzWorldEffectCatalogue& catalogue) {
    content.Write(folder + "maps/a1.json", WriteRecord(catalogue));
    content.Write(folder + "definitions/smoke.qzs", ReadFile(content.Path(particleFile)));
    content.Write(folder + "meshes/" + std::string(64, 'a') + ".qzm", EffectMesh(4));
    content.Open();
    objects.Load(Vec3(0), "a1");
  }
};

TEST_F(WorldObjects, ComeAndGoWithThePlayer) {
  Load({119, "a1", {Smoke(1, 40), Flag(2)}, Placements{At(1, 5), At(2, 3), At(2, 500)}});
  Seconds(1);
  EXPECT_EQ(objects.Live(), 2);
  // Several trips, as one alone wouldn't show nodes or handles that pile up. At 500 m only the far
  // flag lives; back at 0 the near two do.
  for (int trip = 0; trip < 3; ++trip) {
    objects.Configure(1, 1, {500, 0, 0});
    Seconds(1);
    EXPECT_EQ(objects.Live(), 1);
    EXPECT_EQ(content.OpenHandles(), 0);  // the smoke has ended
    objects.Configure(1, 1, {0, 0, 0});
    Seconds(1);
    EXPECT_EQ(objects.Live(), 2);
    EXPECT_EQ(objects.GetNode().Children().size(), 2u);
  }
}

TEST_F(WorldObjects, ThatFailAreTriedAgain) {
  QzWorldEffectCatalogue catalogue{119, "a1", {Flag(1), Flag(2)}, Placements{At(1, 5), At(2, 3)}};
  catalogue.definitions[0].meshes->front().file = folder + "meshes/" + std::string(64, 'b') + ".qzm";
  Load(catalogue);
  {
    LogCapture log;
    // Just short of the next attempt: the failure is logged once, and the sound flag lives
    // regardless. One more second, 5.9 s in all, is enough for the mended file to be picked up.
    Seconds(4.9);
    EXPECT_EQ(log.Count("QZ_V118_WORLD_EFFECT_PENDING object=0 type=InvalidOperationError"), 1);
  }
  EXPECT_EQ(objects.Live(), 1);
  content.Write(catalogue.definitions[0].meshes->front().file, EffectMesh(4));
  content.Open();
  Seconds(1);
  EXPECT_EQ(objects.Live(), 2);
}
