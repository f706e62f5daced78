// Talks with people, as players have them in the practice village.
#include <gtest/gtest.h>

#include "companions/practice_stories.h"
#include "engine/json/record.h"
#include "engine/text/split.h"
#include "game/game.h"
#include "quests/quests.h"
#include "session/letters_document.h"
#include "session/quest_document.h"
#include "session/session.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/panels.h"

namespace {

// A player in the practice village to whom the test can put questions. The village and its server
// are built by the base before stories is bound to them.
struct Listener : InTheVillage {
  explicit Listener(const Options& options = {}) : InTheVillage(options) { Seconds(0.5); }

  PracticeStories& stories = server->Get<PracticeStories>();
  std::vector<int> chosen;  // by the player

  // The 1.5 seconds bring the page to the client and take it past the time in which a tap is held
  // to be too hasty. Tests of hasty taps therefore call stories.Say themselves.
  void Say(StoryPage page) {  // and the player reads it
    stories.Say(std::move(page));
    Seconds(1.5);
  }
  // Answers are numbered from 1 on the screen but from 0 in chosen, so "Válasz 9" is recorded as
  // 8. The choices keep a pointer to this listener, which must outlive the page.
  StoryPage Question(std::string text, int choices) {
    StoryPage page{.text = {text, text}};
    for (int i = 0; i < choices; ++i) {
      const std::string name = "Válasz " + std::to_string(i + 1);
      page.choices.push_back({{name, name}, [this, i] { chosen.push_back(i); }});
    }
    return page;
  }
  bool Talks() const { return game.quests->DialogueShows(); }
  // The view looks into the game's own text, so compare it before the client runs on.
  std::string_view Message() const { return game.ui->messageText; }
};

}  // namespace

TEST(Conversation, MoreAnswersThanFitLieOnPages) {
  Listener client;
  client.Say(client.Question("Melyik?", 9));
  EXPECT_TRUE(client.Shows("Melyik?"));
  // Four answers fit on a page, so nine make three pages: 1 to 4, 5 to 8, and 9 alone. The button
  // leads to the second page and the swipe to the third.
  EXPECT_TRUE(client.Shows("4.   Válasz 4"));
  EXPECT_FALSE(client.Shows("5.   Válasz 5"));
  client.Press("Következő  ›");
  client.screen.Drag({1100, 300}, {800, 300});
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("3 / 3"));
  EXPECT_TRUE(client.chosen.empty()) << "that was a swipe";
  client.Press("9.   Válasz 9");
  EXPECT_EQ(client.chosen, std::vector{8});
  EXPECT_FALSE(client.Talks());
}

TEST(Conversation, EachPageGetsOneAnswerHoweverHastyOneIs) {
  Listener client;
  int sent = 0;
  // This handler takes the place of the practice server's own. It accepts the answer but passes it
  // to no story, so no further page follows.
  client.server->On("questAnswer", [&](int32_t, int32_t) { return ++sent > 0; });
  client.Say(client.Question("Biztosan?", 2));
  // No frames are asked for between the taps, so all three are meant for the same page, and one
  // answer may come of them.
  for (int tap = 0; tap < 3; ++tap) client.screen.Tap({900, 230});
  client.Seconds(8);
  EXPECT_EQ(sent, 1) << "the server is silent, and nothing is sent again";
  EXPECT_EQ(client.Message(), "") << "nobody knows what comes of it";
  EXPECT_FALSE(client.Talks());

  client.Say(client.Question("Az első kérdés", 2));
  // The finger goes down on the first question and is lifted after the second has replaced it. An
  // answer must need both on the same page.
  client.engine.input.TouchDown(0, {900, 490});
  client.Frames(2);
  client.Say(client.Question("Egészen más kérdés", 2));
  client.engine.input.TouchUp(0);
  client.Frames(3);
  EXPECT_EQ(sent, 1) << "the finger went down on another question";
  EXPECT_TRUE(client.Talks());
}

TEST(Conversation, WhoTapsOnSomebodyOnceMoreAnswersNothing) {
  Listener client;
  // Until stops as soon as the answer can be seen, and 0.6 seconds later a quick tap still counts
  // as meant for the person and not for the page.
  client.stories.Say(client.Question("Elköltöd?", 2));
  ASSERT_TRUE(client.Until([&] { return client.Shows("1.   Válasz 1"); }));
  client.Seconds(0.6);
  TapHastily(client, "1.   Válasz 1");
  EXPECT_TRUE(client.Talks()) << "nobody has read it yet";
  client.Reply("1.   Válasz 1");
  EXPECT_EQ(client.chosen, std::vector{0});
}

TEST(Conversation, WhoReadsOnHastilySendsNoEmptyAnswer) {
  Listener client;
  // An empty answer would leave "" here, so this word shows that asks was not called at all.
  std::string heard = "nothing";
  client.stories.Say(
      {.text = {"Ki az?", "Who is it?"}, .asks = [&](const std::string& text) { heard = text; }});
  ASSERT_TRUE(client.Until([&] { return client.Shows("Válasz küldése"); }));
  client.Seconds(0.6);
  TapHastily(client, "Válasz küldése");
  client.Frames(2);
  EXPECT_EQ(heard, "nothing") << "that was meant for the page before";
}

TEST(Conversation, AnAnswerThatIsRefusedCanBeGivenAgainOrTheTalkLeft) {
  Listener client;
  bool hears = false;
  // Returning false refuses the answer. The handler reads hears anew at each call, so the test can
  // change the server's mind between two presses.
  client.server->On("questAnswer", [&](int32_t, int32_t) { return hears; });
  const std::string_view leave = "Vissza a belépéshez · válasz nélkül";
  client.Say(client.Question("Biztosan?", 2));
  // The way out is offered only after a refusal. The second question below checks that an earlier
  // refusal doesn't count for a new page.
  EXPECT_FALSE(client.Shows(leave));
  client.Press("1.   Válasz 1");
  client.Frames(1);
  EXPECT_TRUE(client.Shows(leave));
  hears = true;
  client.Press("1.   Válasz 1");
  EXPECT_FALSE(client.Talks());

  hears = false;
  client.Say(client.Question("És most?", 2));
  EXPECT_FALSE(client.Shows(leave));
  client.Press("2.   Válasz 2");
  client.Frames(1);
  // Leaving without an answer gives up the whole session, hence the idle stage.
  client.Press(leave);
  client.Frames(2);
  EXPECT_EQ(client.game.Stage(), "idle");
}

TEST(Conversation, WhatWasAnsweredIsAskedAgainOnlyInAnotherTalk) {
  Listener client;
  client.Say(client.Question("Veszel lisztet?", 2));
  // The document is kept word for word, so that the server can send exactly the same page again
  // later.
  const std::string asked = client.game.session->ReadQuest();
  // Only the text differs, and the serial stays the same. That is enough to make it another page.
  QzQuest other = *ReadRecord<QzQuest>(asked);
  other.source = "Mást mondok.\n[DONE]";
  std::string told = asked;
  client.server->On("quest", [&] { return told; });
  client.server->On("questAnswer", [](int32_t, int32_t) { return true; });
  // Lets the server show this document from now on and tells whether a talk is open once the
  // client has had time to read it.
  const auto talksAfter = [&](const std::string& document) {
    told = document;
    client.Seconds(1.5);
    return client.Talks();
  };
  const std::string nothing = R"({"serial":0,"source":""})";
  client.Press("1.   Válasz 1");
  EXPECT_FALSE(talksAfter(nothing));
  EXPECT_FALSE(talksAfter(asked)) << "that was answered";
  // Once another page has come between, the answered one is no longer the last known, and so it
  // opens again.
  EXPECT_TRUE(talksAfter(WriteRecord(other))) << "the same number, and another page";
  EXPECT_TRUE(talksAfter(asked)) << "it has come back to this";
  client.Press("1.   Válasz 1");
  EXPECT_FALSE(talksAfter(nothing));
  // This says that the player has spoken to somebody, after which even the page answered last
  // counts as new.
  client.game.quests->ExpectReply();
  EXPECT_TRUE(talksAfter(asked)) << "somebody was asked anew";
}

// In each story "?" asks somebody for a talk, "2b" is the server's page 2 with the words "b", and "2-" is
// none. Those with "!" open, and are answered. "..." lets some time pass.
TEST(Conversation, OpensWhatIsNewHoweverTheServerNumbersIt) {
  Listener client;
  std::string told = client.game.session->ReadQuest();
  client.server->On("quest", [&] { return told; });
  client.server->On("questAnswer", [](int32_t, int32_t) { return true; });
  for (const std::string_view story : {
           "? 1a! 1- ? 1a! 0- ? 1a!",                       // one number for all
           "? 1a! 2b! 0- ? 1a! 2b! 1a 2b ? 1a! 2b!",        // each talk begins anew
           "? 1a! 2b! 3- ? 4a! 5b! 2b 5b 1a 5b 0- 5b 6c!",  // an older document comes for a moment
           "? 1a! 2b! ... 2b 1a ... 1a! 2b!",               // a talk that nobody asked for
       }) {
    // Without this, pages and numbers known from one story would decide what opens in the next.
    client.game.quests->ForgetWorld();
    for (const std::string_view word : SplitWords(story)) {
      if (word == "?") {
        // The question mark sends no document. It only tells the quests that a reply is due, as
        // tapping on a person would.
        client.game.quests->ExpectReply();
        continue;
      }
      if (word == "...") {
        client.Seconds(5);
        continue;
      }
      // "2b" becomes serial 2 with the text "b" and the mark that ends a talk, and "2-" becomes
      // serial 2 with no text. A story can use only single digits and single letters.
      const std::string source = word[1] == '-' ? "" : std::string(word.substr(1, 1)) + "\n[DONE]";
      told = WriteRecord(QzQuest{.serial = word[0] - '0', .source = source});
      client.Seconds(0.5);
      // In "? 1a! 2b! 1a 2b" the last two words have no mark, since both pages were answered in
      // this talk already and must stay shut.
      EXPECT_EQ(client.Talks(), word.ends_with('!')) << story << ": " << word;
      // Pages of this kind have no choices, so finishing them is the answer. It has to be given
      // before the next word, which relies on it.
      if (client.Talks()) client.Press("Befejezés");
      client.Frames(1);
    }
    // A reply that is still awaited would be complained about after some five seconds.
    client.Seconds(5);
    EXPECT_EQ(client.Message(), "") << story << ": the reply was heard";
  }
}

TEST(Conversation, AnUnsupportedCharacterIsToldAndTheTextStays) {
  Listener client;
  std::string heard = "nothing";
  client.Say({.text = {"Írd le!", "Write!"}, .asks = [&](const std::string& text) { heard = text; }});
  // Typing goes to the field that has the focus, so it is tapped first, and again after the
  // refused attempt.
  client.screen.Tap({900, 212});
  client.screen.Type("Ő 日");
  client.Press("Válasz küldése");
  EXPECT_EQ(client.Message(), "Nem támogatott karakter van a szövegben.");
  EXPECT_EQ(heard, "nothing");
  EXPECT_TRUE(client.Shows("Ő 日"));
  client.screen.Tap({900, 212});
  client.Press(Key::End);
  // From the end this removes just the last character. The space before it stays and is sent
  // along.
  client.Press(Key::Backspace);
  client.Press("Válasz küldése");
  EXPECT_EQ(heard, "Ő ");
}

TEST(Conversation, APageThatCantBeReadTrapsNobody) {
  Listener client;
  // The cast checks nothing; it relies on the practice phone having put a LocalModule under this
  // name.
  const auto texts =
      std::static_pointer_cast<LocalModule>(client.engine.modules.Find("hu.skelna.mobile.MorvAssetsNative"));
  // A brace alone is broken JSON. The handler returns whatever page holds at that time, so later
  // assignments change what the client reads.
  std::string page = "{";
  texts->On("questPage", [&](PhoneObject, std::string_view) { return page; });
  client.Say(client.Question("Mi az?", 1));
  EXPECT_EQ(client.Message(), "A beszélgetés nem értelmezhető biztonságosan.");
  client.Press(Key::Escape);
  EXPECT_TRUE(client.Talks()) << "only an answer ends it";
  page = R"({"text":"Végre","supported":true,"pending":true,"done":true})";
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("A tárgyak betöltése folyamatban. A beszélgetésed nyitva marad."));
  // While items are pending the client asks again by itself, but not for this long. From then on
  // only the button loads the page, even though the answer is complete now.
  client.Seconds(15);
  page = R"({"text":"Végre","supported":true,"done":true})";
  client.Seconds(1);
  EXPECT_FALSE(client.Shows("Végre")) << "by now it waits for the player";
  client.Press("Párbeszéd újratöltése");
  client.Frames(2);
  EXPECT_TRUE(client.Shows("Végre"));
  // This can be parsed but says nothing of being supported, so there is no answer to press and
  // only the way back remains.
  page = "{}";
  client.Say(client.Question("És most?", 1));
  client.Press("Vissza a belépéshez · válasz nélkül");
  client.Frames(2);
  EXPECT_EQ(client.game.Stage(), "idle");
  EXPECT_TRUE(client.chosen.empty());
}

TEST(Conversation, EndsWithTheWorldAndWaitsForNoDeadPlayer) {
  Listener client;
  client.Say(client.Question("Élsz még?", 2));
  // More than any hero of the village survives, so that the talk is cut off by death and not by an
  // answer.
  client.server->world.HurtHero(1'000'000);
  client.Seconds(1);
  EXPECT_FALSE(client.Shows("Élsz még?"));
  client.server->world.hero.Restart();
  client.Seconds(1);
  EXPECT_FALSE(client.Talks()) << "who asked has gone on";

  client.Say(client.Question("Maradsz?", 2));
  // Leaving for the character selection and coming back enters a new world, in which the old
  // question must not turn up again.
  client.game.session->SystemAction("character_select");
  client.Seconds(1);
  client.game.session->SelectCharacter(0);
  client.Until([&] { return client.game.WorldShows(); });
  client.Seconds(1);
  EXPECT_FALSE(client.Talks());
}

TEST(Conversation, BeginsWithWhomOneHasJustWalkedUpToHoweverLateTheServerIs) {
  Listener client;
  // The id is kept and not the actor, because the list of actors may be rebuilt while the client
  // runs.
  const int64_t smith = std::ranges::find(client.game.state->actors, "Kovács", &QzActorSnapshot::name)->id;
  client.server->lateness = 2;
  // With the server two seconds late, the client may still be told of the old position when the
  // tap comes.
  client.WalkTo({-6, -3});
  TapOn(client, smith);
  EXPECT_EQ(client.Message(), "Beszélgetés megnyitása… Az NPC válaszára várunk.");
  client.Seconds(3);
  EXPECT_TRUE(client.Talks());
}

TEST(Conversation, WhoeverGetsNoReplyIsToldSo) {
  Listener client;
  const int64_t merchant = std::ranges::find(client.game.state->actors, "Kalmár", &QzActorSnapshot::name)->id;
  // Nothing arrives from the server until this is set back to 0.
  client.server->lateness = std::numeric_limits<double>::infinity();
  client.Seconds(0.5);
  TapOn(client, merchant);
  EXPECT_EQ(client.Message(), "Beszélgetés megnyitása… Az NPC válaszára várunk.");
  // The complaint comes after about five seconds without a reply.
  client.Seconds(5.2);
  EXPECT_TRUE(client.Message().starts_with("Az NPC válasza még nem érkezett meg."));
  client.server->lateness = 0;
  client.Seconds(0.5);
  EXPECT_TRUE(client.Talks()) << "it has come after all";
  EXPECT_EQ(client.Message(), "");
  client.Press("×");
  client.Seconds(0.5);
  EXPECT_FALSE(client.Talks());
  TapOn(client, merchant);
  client.Seconds(0.5);
  EXPECT_TRUE(client.Talks());
  EXPECT_EQ(client.Message(), "") << "nobody waits any longer";
}

// ---- Letters

namespace {

// Gives the player up to seven letters. The n-th one asks a question with n answers, so the number
// of answers on the screen tells which letter was opened.
struct Addressee : Listener {
  Addressee() {
    for (int i = 0; i < 7; ++i) {
      const std::string title = "Levél " + std::to_string(i + 1);
      stories.Add(StoryLetter{.title = {title, title},
                              .opens = [this, i] { Say(Question("Ki írta?", i + 1)); },
                              .there = [this, i] { return i < count; }});
    }
    Seconds(0.5);
  }
  // The conditions of the letters compare with count, so raising it makes more of them appear
  // without adding any.
  void Receive(int letters) {
    count = letters;
    Seconds(0.5);
  }
  int count = 0;  // of letters
};

}  // namespace

TEST(QuestLetters, ANewOneShowsItselfAndLeadsToItsPage) {
  Addressee client;
  client.Receive(1);
  EXPECT_TRUE(client.Shows("ÚJ KÜLDETÉS"));
  client.Seconds(5.5);
  EXPECT_FALSE(client.Shows("ÚJ KÜLDETÉS"));
  // Six more arrive together, and the second is opened from its notice, without looking for it in
  // the panel.
  client.Receive(7);
  client.Press("Levél 2");
  EXPECT_EQ(client.game.panel, "Küldetések");
  client.Seconds(0.5);
  client.Press("Küldetés megnyitása");
  EXPECT_EQ(client.game.panel, "");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("2.   Válasz 2"));
  EXPECT_FALSE(client.Shows("3.   Válasz 3")) << "that is another letter's";
}

TEST(QuestLetters, LieOnPagesOfSix) {
  Addressee client;
  client.Receive(7);
  OpenPanel("Küldetések");
  client.Seconds(0.5);
  // Seven letters make one full page and a second with the seventh alone.
  client.Press("Tovább ›");
  client.Frames(2);
  EXPECT_TRUE(client.Shows("Levél 7"));
  EXPECT_FALSE(client.Shows("Levél 1"));
  client.Press("‹ Előző");
  client.Seconds(0.5);
  client.Press("Küldetés megnyitása");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("1.   Válasz 1")) << "the page's first letter was chosen";
}

TEST(QuestMarkers, PointAtWhoeverWaitsForThePlayer) {
  Listener client;
  bool waits = false;
  client.stories.Add(
      {.who = "Uriel", .choice = {"Igen?", "Yes?"}, .open = [&] { return waits; }, .marked = true});
  // Markers have no text to look for, so they are counted by their size. The half second lets a
  // change reach the screen first.
  const auto arrows = [&] {
    client.Seconds(0.5);
    return std::ranges::count_if(client.screen.Items(), [](const GuiItem& item) {
      return item.kind == GuiItem::Kind::Fill && item.rect.width == 10 && item.rect.height == 13;
    });
  };
  // The village may have markers of its own, so only the difference counts.
  const auto others = arrows();
  waits = true;
  EXPECT_EQ(arrows(), others + 1);
  OpenPanel("Leltár");
  EXPECT_EQ(arrows(), 0);
}
