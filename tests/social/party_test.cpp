/*
 * Checks which party documents are believed and how the panel turns taps into requests. Two()
 * builds a valid snapshot; the rules test spoils copies of it, and Together feeds it to a running
 * client. There a test changes party, calls Tell() to let the server speak, and reads the requests
 * through Asked() and the message to the player through Told().
 */
#include "social/party.h"

#include "session/party_document.h"
#include "social/party_rules.h"
#include "social/social.h"
#include "tests/hud/playing.h"
#include "tests/support/touches.h"

namespace {

QzPartySnapshot Two() {
  QzPartySnapshot told{.revision = 3, .connected = true, .ownPid = 77};
  // Empty but present: a snapshot without an invitation object is invalid, as one of the spoils
  // below shows.
  told.invitation.emplace();
  told.members = {{.pid = 77, .vid = 3, .name = "Vándor", .role = 1, .hp = 100, .online = true},
                  {.pid = 80, .vid = 9, .name = "Lili", .hp = 40, .vitalsReceived = true, .online = true}};
  told.nearby = {{.vid = 9, .name = "Lili"}};
  return told;
}

TEST(PartyRules, OneBadEntryVoidsAll) {
  EXPECT_TRUE(QzPartyUiPolicy::Valid(Two()));
  using Spoil = void (*)(QzPartySnapshot&);
  const Spoil spoils[] = {
      [](auto& told) { told.members->at(1).vid = 0; },
      [](auto& told) { told.members->at(1).online = false; },
      [](auto& told) { told.members->at(1).pid = 77; },
      [](auto& told) { told.members->at(1).hp = 101; },
      [](auto& told) { told.members->at(1).role = 8; },
      [](auto& told) { told.members->at(1).name = std::string(25, 'x'); },
      [](auto& told) { told.members->at(1).name = "a\tb"; },
      [](auto& told) { told.distribution = 2; },
      [](auto& told) { told.revision = -1; },
      [](auto& told) { told.invitation.reset(); },
      [](auto& told) { told.nearby->push_back(told.nearby->front()); },
      [](auto& told) {
        // Pids 100 to 130 add 31 members to the two, which makes 33. They are offline with vid 0,
        // so they don't break the rule of the first two spoils, that being online and having a vid
        // go together.
        for (int64_t pid = 100; pid < 131; ++pid) told.members->push_back({.pid = pid, .name = "x"});
      },
  };
  for (int i = 0; const Spoil spoil : spoils) {
    QzPartySnapshot told = Two();
    spoil(told);
    EXPECT_FALSE(QzPartyUiPolicy::Valid(told)) << i++;
  }
}

struct Together : Playing {
  // Tell() can use party here, though it is declared last, because its initializer runs before
  // this body. The calls are cleared at the end so that Asked() holds just what a test causes.
  Together() {
    Tell();
    OpenPanel("Csoport");
    Seconds(0.5);
    session->calls.clear();
  }
  void Tell() {
    session->Says("party", party);
    Seconds(0.5);
    game.ui->notices.Reset();
  }
  // leaderVid is 12 whoever invites, so two invitations differ in name and revision alone.
  void Invite(std::string name) {
    party.members->clear();
    party.invitation = {{.leaderVid = 12, .name = std::move(name)}};
    ++party.revision;
    Tell();
  }
  // Joined without a separator: a second request would make the text longer, so comparing it with
  // one request also proves that there was no other.
  std::string Asked() const {
    std::string all;
    for (const std::string& call : session->calls)
      if (call.starts_with("partyAction")) all += call;
    return all;
  }
  const std::string& Told() const { return game.ui->messageText; }
  QzPartySnapshot party = Two();
};

TEST(Party, IsLeftOnceAndOnPurpose) {
  Together client;
  client.Press("Csoport elhagyása");
  for (int tap = 0; tap < 4; ++tap) TapHastily(client, "Megerősítem · kilépek a csoportból");
  EXPECT_EQ(client.Asked(), "") << "nobody has read that yet";
  client.Seconds(1);
  client.party.members->at(1).hp = 20;
  // 3 becomes 4, and the request below carries 4: the confirmation outlasts a change in somebody's
  // hp and is sent with the latest revision.
  ++client.party.revision;
  client.Tell();
  client.Press("Megerősítem · kilépek a csoportból");
  client.Seconds(2);
  client.Press("Csoport elhagyása");
  client.Frames(2);
  EXPECT_FALSE(client.Shows("Megerősítem · kilépek a csoportból")) << "the server hasn't answered yet";
  EXPECT_EQ(client.Asked(), "partyAction(4, \"leave\", 77)");
  client.party.members->clear();
  ++client.party.revision;
  client.Tell();
  EXPECT_EQ(client.Told(), "Kiléptél a csoportból.");
}

TEST(Party, IsJoinedWithWhomThePlayerHasSeen) {
  Together client;
  client.Invite("Lili");
  client.Press("Meghívás ellenőrzése");
  client.Seconds(1);
  client.Invite("Máté");
  EXPECT_FALSE(client.Shows("Megerősítem · csatlakozom")) << "the player has agreed to somebody else";
  client.Seconds(1);
  client.Press("Meghívás ellenőrzése");
  client.Seconds(1);
  client.Press("Megerősítem · csatlakozom");
  // Two invitations have raised the revision from 3 to 5; 12 is the leaderVid.
  EXPECT_EQ(client.Asked(), "partyAction(5, \"accept\", 12)");
  client.party.pending = true;
  ++client.party.revision;
  client.Tell();
  client.party.pending = false;
  // Emptied, not reset, for the snapshot must stay valid. The revision stays 6.
  client.party.invitation = QzPartyInvitation{};
  client.Tell();
  EXPECT_TRUE(client.Told().starts_with("A csoportkérés elküldve.")) << "the members may come later";
  client.party.members = Two().members;
  ++client.party.revision;
  client.Tell();
  EXPECT_EQ(client.Told(), "Csatlakoztál a csoporthoz.");
}

TEST(Party, NothingIsAskedOfWhatCannotBeRead) {
  Together client;
  client.party.members->at(1).hp = 101;
  client.Tell();
  EXPECT_FALSE(client.Shows("Csoport elhagyása"));
  EXPECT_TRUE(
      client.Shows("A csoportadatok nem olvashatók. Friss szerveradatig nem küldhető "
                   "meghívásválasz vagy kilépés."));
}

}  // namespace
