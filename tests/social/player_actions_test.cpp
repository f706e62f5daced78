/*
 * Presses the buttons offered for a selected player and checks what reaches the server and what
 * the player is told. Meeting starts with Lili selected; Stands() changes her duel relation and
 * clears the recorded calls, so that LastAction() then speaks of the current case alone. The last
 * two tests concern the layout: the buttons must not shift when the server answers late, and the
 * plate must fit the screen.
 */
#include "social/player_actions.h"

#include "session/party_document.h"
#include "social/social_ui.h"
#include "tests/control/arena.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"

namespace {

struct Meeting : Arena {
  Meeting() { Tap(lili); }
  void Stands(int relation) {
    Find(lili).pvpRelation257 = relation;
    Tell();
    Frames(2);
    session->calls.clear();
  }
  const std::string& Told() const { return game.ui->messageText; }
};

TEST(PlayerActions, AskTheServerForWhomItIsAbout) {
  Meeting client;
  client.Press("Barát");
  EXPECT_EQ(client.Told(), "Barátfelkérés elküldve.");
  const std::string friendship = client.LastAction("friend_add");
  EXPECT_TRUE(friendship.starts_with("[7 7 ")) << friendship;
  client.session->calls.clear();
  client.Press("Barát");
  EXPECT_EQ(client.LastAction("friend_add"), friendship) << "once more, to be sure";
  // A refused request is recorded all the same, so LastAction() still finds it. No panel may have
  // opened for it, though.
  client.session->Says("systemAction", false);
  client.Press("Kereskedés");
  EXPECT_EQ(client.LastAction("trade_start"), friendship) << "the name's hash, too";
  EXPECT_EQ(client.game.panel, "");
}

TEST(PlayerActions, ADuelNeedsBoth) {
  Meeting client;
  struct Case {
    int relation;
    const char *caption, *told;  // none: it can't be pressed
  };
  const Case cases[] = {
      {0, "Párbaj", "Párbajkérelem elküldve."},
      {1, "Elfogadás", "Elfogadás elküldve; a szerver visszaigazolására várunk."},
      {2, "Elküldve", nullptr},
      {3, "Párbaj folyik", nullptr},
      {4, "Visszavágó", "Elfogadás elküldve; a szerver visszaigazolására várunk."},
  };
  for (const Case& c : cases) {
    client.Stands(c.relation);
    client.Press(c.caption);
    // For relation 0 told is set, so empty() has to be false; for relation 2 it is null, and
    // pressing must have asked nothing.
    EXPECT_EQ(client.LastAction("duel").empty(), !c.told) << c.caption;
    // Told() can't be compared with a null const char*.
    if (!c.told) continue;
    EXPECT_EQ(client.Told(), c.told) << c.caption;
  }
}

TEST(PlayerActions, OnlyWhomTheServerAllowsIsInvited) {
  Meeting client;
  QzPartySnapshot party{.revision = 3, .connected = true, .ownPid = 1};
  party.invitation.emplace();
  party.members.emplace();
  // false goes first because the calls aren't cleared in between: 0 after it, then 1. The other
  // way round the 1 would remain and fail the second check.
  for (const bool allowed : {false, true}) {
    party.nearby = {{.vid = lili, .name = "Lili", .canInvite = allowed}};
    client.session->Says("party", party);
    client.Press("Csoport");
    EXPECT_EQ(client.session->Calls("partyAction"), allowed);
    EXPECT_EQ(client.Told(),
              allowed ? "Csoportmeghívás elküldve." : "A csoportmeghívás most nem küldhető el.");
  }
}

TEST(PlayerActions, AreForThoseWhoAreNear) {
  Meeting client;
  client.Find(lili).x += 1200;
  client.Tell();
  client.Seconds(0.5);
  client.session->calls.clear();
  for (const char* button : {"Kereskedés", "Párbaj", "Barát"}) client.Press(button);
  for (const char* request : {"trade_start", "duel", "friend_add"})
    EXPECT_EQ(client.LastAction(request), "") << request;
}

TEST(PlayerActions, StayUnderTheFingerWhenTheServerAnswersLate) {
  InTheVillage client;
  client.WalkTo({7, -1});
  client.game.control->Look(90, 34);
  client.server->lateness = 1;
  client.Frames(2);
  TapOn(client, std::ranges::find(client.game.state->actors, "Anna", &QzActorSnapshot::name)->id);
  // Looked up anew at each call, so that the second one measures the button as it lies by then.
  const auto place = [&] { return client.screen.FindControl("Kereskedés")->rect; };
  const Rect before = place();
  EXPECT_FALSE(client.Shows("100%"));
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("100%"));
  EXPECT_EQ(place(), before);
}

TEST(PlayerActions, HaveRoomOnAnyPhone) {
  constexpr Rect safe{0, 0, 1280, 720};
  const Rect plate = QzSocialUiV166::Target(safe, 5, true);
  // (1280 - 584) / 2 = 348 centres the plate. Four buttons of 132, with 8 between them and 16 at
  // either side, fill the 584, so the fifth needs a second row.
  EXPECT_EQ(plate, Rect(348, 12, 584, 186));
  EXPECT_EQ(QzSocialUiV166::TargetButton(plate, 5, 0, true), Rect(364, 94, 132, 44));
  // Centred, too: 348 + (584 - 132) / 2 = 574.
  EXPECT_EQ(QzSocialUiV166::TargetButton(plate, 5, 4, true), Rect(574, 142, 132, 44)) << "alone in its row";
  // 400 less 12 at either side.
  EXPECT_EQ(QzSocialUiV166::Target({0, 0, 400, 720}, 3, false).width, 376);
}

}  // namespace
