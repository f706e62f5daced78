/*
 * Writes small containers in memory and checks how QzAssetReader opens them, reads from them and
 * refuses bad ones. The helpers turn each attempt into its failure text, which is empty when
 * nothing was thrown. The opening and conversion tests share one container of nine numbers, whose
 * order must match the reads in the latter.
 */
#include "assets/asset_reader.h"

#include <gtest/gtest.h>

#include "tests/support/content.h"
#include "tools/content_maker/container_writer.h"

namespace {

// A place, a normal, then 1e8, the next larger float 100000008, and NAN.
const std::string floats = [] {
  ContainerWriter writer;
  for (float value : {100.f, 200.f, 300.f, 0.f, 1.f, 0.f, 1e8f, 100000008.f, NAN}) writer.Float(value);
  return writer.File("QZTERR1");
}();

std::string WithByte(std::string file, size_t at, char byte) {
  file[at] = byte;
  return file;
}

std::string OpeningFailure(const std::string& file, std::string_view magic) {
  return FailureOf([&] { QzAssetReader(file, magic).Complete(); });
}

std::string NameFailure(uint32_t length, size_t bytes) {
  ContainerWriter writer;
  writer.Int(length);
  for (size_t i = 0; i < bytes; ++i) writer.Byte('a');
  const std::string file = writer.File("QZOBJ1");
  return FailureOf([&] { EXPECT_EQ(QzAssetReader(file, "QZOBJ1").Name().size(), length); });
}

}  // namespace

TEST(AssetReader, OpensOnlySoundContainersOfItsKind) {
  const std::string empty = ContainerWriter().File("QZOBJ1");
  ASSERT_EQ(empty.size(), 20u);
  EXPECT_EQ(OpeningFailure(empty, "QZOBJ1"), "");
  EXPECT_EQ(OpeningFailure(empty.substr(0, 19), "QZOBJ1"), "Ismeretlen Qz erőforrás.");
  EXPECT_EQ(OpeningFailure(empty, "QZOBJ"), "Ismeretlen Qz erőforrás.");
  EXPECT_EQ(OpeningFailure(WithByte(empty, 7, 'x'), "QZOBJ1"), "Ismeretlen Qz erőforrás.");
  EXPECT_EQ(OpeningFailure(ContainerWriter().File("QZOBJ1", 0), "QZOBJ1"), "Sérült Qz erőforrás.");
  EXPECT_EQ(OpeningFailure(empty + '\0', "QZOBJ1"), "Sérült Qz erőforrás.");
  // Byte 30 lies behind the 20-byte header, so the contents no longer fit their checksum.
  EXPECT_EQ(OpeningFailure(WithByte(floats, 30, 7), "QZTERR1"), "Sérült Qz erőforrás.");
  EXPECT_EQ(OpeningFailure(floats, "QZTERR1"), "Váratlan erőforrás-adat.");
}

TEST(AssetReader, ChecksNamesBeforeItReadsThem) {
  EXPECT_EQ(NameFailure(1024, 1024), "");
  EXPECT_EQ(NameFailure(1024, 1023), "Hiányos erőforrásnév.");
  // With 1025 letters present, the length 1025 fails on the limit and not for want of bytes.
  for (uint32_t length : {0u, 1025u, 0x80000000u}) EXPECT_EQ(NameFailure(length, 1025), "Hibás név.");
}

TEST(AssetReader, TurnsPlacesIntoTheEnginesSpace) {
  QzAssetReader reader(floats, "QZTERR1");
  // The second axis becomes the negated third, and places are divided by 100: (100, 200, 300)
  // gives (1, 3, -2).
  EXPECT_EQ(reader.Position(), Vec3(1, 3, -2));
  EXPECT_EQ(reader.Normal(), Vec3(0, 0, -1));
  EXPECT_EQ(reader.Float(), 1e8f);
  EXPECT_EQ(FailureOf([&] { reader.Float(); }), "Hibás koordináta.");
  // A refused number still uses up its four bytes: this call takes NAN, and Int finds nothing
  // left.
  EXPECT_EQ(FailureOf([&] { reader.Float(); }), "Hibás koordináta.");
  EXPECT_THROW(reader.Int(), EndOfDataError);
}
