/*
 * Follows the interaction probe through its log lines: inventory, quick slot, then an open text
 * editor. The test types in the player's place and checks that the probe completes when the text
 * stays, and doesn't when nothing was typed.
 */
#include <gtest/gtest.h>

#include "companions/practice_phone.h"
#include "engine/base/log.h"
#include "session/inventory_document.h"
#include "tests/support/client.h"

namespace {

TEST(InteractionProbe, TellsWhetherWhatIsTypedStays) {
  for (const std::string text : {"Szia", ""}) {
    const LogCapture log;
    Client client;
    PracticePhone{{"qzOfflineProbe", "qzInteractionProbe"}}.AddTo(client.engine);
    const auto reaches = [&](const std::string& step) {
      return client.Until([&] { return log.Has("QZ_INTERACTION_182_" + step); });
    };
    // The steps are awaited in their order, and an ASSERT ends the test at the first that is
    // missing, since the later ones build on it.
    ASSERT_TRUE(reaches("INVENTORY_READY"));
    EXPECT_EQ(client.game.panel, "Leltár");
    EXPECT_EQ(client.game.inventory->items.size(), 6u);
    ASSERT_TRUE(reaches("QUICK_READY"));
    EXPECT_EQ(client.game.panel, "Gyorshely");
    ASSERT_TRUE(reaches("EDITOR_OPENED"));
    client.screen.Type(text);
    client.Frames(2);
    // "Szia" has four characters, hence the count; the empty text must leave no such line.
    EXPECT_EQ(log.Has("QZ_INTERACTION_182_DRAFT_RETAINED characters=4"), !text.empty());
    EXPECT_FALSE(log.Has("QZ_INTERACTION_182_COMPLETE network_requests=0")) << "the editor is still open";
    client.Press(Key::Return);
    // Success shows within a second, but a line that must not come is given 90 seconds to turn up.
    client.Seconds(text.empty() ? 90 : 1);
    EXPECT_EQ(log.Has("QZ_INTERACTION_182_COMPLETE network_requests=0"), !text.empty());
  }
}

}  // namespace
