/*
 * Presses keys in a running client and checks which panel opens or closes and when Escape leads
 * out of the session. The meaning of a key depends on the state: whether the world shows, whether
 * a panel is open and whether the player is typing.
 */
#include <gtest/gtest.h>

#include "companions/practice_world.h"
#include "engine/input/input.h"
#include "session/world_document.h"
#include "tests/support/logged_in.h"
#include "ui/ui.h"

namespace {

struct Travelling : LoggedIn {
  bool Enter() {
    QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
    world.main = QzActorSnapshot{.id = 3, .x = villageX, .y = villageY};
    session->Says("tick", world);
    return Until([this] { return game.WorldShows(); });
  }
};

TEST(JourneyKeys, OpenAndClosePanelsInTheWorld) {
  Travelling client;
  ASSERT_TRUE(client.Enter());
  // The steps build on each other. C doesn't switch away from the open "Leltár" but opens
  // "Karakter" when nothing is open; Escape closes a panel, or opens the settings if there is
  // none.
  const struct {
    Key key;
    std::string_view panel;
  } steps[] = {{Key::I, "Leltár"},           {Key::C, "Leltár"}, {Key::I, ""},
               {Key::Escape, "Beállítások"}, {Key::Escape, ""},  {Key::C, "Karakter"}};
  for (const auto& [key, panel] : steps) {
    client.Press(key);
    EXPECT_EQ(client.game.panel, panel);
  }
}

TEST(JourneyKeys, BelongToTheTextWhileThePlayerTypes) {
  Travelling client;
  ASSERT_TRUE(client.Enter());
  OpenPanel("Rendszerek");
  client.Frames(1);
  client.Press("Keresés név vagy feladat alapján…");
  client.Frames(1);
  ASSERT_TRUE(client.engine.input.VisibleKeyboard());
  // One press does one thing: the first takes the keyboard away and leaves the panel, the second
  // closes the panel.
  client.Press(Key::Escape);
  EXPECT_FALSE(client.engine.input.VisibleKeyboard());
  EXPECT_EQ(client.game.panel, "Rendszerek");
  client.Press(Key::Escape);
  EXPECT_EQ(client.game.panel, "");
}

TEST(JourneyKeys, BackLeavesTheSessionBeforeTheWorld) {
  Travelling client;
  client.Adopt(R"({"stage": "select"})");
  client.Press(Key::I);
  EXPECT_EQ(client.game.panel, "");
  client.Press(Key::Escape);
  EXPECT_EQ(client.game.Stage(), "idle");
}

TEST(JourneyKeys, BackAsAJourneyBeginsLeavesNobodyOut) {
  Travelling client;
  ASSERT_TRUE(client.Enter());
  client.Adopt(R"({"stage": "world-loading", "worldEpoch": 8})");
  // Comes right after the stage has changed, so it is probably still meant for the world that was
  // there. It is ignored; a second later the same key signs out.
  client.Press(Key::Escape);
  EXPECT_EQ(client.game.Stage(), "world-loading");
  client.Seconds(1);
  client.Press(Key::Escape);
  EXPECT_EQ(client.game.Stage(), "idle");
}

}  // namespace
