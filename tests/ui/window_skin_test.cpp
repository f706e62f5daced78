/*
 * Checks how window frames get their pictures and how they are cut and drawn. The picture test
 * replaces the content callbacks of the screen, so it can refuse a picture and count the attempts.
 * The drawing test looks at the finished frame to see how many batches were needed, and the layout
 * test needs no screen at all.
 */
#include "ui/window_skin.h"

#include <gtest/gtest.h>

#include "engine/render/graphics.h"
#include "tests/ui/screen.h"
#include "ui/window_layout.h"

namespace {

TEST(WindowSkin, TriesAPictureAgainAfterAGrowingWhile) {
  Screen screen;
  int reads = 0;
  // Two rows share the name "up", and the first one wins. The rows end differently on purpose, as
  // both kinds of line end have to be read.
  screen.ui.questions.ContentText = [](const std::string&) {
    return "up\tui/pc-frames-v053/a.png\t0\t0\t20\t20\r\nup\tui/pc-frames-v053/b.png\t0\t0\t20\t20\n";
  };
  screen.ui.questions.ContentPicture = [&](const std::string& file, const Rect&) {
    EXPECT_EQ(file, "ui/pc-frames-v053/a.png");
    ++reads;
    return nullptr;
  };
  screen.Show([] { EXPECT_EQ(PcWindowTexture("up"), nullptr); });
  EXPECT_EQ(reads, 1);
  // The waits add up to 3.75 s, so four more reads fall within these 4 s.
  screen.Seconds(4);  // again after 0.25, 0.5, 1 and 2 s
  EXPECT_EQ(reads, 5);
}

TEST(WindowSkin, FramesOfTheDesignNeedNoArtAndAreDrawnInOneGo) {
  Screen screen;
  screen.Show([] {
    EXPECT_TRUE(DrawPcFrame({0, 0, 800, 600}, "board", 32));
    for (const char* frame : {"thin", "gold", "thin"}) {
      EXPECT_TRUE(DrawPcFrame({20, 20, 300, 50}, frame, 16));
      Text({30, 20, 200, 50}, "Kelvor völgye", 14);
    }
    EXPECT_FALSE(DrawPcFrame({0, 0, 0, 50}, "thin", 16));
    EXPECT_FALSE(DrawPcFrame({20, 20, 300, 50}, "silver", 16));
  });
  const auto& items = screen.engine.graphics.LastFrame().items;
  ASSERT_EQ(items.size(), 1u);
  // Frames and texts alternate above, so one that needed a texture of its own would split the
  // batch.
  EXPECT_EQ(std::get<GuiList>(items[0]).batches.size(), 1u);
}

TEST(WindowSkin, CornersOfASmallFrameLeaveNoMiddle) {
  const Rect frame{10, 20, 64, 64};
  // Pieces count row by row from the top left, so 8 is the bottom right corner: 10 + 32 = 42, 20 +
  // 32 = 52. Two corners of 32 use up the 64, which leaves piece 4 empty.
  EXPECT_EQ(QzPcWindowLayout::Piece(frame, 32, 8), Rect(42, 52, 32, 32));
  EXPECT_EQ(QzPcWindowLayout::Piece(frame, 32, 4), Rect(42, 52, 0, 0));
  EXPECT_EQ(QzPcWindowLayout::Piece({0, 0, 200, 100}, 32, 4), Rect(32, 32, 136, 36));
}

}  // namespace
