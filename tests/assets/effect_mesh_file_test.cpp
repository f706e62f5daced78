/*
 * Reads small effect meshes, whole and damaged, and checks their frames, the limits with their
 * messages, and which asset paths count as effect files. The arguments of EffectMesh choose the
 * fault, and the last test runs 5000 randomly damaged copies through the reader.
 */
#include "assets/effect_mesh_file.h"

#include <gtest/gtest.h>

#include <random>

#include "tests/effects/small_effects.h"

TEST(EffectMeshFile, HoldsPicturesOfEachPart) {
  const QzEffectMesh mesh = ReadEffectMesh(EffectMesh(3));
  ASSERT_EQ(mesh.parts.size(), 1u);
  ASSERT_EQ(mesh.parts[0].frames.size(), 3u);
  EXPECT_EQ(mesh.parts[0].frames[2].vertices[2], Vec3(0, 2, 0));
  EXPECT_EQ(mesh.parts[0].frames[2].bounds.Size(), Vec3(1, 2, 0));
}

TEST(EffectMeshFile, IsRefusedWithItsReason) {
  const auto failure = [](const std::string& file) { return FailureOf([&] { ReadEffectMesh(file); }); };
  // From 1 to 256 frames are allowed, and the second argument may pass 1 by 0.001 but not by
  // 0.002.
  EXPECT_EQ(failure(EffectMesh(256)), "");
  EXPECT_EQ(failure(EffectMesh(257)), "Túl nagy eredeti effektmodell.");
  EXPECT_EQ(failure(EffectMesh(0)), "Túl nagy eredeti effektmodell.");
  EXPECT_EQ(failure(EffectMesh(1, 1.001f)), "");
  EXPECT_EQ(failure(EffectMesh(1, 1.002f)), "Hibás eredeti effektfelület.");
  EXPECT_EQ(failure(EffectMesh(1, 1, "world/house.tga")), "Hibás effekttextúra.");
}

TEST(EffectMeshFile, LiesWhereEffectsLie) {
  const std::string hash(64, 'a'), textures = "skills/effects/world-v118/textures/";
  // Under textures, a name of 65 characters, one in capitals or one ending in .qzm is refused;
  // under items a free name will do, but not two dots or a colon.
  for (const std::string& path :
       {textures + hash + ".tga", "skills/effects/banks-v128/meshes/" + hash + ".qzm",
        std::string("skills/effects/items/any name.tga")})
    EXPECT_TRUE(EffectPathSafe(path)) << path;
  for (const std::string& path : {textures + std::string(64, 'A') + ".tga", textures + hash + ".qzm",
                                  textures + hash + "a.tga", std::string("skills/effects/items/../x"),
                                  std::string("skills/effects/items/c:x"), std::string("world/x")})
    EXPECT_FALSE(EffectPathSafe(path)) << path;
}

// Its checksum fits, so that the fault reaches the reader.
TEST(EffectMeshFile, BearsAnyDamage) {
  std::mt19937 random(1);
  const std::string sound = EffectMesh(3).substr(20);
  for (int i = 0; i < 5000; ++i) {
    ContainerWriter writer;
    // About three files in four keep their full length; the others are cut at a random place,
    // perhaps to nothing.
    std::string damaged = sound.substr(0, random() % 4 ? sound.size() : random() % sound.size());
    // An empty file gets no faults, because the remainder by a size of 0 is undefined.
    for (int faults = 1 + static_cast<int>(random() % 3); faults > 0 && !damaged.empty(); --faults)
      damaged[random() % damaged.size()] = static_cast<char>(random());
    for (char byte : damaged) writer.Byte(byte);
    // The reader may succeed or throw either of these two; anything else escapes and fails the
    // test.
    try {
      ReadEffectMesh(writer.File("QZIMSH1"));
    } catch (const InvalidDataError&) {
    } catch (const EndOfDataError&) {
    }
  }
}
