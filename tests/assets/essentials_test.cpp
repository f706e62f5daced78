/*
 * Checks the loading of the essential chest, the fox models and the bundled help. The fixture
 * starts out sound, and Failure() packs the current chest and manifest, loads them and returns the
 * refusal, so a test must change the fixture before calling it. The chest and the manifest go into
 * the application package, while the files they name lie among the content's assets, and sizes and
 * digests tie the two together.
 */
#include "assets/essentials.h"

#include <gtest/gtest.h>

#include "assets/catalogues.h"
#include "engine/base/log.h"
#include "engine/device/archive.h"
#include "engine/device/hash.h"
#include "engine/device/image.h"
#include "engine/json/record.h"
#include "tests/support/content.h"

namespace {

const std::string icon = WritePng({1, 1, {Color32()}});

// Everything as it must be; each test spoils something.
struct Essentials : testing::Test {
  Content content;
  Catalogues catalogues;
  QzEssentials272 essentials{content.engine.modules, content.assets};

  QzEssentialChest272 chest{.schema = 272,
                            .id = 987500,
                            .nameHu = "Láda",
                            .nameEn = "Chest",
                            .icon = "items/icons/chest.png",
                            .kind = "GIFTBOX"};
  struct Manifest {
    int schema = 272;
    std::vector<QzEssentialFile272> files;
  } manifest;

  Essentials() {
    content.Write(chest.icon, icon);
    content.Write("actors/arctic-v268/fox.dds", "fur");
    content.Open();
    // Sixteen entries for the same 3-byte file; the icon below makes seventeen, the number the log
    // line reports.
    manifest.files.assign(16, {"actors/arctic-v268/fox.dds", Sha256("fur"), 3});
    manifest.files.push_back({chest.icon, Sha256(icon), static_cast<int>(icon.size())});
    for (int race = 65004; race <= 65008; ++race) catalogues.actorPaths[race] = "actors/arctic-v268/";
  }

  std::string Failure() {
    content.WritePackage({{"assets/ui/qz72/chest.json", WriteRecord(chest)},
                          {"assets/ui/qz72/critical.json", WriteRecord(manifest)}});
    return FailureOf([&] { essentials.LoadEssentials272(catalogues); });
  }
};

}  // namespace

TEST_F(Essentials, AreVerified) {
  LogCapture log;
  EXPECT_EQ(Failure(), "");
  EXPECT_TRUE(log.Has("QZ72_ESSENTIALS_VERIFIED fox_races=5 original_assets=17 chest_name=ready"));
  EXPECT_EQ(essentials.verifiedCriticalFiles272, 17);
  EXPECT_EQ(essentials.essentialsStatus272, "verified");
  EXPECT_EQ(essentials.chest272->nameEn, "Chest");
  EXPECT_EQ(catalogues.items.at(987500).name, "Láda");
}

TEST_F(Essentials, RefuseWhatIsMissingOrChanged) {
  // A size of 0 is refused along with bad paths, whereas 4 is compared with the real 3 bytes. The
  // spoilt digest keeps its length and differs in one character.
  const struct {
    const char* failure;
    std::function<void(Essentials&)> spoil;
  } cases[] = {
      {"Essential chest identity", [](Essentials& e) { e.chest.id = 1; }},
      {"Essential chest identity", [](Essentials& e) { e.chest.icon = "items/icons/../chest.png"; }},
      {"Essential model manifest", [](Essentials& e) { e.manifest.files.pop_back(); }},
      {"Essential model path", [](Essentials& e) { e.manifest.files[3].path = "actors/arctic-v268/../x"; }},
      {"Essential model path", [](Essentials& e) { e.manifest.files[3].path = "ui/login.jpg"; }},
      {"Essential model path", [](Essentials& e) { e.manifest.files[3].bytes = 0; }},
      {"Essential model size", [](Essentials& e) { e.manifest.files[3].bytes = 4; }},
      {"Essential model digest", [](Essentials& e) { e.manifest.files[3].sha256[0] ^= 1; }},
      {"Essential actor or icon binding", [](Essentials& e) { e.catalogues.actorPaths.erase(65006); }},
  };
  const auto soundChest = chest;
  const auto soundManifest = manifest;
  // Chest and manifest are restored before each case but the catalogues are not, so the case that
  // erases an actor path has to be the last.
  for (const auto& [failure, spoil] : cases) {
    chest = soundChest;
    manifest = soundManifest;
    spoil(*this);
    EXPECT_EQ(Failure(), failure);
    // A refused load must not leave the status at verified.
    EXPECT_EQ(essentials.essentialsStatus272, "not_checked");
  }
}

TEST_F(Essentials, ComeFromTheApplicationAlone) {
  // This copy among the assets must not be read; the package's text has to win where the two
  // differ.
  content.Write("ui/qz72/help.json", "{}");
  content.Open();
  const auto read = [&](const std::string& packaged, const char* path = "ui/qz72/help.json") {
    content.WritePackage({{"assets/ui/qz72/help.json", packaged}});
    return FailureOf([&] { EXPECT_EQ(BundledHelpRead272(content.engine.modules, path), packaged); });
  };
  EXPECT_EQ(read("{}"), "");
  // The limit of 4 MiB is itself allowed, and a text of nothing but spaces shows that the contents
  // are not parsed here.
  EXPECT_EQ(read(std::string(4'194'304, ' ')), "");
  EXPECT_EQ(read("1"), "Bundled help extent");
  EXPECT_EQ(read(std::string(4'194'305, ' ')), "Bundled help extent");
  // This path is approved but absent from the package, so it fails on its size; the next one is
  // refused by name.
  EXPECT_EQ(read("{}", "ui/qz72/chest.json"), "Bundled help extent");
  EXPECT_EQ(read("{}", "ui/login.jpg"), "Unapproved bundled help path");
}
