/*
 * Checks how interface texts are chosen, filled with numbers, shortened and styled, and how a
 * small cache of prepared texts forgets. A Screen stands in for the running interface, and its
 * language and theme can be changed between calls. The functions under test read that shared state
 * when called, so the same call gives another result afterwards.
 */
#include <gtest/gtest.h>

#include "tests/ui/screen.h"
#include "ui/presentation_cache.h"

namespace {

// Only the exact code "en" gives English; an empty or capitalised code falls back to Hungarian.
TEST(Texts, ShowInThePlayersLanguage) {
  Screen screen;
  for (auto [language, text] :
       {std::pair{"hu", "Kilépés"}, {"en", "Leave"}, {"", "Kilépés"}, {"EN", "Kilépés"}}) {
    screen.ui.language = language;
    EXPECT_EQ(LL("Kilépés", "Leave"), text) << language;
  }
}

// The argument "{} kard" holds braces itself and has to come out unchanged, so inserted text is
// not read as a pattern again.
TEST(Texts, HoldNumbersAsThePlayerWritesThem) {
  Screen screen;
  const auto text = [] {
    return Phrase(LL("{}: {} Yang, {} %", "{}: {} Yang, {}%"), "{} kard", -1'234'567, 12.5f);
  };
  EXPECT_EQ(text(), "{} kard: -1\u00a0234\u00a0567 Yang, 12,5 %");
  screen.ui.language = "en";
  EXPECT_EQ(text(), "{} kard: -1,234,567 Yang, 12.5%");
}

TEST(Texts, AreShortenedToWhatFits) {
  Screen screen;
  screen.Show([] {});
  const Style& style = Theme().label;
  const float three = gui::SizeOf("Kov…", style).x;
  EXPECT_EQ(LoginEllipsis("Kovácsok", style, gui::SizeOf("Kovácsok", style).x), "Kovácsok");
  EXPECT_EQ(LoginEllipsis("Kovácsok", style, three + 0.5f), "Kov…");
  // Not even one letter fits in 3, yet the ellipsis stays, so a shortened name is never shown as
  // nothing.
  EXPECT_EQ(LoginEllipsis("Kovácsok", style, 3), "…");
}

TEST(Texts, GetTheLargestLettersThatHaveRoom) {
  Screen screen;
  screen.Show([] {});
  const std::string experience = Number(1'234'567'890'123'456);
  for (float width = 60; width < 200; ++width) {
    const int size = FittingSize(experience, width, 17);
    // FittingSize is not told the weight, so its answer has to fit bold letters too.
    for (bool bold : {false, true})
      EXPECT_LE(gui::SizeOf(experience, {.size = float(size), .bold = bold}).x, width) << bold;
  }
}

TEST(Texts, StylesAreMadeOnceAndCaptionsFollowTheTheme) {
  Screen screen;
  screen.Show([] {});
  const Style& caption = Caption(14, Anchor::MiddleLeft);
  EXPECT_NE(&Caption(14, Anchor::MiddleCenter), &caption);
  const Color pink{1, 0.5f, 0.7f};
  screen.ui.theme.label.normal.text = pink;
  // This repeated call returns the same object with the new theme colour in it, which the
  // reference taken earlier then shows.
  EXPECT_EQ(&Caption(14, Anchor::MiddleLeft), &caption);
  EXPECT_EQ(caption.normal.text, pink);
  EXPECT_NE(&MallTextV155(14, pink, Anchor::MiddleLeft), &MallTextV155(14, {}, Anchor::MiddleLeft));
}

TEST(PresentationCache, ForgetsAllWhenItIsFullOrAnotherScopeComes) {
  QzPresentationCache cache;
  // Put names no scope, so this lookup comes first to make "hu" the current one.
  EXPECT_EQ(cache.TryGet("hu", 1), nullptr);
  for (int key = 0; key < 512; ++key) cache.Put(key, "Lovag");
  ASSERT_NE(cache.TryGet("hu", 1), nullptr);
  // With 512 entries held, the next one empties the cache before it is stored itself.
  cache.Put(512, "Hős");
  EXPECT_EQ(cache.TryGet("hu", 1), nullptr);
  ASSERT_NE(cache.TryGet("hu", 512), nullptr);
  EXPECT_EQ(*cache.TryGet("hu", 512), "Hős");
  EXPECT_EQ(cache.TryGet("en", 512), nullptr);
}

}  // namespace
