/*
 * Checks colours that a palette mixes for a design and holds as packed numbers, then how they are
 * unpacked and drawn. The first tests compare numbers alone. The last one draws one colour in
 * seven ways, runs a frame for each and reads the screen back, so packed, raw and linear colours
 * must all end as the same bytes.
 */
#include "ui/palette.h"

#include <gtest/gtest.h>

#include "engine/render/graphics.h"
#include "tests/ui/screen.h"

namespace {

TEST(Palette, IsMixedFromTheColoursOfItsDesign) {
  const QzPcRuntimePalette& emerald = QzPcRuntimePalette::Get(1);
  EXPECT_EQ(emerald.Ink, 0xff0a201d);
  EXPECT_EQ(emerald.Panel, 0xff10312d);
  EXPECT_EQ(emerald.Edge, 0xff4c7b6d);
  EXPECT_EQ(emerald.Inner, 0xff254b43);
  EXPECT_EQ(emerald.Bottom, 0xff0a201d);
  EXPECT_EQ(emerald.Cell, 0xff081917);
  EXPECT_EQ(emerald.CellEdge, 0xff3a6559);
  const QzPcRuntimePalette& aurora = QzPcRuntimePalette::Get(5);
  EXPECT_EQ(aurora.Panel, 0xff18383b);
  EXPECT_EQ(aurora.Bottom, 0xff22172f);
}

TEST(Palette, AnUnknownDesignIsTheFirst) {
  for (int design : {-1, 12}) EXPECT_EQ(QzPcRuntimePalette::Get(design).Panel, 0xff102731);
}

// Half of 255 is 127.5, which must become 127, or 0x7f. The highest byte is the alpha: 0x33 is 51,
// and 51 / 255 = 0.2.
TEST(Palette, PackedColoursAreCutNotRounded) {
  EXPECT_EQ(QzPcRuntimePalette::Blend(0xff000000, 0xffffffff, 0.5), 0xff7f7f7f);
  EXPECT_EQ(QzPcRuntimePalette::RawColorOf(0x33ff0000), (Color{1, 0, 0, 0.2f}));
}

TEST(Palette, ItsBytesAreTheBytesOnTheScreen) {
  constexpr uint32_t packed = 0xff98afb7;
  const Color seen = QzPcRuntimePalette::RawColorOf(packed);
  const LinearColor light = QzPcRuntimePalette::ColorOf(packed);
  const std::unique_ptr<Texture> picture = UIColor(seen);
  const std::function<void(const Rect&)> ways[] = {
      [&](const Rect& r) { Fill(r, light); },
      [&](const Rect& r) { Fill(r, Paint247(152, 175, 183)); },
      [&](const Rect& r) { MallFillV155(r, seen); },
      [&](const Rect& r) { Round(r, light); },
      [&](const Rect& r) { gui::Picture(r, picture.get()); },
      [&](const Rect& r) { Txt238(r, "■", 90, seen); },
      [&](const Rect& r) { Txt238(r, "■", 90, light); },
  };
  Screen screen(true);
  for (const auto& draw : ways) {
    screen.Show([&] { draw({0, 0, 100, 100}); });
    // The shape covers just a part of the screen, so the pixel with the most green stands for it.
    Color32 brightest{0, 0, 0};
    for (const Color32& pixel : screen.engine.graphics.ReadScreen())
      brightest = std::max(brightest, pixel, [](Color32 a, Color32 b) { return a.g < b.g; });
    EXPECT_EQ(brightest, (Color32{152, 175, 183})) << &draw - ways;
  }
}

}  // namespace
