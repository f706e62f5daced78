/*
 * Offers three pictures of the shop to an Album and compares the files it leaves in a fresh folder
 * with the part that was asked for. A part alone takes all its pictures, and a word after the
 * slash picks one of them. If nothing was saved, FailIfEmpty throws, which is how an unknown word
 * shows.
 */
#include "gallery/album.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "tests/engine/device/scratch_folder.h"

namespace {

// What is in the folder when all pictures of the shop were offered.
std::set<std::string> Saved(const std::string& part) {
  const ScratchFolder scratch;
  const std::string folder = scratch / "pictures";
  Engine engine({.size = {64, 64}, .draw = false});
  Album album({.folder = folder, .part = part});
  for (const char* picture : {"shop", "shop-offer", "shop-review"}) album.Save(engine, picture);
  album.FailIfEmpty();
  std::set<std::string> names;
  // The stem is the file name without folder and ending, so the pictures' format doesn't matter
  // here.
  for (const auto& file : std::filesystem::directory_iterator(folder)) names.insert(file.path().stem());
  return names;
}

}  // namespace

TEST(Album, KeepsWhatWasAskedFor) {
  const std::set<std::string> all{"shop", "shop-offer", "shop-review"};
  EXPECT_EQ(Saved(""), all);
  EXPECT_EQ(Saved("shop"), all);
  EXPECT_EQ(Saved("shop/review"), std::set<std::string>{"shop-review"});
  // Names the one picture that is called like the part itself; "shop" alone would take all three.
  EXPECT_EQ(Saved("shop/shop"), std::set<std::string>{"shop"});
  EXPECT_THROW(Saved("shop/revue"), InvalidOperationError);
}
