/*
 * Writes files into a Content and reads them back through its assets as bytes, text, textures,
 * cut-out pictures and materials. Content.Open comes after the files are written and before they
 * are asked for. Textures are kept and given again for the same request, which the tests see by
 * comparing addresses; the interface and the world have separate ones for the same file. Several
 * tests end by counting open handles, as a failure must not leave a file open.
 */
#include "assets/native_assets.h"

#include <gtest/gtest.h>

#include "assets/surface_shaders.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/device/image.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/render/material.h"
#include "tests/support/content.h"

namespace {

constexpr Color32 red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255}, white;

// Two columns and two rows, the top row first.
const std::string picture = WritePng({2, 2, {red, green, blue, white}});

std::vector<Color32> PixelsOf(const Texture& texture) {
  return {texture.Pixels().begin(), texture.Pixels().end()};
}

}  // namespace

TEST(NativeAssets, GiveFilesAndSayWhatIsWrong) {
  Content content;
  content.Write("ui/text.txt", "\xEF\xBB\xBFk\xFF");
  content.Write("empty", "");
  content.Write("../secret", "outside");
  content.Open();

  // Read gives the bytes as they are. Text keeps the byte order mark, and the byte FF, which can't
  // occur in UTF-8, becomes the replacement character.
  EXPECT_EQ(content.assets.Read("ui/text.txt"), "\xEF\xBB\xBFk\xFF");
  EXPECT_EQ(content.assets.Text("ui/text.txt"), "\uFEFFk\uFFFD");
  EXPECT_EQ(FailureOf([&] { content.assets.Read("empty"); }), "Hibás erőforrásméret.");
  // The file outside was really written, and ui/../ui/text.txt would lead to one that exists: a
  // path with .. is refused for its form. A folder and an empty path are no files either.
  for (std::string path : {"ui/missing", "../secret", "ui/../ui/text.txt", "ui", ""})
    EXPECT_EQ(FailureOf([&] { content.assets.Read(path); }), path + ": not in the content");
  EXPECT_EQ(content.OpenHandles(), 0);
}

TEST(NativeAssets, TurnPicturesForTheInterfaceOnly) {
  Content content;
  content.Write("a.tga", picture);  // formats are told apart by what is in the file
  content.Open();

  Texture& upright = content.assets.Texture("a.tga", true);
  // For the interface the bottom row comes first. In the world the rows stay as they are, the
  // picture repeats, and 2 x 2 pixels give two levels, the second of 1 x 1.
  EXPECT_EQ(PixelsOf(upright), (std::vector{blue, white, red, green}));
  EXPECT_EQ(upright.Options().wrap, Wrap::Clamp);
  EXPECT_EQ(upright.Levels(), 1);
  Texture& world = content.assets.Texture("a.tga", false);
  EXPECT_EQ(PixelsOf(world), (std::vector{red, green, blue, white}));
  EXPECT_EQ(world.Options().wrap, Wrap::Repeat);
  EXPECT_EQ(world.Levels(), 2);
  // No name means the one white texture that the graphics already have, not a copy of it.
  EXPECT_EQ(&content.assets.Texture("", false), &content.engine.graphics.White());
}

TEST(NativeAssets, CutPartsOutOfPictures) {
  Content content;
  content.Write("a.png", picture);
  content.Write("broken.png", picture.substr(0, 40));
  content.Open();

  // The right and bottom edges are not included: this is column 1 with both rows, green above
  // white, given bottom row first.
  EXPECT_EQ(PixelsOf(content.assets.SubImage("a.png", 1, 0, 2, 2)), (std::vector{white, green}));
  // No width, no height, beyond each of three edges, left and right exchanged, and a height too
  // large for an int, so the edges have to be checked before they are subtracted.
  for (auto [left, top, right, bottom] : {std::array{0, 0, 0, 1},
                                          {0, 1, 1, 1},
                                          {-1, 0, 1, 1},
                                          {0, 0, 3, 1},
                                          {0, 0, 1, 3},
                                          {2, 0, 1, 1},
                                          {0, INT_MIN, 1, INT_MAX}})
    EXPECT_EQ(FailureOf([&] { content.assets.SubImage("a.png", left, top, right, bottom); }),
              "Érvénytelen eredeti ikonrészlet.");
  // The first 40 bytes of a PNG hold its size but not its pixels, so this fails while unpacking.
  EXPECT_NE(FailureOf([&] { content.assets.Texture("broken.png", true); }), "");
  EXPECT_EQ(content.OpenHandles(), 0);
}

// An atlas may be larger than one texture.
TEST(NativeAssets, CutPartsOutOfLargePictures) {
  Content content;
  constexpr int width = 8192, height = 4100;
  // The header of a TGA file, low bytes first: 0x2000 = 8192 wide and 0x1004 = 4100 high. The
  // length 18 must be given, or the string would end at the first zero.
  std::string atlas("\0\0\x0A\0\0\0\0\0\0\0\0\0\x00\x20\x04\x10\x20\x28", 18);  // packed, 32 bits
  const std::string packet("\xFF\xFF\0\0\xFF", 5);                              // 128 blue pixels
  // A row takes 8192 / 128 = 64 packets, so none runs over its end. The file has 262400 of them,
  // little more than a megabyte.
  for (int pixels = 0; pixels < width * height; pixels += 128) atlas += packet;
  content.Write("atlas.tga", atlas);
  content.Open();
  // The last pixel can be had although the whole picture is refused as a texture just below.
  EXPECT_EQ(PixelsOf(content.assets.SubImage("atlas.tga", width - 1, height - 1, width, height)),
            std::vector{blue});
  EXPECT_EQ(FailureOf([&] { content.assets.Texture("atlas.tga", true); }), "Érvénytelen képméret.");
}

TEST(NativeAssets, KeepOnlyInterfacePicturesWhenTheWorldGoes) {
  Content content;
  content.Write("a.png", picture);
  content.Open();
  const Handle<Texture> world = content.assets.Texture("a.png", false);
  const Handle<Texture> icon = content.assets.SubImage("a.png", 0, 0, 1, 1);
  const Handle<Texture> page = content.assets.Texture("a.png", true);
  EXPECT_EQ(&content.assets.Texture("a.png", false), world.Get());

  LogCapture log;
  content.assets.ReleaseWorldTextures();
  // The second call finds nothing to release and must not log a line. The count is 1 although the
  // world's texture was asked for twice.
  content.assets.ReleaseWorldTextures();
  EXPECT_TRUE(world.Lost());
  EXPECT_EQ(&content.assets.SubImage("a.png", 0, 0, 1, 1), icon.Get());
  EXPECT_EQ(&content.assets.Texture("a.png", true), page.Get());
  ASSERT_EQ(log.Lines().size(), 1u);
  EXPECT_EQ(log.Lines()[0].text, "QZ_MORV_WORLD_TEXTURES_RELEASED count=1");
}

TEST(NativeAssets, PreferDownloadedContent) {
  Content content;
  ScratchFolder downloaded;
  content.Write("a", "packaged");
  content.Write("b", "packaged");
  WriteFile(downloaded / "a", "downloaded");
  content.Open();
  EXPECT_EQ(content.assets.Read("a"), "packaged");
  EXPECT_FALSE(content.assets.HasContentRoot272());

  // The answer counts from Initialize on. The choice is made for each file: b isn't among the
  // downloaded ones and still comes from the package.
  content.updates->On("activeRoot", [&] { return downloaded / ""; });
  content.assets.Initialize(true);
  EXPECT_EQ(content.assets.Read("a"), "downloaded");
  EXPECT_EQ(content.assets.Read("b"), "packaged");
  EXPECT_TRUE(content.assets.HasContentRoot272());
}

TEST(NativeAssets, MakeMaterialsOfTheirOwn) {
  Content content;
  content.Write("a.png", picture);
  content.Open();
  const auto wall = content.assets.WorldMaterial("a.png", true);
  const auto hair = content.assets.CharacterMaterial("a.png", false);
  EXPECT_EQ(wall->GetShader()->name, "Qz/OriginalSurface");
  // Materials have properties of their own but share the world's texture, the one that isn't
  // turned over.
  EXPECT_EQ(wall->properties.GetTexture("_MainTex"), &content.assets.Texture("a.png", false));
  EXPECT_EQ(wall->properties.Float("_AlphaClip"), 1);
  EXPECT_EQ(wall->properties.Float("_WorldSurface"), 1);
  EXPECT_EQ(hair->properties.Float("_AlphaClip"), 0);
  EXPECT_EQ(hair->properties.Float("_AlphaCutoff"), 0.0019607844f);
}

TEST(SurfaceShaders, CanBeBuilt) {
  Engine engine({.time = Clock::Mode::Steady});
  const QzMorvNativeAssets assets(engine);
  for (const char* name : {surfaceShader, vegetationShader, waterShader, terrainShader})
    EXPECT_TRUE(engine.graphics.shaders.Find(name)->supported) << name;
}
