/*
 * Checks the inbox of unread whispers by itself, then the rows it puts on the HUD. The inbox is
 * shown the whole chat document each time, together with the peer whose conversation is open, and
 * finds out what is new. The client tests write that document through the session, let some frames
 * pass and then press the rows.
 */
#include <gtest/gtest.h>

#include "hud/hud.h"
#include "session/chat_document.h"
#include "session/whisper_inbox.h"
#include "social/social.h"
#include "tests/hud/playing.h"

namespace {

// Builds a chat of incoming letters with serials from 1 in the order given. A longer list that
// begins with the same peers repeats the earlier letters exactly, so only its end is new to the
// inbox.
QzChat Letters(std::initializer_list<const char*> peers) {
  QzChat chat{.sessionId = 5};
  for (const char* peer : peers)
    chat.whispers.push_back(
        {.serial = int64_t(chat.whispers.size()) + 1, .peer = peer, .direction = "incoming"});
  return chat;
}

TEST(WhisperInbox, CountsWhatNobodyHasRead) {
  QzWhisperInbox inbox;
  EXPECT_TRUE(inbox.Observe(Letters({"Anna", "Bence", "anna"}), ""));
  // Upper and lower case make no difference, so the third letter belongs to Anna, who keeps the
  // spelling seen first. Hers is the newest letter, which puts her before Bence.
  EXPECT_EQ(inbox.Peers(), (std::vector<std::string>{"Anna", "Bence"}));
  EXPECT_EQ(inbox.Count("ANNA"), 2);
  EXPECT_FALSE(inbox.Observe(Letters({"Anna", "Bence", "anna"}), "")) << "it is known already";
  EXPECT_FALSE(inbox.Observe(Letters({"Anna", "Bence", "anna", "Anna"}), "anna")) << "the player sees it";
  EXPECT_EQ(inbox.Count("Anna"), 0);
  // A document of another session empties the inbox.
  inbox.Observe(QzChat{.sessionId = 6}, "");
  EXPECT_TRUE(inbox.Peers().empty());
}

TEST(WhisperInbox, ForgetsWhoWasSilentForLongest) {
  QzChat chat{.sessionId = 5};
  // One peer more than the inbox holds. Outgoing letters make a peer known without being unread,
  // and Peer1, the oldest of 33, drops out.
  for (int i = 1; i <= 33; ++i)
    chat.whispers.push_back({.serial = i, .peer = "Peer" + std::to_string(i), .direction = "outgoing"});
  QzWhisperInbox inbox;
  EXPECT_FALSE(inbox.Observe(chat, ""));
  EXPECT_EQ(inbox.Peers().size(), 32u);
  EXPECT_EQ(inbox.Peers().back(), "Peer2");
}

// A client that has received the letters. The notices raised meanwhile are cleared, and a frame is
// drawn without them, before a test looks for its rows.
struct Written : Playing {
  explicit Written(std::initializer_list<const char*> peers) {
    session->Says("chat", Letters(peers));
    Seconds(0.5);
    game.ui->notices.Reset();
    Frames(1);
  }
};

TEST(Messenger, OpensTheConversationThatIsTapped) {
  Written client({"Anna", "Bence", "Anna"});
  EXPECT_TRUE(client.Shows("Bence  · 1") && client.Shows("Anna  · 2"));
  client.Press("Anna");
  EXPECT_EQ(client.game.panel, "Privát üzenetek");
  EXPECT_EQ(client.game.social->whispers.Peer(), "Anna");
  client.Frames(1);
  EXPECT_EQ(std::ranges::count(client.screen.Texts(), "Anna"), 1) << "it is the window's title only";
  EXPECT_TRUE(client.Shows("Bence  · 1"));
  TryCloseJourneyPanel();
  client.Frames(1);
  // The row is back once the window is closed, now without a number because everything in it was
  // read.
  EXPECT_TRUE(client.Shows("Anna"));
}

TEST(Messenger, LeadsToTheListWhereThereAreMore) {
  // Four rows fit, the newest first: G, F, E and D. The other three are gathered in the row "+ 3".
  Written client({"A", "B", "C", "D", "E", "F", "G"});
  EXPECT_TRUE(client.Shows("D  · 1"));
  EXPECT_FALSE(client.Shows("C  · 1"));
  client.Press("+ 3");
  EXPECT_TRUE(client.game.social->whispers.whisperThreadsV166);
}

TEST(Messenger, OpensNobodyElseWhenAMessageComesUnderTheFinger) {
  Written client({"Bence", "Anna"});
  const Vec2 first = client.screen.FindControl("Anna")->rect.Center();
  client.Seconds(0.5);
  client.engine.input.TouchDown(0, {first.x, 720 - first.y});
  client.Frames(1);
  // Bence's second letter makes him the newest, so his row takes the place of Anna's while the
  // finger is down. Lifting it there must open neither conversation, as the press began on a
  // different row.
  client.session->Says("chat", Letters({"Bence", "Anna", "Bence"}));
  client.Seconds(0.4);
  ASSERT_EQ(client.screen.FindControl("Bence")->rect.Center(), first);
  client.engine.input.TouchUp(0);
  client.Frames(2);
  EXPECT_EQ(client.game.panel, "");
}

// The plate of a selected player, and the skills.
TEST(Messenger, KeepsOffWhatIsNeededInAFight) {
  Written client({"A", "B", "C", "D", "E", "F"});
  const Rect plate = QzSocialUiV166::Target(SafeCanvas(), 4, true);
  // Six peers fill the four rows and the one that counts the rest. All five share a left edge and
  // have to stay clear of the plate and of each skill.
  for (const char* row : {"F", "E", "D", "C", "+ 2"}) {
    const Rect envelope = client.screen.FindControl(row)->rect;
    EXPECT_FALSE(plate.Overlaps(envelope)) << row;
    EXPECT_EQ(envelope.x, client.screen.FindControl("F")->rect.x) << row;
    for (int skill = 0; skill < 6; ++skill)
      EXPECT_FALSE(client.game.hud->HudSkillRect(skill).Overlaps(envelope)) << row << ' ' << skill;
  }
}

}  // namespace
