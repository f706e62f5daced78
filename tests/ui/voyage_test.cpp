/*
 * Checks the layout and the small decisions of the menus: rectangles of the desk and the dialogue,
 * the login hint, the selection on a page and the search for game systems. Everything here is
 * computed from plain arguments, without a screen or an engine. The tables put ordinary input
 * beside blank, out-of-range and empty input, since these functions are expected to answer with
 * something usable.
 */
#include "ui/voyage.h"

#include <gtest/gtest.h>

#include "ui/game_systems.h"
#include "ui/system_window.h"

namespace {

// The layouts divide floats, so sides are compared to a hundredth instead of exactly.
void ExpectRect(const Rect& rect, const Rect& expected) {
  EXPECT_NEAR(rect.x, expected.x, 0.01f);
  EXPECT_NEAR(rect.y, expected.y, 0.01f);
  EXPECT_NEAR(rect.width, expected.width, 0.01f);
  EXPECT_NEAR(rect.height, expected.height, 0.01f);
}

TEST(Voyage, TheDeskFillsTheSafeArea) {
  const QzVoyage249::Desk desk({0, 0, 1280, 720});
  ExpectRect(desk.Frame, {12, 10, 1256, 700});
  ExpectRect(desk.Grid, {281, 142, 969, 485});
  ExpectRect(desk.Category(5), {28, 400, 239, 58});
  // Cards lie in two columns with gaps of 10: (969 - 10) / 2 = 479.5 wide. Card 5, counted from 0,
  // is the right one of the third row: x = 281 + 479.5 + 10 and y = 142 + 2 * (155 + 10) = 472.
  ExpectRect(desk.Card(5), {770.5f, 472, 479.5f, 155});
  ExpectRect(desk.Page, {436, 646, 659, 48});
}

TEST(Voyage, TheDialogueKeepsRoomForItsAnswers) {
  const QzVoyage249::Dialogue wide({0, 0, 1280, 720});
  ExpectRect(wide.Frame, {50, 48, 1180, 624});
  ExpectRect(wide.Answers, {673.6f, 178, 534.4f, 393});
  // Choice 1 is the second answer: 178 + 80 + a gap of 7 = 265.
  ExpectRect(wide.Choice(1), {673.6f, 265, 534.4f, 80});
  const QzVoyage249::Dialogue narrow({0, 0, 600, 720});
  EXPECT_FLOAT_EQ(narrow.Answers.x, 346);
  EXPECT_FLOAT_EQ(narrow.Answers.width, 216);
}

TEST(Voyage, TheLoginHintSaysWhatIsMissing) {
  // A blank account counts as missing, but a blank password does not, as a space may belong to it.
  // Channels are limited to 1 to 5, so 0 becomes CH 01 and 9 becomes CH 05.
  const struct {
    const char *account, *password;
    int channel;
    const char* hint;
  } cases[] = {
      {" ", "x", 1, "Start with your account name."},
      {"eva", "", 1, "Enter the password for this account."},
      {"eva", " ", 0, "Entering channel CH 01"},
      {"eva", "x", 9, "Entering channel CH 05"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(QzVoyage249::LoginHint(c.account, c.password, c.channel, true), c.hint);
}

TEST(SystemWindow, WhatIsChosenIsAlwaysOnThePage) {
  const int64_t ids[] = {10, 20, 30, 40, 50};
  // Pages hold two ids. 20 is not on page 1, so that page's first, 30, is chosen. Page 9 becomes
  // the last page, which holds only 50, and page -1 becomes the first.
  const struct {
    int64_t current;
    int page;
    int64_t chosen;
  } cases[] = {{20, 0, 20}, {20, 1, 30}, {7, 0, 10}, {50, 9, 50}, {10, -1, 10}};
  for (const auto& c : cases) EXPECT_EQ(QzSystemWindowPolicy::Selection(c.current, ids, c.page, 2), c.chosen);
  EXPECT_EQ(QzSystemWindowPolicy::Selection(10, {}, 0, 2), -1);
}

TEST(GameSystems, AreFoundWithoutAccents) {
  // Blanks around the query, case and accents don't matter. A blank query lists the whole
  // category, and a category and a query must both match. The order of the routes is compared too.
  const struct {
    std::optional<SystemCategory> category;
    const char* query;
    std::vector<std::string_view> routes;
  } cases[] = {
      {{}, "  HÁTAS ", {"Hátasok"}},
      {{}, "kaloz", {"Kalóz pontok · Kincstár", "Kalóz krónika"}},
      {{}, "switchbot", {"Switchbot"}},  // another one has only its icon
      {SystemCategory::Settings, " ", {"Beállítások", "Elrendezés", "Mobilos hibajelentés"}},
      {SystemCategory::Settings, "hatas", {}},
  };
  for (const auto& c : cases) {
    std::vector<std::string_view> routes;
    for (const auto* entry : QzPcSystemsV156::Find(c.category, c.query)) routes.push_back(entry->route);
    EXPECT_EQ(routes, c.routes) << c.query;
  }
}

}  // namespace
