// What players use up: only what they have read, once, however the server answers.
#include <gtest/gtest.h>

#include <limits>

#include "actors/actors.h"
#include "actors/mount_requests.h"
#include "engine/json/record.h"
#include "inventory/bag_pages.h"
#include "inventory/bonus_apply.h"
#include "inventory/chosen_item.h"
#include "inventory/inspection_panel.h"
#include "inventory/item_moves.h"
#include "inventory/item_use.h"
#include "inventory/refining.h"
#include "session/systems_document.h"
#include "tests/inventory/owner.h"
#include "ui/notices.h"

namespace {

using namespace practice_items;

// As the server's lateness this keeps a request unanswered for the rest of a test.
constexpr double never = std::numeric_limits<double>::infinity();
// Buttons are found by the text they show, so these must match the labels on the screen to the
// letter.
constexpr std::string_view refine = "Jóváhagyom · egyszeri fejlesztés", insert = "Behelyezem a követ · 1 db",
                           useMany = "Jóváhagyom a használatot", ask = "Fejlesztési ajánlat lekérése";

// Ends with the button that asks for an offer on the screen. The offer itself isn't requested yet,
// so a test can press that button and watch what takes its place.
void AskTheSmith(Owner& client) {
  client.WalkTo({-7, -4});
  client.own.refining->BeginRefine(client.Find(13));
  client.Seconds(0.3);
  client.Press("Kovács");
}

// What the smith offers from now on, for an ore and all of the player's yang.
template <class Change>
void Offer(Owner& client, Change change) {
  // A copy is changed and handed out by the server; the client's own document stays as it is until
  // it gets the new one.
  QzSystems systems = *client.game.systems;
  // The offer is one that the player can just afford: it costs all the yang, needs the one ore
  // that is owned, and names the present revision of the bags. So a change of one in any of these
  // is enough to make it unacceptable.
  systems.refine = {.revision = 9,
                    .phase = 2,
                    .inventory = client.game.inventory->revision,
                    .src = 13,
                    .result = 14,
                    .cost = client.game.state->gold,
                    .materials = {{.vnum = ore, .count = 1, .owned = 1}}};
  change(systems.refine);
  // The handler runs long after this function has returned, so it holds its own copy of the
  // record.
  client.server->On("systems", [systems] { return WriteRecord(systems); });
  OpenPanel("Tárgyfejlesztés");
}

// The stone is armed first and then applied to item 13, which brings up the button that inserts
// it. Pressing that button is left to the test.
void ReviewStone(Owner& client) {
  client.own.apply->ArmBonusV159(client.Find(strengthStone));
  client.own.apply->ApplyInventoryItemV149(client.Find(strengthStone), &client.Find(13));
}

// Each case brings a client into one situation and then asks whether the button that spends
// something may be pressed. The cases that allow it matter as much as the others: without them a
// button that is always shut would pass.
TEST(Spending, IsOfferedOnlyToWhoCan) {
  using Refine = QzRefineSnapshot;
  struct Case {
    const char* what;
    std::string_view button;
    bool may;
    void (*set)(Owner& client);
  };
  const Case cases[] = {
      {"all is there", refine, true, [](Owner& client) { Offer(client, [](Refine&) {}); }},
      {"too little yang", refine, false, [](Owner& client) { Offer(client, [](Refine& o) { ++o.cost; }); }},
      {"too little ore", refine, false,
       [](Owner& client) { Offer(client, [](Refine& o) { ++o.materials[0].count; }); }},
      {"for other bags", refine, false,
       [](Owner& client) { Offer(client, [](Refine& o) { --o.inventory; }); }},
      {"without a server", refine, false,
       [](Owner& client) {
         Offer(client, [](Refine&) {});
         // The offer has to arrive before the connection goes, or the button would be missing for
         // want of an offer and not for want of a server.
         client.Seconds(0.5);
         client.game.offline = true;
       }},
      {"a stone and a socket", insert, true, ReviewStone},
      {"while another thing moves", insert, false,
       [](Owner& client) {
         ReviewStone(client);
         // From here on no answer comes, so the move to cell 220 is still under way when the
         // button is checked.
         client.server->lateness = never;
         client.Seconds(0.5);
         client.own.moves->BeginDirectInventoryMoveV150(client.Find(smallPotion), 220);
       }},
      {"as many as there are", useMany, true,
       [](Owner& client) { client.own.use->BeginBulkUseV149(client.Find(woodenChest)); }},
      {"more than there are", useMany, false,
       [](Owner& client) {
         client.own.use->BeginBulkUseV149(client.Find(woodenChest));
         // Pressing the amount, 24, lets one type into it; the added 0 makes it 240, more than
         // there are.
         client.Press("24");
         client.screen.Type("0");
       }},
  };
  for (const Case& c : cases) {
    Owner client;
    c.set(client);
    // Long enough for the offer to arrive and for the button to open, so a refusal isn't just a
    // button that was looked at too early.
    client.Seconds(1.5);
    EXPECT_EQ(client.MayPress(c.button), c.may) << c.what;
  }
}

// Who taps again where something else has come up meanwhile.
TEST(Spending, IsntDoneByAnotherTap) {
  // The first text is the control that is pressed, the second is what must have appeared before
  // the other tap falls on the same place.
  struct Case {
    std::string_view tapped, comes;
    void (*open)(Owner& client);
  };
  const Case cases[] = {
      {ask, refine, AskTheSmith},
      {"Tárgyműveletek · használat / fejlesztés ›", "8. hely",
       [](Owner& client) {
         client.own.inspection->InspectItem(QzItemInspection::Inventory(client.game, client.Find(3005)));
       }},
      {"Gyorshelyre…", "A · 5",
       [](Owner& client) {
         client.own.pages->inventoryLarge207 = false;
         OpenPanel("Leltár");
         client.own.chosen->CaptureItem(client.Find(smallPotion));
       }},
      {"Parázsló fegyverfény\nFegyvereffekt · Leltárban", "Felvétel / használat",
       [](Owner&) { OpenPanel("Effektek"); }},
  };
  for (const Case& c : cases) {
    Owner client;
    int requests = 0;
    // Counts a request and answers it with success, as the count is above 0 from the first one on.
    const auto count = [&](auto&&...) { return ++requests > 0; };
    // All the requests that a stray tap could cause go into one count, so it doesn't matter which
    // of them the new control would have sent.
    for (const char* action : {"refine_accept", "quick_bind", "item_move_v150"})
      client.server->OnAction(action, count);
    // This one is a call with four arguments of its own and not a named action, so it needs its
    // own handler.
    client.server->On("useItemChecked", [&](int32_t, int32_t, int32_t, int64_t) { return count(); });
    c.open(client);
    client.Frames(2);
    // The place is taken before the press, because the control may be gone afterwards.
    const Vec2 place = client.screen.FindControl(c.tapped)->seen.Center() - Vec2(20, 0);  // in no gap
    client.Press(c.tapped);
    EXPECT_TRUE(client.Until([&] { return client.Shows(c.comes); }));
    client.Seconds(0.5);
    // The second tap is a raw touch at the old place and not a press by label, so it hits whatever
    // lies there now. Touches count y from the other edge of a screen 720 high.
    client.engine.input.TouchDown(0, {place.x, 720 - place.y});
    client.Frames(2);
    client.engine.input.TouchUp(0);
    client.Seconds(0.5);
    EXPECT_EQ(requests, 0) << c.tapped;
  }
}

// The server accepts each request and then changes nothing. The client must send one request for
// two attempts, and must still leave the player with a notice.
TEST(Spending, HappensOnceAndEndsWithAWord) {
  struct Case {
    const char* what;
    void (*use)(Owner& client);
    std::string_view told;  // when the server does nothing
  };
  const Case cases[] = {
      {"useItemChecked",
       [](Owner& client) {
         client.own.chosen->CaptureItem(client.Find(smallPotion));
         client.own.use->UseChosen();
       },
       "Tárgyhasználat elküldve; a változást a szerver igazolja vissza."},
      {"item_bulk_v149",
       [](Owner& client) {
         client.own.use->BeginBulkUseV149(client.Find(ironChest));
         client.Seconds(1);
         // On the second round the first use is still unanswered and the button may be shut, so it
         // is pressed only where that is allowed.
         if (client.MayPress(useMany)) client.Press(useMany);
       },
       "Tömeges használat elküldve."},
      {"item_apply_v149",
       [](Owner& client) {
         ReviewStone(client);
         client.Seconds(1);
         if (client.MayPress(insert)) client.Press(insert);
       },
       "A korábbi használat szerverválaszára várunk."},
  };
  for (const Case& c : cases) {
    Owner client;
    int requests = 0;
    const auto count = [&](auto&&...) { return ++requests > 0; };
    client.server->OnAction(c.what, count);
    // The first case goes through this call; the other two are counted as actions by the handler
    // above.
    client.server->On("useItemChecked", [&](int32_t, int32_t, int32_t, int64_t) { return count(); });
    c.use(client);
    // The same steps again, with the first request accepted but no change seen in the bags.
    c.use(client);
    EXPECT_EQ(requests, 1) << c.what;
    // Time enough for a later notice to replace the expected one, if there were any.
    client.Seconds(9);
    EXPECT_EQ(client.Told(), c.told) << c.what;
  }
}

TEST(Refining, HoldsNobodyWhenTheServerDoesntCloseAnOffer) {
  Owner client;
  // The server refuses to close the offer. Escape must close the panel all the same and tell the
  // player about it.
  client.server->OnAction("refine_cancel", [](auto) { return false; });
  Offer(client, [](QzRefineSnapshot&) {});
  client.Seconds(1);
  client.Press(Key::Escape);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_TRUE(client.Told().starts_with("A szerver most nem zárta le az ajánlatot."));
}

TEST(Stones, AreAllThatGoesIntoSockets) {
  Owner client;
  client.own.apply->BeginStoneFor207(client.Find(13));
  client.Seconds(0.5);
  // A stone must be listed first, or the absence of the other tools would also pass with an empty
  // list.
  EXPECT_TRUE(client.Shows("Erő köve"));
  for (const int tool : {bonusScroll, bonusMarble, firstRoll})
    EXPECT_FALSE(client.Shows(client.own.ItemName(tool))) << tool;
}

// A roll is prepared for a weapon that has bonuses, and then the weapon loses them in a new
// inventory. The prepared roll must go away with them, or it could be spent on a weapon that isn't
// the one the player saw.
TEST(Rolls, EndWhenTheirWeaponHasChanged) {
  Owner client;
  OpenPanel("Leltár");
  client.own.apply->ApplyInventoryItemV149(client.Find(firstRoll), &client.Find(13));
  client.Seconds(1);
  EXPECT_TRUE(client.MayPress("Forgatás · 1 db"));
  // The inventory is replaced by a changed copy, as a new document would do it; the old one stays
  // untouched for whoever still holds it.
  auto next = std::make_shared<QzInventory>(*client.game.inventory);
  std::ranges::find(next->items, 13, &QzItemState::vnum)->attributes.clear();
  client.game.StandInDocuments().inventory = next;
  client.Frames(2);
  EXPECT_FALSE(client.Shows("Forgatás · 1 db"));
  // Hiding the button isn't enough: the roll that was chosen as the source has to be let go too.
  EXPECT_EQ(client.own.apply->BonusSourceV159(), nullptr);
}

TEST(Mounts, TellWhoeverGetsNoAnswer) {
  Owner client;
  OpenPanel("Hátasok");
  client.Press("Pej ló pecsétje");
  client.Confirm("Felülök");
  EXPECT_TRUE(client.Until([&] { return client.game.state->main->mountVnum != 0; }));
  // Set only after the mount has been seen in the player's state, so that the way up works as
  // usual and just the way down has no effect.
  client.server->OnAction("mount_unmount", [](auto) { return true; });  // and forgets it
  client.Press("Leszállás");
  EXPECT_FALSE(client.game.actors->riding->Active()) << "that was meant for the way up";
  client.Press("Leszállás a jelenlegi hátasról");
  // Long enough for the client to give up waiting for the mount to change.
  client.Seconds(9);
  EXPECT_TRUE(client.Told().starts_with("Nem érkezett felszállási/leszállási állapotváltozás."));
}

}  // namespace
