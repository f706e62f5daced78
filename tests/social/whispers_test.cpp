/*
 * Follows private messages from the text layout and the rules for names to conversations in a
 * running client. Conversation is the base of most client tests: its chat document holds a whisper
 * from Anna, and her window is open. A test alters chat and calls Read() to let the server speak,
 * or calls Write() to set the draft without typing. Results are read from the recorded calls, the
 * draft and the texts on the screen. Some tests go on tapping hastily, for that must neither send
 * a message nor start a journey.
 */
#include "social/whispers.h"

#include <gtest/gtest.h>

#include "engine/modules/local_module.h"
#include "session/chat_document.h"
#include "social/social.h"
#include "social/whisper_runs.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"
#include "ui/notices.h"

namespace {

// Letters are 10 wide, lines 24 high.
std::string Laid(std::string_view text, float width) {
  // The measure counts bytes, so the texts laid out here are plain ASCII. Each run is told as
  // x,line:content, with text in quotes and a picture as its bare number.
  const QzWhisperRunsV166 laid(text, width, 24,
                               [](std::string_view part) { return 10 * static_cast<float>(part.size()); });
  std::string told;
  for (const auto& run : laid.Runs)
    told += std::to_string(int(run.rect.x)) + ',' + std::to_string(int(run.rect.y / 24)) + ':' +
            (run.emoji ? std::to_string(run.emoji) : '"' + run.text + '"') + ' ';
  return told;
}

TEST(WhisperRuns, BreakAMessageIntoLinesWithPictures) {
  struct Case {
    const char* text;
    float width;
    const char* laid;
  };
  // A picture is 24 wide, so b starts at 10 + 24 = 34. 07 and 64 are pictures; a single digit, 00
  // and 65 stay text. A line is cut where the next letter won't fit, even inside a word: 80 takes
  // eight letters, 60 takes six. After abc, 30 + 24 exceeds 50, so the picture moves down. The
  // newline and carriage return at the start count as one break.
  const Case cases[] = {
      {"a[:07:]b", 100, "0,0:\"a\" 10,0:7 34,0:\"b\" "},
      {"a[:7:]b [:00:][:65:]", 300, "0,0:\"a[:7:]b [:00:][:65:]\" "},
      {"one two three", 80, "0,0:\"one two \" 0,1:\"three\" "},
      {"one two three", 60, "0,0:\"one tw\" 0,1:\"o thre\" 0,2:\"e\" "},
      {"\n\ra\nb", 100, "0,1:\"a\" 0,2:\"b\" "},
      {"abc[:64:]", 50, "0,0:\"abc\" 0,1:64 "},
  };
  for (const Case& c : cases) EXPECT_EQ(Laid(c.text, c.width), c.laid) << c.text;
  // The text is cut at 2048 bytes. The other 7 are the position, colon and quote before it (5) and
  // the quote and space after it (2).
  EXPECT_EQ(Laid(std::string(3000, 'x'), 1e6f).size(), 2048 + 7);
}

TEST(WhisperRules, TellWhomOneCanWriteTo) {
  for (const char* name : {"Ákos", "X", "O'Neil", "24letters24letters24lett"})
    EXPECT_TRUE(QzSocialUiV166::Peer(name)) << name;
  for (const char* name : {"", "Két név", "25letters25letters25letter", "a\tb", "😀"})
    EXPECT_FALSE(QzSocialUiV166::Peer(name)) << name;
  // Stricter than Peer(), which accepts X and O'Neil: this name becomes part of a chat command, as
  // Journeys() below shows. LILI is refused as the player's own name, whatever its case.
  EXPECT_TRUE(QzSocialUiV166::TeleportPeer("Ákos", "Lili"));
  for (const char* name : {"X", "O'Neil", "a/b", "a;b", "a\\b", "a\"b", "LILI"})
    EXPECT_FALSE(QzSocialUiV166::TeleportPeer(name, "Lili")) << name;
}

// Anna has written, and the test says what becomes of the answer.
struct Conversation : Playing {
  // The document is read before Talk(), so the window opens on a conversation that already has a
  // message.
  Conversation() {
    world.main->name = "Vándor";
    Tell();
    chat.whispers = {{.serial = 4, .peer = "Anna", .text = "Hahó!", .direction = "incoming"}};
    Read();
    Whispering().Talk("Anna");
    Frames(1);
  }
  Whispers& Whispering() { return game.social->whispers; }
  void Read() {
    session->Says("chat", chat);
    Seconds(0.3);
    game.ui->notices.Reset();
  }
  void Write(std::string text) {
    Whispering().Write("Anna", std::move(text));
    Frames(1);
  }
  // As quickly as fingers are, and without looking.
  void TapHastily(Vec2 point, int finger = 0) {
    // Input counts y from the bottom, the rects on the screen from the top; 720 is the height of
    // the screen.
    engine.input.TouchDown(finger, {point.x, 720 - point.y});
    Frames(2);
    engine.input.TouchUp(finger);
    Frames(2);
  }
  // A journey is asked for by a chat line, not by a request of its own. Only those to Anna count.
  int Journeys() const { return int(std::ranges::count(session->calls, "sendChat(0, </teleport Anna>)")); }
  QzChat chat{.sessionId = 5};
};

TEST(Whispers, AreToldInPlaceOfTheLastMessage) {
  Playing client;
  QzChat chat{.sessionId = 5};
  SetMessage("Megvetted 200 Yangért.");
  // Both whispers have the same peer and text, and the first stays in the document, so only its
  // serial marks the second as new.
  for (int64_t serial = 1; serial <= 2; ++serial) {
    client.Seconds(10);
    chat.whispers.push_back({.serial = serial, .peer = "Lili", .text = "Hahó!", .direction = "incoming"});
    client.session->Says("chat", chat);
    client.Seconds(1);
    EXPECT_TRUE(client.Shows("Privát üzenet érkezett: Lili")) << serial;
    EXPECT_FALSE(client.Shows("Megvetted 200 Yangért."));
  }
}

TEST(Whispers, WhatIsTypedIsSentOnce) {
  Conversation client;
  EXPECT_TRUE(client.Shows("Anna : Hahó!"));
  client.Press("Írd ide az üzeneted…");
  client.screen.Type("Őszi szél");
  client.Press("Küldés");
  client.Seconds(1);
  EXPECT_EQ(client.session->Calls("whisper"), 1);
  // Ő is D5 and é is E9 in Windows-1250. A hex escape swallows every hex digit that follows; s and
  // l aren't any, so mind this when changing the words.
  EXPECT_EQ(std::ranges::count(client.session->calls, "whisper(<Anna>, <\xD5szi sz\xE9l>)"), 1);
  EXPECT_EQ(client.Whispering().Draft(), "");
}

TEST(Whispers, WhatCannotBeSentStays) {
  Conversation client;
  struct Case {
    std::string text, told;
    int sent;
  };
  // The client itself stops the first two, so no call is recorded. The third is asked for once and
  // refused by the session, as set below. The draft has to survive all three.
  const Case cases[] = {
      {"日本", "Nem támogatott karakter. Használd a PC-s emojiválasztót; a szöveget megőriztük.", 0},
      {std::string(241, 'a'), "Az üzenet legfeljebb 240 bájtos lehet. A szöveget megőriztük.", 0},
      {"Miért?", "Az üzenet nem lett elküldve. A szöveget megőriztük.", 1},
  };
  client.session->Says("whisper", false);
  for (const Case& c : cases) {
    client.Write(c.text);
    client.session->calls.clear();
    client.Press("Küldés");
    EXPECT_EQ(client.game.ui->messageText, c.told);
    EXPECT_EQ(client.session->Calls("whisper"), c.sent) << c.text;
    EXPECT_EQ(client.Whispering().Draft(), c.text);
  }
}

// The emojis lie over the button that sends, the one that leads to the other player, and the world.
TEST(Whispers, TappingTwiceOnAnEmojiPicksIt) {
  Conversation client;
  // Cleared once, before the loops, so the zeros at the end speak for all 64 cells.
  client.session->calls.clear();
  const Rect window = client.game.ui->panels.Row()->bounds();
  for (int column = 0; column < 8; ++column)
    for (int row = 0; row < 8; ++row) {
      client.Write("Épp");
      client.Press(":)");
      client.Seconds(0.5);
      // Cells lie 48 by 43 apart, the first row 70 below the heading, so the last one is at +336,
      // +371.
      const Vec2 cell{client.screen.FindText("Hangulatjelek")->rect.x + 48.0f * float(column),
                      client.screen.FindText("Hangulatjelek")->rect.y + 70 + 43.0f * float(row)};
      for (int tap = 0; tap < 3; ++tap) client.TapHastily(cell);
      client.Seconds(0.5);
      // Six bytes: É takes two, which makes Épp four, and the opening of the emoji's code is two
      // more. Which emoji it was is left open.
      EXPECT_EQ(client.Whispering().Draft().substr(0, 6), "Épp[:") << column << ' ' << row;
      EXPECT_EQ(client.game.panel, Whispers::panel);
      EXPECT_EQ(client.game.ui->panels.Row()->bounds(), window);
    }
  for (const char* request : {"whisper", "sendChat", "move", "attack"})
    EXPECT_EQ(client.session->Calls(request), 0) << request;
}

TEST(Whispers, OneIsBroughtToAPlayerOnceAndOnPurpose) {
  Conversation client;
  client.session->calls.clear();
  // Taken before the press, since the taps go to this point whatever lies there by then.
  const Vec2 place = client.screen.FindControl("Teleport hozzá")->rect.Center();
  client.Press("Teleport hozzá");
  // Twelve taps of four frames last 1.6 s at thirty frames a second, longer than the pause after
  // them.
  for (int tap = 0; tap < 12; ++tap) client.TapHastily(place);
  EXPECT_EQ(client.Journeys(), 0);
  client.Seconds(1);
  client.Press("Igen, odamegyek");
  client.Frames(1);
  EXPECT_FALSE(client.screen.FindControl("Teleport hozzá")->enabled) << "the server is asked already";
  for (int tap = 0; tap < 12; ++tap) client.TapHastily(place);
  EXPECT_EQ(client.Journeys(), 1);

  client.Seconds(3);
  client.Press("Teleport hozzá");
  // The question belongs to one peer: another conversation must show the plain button again, not
  // the confirmation.
  client.Whispering().Talk("Bence");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Teleport hozzá")) << "that was about Anna";
}

TEST(Whispers, TheWindowKeepsTapsFromTheEnvelopesBelow) {
  Conversation client;
  client.chat.whispers.push_back({.serial = 5, .peer = "Bence", .direction = "incoming"});
  client.Read();
  client.Frames(1);
  const Vec2 envelope = client.screen.FindControl("Bence")->rect.Center();
  const Rect window = client.game.ui->panels.Row()->bounds();
  client.screen.Drag({window.x + 100, window.y + 25}, {window.x + 400, window.y + 25});
  // If the window didn't cover the envelope, the tap below would prove nothing, so the test stops
  // here.
  ASSERT_TRUE(client.game.ui->panels.Row()->bounds().Contains(envelope));
  client.screen.Tap(envelope);
  EXPECT_EQ(client.Whispering().Peer(), "Anna");
}

TEST(Whispers, ShowOnceWhatADocumentListsTwice) {
  Conversation client;
  // The copy has the same serial, 4.
  client.chat.whispers.push_back(client.chat.whispers[0]);
  client.Read();
  client.Frames(1);
  EXPECT_EQ(std::ranges::count(client.screen.Texts(), "Anna : Hahó!"), 1);
}

TEST(Whispers, ADraftOutlivesTheChat) {
  Conversation client;
  client.Write("Épp");
  client.Press("–");
  // Another session, without whispers: Anna and her draft can now come only from what the client
  // has kept.
  client.chat = {.sessionId = 6};
  client.Read();
  client.Press("Anna");
  EXPECT_EQ(client.Whispering().Draft(), "Épp");
}

TEST(Whispers, AnEditorThatFailsTakesNothingAway) {
  Conversation client;
  auto editor = std::make_shared<LocalModule>();
  std::string answer = R"({"state": "open", "text": "Majdnem kész"})";
  editor->On("open", [](PhoneObject, std::string_view, std::string_view, int32_t, bool) {});
  // Holds answer by reference, so each assignment in the loop changes what the next snapshot
  // returns.
  editor->On("snapshot", [&] { return answer; });
  client.engine.modules.Add("hu.skelna.mobile.QzChatKeyboard", editor);
  client.Press("Írd ide az üzeneted…");
  // First JSON that breaks off, then an editor that reports an error; the text received before
  // must outlast both.
  for (const char* next : {"{", R"({"state": "error"})"}) {
    client.Frames(2);
    answer = next;
    client.Frames(2);
    EXPECT_EQ(client.Whispering().Draft(), "Majdnem kész") << next;
  }
  EXPECT_FALSE(client.game.social->Typing());
}

TEST(Whispers, AClosedConversationBeginsAnew) {
  Conversation client;
  client.Write("Épp");
  client.Press("–");
  EXPECT_EQ(client.game.panel, "");
  client.Seconds(0.5);
  // In lower case on purpose: it has to find Anna's conversation rather than begin an empty one.
  client.Whispering().Talk("anna");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Anna : Hahó!")) << "it was only put aside";
  EXPECT_EQ(client.Whispering().Draft(), "Épp");
  client.Press("Épp");
  client.screen.Type("en");
  // Unlike the dash above, this drops the draft and the messages so far; only whispers that come
  // later are shown.
  client.Press("×");
  client.Seconds(0.5);
  client.chat.whispers.push_back({.serial = 5, .peer = "Anna", .text = "Ott vagy?", .direction = "incoming"});
  client.Read();
  EXPECT_TRUE(client.Shows("Anna  · 1"));
  client.Press("Anna  · 1");
  client.Frames(1);
  EXPECT_FALSE(client.Shows("Anna : Hahó!"));
  EXPECT_TRUE(client.Shows("Anna : Ott vagy?"));
  EXPECT_EQ(client.Whispering().Draft(), "");
  client.Press("×");
  client.Seconds(0.5);
  // Serial 1 is below the 4 and 5 seen before, so it shows only if serials are counted per
  // session.
  client.chat = {.sessionId = 6, .whispers = {{.serial = 1, .peer = "Anna", .text = "Itt vagyok!"}}};
  client.Read();
  client.Whispering().Talk("Anna");
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Anna : Itt vagyok!")) << "another session counts from the start";
}

TEST(Whispers, TheWindowStaysWhereItIsPut) {
  Conversation client;
  const auto window = [&] { return client.game.ui->panels.Row()->bounds(); };
  const Rect before = window();
  client.screen.Drag({before.x + 100, before.y + 25}, {before.x + 40, before.y + 125});
  EXPECT_EQ(window(), Rect(before.x - 60, before.y + 100, before.width, before.height));
  // The window has moved along, so before.y + 125 is again 25 below its top. Dragged towards the
  // corner, it stops at 8, 8.
  client.screen.Drag({before.x + 100, before.y + 125}, {0, 0});
  EXPECT_EQ(Vec2(window().x, window().y), Vec2(8, 8));
  // A place belongs to its conversation: Bence's window opens where Anna's first did, and hers is
  // found again at 8, 8.
  client.Whispering().Talk("Bence");
  EXPECT_EQ(window(), before);
  client.Whispering().Talk("Anna");
  EXPECT_EQ(Vec2(window().x, window().y), Vec2(8, 8));
}

TEST(Whispers, APlayerOnTheSquareAnswers) {
  InTheVillage client;
  client.Seconds(1);  // until everybody is there
  // Searched for only after the wait: without Lili this would be the end iterator, which must not
  // be dereferenced below.
  const auto lili = std::ranges::find(client.game.state->actors, "Lili", &QzActorSnapshot::name);
  client.game.control->selection.PlayerTappedV166(*lili);
  client.Seconds(0.5);
  client.Press("Suttogás");
  client.Frames(1);
  client.Press("Írd ide az üzeneted…");
  client.screen.Type("Szia!");
  client.Press(Key::Return);  // has been typed
  client.Press(Key::Return);  // is sent
  EXPECT_TRUE(client.Until([&] { return client.Shows("Lili : Szia! Örülök, hogy írsz. "); }));
  EXPECT_TRUE(client.Shows("Vándor : Szia!"));
}

}  // namespace
