// Players on the way that the server leads them.
#include "development/plan.h"

#include <gtest/gtest.h>

#include "control/control.h"
#include "development/development.h"
#include "development/plan_rules.h"
#include "hud/hud.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_use.h"
#include "session/chat_document.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "social/social.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/ui.h"

namespace {

// Item numbers that the practice server's plan deals with; the last two are what the conversions
// below lead to.
constexpr int midnightArmour = 11203, royalArmour = 11290, royalSword = 310;

// The server of a test says how far the player is.
struct Follower : Playing {
  Follower() { Tell(QzProgress273{.stage = 2}); }

  // Sends the plan as a new systems document with the next revision, for the epoch that the world
  // has at that moment. It hides the base class's Tell, which is why tests write Playing::Tell
  // when they mean the world's own state.
  void Tell(QzProgress273 told) {
    told.ready = true;
    told.revision = ++revision;
    plan = told;
    session->Says("systems", QzSystems{.worldEpoch = world.worldEpoch,
                                       .progression273 = told,
                                       .community226 = QzCommunity226(),
                                       .social224 = QzFriends224()});
    Seconds(0.5);
  }
  // Counts over the whole session, so a test that expects 1 also proves that nothing was sent
  // again later.
  int Asked(std::string_view request) const {
    return int(std::ranges::count_if(
        session->calls, [&](const std::string& call) { return call.find(request) != call.npos; }));
  }

  QzProgress273 plan;
  uint32_t revision = 0;
};

TEST(Plan, PassesOverWhatCantBe) {
  // Starts from a sound plan and lets the caller change one thing.
  const auto valid = [](auto change) {
    QzProgress273 plan{.ready = true, .stage = 2};
    change(plan);
    return QzProgressionRules273::Valid(plan);
  };
  const QzReward273 receipt{.serial = 1, .vnum = 10, .count = 1, .kind = 1};
  EXPECT_TRUE(valid([&](auto& plan) { plan.receipts.assign(64, receipt); }));
  EXPECT_FALSE(valid([&](auto& plan) { plan.receipts.assign(65, receipt); }));
  // One receipt of an unknown kind spoils the whole plan, even beside a good one.
  EXPECT_FALSE(valid([&](auto& plan) {
    plan.receipts = {receipt, {.serial = 2, .vnum = 10, .count = 1, .kind = 4}};
  }));
  EXPECT_FALSE(valid([](auto& plan) { plan.current = 1; })) << "of nothing";
  EXPECT_FALSE(valid([](auto& plan) { plan.stage = 10; }));
}

TEST(Plan, TellsOfEachRewardOnceAlsoAfterAChangeOfMap) {
  Follower client;
  std::vector<QzReward273> gifts;
  // The count equals the serial, so the text on the card tells which gift it is. After 7 the lower
  // 5 counts as old; 7 to 11 make up the first five, and 12 has to wait for the next card.
  for (const uint32_t serial : {7, 5, 8, 9, 10, 11, 12})
    gifts.push_back({.serial = serial, .vnum = 10, .count = int(serial), .kind = 1});
  client.Tell({.stage = 2, .receipts = gifts});
  EXPECT_TRUE(client.Shows("Viharkard+0 × 7"));
  EXPECT_FALSE(client.Shows("Viharkard+0 × 5")) << "it came after a later one, so it is old";
  EXPECT_FALSE(client.Shows("Viharkard+0 × 12")) << "only five at once";
  // An open panel covers the card. Its time mustn't run meanwhile, or the rewards would be gone
  // unseen after these 10 s.
  OpenPanel("Karakter");
  client.Seconds(10);
  TryCloseJourneyPanel();
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Viharkard+0 × 7")) << "nobody saw it meanwhile";
  client.engine.SetPaused(true);
  client.Seconds(7);  // phones show a few pictures
  // The clock leaps while the engine is paused; neither this nor the few pictures before may use
  // up the card's time.
  client.engine.clock.Advance(60);
  client.engine.SetPaused(false);
  client.Frames(1);
  client.Seconds(2);
  EXPECT_TRUE(client.Shows("Viharkard+0 × 7")) << "the player was out of the application";
  client.Seconds(5);
  EXPECT_TRUE(client.Shows("Viharkard+0 × 12"));
  client.Seconds(7);
  EXPECT_FALSE(client.Shows("JUTALOM ÁTADVA"));

  // A new epoch brings the same receipts once more, as a server does that repeats its whole list.
  // The serials already told have to outlast the change of map, or each journey would show old
  // gifts as new.
  ++client.world.worldEpoch;
  client.Playing::Tell();
  client.Until([&] { return client.game.WorldShows(); });
  client.Tell({.stage = 2, .receipts = gifts});
  client.Seconds(1);
  EXPECT_FALSE(client.Shows("JUTALOM ÁTADVA"));
}

TEST(Plan, ShowsRewardsBesideAllElse) {
  // Fills the screen with what the card could collide with: a spoken line, a notice and five
  // envelopes from whispers. The card has to find a place beside all of them, even if it then
  // holds fewer rewards.
  Follower client;
  QzChat chat{.sessionId = 5, .messages = {{.text = "Sziasztok!"}}};
  for (const char* peer : {"Anna", "Bence", "Csaba", "Dóra", "Ede"})
    chat.whispers.push_back(
        {.serial = int64_t(chat.whispers.size()) + 1, .peer = peer, .direction = "incoming"});
  client.session->Says("chat", chat);
  client.world.notice = "A szerver hajnalban újraindul.";
  client.Playing::Tell();
  client.Seconds(1);
  std::vector<QzReward273> gifts;
  for (uint32_t serial = 1; serial <= 5; ++serial)
    gifts.push_back({.serial = serial, .vnum = 10, .count = int(serial), .kind = 1});
  client.Tell({.stage = 2, .receipts = gifts});
  ASSERT_TRUE(client.Shows("JUTALOM ÁTADVA"));
  const Rect card = client.game.development->plan->Rewards();
  EXPECT_FALSE(card.Overlaps(client.game.hud->notice));
  EXPECT_FALSE(card.Overlaps(client.game.social->SpokenWords()));
  for (const char* envelope : {"Anna", "Bence", "Csaba", "Dóra", "Ede"})
    EXPECT_FALSE(card.Overlaps(client.screen.FindControl(envelope)->rect)) << envelope;
  EXPECT_FALSE(client.Shows("Viharkard+0 × 5")) << "there is no room";
  // The reward that didn't fit isn't lost; it follows once the first card has had its time.
  client.Seconds(6);
  EXPECT_TRUE(client.Shows("Viharkard+0 × 5"));
}

TEST(Plan, TellsOfRewardsAlsoWhereNothingIsFree) {
  Follower client;
  // The doubled map, moved towards the middle, takes the room that the card would need. Then it is
  // better to cover something than to keep a reward from the player.
  client.game.hud->layout.EditEntry("minimap") = {.id = "minimap", .x = 480, .y = 12, .scale = 2};
  client.Seconds(1);
  client.Tell({.stage = 2, .receipts = {{{.serial = 1, .vnum = 10, .count = 1, .kind = 1}}}});
  EXPECT_TRUE(client.Shows("JUTALOM ÁTADVA"));
}

TEST(Plan, AsksOnceWhetherThingsArePickedUp) {
  // Once the server answers the choice, and once it stays silent.
  for (const bool answers : {true, false}) {
    Follower client;
    client.Tell({.offer = true, .ownDrops = 1, .stage = 2});
    ASSERT_TRUE(client.Until([&] { return client.game.panel == "Első tárgyad"; })) << answers;
    client.Seconds(0.5);
    // A tap that comes just as the panel appears doesn't count as consent, so the question stays
    // open and nothing has been sent.
    TapHastily(client, "Igen, bekapcsolom");
    EXPECT_EQ(client.game.panel, "Első tárgyad") << "that tap was meant for a dog";
    client.Seconds(1);
    client.Press("Igen, bekapcsolom");
    // The server repeats its offer because the answer hasn't reached it yet. The client must
    // remember that it has asked, or the question would pop up again.
    client.Tell({.offer = true, .ownDrops = 1, .stage = 2});
    client.Seconds(3);
    EXPECT_EQ(client.game.panel, "") << "the answer is under way";
    EXPECT_EQ(client.Asked("progression_pickup273\", [7 1]"), 1);
    // The press alone switches nothing on; that takes the server's word. Without it the client
    // neither switches on by itself nor sends the request a second time.
    EXPECT_FALSE(client.game.control->pickup.On());
    if (answers) client.Tell({.ownDrops = 1, .stage = 2, .pickup = 1});
    client.Seconds(10);
    EXPECT_EQ(client.game.control->pickup.On(), answers);
    EXPECT_EQ(client.Asked("progression_pickup273\", [7 1]"), 1) << answers;
  }
}

TEST(Plan, LeavesAloneWhoHasClosedTheQuestionOrUsedTheButton) {
  Follower client;
  // Offers the question with the given number of own drops, waits, and returns whether it came. It
  // also closes the panel, so a call that returns true counts as the player's refusal.
  const auto asked = [&](uint32_t drops) {
    client.Tell({.offer = true, .ownDrops = drops, .stage = 2});
    client.Seconds(5);
    const std::string panel = client.game.panel;
    TryCloseJourneyPanel();
    return panel == "Első tárgyad";
  };
  EXPECT_TRUE(asked(1));
  client.Seconds(5);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_FALSE(asked(1)) << "this was only the server's answer to the client's report";
  // A second drop is a new occasion, so the question may come once more.
  EXPECT_TRUE(asked(2));
  // Two presses leave the pickup off as before, but show that the player knows the button. From
  // then on not even a third drop brings the question.
  for (int press = 0; press < 2; ++press) client.game.control->pickup.ToggleAutoPickup();
  EXPECT_FALSE(client.game.control->pickup.On());
  EXPECT_FALSE(asked(3));
}

TEST(Plan, HasItsCardPressedAndNothingBelow) {
  Follower client;
  // Moves the bag's button under the plan's card, so that one tap could reach both.
  client.game.hud->layout.EditEntry("inventory") = {.id = "inventory", .x = 100, .y = 320};
  client.Press("+  ");
  client.Seconds(0.5);
  // The check below makes sure that the point really lies on the button; that the card lies there
  // too is shown by the panel that opens.
  const Vec2 both{136, 346};
  ASSERT_TRUE(client.game.hud->HudRect("inventory").Contains(both));
  client.screen.Tap(both);
  client.Frames(2);
  EXPECT_EQ(client.game.panel, "Következő felszerelés");
}

TEST(Plan, ShowsWhatHasBecomeBetterUntilThePlayerHasSeenIt) {
  constexpr std::string_view heading = "SIKERES FELSZERELÉSVÁLTÁS";
  Follower client;
  client.Tell({.stage = 4, .receipts = {{.serial = 1, .vnum = 11, .count = 1, .previous = 10, .kind = 3}}});
  client.Seconds(1);
  ASSERT_TRUE(client.Shows(heading));
  // Death hides the congratulation without using it up. Only the player's own press puts it away.
  client.world.main->dead = true;
  client.Playing::Tell();
  client.Seconds(1);
  EXPECT_FALSE(client.Shows(heading));
  client.world.main->dead = false;
  client.Playing::Tell();
  client.Seconds(1);
  EXPECT_TRUE(client.Shows(heading));
  client.Press("Folytatom a kalandot");
  client.Seconds(1);
  EXPECT_FALSE(client.Shows(heading));
}

// While it waits to be seen, the player may go on with it.
TEST(Plan, CongratulatesOnNothingThatIsLostAgain) {
  Follower client;
  // The bags hold 12, the middle of the chain 10, 11, 12, 13. Piece 11 has already been turned
  // into 12, and 13 isn't there, so 12 alone, Viharkard+2, is worth a congratulation.
  client.session->Says("inventory",
                       QzInventory{.revision = 1, .items = {{.window = ItemWindow::carried, .vnum = 12}}});
  // The open panel keeps the receipts waiting, so all three are there when the client chooses.
  OpenPanel("Karakter");
  client.Tell({.stage = 4,
               .receipts = {{.serial = 1, .vnum = 11, .count = 1, .previous = 10, .kind = 3},
                            {.serial = 2, .vnum = 12, .count = 1, .previous = 11, .kind = 3},
                            {.serial = 3, .vnum = 13, .count = 1, .previous = 12, .kind = 3}}});
  TryCloseJourneyPanel();
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Viharkard+2"));
  client.Press("Folytatom a kalandot");
  client.Seconds(1);
  // No second congratulation follows for the other two receipts.
  EXPECT_EQ(client.game.panel, "");
}

TEST(Plan, CongratulatesOnceTheBagsHaveItAndAgainAfterAJourney) {
  constexpr std::string_view heading = "SIKERES FELSZERELÉSVÁLTÁS";
  Follower client;
  QzInventory bags{.revision = 1, .items = {{.window = ItemWindow::carried, .vnum = 10}}};
  client.session->Says("inventory", bags);
  client.Seconds(1);
  // The receipt comes before the bags: it speaks of 11 while they still hold 10. The client waits
  // for them instead of showing something that the player doesn't have yet.
  client.Tell({.stage = 4, .receipts = {{.serial = 1, .vnum = 11, .count = 1, .previous = 10, .kind = 3}}});
  client.Seconds(1.5);
  EXPECT_FALSE(client.Shows(heading));
  client.engine.SetPaused(true);
  // A long leap of the clock mustn't make the waiting receipt expire.
  client.engine.clock.Advance(60);
  client.engine.SetPaused(false);
  client.Frames(2);
  bags.items[0].vnum = 11;
  client.session->Says("inventory", bags);
  client.Seconds(1);
  EXPECT_TRUE(client.Shows(heading)) << "they were 2 s late, and the phone in a pocket meanwhile";

  ++client.world.worldEpoch;
  client.Playing::Tell();
  EXPECT_FALSE(client.Shows(heading));
  ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
  // This plan carries no receipts, so the congratulation has to come from what the client itself
  // has kept over the journey.
  client.Tell({.stage = 4});
  client.Seconds(1);
  EXPECT_TRUE(client.Shows(heading)) << "nobody has put it away";
}

// A conversion works on the worn piece. With an empty place the client explains what to do and
// sends no request, for the armour at stage 3 as for the weapon at stage 5.
TEST(Plan, ConvertsOnlyWhatIsWorn) {
  Follower client;
  client.Press("+  ");
  for (const auto& [stage, action, told] :
       {std::tuple{3, "Átváltom a vértem királyvértre", "Előbb vedd fel a vértet, amelyet átváltanál."},
        {5, "Átváltom a fegyverem a következőre", "Előbb vedd fel a fegyvert, amelyet átváltanál."}}) {
    client.Tell({.stage = stage});
    client.Press(action);
    client.Seconds(1);
    EXPECT_EQ(client.game.ui->messageText, told);
    EXPECT_EQ(client.Asked("progression_equip273"), 0);
  }
}

// A player on the practice server, which moves the plan on by itself; these helpers do what a
// player would do by hand.
struct Villager : InTheVillage {
  const QzProgress273& Plan() const { return game.systems->progression273; }
  // Gives 0 for an empty cell, so that a comparison with an item number simply fails.
  int64_t Worn(int cell) const {
    const QzItemState* item = game.items->ItemAt(cell);
    return item ? item->vnum : 0;
  }
  // Chooses the item and uses it, as a press in the bags would. The caller has to name something
  // that the player carries.
  void Use(int64_t vnum) {
    game.items->chosen->CaptureItem(*std::ranges::find(game.inventory->items, vnum, &QzItemState::vnum));
    game.items->use->UseChosen();
    Seconds(1);
  }
  // Commands such as /level go the same way as talk. The 7 s give the server time to act and the
  // plan time to follow.
  void Say(std::string_view line) {
    game.session->SendChatRaw(0, {reinterpret_cast<const uint8_t*>(line.data()), line.size()});
    Seconds(7);
  }
  // The pause matters: the confirmation disregards a tap that comes as soon as it opens.
  void Convert(std::string_view action) {
    Press(action);
    Seconds(1);
    Press("Igen, átváltom");
  }
};

TEST(Plan, LeadsFromTheFirstGiftToTheLastStage) {
  Villager client;
  ASSERT_TRUE(client.Until([&] { return client.Shows("JUTALOM ÁTADVA"); }));
  EXPECT_TRUE(client.Shows("Fecskeszárny × 1"));
  EXPECT_FALSE(client.Shows("Később")) << "the card may lie there";
  // Long enough for the reward card to go, so that from here on only the fight can be what hides
  // the plan's card.
  client.Seconds(8);
  client.engine.input.KeyDown(Key::Space);
  client.Seconds(0.2);
  EXPECT_FALSE(client.Shows("Később")) << "the fight needs the place";
  client.engine.input.KeyUp(Key::Space);
  client.Say("Jó napot!");
  EXPECT_TRUE(client.Shows("Később")) << "a line of it lies above";
  client.Say("Szép idő van.");
  EXPECT_FALSE(client.Shows("Később")) << "one reads what people say";
  // The card comes back by itself once the spoken lines are gone; the same holds for the message
  // below.
  ASSERT_TRUE(client.Until([&] { return client.Shows("Később"); }));
  SetMessage("A leltárad megtelt.");
  client.Frames(2);
  EXPECT_FALSE(client.Shows("Később")) << "the message would lie on it";
  ASSERT_TRUE(client.Until([&] { return client.Shows("Később"); }));
  client.Press("Később");
  client.Press("+  ");
  // The armour has to be worn first, since only a worn piece can be converted.
  client.Use(midnightArmour);
  client.Say("/level 50");
  client.Press("Később");  // which school to choose
  client.Convert("Átváltom a vértem királyvértre");
  ASSERT_TRUE(client.Until([&] { return client.Shows("SIKERES FELSZERELÉSVÁLTÁS"); }));
  EXPECT_TRUE(client.Shows("Királyvért+0"));
  // The new piece lies in the same worn cell, so the player isn't left without armour for a moment
  // of carelessness.
  EXPECT_EQ(client.Worn(3465), royalArmour);
  EXPECT_EQ(client.game.items->ItemAt(3465)->attributes.size(), 2U) << "its bonuses stay";
  client.Press("Folytatom a kalandot");

  // The level opens the next stage, so it has to come before the press on that stage's button.
  client.Say("/level 75");
  client.Convert("Átváltom a fegyverem a következőre");
  ASSERT_TRUE(client.Until([&] { return client.Shows("Királykard+0"); }));
  EXPECT_EQ(client.Worn(3469), royalSword);
  client.Press("Folytatom a kalandot");
  client.Seconds(1);
  client.Press("Fejleszd tovább fegyvered");
  EXPECT_TRUE(client.Shows("KÖVETKEZŐ\nKirálykard+1"));
  DropPanel();

  client.Say("/level 99");
  // This step has no confirmation, unlike the two conversions, and puts the new things on
  // directly.
  client.Press("Felveszem a 99-es felszerelést");
  client.Seconds(3);
  EXPECT_EQ(client.Plan().stage, int(PlanStage::Upgrades));
  EXPECT_EQ(client.Worn(3466), 12640);
}

// The old weapon is gone for good, so it isn't given away by a slip, nor twice.
TEST(Plan, ChangesWhatIsWornOnceAndOnlyWhenConfirmed) {
  Villager client;
  ASSERT_TRUE(client.Until([&] { return client.Shows("Később"); }));
  client.Press("Később");
  client.Press("+  ");
  client.Use(midnightArmour);
  int asked = 0;
  // Takes the place of the practice server's own handling: it counts the request and returns true
  // each time, but the plan and the bags stay as they were.
  client.server->OnWorldAction("progression_equip273",
                               [&](auto) { return ++asked > 0; });  // and says nothing
  client.Say("/level 50");
  client.Press("Később");  // which school to choose
  const std::string_view convert = "Átváltom a vértem királyvértre";
  client.Press(convert);
  // This tap falls into the moment when the confirmation has just opened. The count of 0 shows
  // that it sent nothing.
  TapHastily(client, "Igen, átváltom");
  client.Seconds(1);
  EXPECT_EQ(asked, 0) << "nobody has read it yet";
  client.Press("Igen, átváltom");
  client.Seconds(1);
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(client.Shows("Ellenőrzöm az átváltást…"));
  // With no answer the client stops waiting and offers the conversion again, but leaves the next
  // try to the player. A request repeated by itself could exchange a second piece.
  client.Seconds(20);
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(client.Shows(convert));
  EXPECT_EQ(client.Worn(3465), midnightArmour);
}

}  // namespace
