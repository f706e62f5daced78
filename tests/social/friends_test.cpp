/*
 * Tests the friends, blocked, request and staff pages against a server whose word is scripted.
 * Acquaintances holds that word in social and community: a test changes them, publishes them with
 * Tell, presses controls by their label and reads the wishes sent from the recorded systemAction
 * calls. Nothing answers a wish on its own, so its effect shows only once the test tells a new
 * state. Several tests tap too early on purpose, since a question that has just appeared must not
 * be answered by a tap meant for what was there before. The rules for packing names and sorting
 * rows are tested without a client.
 */
#include "social/friends.h"

#include "engine/modules/local_module.h"
#include "session/systems_document.h"
#include "social/circles.h"
#include "social/messenger_layout.h"
#include "social/social.h"
#include "tests/hud/playing.h"
#include "tests/support/touches.h"

namespace {

std::vector<uint8_t> Bytes(std::string_view text) { return {text.begin(), text.end()}; }

TEST(FriendRules, PackANameIntoNumbers) {
  using Numbers = std::vector<int32_t>;
  // The first argument is above 32 bits on purpose: only its low half, 7, is sent.
  const auto pack = [](std::string_view name) {
    return QzSocialPolicy224::NameArguments((int64_t{5} << 32) + 7, QzSocialPolicy224::Wish::Block,
                                            Bytes(name));
  };
  // The numbers are 7, the wish, the length in bytes and then the name, four bytes to a number
  // with the first byte lowest. "abcd" fills one number and 'e' starts the next; unused ones stay
  // 0.
  EXPECT_EQ(pack("abcde"), (Numbers{7, 1, 5, 'a' | 'b' << 8 | 'c' << 16 | 'd' << 24, 'e', 0, 0, 0, 0}));
  // The byte C1 must be taken as unsigned; sign extension would overwrite the letters above it.
  EXPECT_EQ(pack("\xC1kos"), (Numbers{7, 1, 4, int32_t(0x736F6BC1), 0, 0, 0, 0, 0}));
  // 23 bytes are the most: five full numbers and three bytes in the sixth.
  EXPECT_EQ(pack(std::string(23, 'x'))->back(), 'x' | 'x' << 8 | 'x' << 16);
  for (const std::string& name : {std::string(), std::string(24, 'x'), std::string("a b"), std::string("a\\"),
                                  std::string("a|b"), std::string("a\x7F")})
    EXPECT_FALSE(pack(name)) << name;
}

// What the server tells, and what it is asked.
struct Acquaintances : Playing {
  Acquaintances() {
    world.main->name = "Vándor";
    // Tell below hides the base's function of that name, so the base's must be called by its full
    // name to publish the world.
    Playing::Tell();
    social.canSend = true;
    social.revision = 4;
    social.friends = {{.name = "Zsolt", .key = 1},
                      {.name = "Ákos", .key = 2, .online = true},
                      {.name = "Bence", .key = 3, .online = true},
                      {.name = "Anna", .key = 4}};
    social.blocked = {{.name = "Zajos", .key = 9}};
    Tell();
  }
  // This publishes copies, so later changes to social or community stay unseen until the next
  // call. The half second gives the client time to fetch them.
  void Tell() {
    session->Says("systems", QzSystems{.community226 = community, .social224 = social});
    Seconds(0.5);
    game.ui->notices.Reset();
  }
  void Open(std::string_view page) {
    OpenPanel(page);
    Seconds(0.5);
    // Calls made while the page opened are dropped, so Requests starts from what the test does
    // next.
    session->calls.clear();
  }
  std::vector<std::string> Requests() const {
    std::vector<std::string> found;
    for (const std::string& call : session->calls)
      if (call.starts_with("systemAction(\"social") || call.starts_with("systemAction(\"community"))
        found.push_back(call.substr(13));
    // 13 is the length of systemAction and its bracket, so what remains starts at the operation's
    // opening quote.
    return found;
  }
  const std::string& Told() const { return game.ui->messageText; }

  QzFriends224 social;
  QzCommunity226 community{.guildObserved = true};
};
using Calls = std::vector<std::string>;

TEST(FriendRules, ListWhoIsThereFirst) {
  QzSystems told{.community226 = QzCommunity226(), .social224 = QzFriends224()};
  told.social224->friends = {{.name = "Zsolt"},
                             {.name = "Ödön", .online = true},
                             {.name = ""},
                             {.name = "Pál", .online = true},
                             {.name = "anna"}};
  told.community226->staff = {{.name = "Nóra"}, {.name = "Vera", .online = true}};
  // Who is online comes first, then the order is alphabetical without regard to case: anna before
  // Zsolt. A row without a name is left out, the search ignores case, and staff who are offline
  // are missing even when onlineOnly is false.
  struct Case {
    Circle circle;
    const char* wanted;
    bool onlineOnly;
    const char* names;
  };
  const Case cases[] = {{Circle::Friends, "", false, "Ödön Pál anna Zsolt "},
                        {Circle::Friends, "", true, "Ödön Pál "},
                        {Circle::Friends, "ANN", false, "anna "},
                        {Circle::Staff, "", false, "Vera "},
                        {Circle::Requests, "", false, ""}};
  for (const Case& c : cases) {
    std::string names;
    for (const QzFriend224* each : QzSocialPolicy224::Rows(told, c.circle, c.wanted, c.onlineOnly))
      names += each->name + ' ';
    EXPECT_EQ(names, c.names);
  }
}

TEST(Friends, AreRemovedOnceAndOnPurpose) {
  Acquaintances client;
  client.Open("Barátok");
  client.Press("Bence");
  client.Press("Barát eltávolítása…");
  client.Frames(2);
  // Four quick taps on a question that has only just appeared must all be ignored; after a second
  // a single press counts.
  for (int tap = 0; tap < 4; ++tap) TapHastily(client, "Igen, megerősítem");
  EXPECT_EQ(client.Requests(), Calls{}) << "nobody has read it yet";
  client.Seconds(1);
  client.Press("Igen, megerősítem");
  client.Frames(2);
  EXPECT_FALSE(client.Shows("Igen, megerősítem"));
  // 4 is the list's revision, 0 stands for the friends and 3 is Bence's key.
  EXPECT_EQ(client.Requests(), Calls{"\"social_remove224\", [7 4 0 3])"});
  // The removal is announced only when a newer list really lacks him, not when the wish is sent.
  client.social.friends.erase(client.social.friends.begin() + 2);
  ++client.social.revision;
  client.Tell();
  EXPECT_EQ(client.Told(), "Bence már nincs a barátaid között.");
  EXPECT_FALSE(client.Shows("Bence"));
}

TEST(Friends, WhoLeftTheListMeanwhileIsNotRemoved) {
  Acquaintances client;
  client.Open("Barátok");
  client.Press("Bence");
  client.Press("Barát eltávolítása…");
  // Key 3 now belongs to Lili. The question was about Bence, so confirming it must send nothing,
  // though the key still exists.
  client.social.friends[2] = {.name = "Lili", .key = 3, .online = true};
  ++client.social.revision;
  client.Tell();
  client.Seconds(1);
  client.Press("Igen, megerősítem");
  EXPECT_EQ(client.Requests(), Calls{});
  // Escape closes the question but not the page beneath it.
  client.Press(Key::Escape);
  EXPECT_FALSE(client.Shows("Igen, megerősítem"));
  EXPECT_EQ(client.game.panel, "Barátok");
}

TEST(Friends, AreAskedByName) {
  Acquaintances client;
  client.Open("Barátok");
  client.Press("Játékos neve…");
  // The space makes the name invalid, so a hint appears and nothing is sent.
  client.screen.Type("Két név");
  client.Press("Barátfelkérés küldése");
  EXPECT_EQ(client.Requests(), Calls{});
  EXPECT_TRUE(client.Told().starts_with("Érvényes játékosnevet adj meg")) << client.Told();
  // Set directly, which replaces the refused text instead of adding to it.
  client.game.social->friends.socialName224 = "Anna";
  client.Frames(1);
  client.Press("Barátfelkérés küldése");
  // 1634627137 is 0x616E6E41: the bytes of "Anna" with 'A' lowest.
  EXPECT_EQ(client.Requests(), Calls{"\"social_name224\", [7 0 4 1634627137 0 0 0 0 0])"});
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Játékos neve…"));
  client.Tell();
  EXPECT_NE(client.Told(), "Anna mostantól a barátod.") << "she was before";
}

TEST(Friends, ABlockIsLiftedAndNobodyElseLoses) {
  Acquaintances client;
  // Zajos is now a friend and blocked under the same key 9. Only the list number, 1 instead of 0,
  // keeps the wish from ending the friendship.
  client.social.friends.push_back({.name = "Zajos", .key = 9});
  client.Tell();
  client.Open("Barátok");
  client.Press("Tiltólista");
  client.Frames(1);
  client.Press("Zajos");
  client.Frames(1);
  client.Press("Tiltás feloldása…");
  client.Frames(2);
  EXPECT_TRUE(client.Shows("Feloldod ennek a játékosnak a tiltását?\nZajos"));
  client.Seconds(1);
  client.Press("Igen, megerősítem");
  EXPECT_EQ(client.Requests(), Calls{"\"social_remove224\", [7 4 1 9])"});
}

TEST(Friends, AnswerARequestOnceAndOnlyWhenTheyHaveTime) {
  Acquaintances client;
  client.session->calls.clear();
  client.engine.input.TouchDown(3, {640, 360});
  // Réka's request has no time left, so it must be passed over and Luca's shown.
  client.social.invites = {{.name = "Réka", .key = 70, .serial = 2, .remainingMs = 0},
                           {.name = "Luca", .key = 71, .serial = 3, .remainingMs = 9000}};
  client.Tell();
  EXPECT_FALSE(client.Shows("Elfogadom")) << "a finger is busy";
  client.engine.input.TouchUp(3);
  client.social.canSend = false;
  client.Tell();
  EXPECT_FALSE(client.Shows("Elfogadom")) << "the server wouldn't take the answer";
  client.social.canSend = true;
  // Tell would let half a second pass and the question would no longer be new. Until stops as soon
  // as it shows, so the taps below come early enough.
  client.session->Says("systems", QzSystems{.community226 = client.community, .social224 = client.social});
  OpenPanel("Csoport");
  ASSERT_TRUE(client.Until([&] { return client.Shows("Elfogadom"); })) << "also over a panel";
  for (int tap = 0; tap < 2; ++tap) {
    TapHastily(client, "Elutasítom");
    client.Seconds(0.4);
  }
  EXPECT_EQ(client.Requests(), Calls{}) << "those taps were meant for what was there before";
  client.Seconds(1);
  client.Press("Elfogadom");
  client.Seconds(1);
  EXPECT_FALSE(client.Shows("Elfogadom")) << "though the server hasn't answered yet";
  // 3 is the request's serial, 71 is Luca's key and the last 1 means accepted.
  EXPECT_EQ(client.Requests(), Calls{"\"social_answer224\", [7 3 71 1])"});
}

TEST(Friends, BackLeadsFromARequestToTheListOfThem) {
  Acquaintances client;
  client.social.invites = {{.name = "Luca", .key = 71, .serial = 3, .remainingMs = 9000}};
  client.Tell();
  // The first Escape leads from the question to the page that lists the request; the second closes
  // that page, and the question must not return although the request still runs.
  client.Press(Key::Escape);
  client.Frames(2);
  EXPECT_EQ(client.game.panel, "Barátok");
  EXPECT_TRUE(client.Shows("Szeretne a barátai közé felvenni."));
  client.Press(Key::Escape);
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_FALSE(client.Shows("Elfogadom")) << "the player has put it off";
}

TEST(Community, TheStaffIsAskedForWhileItShows) {
  Acquaintances client;
  client.Open("Support");
  client.Seconds(2);
  EXPECT_EQ(client.Requests(), Calls{}) << "the server doesn't take it";
  client.community.canRefresh = true;
  client.Tell();
  client.session->calls.clear();
  client.Seconds(3);
  // About one request a second is expected; the range allows for where the three seconds begin.
  EXPECT_GE(client.Requests().size(), 2u);
  EXPECT_LE(client.Requests().size(), 4u);
  // The whole value is replaced, so canRefresh is off again and the news is marked stale. Nóra
  // counts as online there, yet the button must lead to the friends page and not to a
  // conversation.
  client.community = {.revision = 1,
                      .supportObserved = true,
                      .stale = true,
                      .staff = {{.name = "Nóra", .key = 5, .channel = 7, .online = true}}};
  client.Tell();
  EXPECT_TRUE(client.Shows("Frissítésre vár · CH 07"));
  client.Press("Nóra");
  client.Press("Üzenet a GM-nek");
  EXPECT_EQ(client.game.panel, "Barátok") << "who knows whether she is still there";
}

TEST(Community, ASecondTapOpensTheConversation) {
  Acquaintances client;
  client.Open("Barátok");
  client.Press("Bence");
  // A tap on another row only moves the selection, so the two taps must fall on the same row.
  client.Press("Ákos");
  EXPECT_EQ(client.game.panel, "Barátok");
  client.Press("Ákos");
  EXPECT_EQ(client.game.panel, Whispers::panel);
  EXPECT_EQ(client.game.social->whispers.Peer(), "Ákos");
}

}  // namespace
