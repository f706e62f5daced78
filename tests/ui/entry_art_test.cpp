/*
 * Checks the pictures of the entry screens: a missing one is asked for and logged once, and the
 * layout functions keep logo and status inside the safe area.
 */
#include "ui/entry_art.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "tests/ui/screen.h"

namespace {

using Presentation = QzEntryPresentationV139;

TEST(EntryArt, AMissingPictureIsToldOnce) {
  Screen screen;
  int asked = 0;
  screen.ui.questions.ContentPicture = [&](const std::string& file, const Rect&) -> Texture* {
    ++asked;
    throw InputOutputError(file);
  };
  const LogCapture log;
  screen.Show([] { EXPECT_FALSE(EntryImage("background")); });
  // The second frame must use the remembered failure; otherwise each frame would load and log
  // again.
  screen.Show([] { EXPECT_FALSE(EntryImage("background")); });
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(log.Count("QZ_ENTRY_ART_UNAVAILABLE key=background type=InputOutputError"), 1);
}

TEST(EntryArt, LoadingScreensKeepToTheSafeArea) {
  // The logo is centred on the display, at 640 - 56 = 584, then pushed into the safe area, to 600
  // in the narrow one. The status shares the logo's centre, there 656, and keeps 24 from the edge
  // at 600, so just 2 * 32 = 64 of its 760 remain.
  const Rect display{-100, 0, 1480, 720}, safe{0, 0, 1280, 700}, narrow{600, 0, 300, 700};
  EXPECT_EQ(Presentation::LoadingLogoV140(display, safe), (Rect{584, 554, 112, 112}));
  EXPECT_EQ(Presentation::LoadingLogoV140(display, narrow), (Rect{600, 554, 112, 112}));
  EXPECT_EQ(Presentation::LoadingStatusV140(display, safe, 280, 110, 760), (Rect{260, 420, 760, 110}));
  EXPECT_EQ(Presentation::LoadingStatusV140(display, narrow, 280, 110, 760), (Rect{624, 420, 64, 110}));
}

TEST(EntryArt, PicturesCoverTheDisplayInTheirOwnShape) {
  // A picture twice as wide as its place shows its middle half, from 0.25 to 0.75.
  EXPECT_EQ(Presentation::CoverUv(200, 100, {0, 0, 100, 100}), (Rect{0.25f, 0, 0.5f, 1}));
  EXPECT_EQ(Presentation::CoverUv(100, 100, {0, 0, 200, 100}), (Rect{0, 0.25f, 1, 0.5f}));
}

}  // namespace
