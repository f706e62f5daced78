/*
 * Checks the way of a message from SetMessage to toast and history. The feed decides by given
 * times what is new and how long it shows, and the policy hides lines that say little in either
 * language. The screen tests then place the toast beside panels and tap on it: depending on what
 * is open and where the player tapped just before, the tap opens the history, closes the toast or
 * does nothing.
 */
#include <gtest/gtest.h>

#include "assets/native_assets.h"
#include "engine/json/record.h"
#include "tests/support/client.h"
#include "tests/ui/screen.h"
#include "ui/english_catalogue.h"
#include "ui/notice_feed.h"

namespace {

TEST(NoticeFeed, KeepsWhatIsNewAndShowsWhatIsWorthAToast) {
  const std::string routine = "Request sent; waiting for server confirmation.";
  struct Said {
    std::string text;
    bool acted = false;
  };
  struct Case {
    const char* what;
    std::vector<Said> said;  // one each second
    std::vector<std::string> history;
    std::string toast;  // 7.5 s after the last
  };
  // The first message comes at 101 and the second at 102. At 109.5 a toast from 102 is still there
  // and one from 101 is gone, which shows whether the repeat started it anew. Only a tap or
  // another text between does that; spaces around a text make no difference. A routine text goes
  // into the history but is no toast even after a tap.
  const Case cases[] = {
      {"the same again", {{"A"}, {"A"}}, {"A"}, ""},
      {"the same again, after a tap", {{"A"}, {" A ", true}}, {"A"}, "A"},
      {"with another between", {{"A"}, {"B"}, {"A"}}, {"A", "B", "A"}, "A"},
      {"that a request is on its way", {{routine}, {routine, true}}, {routine}, ""},
      {"nothing", {{"A"}, {"  "}}, {"A"}, ""},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    QzNoticeFeed feed;
    double now = 100;
    for (const Said& said : c.said) feed.Observe(said.text, ++now, said.acted);
    std::vector<std::string> history;
    for (const auto& entry : feed.History()) history.push_back(entry.text);
    EXPECT_EQ(history, c.history);
    EXPECT_EQ(feed.Visible(now + 7.5), c.toast);
    EXPECT_EQ(feed.Visible(now + 8), "");
  }
  QzNoticeFeed full;
  for (int i = 0; i < 17; ++i) full.Observe(std::to_string(i), i, false);
  ASSERT_EQ(full.History().size(), 16u);
  // The newest entry comes first, so the seventeenth pushes out "0" at the back.
  EXPECT_EQ(full.History().back().text, "1");
}

TEST(NoticePolicy, HidesChatLinesOfTheSystemThatSayLittle) {
  struct Case {
    int type;
    const char* text;
    bool shown;
  };
  // The whole line has to match, down to the full stop, and only lines of type 1 are ever hidden.
  const Case cases[] = {
      {1, "Connected to CH3.", false},
      {1, "Csatlakoztál CH03-re.", false},
      {1, "Connected to CH6.", true},
      {1, "Connected to CH3", true},
      {0, "Connected to CH3.", true},
      {1, "Emotion sent.", false},
      {1, "", false},
      {0, "", true},
  };
  for (const Case& c : cases) EXPECT_EQ(QzMobileNoticePolicy281::Chat(c.type, c.text), c.shown) << c.text;
}

TEST(NoticePolicy, IsAsQuietInEnglish) {
  Client client;
  client.Seconds(1);
  const auto texts =
      ReadRecord<QzTranslationData222>(client.game.assets->Text("locale/display-en-v222.json"));
  // Runs over each row of the real catalogue, so a new translation of a quiet message fails here
  // until the policy knows it, too.
  for (const auto& [hungarian, english] : *texts->rows)
    EXPECT_EQ(QzMobileNoticePolicy281::Toast(english), QzMobileNoticePolicy281::Toast(hungarian)) << english;
}

TEST(Notices, LeaveTheCloseButtonOfAWindowFree) {
  Screen screen;
  screen.ui.panels.rows = {{.names = {"Bolt"}, .bounds = [] { return Rect{322, 20, 636, 650}; }}};
  screen.Show([] {
    PanelGUI();
    UiKit::Now().overlays.Draw(true);
  });
  OpenPanel("Bolt");
  SetMessage("Your bag is full.");
  screen.engine.Frame();
  EXPECT_TRUE(screen.probe.Shows("Your bag is full."));
  // The window ends at 322 + 636 = 958, so this is its upper right corner. With a panel open the
  // toast stands at the top, near that button, and must let the tap through.
  screen.probe.Tap({922, 49});
  EXPECT_EQ(screen.ui.panels.panel, "");
}

TEST(Notices, TheToastOpensTheHistoryUnlessAPanelIsOpen) {
  Screen screen;
  screen.ui.language = "en";
  screen.Show([] { UiKit::Now().overlays.Draw(true); });
  SetMessage("Your bag is full.");
  screen.engine.Frame();
  // Without a panel the toast is in the lower part; an open one sends it to the top.
  EXPECT_TRUE(NoticeHit({300, 600}));
  OpenPanel("Térkép");
  screen.engine.Frame();
  EXPECT_TRUE(screen.probe.Shows("NOTICE · available later in Settings"));
  EXPECT_TRUE(NoticeHit({300, 20}));
  // This screen is taller in shape than 1280 by 720, so the display goes on above y 0.
  screen.engine.input.SetScreen({1024, 768});
  screen.engine.Frame();
  EXPECT_TRUE(NoticeHit({300, -100})) << "at the upper edge of tablets, too";
  screen.engine.input.SetScreen({1280, 720});
  screen.engine.Frame();
  // Hits the toast, but the open panel must not be exchanged for the history.
  screen.probe.Tap({400, 40});
  EXPECT_EQ(screen.ui.panels.panel, "Térkép");

  TryCloseJourneyPanel();
  screen.Seconds(0.4);
  screen.probe.Tap({400, 600});
  EXPECT_EQ(screen.ui.panels.panel, "Rendszerüzenetek");
  EXPECT_FALSE(screen.probe.Shows("Your bag is full."));
}

TEST(Notices, WhoTapsOnDoesntOpenTheHistory) {
  constexpr Vec2 text{400, 600}, close{917, 600};
  for (const Vec2& place : {text, close}) {
    Screen screen;
    screen.Show([] { UiKit::Now().overlays.Draw(true); });
    screen.Seconds(1);
    screen.probe.Tap(place);
    SetMessage("A leltárad megtelt.");
    screen.Seconds(0.5);
    // Half a second after a tap on the same place, so it was probably meant for what was there
    // before the toast. It doesn't open the history, but the close button works at once.
    screen.probe.Tap(place);
    EXPECT_EQ(screen.ui.panels.panel, "");
    EXPECT_EQ(NoticeShows(), place == text) << "it can be closed";
    screen.Seconds(1);
    screen.probe.Tap(place);
    // After a longer pause the tap on the text counts. At the other place the toast is already
    // closed, so nothing opens.
    EXPECT_EQ(screen.ui.panels.panel, place == text ? "Rendszerüzenetek" : "");
  }
}

TEST(Notices, WhoHasJustTappedElsewhereOpensTheHistory) {
  Screen screen;
  screen.Show([] { UiKit::Now().overlays.Draw(true); });
  screen.Seconds(1);
  // Far from where the toast will appear, so it doesn't hold back the tap half a second later.
  screen.probe.Tap({200, 200});
  SetMessage("A leltárad megtelt.");
  screen.Seconds(0.5);
  screen.probe.Tap({400, 600});
  EXPECT_EQ(screen.ui.panels.panel, "Rendszerüzenetek");
}

TEST(Notices, TheHistoryCanBeReadAgain) {
  Screen screen;
  screen.ui.panels.rows = {{.names = {"Rendszerüzenetek"}, .draw = NoticeHistoryGUI}};
  OpenPanel("Rendszerüzenetek");
  screen.Show(PanelGUI);
  EXPECT_TRUE(screen.probe.Shows("Még nincs rendszerüzenet."));
  for (int i = 1; i <= 12; ++i) SetMessage("Üzenet " + std::to_string(i));
  screen.engine.Frame();
  EXPECT_TRUE(screen.probe.Shows("Üzenet 12"));
  // Shows compares whole texts, or "Üzenet 12" would count here as well. The newest message is on
  // top, and the first can be reached only by scrolling.
  EXPECT_FALSE(screen.probe.Shows("Üzenet 1"));
  screen.probe.Drag({500, 600}, {500, 210});
  EXPECT_TRUE(screen.probe.Shows("Üzenet 1"));
}

}  // namespace
