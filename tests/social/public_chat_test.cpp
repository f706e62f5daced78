/*
 * Covers both places where public chat appears: the lines that fade over the world and the panel
 * that lists and sends. Said() makes documents of one session, which the first test feeds in pairs
 * to QzTransientChat to see what counts as new. The panel's filter and window are checked as plain
 * functions. The last two tests run a client, one to send a message, the other to follow a line
 * from the world into the panel.
 */
#include "social/public_chat.h"

#include <gtest/gtest.h>

#include "session/chat_document.h"
#include "social/transient_chat.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"

namespace {

// Places rather than captions, so a change in the layout has to be followed here.
constexpr Vec2 input{400, 615}, chatButton{640, 630};

QzChat Said(std::initializer_list<const char*> texts, int type = 0) {
  QzChat chat{.sessionId = 5};
  for (const char* text : texts) chat.messages.push_back({text, type});
  return chat;
}

TEST(TransientChat, FindsWhatIsNew) {
  struct Case {
    QzChat before, now;
    std::string shown;
  };
  // Expected is what follows the longest overlap of the old end with the new beginning. From a, b,
  // a to a, b, a, a three overlap and one a is new; an overlap of one would show b, a, a. Of six
  // new lines the last four are shown.
  const Case cases[] = {
      {Said({"a", "b"}), Said({"a", "b"}), ""},
      {Said({"a", "b"}), Said({"a", "b", "c", "b"}), "cb"},
      {Said({"a", "b", "c"}), Said({"b", "c", "d"}), "d"},  // the oldest has been dropped
      {Said({"a", "b", "a"}), Said({"a"}), ""},
      {Said({"a", "b", "a"}), Said({"a", "b", "a", "a"}), "a"},
      {Said({}), Said({"a", "b", "c", "d", "e", "f"}), "cdef"},
      {Said({}), Said({"a"}, 3), ""},  // the party's
  };
  for (const Case& c : cases) {
    QzTransientChat chat;
    chat.Observe(c.before, 0);
    chat.Observe(c.now, 20);  // by then the first ones are gone
    std::string shown;
    for (const auto& line : chat.Lines()) shown += line.text;
    EXPECT_EQ(shown, c.shown);
  }
  // Full at 7 and gone at 10; halfway, (10 - 8.5) / 3 = 0.5 is left.
  EXPECT_EQ(QzTransientChat::Alpha(7), 1);
  EXPECT_FLOAT_EQ(QzTransientChat::Alpha(8.5), 0.5f);
  EXPECT_EQ(QzTransientChat::Alpha(10), 0);
}

TEST(PublicChat, ListsWhatThePlayerWantsToRead) {
  struct Case {
    int type, selected;
    bool all, listed;
  };
  const Case cases[] = {{0, 3, false, false}, {3, 3, false, true}, {0, 3, true, true},
                        {1, 3, false, true},  {5, 0, true, false}, {7, 0, true, false}};
  for (const Case& c : cases)
    EXPECT_EQ(QzPcChatPolicy::Visible(c.type, "Szia", c.selected, c.all), c.listed) << c.type;
  EXPECT_FALSE(QzPcChatPolicy::Visible(1, "Csatlakoztál CH1-re.", 0, true));
  EXPECT_EQ(QzPcChatPolicy::Window(0), Rect(18, 254, 902, 400));
  // The bottom rises from 254 + 400 = 654 to 16 + 292 = 308, and the window gives up 108 of its
  // height.
  EXPECT_EQ(QzPcChatPolicy::Window(400), Rect(18, 16, 902, 292));
}

TEST(PublicChat, SendsWhatIsTypedOnceAndKeepsWhatIsRefused) {
  Playing client;
  OpenPanel("Csevegés");
  client.Frames(1);
  client.Press("Hívás");
  client.screen.Tap(input);
  client.screen.Type("Hahó, merre vagytok");
  client.screen.Tap(input);
  client.screen.Type("?");
  client.session->Says("sendChat", false);
  client.Press("Küldés");
  EXPECT_EQ(client.game.ui->messageText, "Az üzenet nem lett elküldve; a szöveget megőriztük.");
  client.session->Says("sendChat", true);
  client.session->calls.clear();
  client.Press("Küldés");
  client.Press("Küldés");
  client.Seconds(0.5);
  EXPECT_EQ(client.session->Calls("sendChat"), 1);
  // ó goes out as the single byte F3, as in Windows-1250; UTF-8 would take two.
  EXPECT_EQ(std::ranges::count(client.session->calls, "sendChat(6, <Hah\xF3, merre vagytok?>)"), 1);
  EXPECT_TRUE(client.Shows("Írj üzenetet…"));
}

TEST(PublicChat, TellsWhatIsSaidOnTheSquare) {
  InTheVillage client;
  constexpr const char* line = "Lili : Sziasztok! Ki jön ma a Kelvorkőhöz?";
  EXPECT_TRUE(client.Until([&] { return client.Shows(line); })) << "over the world";
  // Longer than the 10 after which Alpha() is 0.
  client.Seconds(11);
  EXPECT_FALSE(client.Shows(line));
  client.screen.Tap(chatButton);
  EXPECT_EQ(client.game.panel, "Csevegés");
  client.Frames(1);
  EXPECT_TRUE(client.Shows(line));
}

}  // namespace
