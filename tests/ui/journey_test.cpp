/*
 * Checks the plain functions behind the journey screens: what Back closes, how panels are titled
 * and how amounts are shortened.
 */
#include "ui/journey.h"

#include <gtest/gtest.h>

namespace {

TEST(Journey, BackClosesWhatIsOnTop) {
  using Back = QzJourneyPresentation::BackAction;
  const struct {
    QzJourneyPresentation::Open open;
    Back closes;
  } cases[] = {
      {{.keyboard = true, .world = true, .quest = true, .panel = "Leltár"}, Back::Keyboard},
      {{.creation = true, .panel = "Leltár"}, Back::Creation},
      {{.quest = true}, Back::Login},
      {{.world = true, .quest = true, .panel = "Leltár"}, Back::Quest},
      {{.world = true, .creation = true, .panel = "Leltár"}, Back::Panel},
      {{.world = true}, Back::Settings},
  };
  for (const auto& c : cases) EXPECT_EQ(QzJourneyPresentation::Back(c.open), c.closes);
}

TEST(Journey, PanelsHaveTitlesInTheLanguageOfThePlayer) {
  const struct {
    const char *panel, *hungarian, *english;
  } cases[] = {
      {"Játékosboltok", "Offline bolt", "Offline shop"},
      {"Kalóz krónika", "Ajándéknapló · Napi feladataim", "Gift journal · Daily tasks"},
      {"Leltár", "Leltár", "Inventory"},
      {"Itemshop", "Itemshop", "Itemshop"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(QzJourneyPresentation::Title(c.panel, false), c.hungarian);
    EXPECT_EQ(QzJourneyPresentation::Title(c.panel, true), c.english);
  }
}

TEST(Journey, LargeAmountsAreShort) {
  const struct {
    int64_t amount;
    // The unit is chosen before rounding, so 999,999,999 is still counted in millions and becomes
    // "1000 M", not "1 B". Amounts below zero show as 0.
    const char *english, *hungarian;
  } cases[] = {
      {-5, "0", "0"},
      {999'999, "999,999", "999\u00a0999"},
      {1'500'000, "1.5 M", "1,5 M"},
      {999'999'999, "1000 M", "1000 M"},
      {2'000'000'000, "2 B", "2 B"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(QzJourneyPresentation::Amount(c.amount, true), c.english);
    EXPECT_EQ(QzJourneyPresentation::Amount(c.amount, false), c.hungarian);
  }
}

}  // namespace
