/*
 * Saves, reads and removes account names in numbered places of the preferences. A name is handed
 * over both as text and as Windows-1250 bytes, which the fixture derives from the text. Spaces
 * around it are dropped, and every refusal comes back as a Failure.
 */
#include "entry/saved_names.h"

#include <gtest/gtest.h>

#include "companions/windows_1250.h"
#include "engine/device/preferences.h"
#include "tests/engine/device/scratch_folder.h"

namespace {

using Failure = QzSavedAccountNames::Failure;

struct SavedNames : testing::Test {
  Preferences preferences{""};
  QzSavedAccountNames names{preferences};

  Failure Save(std::string_view name, int place) { return names.Save(name, ToWindows1250(name), place); }
};

TEST_F(SavedNames, EachHasItsPlace) {
  EXPECT_EQ(Save("  Őrző ", 4), Failure::None);
  EXPECT_EQ(names.Read(4), "Őrző");
  EXPECT_EQ(Save("Vándor", 4), Failure::Taken);
  // The name already stands in place 4, so it is rewritten there and place 0 stays empty, although
  // 0 was asked for.
  EXPECT_EQ(Save("ŐRZŐ", 0), Failure::None);  // the same one, written in another way
  EXPECT_EQ(names.Read(4), "ŐRZŐ");
  EXPECT_EQ(names.Read(0), "");
  EXPECT_EQ(names.Remove(4), Failure::None);
  EXPECT_EQ(names.Read(4), "");
}

TEST_F(SavedNames, OnlyWhatTheServerTakesIsSaved) {
  struct Case {
    std::string name;
    Failure failure;
  };
  const Case cases[] = {{" ", Failure::Blank},
                        {"a\tb", Failure::Invalid},
                        {std::string(30, 'a'), Failure::None},
                        {std::string(31, 'a'), Failure::TooLong}};
  for (const Case& c : cases) EXPECT_EQ(Save(c.name, 0), c.failure) << c.name;
}

TEST(SavedNamesOnAFullDisk, StayAsTheyWere) {
  const ScratchFolder folder;
  // The link names itself, so no file can be opened beneath it. Missing permissions wouldn't stop
  // root.
  std::filesystem::create_symlink("locked", folder / "locked");  // leads nowhere, for root, too
  Preferences preferences(folder / "locked/p.json");
  // The text is kept in memory even though the file can't be written. A Remove or Save that fails
  // afterwards has to leave that memory as it was.
  preferences.SetText("QzEntryAccountName2", "Vándor");
  QzSavedAccountNames names(preferences);
  EXPECT_EQ(names.Remove(2), Failure::Storage);
  EXPECT_EQ(names.Save("Őrző", ToWindows1250("Őrző"), 3), Failure::Storage);
  EXPECT_EQ(names.Read(2), "Vándor");
  EXPECT_EQ(names.Read(3), "");
}

}  // namespace
