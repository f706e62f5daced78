/*
 * Checks where a taskbar picture comes from and how it takes on the colours of a design. `Taskbar`
 * supplies catalogues from a map and gives one small picture for every file, noting what was asked
 * for. `FileOf` shows which catalogue entry won, and `Themed` sets a design and fetches the
 * recoloured picture in a frame, since both need the kit to be drawing.
 */
#include "ui/taskbar_art.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/render/graphics.h"
#include "tests/ui/screen.h"

namespace {

// Content whose every picture is the same one.
struct Taskbar {
  Screen screen{true};
  std::map<std::string, std::string> catalogues;
  std::string asked;  // for which picture, and which part of it
  std::unique_ptr<Texture> picture = std::make_unique<Texture>(2, 3, TextureOptions{.wrap = Wrap::Clamp});

  Taskbar() {
    screen.ui.questions.ContentText = [this](const std::string& path) -> std::string {
      if (path.starts_with("locale/")) return R"({"schema":222,"rows":[]})";
      const auto found = catalogues.find(path);
      // A catalogue that a test doesn't set fails like a file that can't be read, and the others
      // must still count.
      if (found == catalogues.end()) throw InputOutputError(path);
      return found->second;
    };
    screen.ui.questions.ContentPicture = [this](const std::string& file, const Rect& part) {
      asked = file + ' ' + std::to_string(int(part.x)) + ' ' + std::to_string(int(part.width));
      return picture.get();
    };
    const std::span<Color32> pixels = picture->Write();
    // Five dark, half transparent pixels and a bright one at the end, so one picture shows both
    // what is recoloured and what is kept.
    std::ranges::fill(pixels, Color32{0, 0, 0, 128});
    pixels[5] = {255, 200, 30, 255};
    picture->ReleasePixels();
  }

  std::string FileOf(std::string_view key) {
    // Cleared first, so an empty answer means that no picture was asked for.
    asked.clear();
    screen.Show([&] { PcTaskbarTexture(key); });
    return asked;
  }
  // As the next picture shows it, with its pixels.
  Texture* Themed(int design, std::vector<Color32>* pixels = nullptr) {
    SetPcUiDesign(design);
    Texture* themed = nullptr;
    screen.Show([&] {
      // The pixels are copied within the frame, and only from a recoloured picture, as the plain
      // one is what the test already has.
      themed = ThemedTaskbarTexture("bar", picture.get());
      if (pixels && themed != picture.get()) pixels->assign(themed->Pixels().begin(), themed->Pixels().end());
    });
    return themed;
  }
};

TEST(TaskbarArt, TakesEachPictureFromTheLastCatalogueThatHasIt) {
  Taskbar taskbar;
  // A crop is left, top, right and bottom. The three numbers of "whole" are no crop, so the whole
  // picture is used. From -9 to 2147483647 is wider than an int can hold, so "huge" is refused, as
  // are files outside the catalogue's own folder.
  taskbar.catalogues["ui/pc-v069/catalog.json"] = R"({"sprites":[
      {"key":"bar","file":"ui/pc-v069/old.png"},
      {"key":"whole","file":"ui/pc-v069/whole.png","source":"x","crop":[1,2,3]},
      {"key":"huge","file":"ui/pc-v069/a.png","crop":[-9,0,2147483647,9]},
      {"key":"strange","file":"ui/pc-v080/a.png"},
      {"key":"above","file":"ui/pc-v069/../a.png"}]})";
  // Text that can't be parsed must not hide the catalogues before and after it.
  taskbar.catalogues["ui/pc-v080/catalog.json"] = "{broken";
  taskbar.catalogues["ui/pc-v100/catalog.json"] =
      R"({"sprites":[{"key":"bar","file":"ui/pc-v100/new.png","crop":[10,0,30,20]}]})";
  // The later catalogue wins, and its crop from 10 to 30 is 20 wide.
  EXPECT_EQ(taskbar.FileOf("bar"), "ui/pc-v100/new.png 10 20");
  EXPECT_EQ(taskbar.FileOf("whole"), "ui/pc-v069/whole.png 0 0");
  for (const char* key : {"huge", "strange", "above", "unknown"}) EXPECT_EQ(taskbar.FileOf(key), "") << key;
}

TEST(TaskbarArt, WhatIsDarkTakesTheColourOfTheDesign) {
  Taskbar taskbar;
  EXPECT_EQ(taskbar.Themed(0), taskbar.picture.get());
  std::vector<Color32> pixels;
  EXPECT_NE(taskbar.Themed(7, &pixels), taskbar.picture.get());
  // Read after `Themed(7)`, which has set the design that these colours belong to.
  const QzPcRuntimePalette& colors = PcUiPalette();
  const auto ground = [](uint32_t packed) {
    Color32 color = ToColor32(QzPcRuntimePalette::RawColorOf(packed));
    color.a = 128;
    return color;
  };
  ASSERT_EQ(pixels.size(), 6);
  EXPECT_EQ(pixels[0], ground(colors.Bottom));
  // Two pixels to a row, the lowest row first. The three rows go from `Bottom` through an even mix
  // to `Top`, and each dark pixel keeps its alpha of 128.
  EXPECT_EQ(pixels[2], ground(QzPcRuntimePalette::Blend(colors.Bottom, colors.Top, 0.5)));
  EXPECT_EQ(pixels[4], ground(colors.Top));
  EXPECT_EQ(pixels[5], (Color32{255, 200, 30, 255}));
}

TEST(TaskbarArt, IsRecolouredOnceForEachDesign) {
  Taskbar taskbar;
  // A handle notices when its texture is destroyed, which a bare pointer couldn't tell.
  const Handle<Texture> first = *taskbar.Themed(3);
  EXPECT_EQ(taskbar.Themed(3), first.Get());
  taskbar.Themed(4);
  // Choosing another design frees the picture made for the last one, so they don't pile up.
  EXPECT_EQ(first.Get(), nullptr);
}

TEST(TaskbarArt, StaysAsItIsAfterAFailureUntilAnotherDesignIsChosen) {
  Taskbar taskbar;
  // 2048 by 1025 is 2 099 200 pixels, too many to recolour, so the picture comes back as it is.
  // The small one is kept for later.
  auto sound = std::exchange(taskbar.picture, std::make_unique<Texture>(2048, 1025));
  EXPECT_EQ(taskbar.Themed(3), taskbar.picture.get());
  taskbar.picture = std::move(sound);
  // The picture would now do, but design 3 has failed and isn't tried again in each frame. Design
  // 4 starts afresh.
  EXPECT_EQ(taskbar.Themed(3), taskbar.picture.get());
  EXPECT_NE(taskbar.Themed(4), taskbar.picture.get());
}

}  // namespace
