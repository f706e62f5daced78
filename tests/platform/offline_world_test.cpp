/*
 * Starts clients with probe flags, as a launch intent would carry them, and checks which of them
 * lead into a world without a server. The recording session module shows whether walking there
 * sends anything. The other flags change the player only together with the offline one.
 */
#include <gtest/gtest.h>

#include "companions/practice_phone.h"
#include "engine/base/log.h"
#include "engine/input/input.h"
#include "session/inventory_document.h"
#include "session/world_document.h"
#include "tests/support/client.h"
#include "world/map.h"

namespace {

// A client that was started with these extras in its launch intent.
struct Started : Client {
  // Flags and session module must be in place before Until lets the client run. Nothing is
  // asserted here, because one test expects that no world ever shows.
  explicit Started(std::vector<std::string> flags) {
    PracticePhone{std::move(flags)}.AddTo(engine);
    engine.modules.Add("hu.skelna.mobile.ClientNative", session);
    Until([this] { return game.WorldShows(); });
  }
};

TEST(OfflineWorld, IsEnteredAndWalkedWithoutAServer) {
  const LogCapture log;
  Started client({"qzOfflineProbe"});
  ASSERT_TRUE(client.game.WorldShows());
  EXPECT_TRUE(log.Has("QZ_MORV_OFFLINE_WORLD_STARTED attachments=False appearance=False"));
  client.session->calls.clear();
  // This is a copy, to be compared with the state after a second of walking.
  const QzActorSnapshot before = *client.game.state->main;
  client.engine.input.KeyDown(Key::W);
  client.Seconds(1);
  const QzActorSnapshot& now = *client.game.state->main;
  EXPECT_NEAR(glm::distance(Vec2(before.x, before.y), Vec2(now.x, now.y)), 675, 30);
  EXPECT_EQ(client.game.inventory->items.size(), 2u) << "the panels' documents stay";
  // The message is built only on failure, when calls has a first element to show.
  EXPECT_TRUE(client.session->calls.empty()) << client.session->calls[0];
}

TEST(OfflineWorld, OtherFlagsAloneStartNothing) {
  Started client({"qzInteractionProbe", "qzGraphicsProbe", "qzAttachmentProbe"});
  EXPECT_EQ(client.game.Stage(), "idle");
  EXPECT_FALSE(client.game.map);
}

TEST(OfflineWorld, ProbesDressThePlayer) {
  struct Case {
    const char* flag;
    uint32_t mount;
    size_t others, affects;
  };
  for (const Case& c : {Case{"qzAttachmentProbe", 20203, 4, 0}, Case{"qzAppearanceProbe", 18937, 0, 5}}) {
    Started client({"qzOfflineProbe", c.flag});
    ASSERT_TRUE(client.game.WorldShows()) << c.flag;
    EXPECT_EQ(client.game.state->main->mountVnum, c.mount) << c.flag;
    EXPECT_EQ(client.game.state->actors.size(), c.others) << c.flag;
    EXPECT_EQ(client.game.state->affects.size(), c.affects) << c.flag;
  }
}

}  // namespace
