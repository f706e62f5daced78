/*
 * Reads packages and packed data, whole and damaged. MakePackage writes a small archive, and
 * Relabel falsifies the length it states. A wrong length shows in the size of what Read returns,
 * while Inflate is told the size and throws if the data does not give exactly that. The damage
 * comes from fixed seeds, so a failing round can be repeated.
 */
#include "engine/device/archive.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/base/errors.h"
#include "engine/device/files.h"
#include "tests/engine/device/scratch_folder.h"
#include "tools/content_maker/packed.h"

namespace {

const std::string help(100000, 'h');

std::string MakePackage(const std::string& path) {
  WriteArchive(path, {{"assets/ui/help.json", help}, {"assets/empty", ""}});
  return ReadFile(path);
}

// The length stands in the archive's list of entries and once more before the entry itself.
void Relabel(std::string& package, uint32_t length) {
  // The bytes of 0x000186A0, lowest first, as zip stores its numbers.
  const std::string before{'\xA0', '\x86', '\1', '\0'};  // 100000
  const std::string after(reinterpret_cast<const char*>(&length), 4);
  // The search goes on from the place just changed, so length must not be 100000 itself, or the
  // same bytes would be found for ever.
  for (size_t at = 0; (at = package.find(before, at)) != std::string::npos;) package.replace(at, 4, after);
}

}  // namespace

TEST(Archive, ReadsEntriesByTheirExactNames) {
  const ScratchFolder folder;
  MakePackage(folder / "package.zip");
  const Archive package(folder / "package.zip");
  EXPECT_EQ(package.Length("assets/ui/help.json"), help.size());
  EXPECT_EQ(package.Read("assets/ui/help.json"), help);
  EXPECT_EQ(package.Read("assets/empty"), "");
  EXPECT_EQ(package.Length("assets/ui/Help.json"), std::nullopt);
  EXPECT_THROW(package.Read("ui/help.json"), InvalidDataError);
  EXPECT_THROW(Archive(folder / "absent.zip"), InvalidDataError);
}

TEST(Archive, ShowsAnEntryThatLiesAboutItsLength) {
  const ScratchFolder folder;
  const std::string package = MakePackage(folder / "package.zip");
  for (uint32_t length : {5u, 99999u, 100001u, 4000000000u}) {
    std::string changed = package;
    Relabel(changed, length);
    WriteFile(folder / "lying.zip", changed);
    const Archive lying(folder / "lying.zip");
    ASSERT_EQ(lying.Length("assets/ui/help.json"), length);
    const std::string bytes = lying.Read("assets/ui/help.json");
    EXPECT_NE(bytes.size(), length);
    // Reading stops at most one byte past the stated length: for 5 that is 6 bytes of the 100000.
    // For 4000000000 the data simply ends earlier.
    EXPECT_LE(bytes.size(), length + uint64_t{1});
  }
}

TEST(Archive, SurvivesDamage) {
  const ScratchFolder folder;
  const std::string package = MakePackage(folder / "package.zip");
  std::mt19937 random(3);
  for (int round = 0; round < 500; ++round) {
    std::string damaged = package;
    // One to four bytes change, and every third round also cuts the file short.
    for (int i = random() % 4; i >= 0; --i) damaged[random() % damaged.size()] = random();
    if (round % 3 == 0) damaged.resize(random() % damaged.size());
    std::filesystem::remove(folder / "damaged.zip");
    WriteFile(folder / "damaged.zip", damaged);
    try {
      // Damage may go unnoticed or raise InvalidDataError; another exception fails the test. The
      // limit of 16 MiB keeps a false length from filling the memory.
      EXPECT_LE(Archive(folder / "damaged.zip").Read("assets/ui/help.json").size(), 1u << 24);
    } catch (const InvalidDataError&) {
    }
  }
}

TEST(Inflate, GivesExactlyTheKnownSize) {
  const std::string packed = Pack(help);
  EXPECT_EQ(Inflate(packed, help.size()), help);
  // Whatever follows the end of the packed data is ignored.
  EXPECT_EQ(Inflate(packed + "rest", help.size()), help);
  EXPECT_EQ(Inflate(Pack(""), 0), "");
  for (size_t size : {size_t{0}, help.size() - 1, help.size() + 1})
    EXPECT_THROW(Inflate(packed, size), InvalidDataError) << size;
  // Every shorter beginning must fail, even one that lacks only the last byte.
  for (size_t length = 0; length < packed.size(); ++length)
    EXPECT_THROW(Inflate(packed.substr(0, length), help.size()), InvalidDataError) << length;
}

TEST(Inflate, SurvivesDamage) {
  std::string text;
  std::mt19937 random(4);
  while (text.size() < 5000) text += std::string(random() % 40, static_cast<char>(random()));
  const std::string packed = Pack(text);
  for (int round = 0; round < 3000; ++round) {
    std::string damaged = packed;
    for (int i = random() % 3; i >= 0; --i) damaged[random() % damaged.size()] = random();
    try {
      // Changed bytes may still unpack to other text, so only the size is compared.
      EXPECT_EQ(Inflate(damaged, text.size()).size(), text.size());
    } catch (const InvalidDataError&) {
    }
  }
}
