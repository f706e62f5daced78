/*
 * Goes through the known panel names, their keys and the cards of the systems panel, in both
 * languages, and checks that each one opens a panel that exists.
 */
#include <gtest/gtest.h>

#include "engine/base/find.h"
#include "tests/support/in_the_village.h"
#include "ui/game_systems.h"
#include "ui/panel_names.h"
#include "ui/panels.h"

namespace {

const GuiItem* FindCard(const Client& client, const QzPcSystemEntryV156& card) {
  constexpr float smallest = 100;  // others have the same caption
  // Gives null if the card isn't on the page being shown, which is the sign to turn to the next
  // one.
  return FindIf(client.screen.Items(), [&](const GuiItem& item) {
    return item.IsControl() && item.text == card.route && item.rect.height > smallest;
  });
}

// Whatever players or features can ask for is there, and the keys and the compass lead to it.
TEST(WaysToPanels, NoneLeadsNowhere) {
  for (const std::string_view language : {"hu", "en"}) {
    InTheVillage client({.language = language});
    const auto opened = [&](std::string_view name) {
      // A name may open a panel called otherwise, so the comparison is with Opens(). The panel is
      // then dropped, so that the next way starts without one.
      EXPECT_EQ(client.game.panel, FindPanelName(name)->Opens()) << name;
      DropPanel();
      client.Seconds(0.4);
    };
    for (const PanelName& known : PanelNames()) {
      EXPECT_TRUE(client.game.ui->panels.Find(known.Opens())) << known.name;
      // Key::Count marks a name without a key. Its panel has been checked by then.
      if (known.key == Key::Count) continue;
      client.Press(known.key);
      client.Frames(2);
      opened(known.name);
    }
    for (const QzPcSystemEntryV156& card : QzPcSystemsV156::Entries()) {
      OpenPanel("Rendszerek");
      client.Seconds(0.4);
      for (int page = 0; page < 9 && !FindCard(client, card); ++page)
        client.Press(language == "hu" ? "Következő  ›" : "Next  ›");
      // Searched again because the loop may have stopped after its last page without finding the
      // card.
      const GuiItem* shown = FindCard(client, card);
      ASSERT_TRUE(shown) << card.route;
      client.screen.Tap(shown->rect.Center());
      client.Frames(2);
      opened(card.route);
    }
  }
}

}  // namespace
