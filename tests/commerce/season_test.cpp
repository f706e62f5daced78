// The winter's feast in the practice village: the calendar, the workshop and the sleigh.
#include <gtest/gtest.h>

#include "actors/actors.h"
#include "commerce/season_offers.h"
#include "companions/practice_stories.h"
#include "companions/winter_gifts.h"
#include "control/npc_talk.h"
#include "engine/json/record.h"
#include "engine/scene/node.h"
#include "models/original_model.h"
#include "quests/quests.h"
#include "session/season_policy.h"
#include "session/systems_document.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/support/content.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "tools/content_maker/content_folder.h"
#include "ui/panels.h"

namespace {

using namespace practice_items;

// The constructor returns only once the season's part of the systems document is there, because
// Season() dereferences it without a check. Tests can therefore read the calendar, socks and rides
// from their first line on.
struct Celebrant : InTheVillage {
  Celebrant() {
    Until([this] { return game.systems && game.systems->season259; });
    Seconds(0.5);
  }

  // Counts the questInput calls that reached the server. The reply in Visit() isn't among them:
  // the first workshop test still expects 0 after choosing a gift.
  int Answers() const { return server->Calls("questInput"); }
  const QzSeasonState259& Season() const { return *game.systems->season259; }
  // Both rider and sleigh go on with their clips.
  bool Moves(int64_t id) {
    // Neither lookup is checked, so the actor must exist and be mounted when this is called.
    const Actor& rider = *game.actors->Find(id);
    const auto begun = [&] {
      return std::pair(rider.model->Playback().PlaybackRevision(),
                       rider.mount->Playback().PlaybackRevision());
    };
    // A clip that starts anew changes its revision. If either rider or mount does so within these
    // three frames, the pairs differ and the result is false, which catches an animation restarted
    // on every frame.
    const auto before = begun();
    Frames(3);
    return begun() == before;
  }
  std::string_view Message() const { return game.ui->messageText; }
  int64_t Count(int64_t vnum) const {
    int64_t count = 0;
    // Sums the sizes of the stacks, not their number: stacks of 3 and 2 of the same vnum give 5.
    for (const QzItemState& item : game.inventory->items) count += item.vnum == vnum ? item.count : 0;
    return count;
  }
  // Walks up before speaking, then picks the reply by its full text, number included. The closing
  // second lets the server's response arrive. The found actor is dereferenced directly, so Mikulás
  // must already be among the actors.
  void Talk(std::string_view answer) {
    WalkTo({-6, 6});
    InteractNpc(game, *std::ranges::find(game.state->actors, "Mikulás", &QzActorSnapshot::name));
    Reply(answer);
    Seconds(1);
  }
  void Visit() { Talk("1.   Nézzük a műhelyt!"); }
};

// Follows one purchase through both steps: the first press only turns the button into a
// confirmation, the second sends the answer. The hasty tap afterwards aims at the earlier label
// and must not send another, so exactly 60 socks go and one coat arrives.
TEST(Workshop, GivesWhatThePlayerHasConfirmedOnce) {
  Celebrant client;
  const int socks = client.Season().socks;
  client.Visit();
  ASSERT_EQ(client.game.panel, "Karácsonyi műhely");
  EXPECT_FALSE(client.game.quests->DialogueShows()) << "the question is asked here";
  client.Press("Vért");
  client.Press("Mikulásbunda");
  client.Seconds(1);
  client.Press("BEVÁLTÁS  ·  60 zokni");
  EXPECT_EQ(client.Answers(), 0) << "it has to be confirmed";
  client.Seconds(1);
  client.Press("MEGERŐSÍTEM  ·  60 zokni");
  TapHastily(client, "BEVÁLTÁS  ·  60 zokni");
  client.Seconds(2);
  EXPECT_EQ(client.Answers(), 1);
  EXPECT_EQ(client.Message(), "Az ajándék a leltáradba került: Mikulásbunda");
  EXPECT_EQ(client.Count(santasCoat), 1);
  EXPECT_EQ(client.Season().socks, socks - 60);
  EXPECT_EQ(client.game.panel, "");
}

// Leaving without a choice still sends one questInput. The question ends on the server too, and
// the ordinary dialogue doesn't come up in the panel's place.
TEST(Workshop, WhoLeavesItAnswersNothing) {
  Celebrant client;
  client.Visit();
  TryCloseJourneyPanel();
  client.Seconds(1);
  EXPECT_EQ(client.Answers(), 1);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_FALSE(client.game.quests->DialogueShows());
}

TEST(Workshop, ClosesWithoutAWordWhenThePlayerDies) {
  Celebrant client;
  client.Visit();
  // The capture is evaluated here, while the question is still open, so the server goes on
  // reporting it after the death. The panel can then close only because the hero died, not because
  // the question went away.
  client.server->On("quest", [before = client.game.session->ReadQuest()] { return before; });
  client.server->world.hero.TakeLife(1'000'000);
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_EQ(client.Message(), "");
}

TEST(Workshop, ClosesWhenTheQuestionIsGone) {
  Celebrant client;
  client.Visit();
  // Replaces the question while the panel is open. The workshop has to give way to the new text
  // without answering, since an answer would now go to a different question.
  client.server->Get<PracticeStories>().Say({.text = {"Jaj, elfogyott a zsák!", "Oh, no more sacks!"}});
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_TRUE(client.Shows("Jaj, elfogyott a zsák!"));
  EXPECT_EQ(client.Answers(), 0);
}

TEST(Workshop, WithoutItsWholeCatalogueLeadsToTheClassicMenu) {
  // Declared before the client, so it is destroyed after it and the folder outlasts whatever reads
  // from it. The shortened catalogue must be written before Download(), and that must come before
  // the visit.
  const ScratchFolder downloaded;
  auto offers = *ReadRecord<QzSeasonOffers259>(PracticeFile(seasonOffersFile));
  // One missing offer is enough: the workshop then leads to the server's own menu instead of
  // showing an incomplete choice. Going there costs one answer, and the rest is ordinary dialogue
  // replies.
  offers.offers.pop_back();
  ContentFolder(downloaded / "").Write(seasonOffersFile, WriteRecord(offers));
  Celebrant client;
  client.Download(downloaded / "");
  client.Visit();
  client.Press("Hagyományos beváltómenü");
  client.Seconds(1);
  EXPECT_EQ(client.Answers(), 1);
  EXPECT_EQ(client.game.panel, "");
  client.Reply("2.   Fegyver");
  client.Seconds(1);
  client.Reply("1.   Cukorkard · 40 zokni");
  client.Seconds(2);
  EXPECT_EQ(client.Message(), "Az ajándék a leltáradba került: Cukorkard");
}

TEST(Workshop, ASilentServerIsntAskedAgain) {
  Celebrant client;
  client.Visit();
  client.Press("Ajándék");
  client.Press("Nagy gyógyital");
  client.Press("BEVÁLTÁS  ·  1 zokni");
  client.Seconds(1);
  // Set only now, so that opening the workshop and choosing still work and just the confirmed
  // answer stays without a response.
  client.server->lateness = INFINITY;
  client.Press("MEGERŐSÍTEM  ·  1 zokni");
  // After two seconds the panel is still waiting and a further tap sends nothing. Some eight
  // seconds later the client has given up with a warning, still with a single answer sent, as the
  // first may have taken effect.
  client.Seconds(2);
  EXPECT_EQ(client.game.panel, "Karácsonyi műhely");
  TapHastily(client, "BEVÁLTÁS  ·  1 zokni");
  client.Seconds(8);
  EXPECT_EQ(client.Answers(), 1);
  EXPECT_EQ(client.Message(), "Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott.");
  EXPECT_EQ(client.game.panel, "");
}

// ---- The calendar

TEST(Advent, ADoorOpensOnceAndShowsItsGift) {
  Celebrant client;
  // The bags may already hold this potion, so the gift is checked as a difference.
  const int64_t before = client.Count(adventGifts[0].vnum);
  client.screen.Tap({150, 74});  // the badge
  ASSERT_EQ(client.game.panel, "Adventi kalendárium");
  EXPECT_TRUE(client.Shows("1. AJTÓ"));
  client.Press("2. ajtó");
  TapHastily(client, "AJÁNDÉK KINYITÁSA");
  EXPECT_EQ(client.game.panel, "Adventi kalendárium") << "that door isn't on offer";
  client.Press("1. ajtó");
  client.Seconds(0.5);
  client.Press("AJÁNDÉK KINYITÁSA");
  // The panel closes as soon as a try is accepted, before the server's reply. That is why a panel
  // still open after a tap, as with door 2 above and the opened door below, shows that no try was
  // made.
  EXPECT_EQ(client.game.panel, "");
  client.Seconds(2);
  EXPECT_EQ(client.Message(), "1. ajtó · Az ajándék a leltáradba került: Kis gyógyital");
  EXPECT_EQ(client.Count(adventGifts[0].vnum), before + adventGifts[0].count);
  OpenPanel("Adventi kalendárium");
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("Kis gyógyital"));
  TapHastily(client, "AJÁNDÉK KINYITÁSA");
  EXPECT_EQ(client.game.panel, "Adventi kalendárium");
}

// Bit day - 1 of the mask stands for an opened door: 0b1111 is doors 1 to 4, so door 5 may be
// tried, while 0b11111 includes it. 0x7fffff is doors 1 to 23, which leaves the 24th. Bit 24 would
// be a 25th door, and such a mask is refused whole.
TEST(Advent, OnlyTheOfferedDoorCanBeTried) {
  struct {
    const char* what;
    int day, mask, status, chosen, quest;
    bool talks, may;
  } constexpr cases[] = {
      {"it is offered", 5, 0b1111, 1, 5, 7, false, true},
      {"again after a failure", 5, 0b1111, 5, 5, 7, false, true},
      {"again with room in the bags", 5, 0b1111, 6, 5, 7, false, true},
      {"another one", 5, 0b1111, 1, 6, 7, false, false},
      {"it is open", 5, 0b11111, 1, 5, 7, false, false},
      {"already asked today", 5, 0b1111, 2, 5, 7, false, false},
      {"somebody else's", 5, 0b1111, 3, 5, 7, false, false},
      {"nothing to answer with", 5, 0b1111, 1, 5, 0, false, false},
      {"in a talk", 5, 0b1111, 1, 5, 7, true, false},
      {"a mask of more doors", 5, 1 << 24, 1, 5, 7, false, false},
      {"a negative mask", 5, INT32_MIN, 1, 5, 7, false, false},
      {"closed", 0, 0, 1, 0, 7, false, false},
      {"the last one", 24, 0x7fffff, 1, 24, 7, false, true},
  };
  for (const auto& [what, day, mask, status, chosen, quest, talks, may] : cases)
    EXPECT_EQ(QzAdventPolicy256::CanAttempt(day, mask, status, chosen, quest, talks), may) << what;

  // The mask 0b101 has doors 1 and 3 open. Door 1 skips its empty receipt and finds 77; door 2 has
  // a receipt but isn't open; door 3 is open with only an empty one. Days 0 and 25 lie outside the
  // calendar.
  const QzSeasonState259 season{.mask = 0b101, .receipts = {{1, 0}, {1, 77}, {2, 88}, {3, 0}}};
  for (const auto& [day, gift] : {std::pair{1, 77}, {2, 0}, {3, 0}, {0, 0}, {25, 0}})
    EXPECT_EQ(QzSeasonPolicy259::Receipt(season, day), gift) << day;
}

// ---- The sleigh

TEST(Sleigh, FliesWithTwoAndBringsThemBack) {
  Celebrant client;
  client.Talk("2.   Szánkáznék a felhők között.");
  // Taken after the talk, where the walk ended, because the flight has to bring the player back to
  // this spot.
  const Vec3 start = client.game.local;
  client.Reply("1.   Én hajtok!");
  const auto fly = [&](double seconds) {  // in long frames, since a flight takes its time
    constexpr double frame = 0.25;
    // The longer frame stays set after the call: 37 seconds are 148 frames, and the Frames(4)
    // further down lasts a whole second.
    client.engine.clock.SetFrameLength(frame);
    client.Frames(static_cast<int>(seconds / frame));
  };
  client.Seconds(3);
  EXPECT_TRUE(client.Moves(client.game.state->main->id)) << "it runs before it takes off";
  fly(37);
  const int64_t friendId = std::ranges::find(client.game.state->actors, "Marci", &QzActorSnapshot::name)->id;
  EXPECT_GT(client.game.local.y, start.y + 140);
  // Both ride in one sleigh, so the friend's node must be exactly at the player's place, not
  // merely near it.
  EXPECT_EQ(client.game.actors->Find(friendId)->node->Position(), client.game.local);
  EXPECT_TRUE(Modal()) << "it flies by itself";
  OpenPanel("Hátasok");
  client.Frames(4);
  // Getting off in mid-air has to be impossible, even though the mounts panel can be opened during
  // the flight.
  EXPECT_FALSE(client.screen.FindControl("Leszállás a jelenlegi hátasról")->enabled);
  DropPanel();
  fly(43);
  EXPECT_NEAR(glm::distance(client.game.local, start), 0, 0.5f);
  EXPECT_FALSE(Modal());
  EXPECT_EQ(client.game.state->main->mountVnum, 0u);
}

TEST(Sleigh, LandsAtOnceWhenTheFriendGoes) {
  Celebrant client;
  client.Talk("2.   Szánkáznék a felhők között.");
  const Vec3 start = client.game.local;
  client.Reply("1.   Én hajtok!");
  client.Seconds(30);
  ASSERT_GT(client.game.local.y, start.y + 100);
  // The height check before this proves the sleigh is well up, so being back at the start one
  // second later means the ride was broken off rather than flown to its end.
  client.server->world.SendAway(client.server->world.Named("Marci").at(0));
  client.Seconds(1);
  EXPECT_NEAR(glm::distance(client.game.local, start), 0, 0.5f);
  EXPECT_FALSE(Modal());
}

TEST(Sleigh, OfOthersIsSeenFromBelow) {
  Celebrant client;
  const auto flies = [&] { return !client.Season().rides.empty(); };
  // Waits a second time if the first wait runs out before anyone flies. The assertion below then
  // stops the test before rides[0] is read from an empty list.
  client.Until(flies) || client.Until(flies);
  ASSERT_FALSE(client.Season().rides.empty());
  const int64_t pilot = client.Season().rides[0].pilot;
  client.Seconds(20);
  EXPECT_GT(client.game.actors->Find(pilot)->node->Position().y, client.game.local.y + 100);
  EXPECT_TRUE(client.Moves(pilot));
  EXPECT_FALSE(Modal());
}

}  // namespace
