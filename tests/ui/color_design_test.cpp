/*
 * Checks that the number of the colour design comes from the preferences, stays between 0 and 11
 * and changes the shared styles, and that surfaces draw ornaments only where they fit. Drawing
 * stores a number, shows one picture and counts the thin lines in it.
 */
#include "ui/color_design.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/device/preferences.h"
#include "tests/ui/screen.h"

namespace {

struct Drawing {
  explicit Drawing(std::function<void()> draw, int stored = 0) {
    // This has to come before the first frame, as the design is read only once.
    screen.engine.preferences.SetInt("QzPanelDesignV105", stored);
    screen.Show(std::move(draw));
  }
  // How many one-unit lines of that length there are, in the colour.
  int Lines(float length, uint32_t color) const {
    return static_cast<int>(std::ranges::count_if(screen.probe.Items(), [&](const GuiItem& item) {
      return item.kind == GuiItem::Kind::Fill && item.rect.width == length && item.rect.height == 1 &&
             item.color == QzPcRuntimePalette::ColorOf(color);
    }));
  }
  Screen screen;
};

TEST(ColorDesign, IsReadOnceAndKeptWhenItIsChosen) {
  // A stored number out of range is moved to the nearest end: 15 becomes 11, and -3 becomes 0.
  for (const auto& [stored, read] : {std::pair{15, 11}, {-3, 0}, {4, 4}}) {
    const Drawing drawing([] {}, stored);
    EXPECT_EQ(PcUiDesign(), read);
  }
  Drawing drawing([] {});
  SetPcUiDesign(3);
  // A choice out of range is ignored instead, so 3 stays, here and in the preferences.
  SetPcUiDesign(12);
  EXPECT_EQ(PcUiDesign(), 3);
  EXPECT_EQ(drawing.screen.engine.preferences.GetInt("QzPanelDesignV105"), 3);
}

TEST(ColorDesign, SharedStylesFollowIt) {
  Drawing drawing([] {});
  const Texture* before = Theme().button.normal.background.Get();
  SetPcUiDesign(1);
  EXPECT_EQ(Theme().label.normal.text, QzPcRuntimePalette::RawColorOf(0xffe6eef0));
  EXPECT_NE(Theme().button.normal.background.Get(), before);
  SetPcUiDesign(0);
  EXPECT_EQ(Theme().button.normal.background.Get(), before);  // made only once
}

TEST(ColorDesign, SurfacesHaveOrnamentsWhereThereIsRoom) {
  const Drawing drawing([] {
    PremiumSurface198({100, 100, 12, 40}, SurfaceRole::Shell);
    PremiumSurface198({200, 100, 60, 40}, SurfaceRole::Shell);
    PremiumSurface198({300, 100, 400, 40}, SurfaceRole::Title);
    PremiumSurface198({0, 0, 0, 40}, SurfaceRole::Title);
  });
  const QzPcRuntimePalette& colors = PcUiPalette();
  EXPECT_EQ(drawing.Lines(10, QzPcRuntimePalette::Blend(colors.Edge, colors.Accent, 0.45)), 4);
  // Inner lines are 6 shorter than their surface: 60 - 6 = 54 for the second one. The first would
  // get 12 - 6 = 6, but is too narrow for them and keeps only its two edges of 12.
  EXPECT_EQ(drawing.Lines(54, colors.Inner), 2);
  EXPECT_EQ(drawing.Lines(6, colors.Inner), 0);
  EXPECT_EQ(drawing.Lines(88, colors.Accent), 1);
  EXPECT_EQ(drawing.Lines(12, colors.Edge), 2);
}

}  // namespace
