/*
 * Writes a small figure, reads it back and checks that figures whose parts don't agree are refused
 * with a FormatError. The reader gets damaged files both with a wrong checksum and with a matching
 * one, so that the checks behind the checksum are reached too.
 */
#include "companions/asset_library/figure_file.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstring>
#include <functional>
#include <random>

#include "engine/base/errors.h"
#include "engine/device/hash.h"

namespace {

const Figure dog{
    .bones = {{"hip", -1, {0, 1, 0}}, {"tail", 0, {0, 0, -1}}},
    .parts = {{.vertices = std::vector<FigureVertex>(3), .indices = {0, 1, 2}, .ranges = {{0, 3, "fur"}}}},
    .points = {{"fly target", "hip"}},
    .seconds = 1,
    .tracks = {{"tail", {{0}, {1}}}}};

std::string WithItsChecksum(std::string file) {
  // The checksum fills the last 4 of the 12 header bytes and covers all that follows them, so the
  // file must have at least these 12.
  constexpr size_t header = 12;
  const uint32_t checksum = Fnv1a32(std::string_view(file).substr(header));
  std::memcpy(&file[header - sizeof checksum], &checksum, sizeof checksum);
  return file;
}

}  // namespace

TEST(FigureFile, GivesBackWhatWasWritten) {
  const Figure read = ReadFigure(WriteFigure(dog));
  EXPECT_EQ(read.bones[1].name, "tail");
  EXPECT_EQ(read.bones[1].position, Vec3(0, 0, -1));
  EXPECT_EQ(read.parts[0].ranges[0].texture, "fur");
  EXPECT_EQ(read.tracks[0].keys[1].time, 1);
  EXPECT_EQ(read.points[0].bone, "hip");
}

TEST(FigureFile, RefusesWhatDoesNotFitTogether) {
  // The dog has two bones, three vertices and three indices. Bone 2 and corner 3 are therefore the
  // first that don't exist.
  const std::pair<const char*, std::function<void(Figure&)>> faults[] = {
      {"a child before its parent", [](Figure& f) { f.bones[0].parent = 1; }},
      {"a rotation that stretches",
       [](Figure& f) {
         f.bones[0].rotation = {2, 0, 0, 0};
       }},
      {"a bone too many", [](Figure& f) { f.parts[0].vertices[0].bones[3] = 2; }},
      {"half a weight", [](Figure& f) { f.parts[0].vertices[0].weights[0] = 0.5f; }},
      {"a vertex nowhere", [](Figure& f) { f.parts[0].vertices[0].position.x = NAN; }},
      {"a corner too many", [](Figure& f) { f.parts[0].indices[2] = 3; }},
      {"half a triangle", [](Figure& f) { f.parts[0].indices.pop_back(); }},
      {"a range too long", [](Figure& f) { f.parts[0].ranges[0].first = 3; }},
      {"time that stands", [](Figure& f) { f.tracks[0].keys[1].time = 0; }},
      {"an endless motion", [](Figure& f) { f.seconds = INFINITY; }}};
  for (const auto& [what, spoil] : faults) {
    Figure figure = dog;
    spoil(figure);
    EXPECT_THROW(WriteFigure(figure), FormatError) << what;
  }
  std::string file = WriteFigure(dog);
  // One bit changes and the checksum stays, so they no longer match.
  file.back() ^= 1;
  EXPECT_THROW(ReadFigure(file), FormatError);
}

// Whoever writes a wrong file may write a right checksum.
TEST(FigureFile, NoDamageGetsThrough) {
  std::mt19937 random(7);
  const std::string file = WriteFigure(dog);
  for (int i = 0; i < 20'000; ++i) {
    std::string damaged = file;
    for (size_t faults = 1 + random() % 3; faults > 0; --faults)
      damaged[12 + random() % (file.size() - 12)] = static_cast<char>(random());
    // One file in eight is also cut short, but never within the header.
    if (random() % 8 == 0) damaged.resize(12 + random() % (file.size() - 12));
    try {
      // A figure that was read must also bear being written. A FormatError from either is a good
      // end; another exception fails the test.
      WriteFigure(ReadFigure(WithItsChecksum(damaged)));
    } catch (const FormatError&) {
    }
  }
}
