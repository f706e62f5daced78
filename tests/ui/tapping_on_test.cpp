// Who taps on at one place reads nothing, and takes nothing that opens there.
#include <gtest/gtest.h>

#include "commerce/commerce.h"
#include "commerce/handing_over.h"
#include "companions/item_list.h"
#include "companions/practice_coins.h"
#include "companions/practice_emotions.h"
#include "companions/practice_inventory.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "inventory/item_sheet.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "session/systems_document.h"
#include "social/social.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/character_layout.h"
#include "ui/panels.h"

namespace {

// Something that opens under the player's finger. `begin` brings the client to that point, and
// `taken` tells whether it was accepted. Both are plain function pointers, so the lambdas capture
// nothing and get everything from the client.
struct Offer {
  const char* what;
  Vec2 (*begin)(InTheVillage& client);  // tells where the player taps
  bool (*taken)(const InTheVillage& client);
};

// Waits until the button is there, since a panel is drawn only in a later frame, and gives the
// middle of its visible part.
Vec2 Open(InTheVillage& client, std::string_view panel, std::string_view button) {
  OpenPanel(panel);
  client.Until([&] { return client.screen.FindControl(button); });
  return client.screen.FindControl(button)->seen.Center();
}

const Offer offers[] = {
    {"a talk that is paid",
     [](InTheVillage& client) {
       // The x comes from a talk button and the y from Kalmár's row, so together they meet the
       // button that belongs to him.
       const float button = Open(client, "Közeli NPC-k", "Beszélgetés").x;
       const auto row = std::ranges::find_if(
           client.screen.Items(), [](const GuiItem& item) { return item.text.starts_with("Kalmár · "); });
       return Vec2(button, row->seen.Center().y);
     },
     [](const InTheVillage& client) { return client.game.state->gold == 23'000; }},
    {"a VIP account",
     [](InTheVillage& client) {
       // 60 000 less the price of 50 000 leaves 10 000, so `taken` holds after exactly one
       // purchase.
       client.server->OfAccount<PracticeCoins>().dragon = 60'000;
       return Open(client, "VIP tagság", "VIP megvásárlása · 50 000 SÉ");
     },
     [](const InTheVillage& client) { return client.server->OfAccount<PracticeCoins>().dragon == 10'000; }},
    {"a trade",
     [](InTheVillage& client) {
       // Anna has to be in view before she can be tapped. Accepting ends the exchange, so `taken`
       // means that it is no longer open; if it had never opened, the check before the last tap
       // would fail.
       client.WalkTo({7, -1});
       client.game.control->Look(90, 34);
       client.Frames(2);
       TapOn(client, std::ranges::find(client.game.state->actors, "Anna", &QzActorSnapshot::name)->id);
       client.Press("Kereskedés");
       client.Seconds(2.5);
       return client.screen.FindControl("Ajánlat ellenőrzése és elfogadás")->seen.Center();
     },
     [](const InTheVillage& client) { return !client.game.systems->exchange.open; }},
    {"a merchant's potion",
     [](InTheVillage& client) {
       client.TalkTo("Kalmár", "Mutasd az árudat!");
       client.Until([&] { return client.game.panel == "Bolt"; });
       client.screen.Tap({98, 210});
       return client.screen.FindControl("Vásárlás ellenőrzése")->seen.Center();
     },
     [](const InTheVillage& client) { return client.game.state->gold < 25'000; }},
    {"free fighting",
     [](InTheVillage& client) {
       // The button is on this page of the settings, so the page is chosen before the panel opens.
       client.game.platform->settings->Page246(SettingsDesk::gameplay, 2);
       return Open(client, "Beállítások", "Szabad mód");
     },
     [](const InTheVillage& client) { return client.game.state->main->pkMode257 == 2; }},
    {"a journey to a player",
     [](InTheVillage& client) {
       client.game.social->whispers.Talk("Anna");
       client.Seconds(0.5);
       return client.screen.FindControl("Teleport hozzá")->seen.Center();
     },
     [](const InTheVillage& client) { return client.server->Calls("sendChat") > 0; }},
    {"a friend, whose request opens by itself",
     [](InTheVillage& client) {
       constexpr int wave = 1;
       client.server->Get<PracticeEmotions>().Perform(wave, 0);
       client.Seconds(3);
       return Vec2(498, 455);
     },
     [](const InTheVillage& client) { return client.game.systems->social224->friends.size() > 4; }},
};

// Looks the stack up anew at each call, for its cell and count change as the server answers. The
// client must own such a potion, as the result is used without a check.
const QzItemState& Potions(const InTheVillage& client) {
  return *std::ranges::find(client.game.inventory->items, practice_items::smallPotion, &QzItemState::vnum);
}

// `steers`: with the other thumb, too
void TapOnAt(InTheVillage& client, Vec2 place, double pace, bool steers = false) {
  for (int tap = 0; tap < 5; ++tap) {
    // Taken before the tap, so that the time the taps themselves need is part of the pace and not
    // added to it.
    const double next = client.engine.clock.Now() + pace;
    TapHastily(client, place);
    client.Seconds(pace / 2);
    // The stick's middle counts y from the bottom, the tapped places from the top.
    if (steers) TapHastily(client, Vec2(stickMiddle.x, 720 - stickMiddle.y));
    client.Seconds(next - client.engine.clock.Now());
  }
  // The pause that ends the tapping on. A tap after it counts as a new decision.
  client.Seconds(1.5);
}

TEST(TappingOn, TakesNothingThatOpensThere) {
  // Each pace gets a fresh client, as an offer that was taken can't be offered again. At 0.8 the
  // fifth tap comes 3.2 seconds after the first and must still take nothing: being open for long
  // isn't enough while the taps go on. The tap after the pause must work, or a dead button would
  // pass.
  for (const Offer& offer : offers)
    for (const auto& [pace, steers] : {std::pair{0.45, false}, {0.6, true}, {0.8, false}}) {
      SCOPED_TRACE(offer.what + (" · " + std::to_string(pace)));
      InTheVillage client;
      const Vec2 place = offer.begin(client);
      TapOnAt(client, place, pace, steers);
      EXPECT_FALSE(offer.taken(client));
      TapHastily(client, place);  // by who has read it
      client.Seconds(2);
      EXPECT_TRUE(offer.taken(client));
    }
}

// The plus has no name to look for, so its place is reckoned from the skill's name, which must be
// on show.
Vec2 SkillPlus(InTheVillage& client) {
  const Rect name = client.screen.FindText("Hármas vágás")->rect;
  return {name.Right() - 17, name.y + 50};
}

// Even if the first tap comes too soon.
TEST(TappingOn, UsesWhatWasThereBefore) {
  // Here the player opened the panel on purpose, and quick taps have to work. Nothing checks the
  // values before the taps, so each limit has to be what a fresh client starts with, or a case
  // would pass without any tap being used.
  const Offer cases[] = {
      {"a status point",
       [](InTheVillage& client) {
         OpenPanel("Karakter");
         client.Seconds(0.3);
         return QzPcCharacterLayoutV135::StatPlus(0).Center();
       },
       [](const InTheVillage& client) { return client.game.state->character.stats.vitality > 5; }},
      {"a skill's",
       [](InTheVillage& client) {
         OpenPanel("Képességek");
         client.Seconds(0.3);
         return SkillPlus(client);
       },
       [](const InTheVillage& client) { return client.game.skills->skillPoints < 6; }},
      {"a skill's, right after a tab",
       [](InTheVillage& client) {
         OpenPanel("Karakter");
         client.Seconds(0.5);
         // This tap falls on the tab, away from the plus, so the taps that follow at the plus are
         // not a tapping on at the same place.
         TapHastily(client, "Képességek");
         client.Seconds(0.3);
         return SkillPlus(client);
       },
       [](const InTheVillage& client) { return client.game.skills->skillPoints < 6; }},
      {"a potion",
       [](InTheVillage& client) {
         client.game.items->sheet->SelectItem(Potions(client));
         client.Seconds(0.3);
         return client.screen.FindControl("Felvétel / használat")->seen.Center();
       },
       [](const InTheVillage& client) { return Potions(client).count < 200; }}};
  for (const Offer& each : cases)
    for (const double pace : {0.25, 0.4, 0.5}) {
      InTheVillage client;
      client.Seconds(0.5);
      TapOnAt(client, each.begin(client), pace);
      EXPECT_TRUE(each.taken(client)) << each.what << " · " << pace;
    }
}

TEST(TappingOn, UsesNothingInTheBagsThatOpenThere) {
  constexpr int below = 38;  // the cell under the button
  for (const double pace : {0.15, 0.25, 0.4}) {
    SCOPED_TRACE(pace);
    InTheVillage client;
    // Empties the cell first, then moves the whole stack of potions into it. The cell lies under
    // the button that closes the sheet, so the taps after the first one would hit the potions.
    client.server->Get<PracticeInventory>().Change([&](PracticeBelongings& own) {
      if (const QzItemState* there = own.At(below)) own.Take(below, there->count);
      own.Move(Potions(client).cell, below, Potions(client).count);
    });
    client.Seconds(1);
    // A copy, as the stack itself is about to change.
    const int64_t before = Potions(client).count;
    client.game.commerce->handingOver->Give(
        Potions(client), *std::ranges::find(client.game.state->actors, "Anna", &QzActorSnapshot::name));
    client.Seconds(1);
    const Vec2 place = client.screen.FindControl("Mégsem · vissza a leltárba")->seen.Center();
    // The first tap goes back to the bags and the other four land on the potions, which must stay.
    // After the pause inside `TapOnAt` the same taps mean the potions, and their number must fall.
    TapOnAt(client, place, pace);
    EXPECT_EQ(Potions(client).count, before);
    TapOnAt(client, place, pace);
    EXPECT_LT(Potions(client).count, before);
  }
}

TEST(TappingOn, UsesNoQuickSlotBelowAWindowThatHasJustGone) {
  InTheVillage client;
  int uses = 0;
  // Counts the requests that reach the server and answers true to each.
  client.server->OnAction("quick_use", [&](auto) { return ++uses > 0; });
  const Vec2 place = client.game.hud->QuickRect257(0).Center();
  OpenPanel("Beállítások");
  client.Seconds(1);
  // The player is already tapping at this place while the window is open.
  TapHastily(client, place);
  DropPanel();
  client.Seconds(0.5);
  // Half a second after the window has gone, a tap here may still have been meant for it.
  TapHastily(client, place);
  client.Seconds(0.4);
  EXPECT_EQ(uses, 0);
  // All five count, even the first, which follows the ignored tap after less than half a second.
  // Unlike an offer, a quick slot must not wait until the tapping stops, as a player in a fight
  // taps without a break.
  TapOnAt(client, place, 0.5);
  EXPECT_EQ(uses, 5) << "who taps on from then on needs it";
}

}  // namespace
