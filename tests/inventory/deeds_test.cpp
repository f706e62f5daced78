// What players do with their things, against the practice server.
#include <gtest/gtest.h>

#include "companions/practice_inventory.h"
#include "engine/json/record.h"
#include "inventory/batch_actions.h"
#include "inventory/bonus_apply.h"
#include "inventory/chosen_item.h"
#include "inventory/item_drop.h"
#include "inventory/item_moves.h"
#include "inventory/item_sheet.h"
#include "inventory/item_use.h"
#include "inventory/multi_selection.h"
#include "inventory/refining.h"
#include "session/systems_document.h"
#include "tests/inventory/owner.h"

namespace {

using namespace practice_items;
using Operation = QzBatchAction244::Operation;

// Each test lets an Owner act in the practice village, either through the inventory's own objects
// or by pressing the texts on its panels, and then lets time pass so that the practice server can
// answer. What counts afterwards is the client's copy of the bags, the open panel and the last
// message. Where an answer has to be missing or odd, On or OnAction puts a handler in place of the
// server's own; one that just returns true takes the request and changes nothing. The sword, vnum
// 13, is worn when it lies in weaponCell.
constexpr int weaponCell = 3469;

TEST(Deeds, ASealCallsItsMountOnce) {
  // The mount is called from the list of mounts and from the item's sheet, and both ways have to
  // end alike.
  for (const bool amongMounts : {true, false}) {
    Owner client;
    if (amongMounts)
      OpenPanel("Hátasok");
    else
      client.own.sheet->SelectItem(client.Find(horseSeal));
    client.Confirm(amongMounts ? "Felülök" : "Felszállás / leszállás");
    client.own.chosen->CaptureItem(client.Find(horseSeal));
    // The same seal is used again before any time has passed. The button mounts as well as
    // dismounts, so a second request that got through could undo the first, and mountVnum would be
    // 0 in the end.
    client.own.use->UseChosen();  // a hasty player
    client.Seconds(3);
    EXPECT_NE(client.game.state->main->mountVnum, 0);
    EXPECT_EQ(client.game.panel, "Hátasok");
  }
}

TEST(Deeds, ASealThatIsAToolIsAimedFirst) {
  Owner client;
  client.server->Get<PracticeInventory>().Change([](PracticeBelongings& own) {
    // The result of find is used unchecked, so the seal has to be in the bags from the start.
    std::ranges::find(own.bags.items, horseSeal, &QzItemState::vnum)->flags |= appliesFlag;
  });
  // CaptureItem is given the client's copy of the seal, which has the new flag only after the
  // server's bags have come over.
  client.Seconds(1);
  client.own.chosen->CaptureItem(client.Find(horseSeal));
  client.own.use->UseChosen();
  // Addresses are compared, so the source has to be the very entry in the client's inventory and
  // not a copy of it.
  EXPECT_EQ(client.own.apply->BonusSourceV159(), &client.Find(horseSeal));
}

TEST(Deeds, ThingsMoveWhenTheServerHasMovedThem) {
  Owner client;
  const int from = client.Find(smallPotion).cell;
  client.own.moves->BeginDirectInventoryMoveV150(client.Find(smallPotion), 220);
  EXPECT_TRUE(client.own.moves->MoveWaits());
  // The client doesn't move anything ahead of the server: until the answer comes, the potions stay
  // in their old cell and the selection can't act.
  EXPECT_EQ(client.At(from), smallPotion);
  EXPECT_FALSE(client.own.chosen->InventorySelectionCanAct());
  client.Seconds(1);
  EXPECT_FALSE(client.own.moves->MoveWaits());
  EXPECT_EQ(client.At(from), 0);
  EXPECT_EQ(client.At(220), smallPotion);
  EXPECT_EQ(client.Told(), "Az áthelyezést a szerver visszaigazolta.");

  // Unlike the direct move, this one asks for a number and a confirmation. The stack of 200 is
  // split: 1 goes back to the old cell and 199 stay in cell 220.
  client.own.moves->BeginInventoryMove(client.Find(smallPotion), from, 100);
  client.Press("1 db");
  client.Press("Jóváhagyom az áthelyezést");
  client.Seconds(1);
  EXPECT_EQ(client.own.ItemAt(from)->count, 1);
  EXPECT_EQ(client.own.ItemAt(220)->count, 199);
}

// In a fight, or while the bonus switcher turns, things change each second.
TEST(Deeds, NameTheNewestBags) {
  struct Case {
    std::string_view action;
    size_t revision;  // its place among the arguments
    // None of the lambdas captures anything, so they fit a plain function pointer and get the
    // client as their argument.
    void (*act)(Owner& client);
  };
  const Case cases[] = {
      {"quick_use", 3, [](Owner& client) { client.own.quickSlots.UseQuick(*client.own.quickSlots.At(6)); }},
      {"quick_bind", 5, [](Owner& client) { client.own.quickSlots.BindQuickItem(client.Find(13), 0); }},
      {"item_move_v150", 1,
       [](Owner& client) { client.own.moves->TryEquipmentDropV150(client.Find(13), weaponCell); }},
      {"useItemChecked", 0,
       [](Owner& client) {
         client.own.chosen->CaptureItem(client.Find(smallPotion));
         client.own.use->UseChosen();
       }},
      {"moveItem", 0,
       [](Owner& client) { client.own.moves->BeginDirectInventoryMoveV150(client.Find(smallPotion), 220); }},
  };
  for (const Case& c : cases) {
    Owner client;
    PracticeInventory& bags = client.server->Get<PracticeInventory>();
    // It stays 0 when no request arrives, so an act that sends nothing fails the comparison at the
    // end too.
    int named = 0;
    // Notes the revision that the request names and, as the handler's answer, accepts any above 0.
    const auto name = [&](int revision) { return (named = revision) > 0; };
    client.server->OnAction(std::string(c.action),
                            [&](auto arguments) { return name(arguments[c.revision]); });
    // These two calls have typed arguments instead of a list, with the revision in front, so their
    // handlers take it directly and need no index.
    client.server->On("useItemChecked",
                      [&](int32_t revision, int32_t, int32_t, int64_t) { return name(revision); });
    client.server->On("moveItem",
                      [&](int32_t revision, int32_t, int32_t, int64_t, int64_t) { return name(revision); });
    client.Seconds(0.5);
    // The bags change right before the act and no frame runs in between. A client that names the
    // revision from its last frame would be behind.
    bags.Change([](PracticeBelongings& own) { own.TakeAll(arrow, 1); });
    c.act(client);
    // The handlers only note the number and move nothing, so the act itself doesn't push the
    // server's revision any further.
    EXPECT_EQ(named, bags.Own().bags.revision) << c.action;
  }
}

TEST(Deeds, WhatIsDroppedOnTheBodyIsWorn) {
  Owner client;
  // The result tells whether the drop concerned the body at all. From one bag cell to another it
  // is false, and the ordinary move has to take care of it.
  EXPECT_FALSE(client.own.moves->TryEquipmentDropV150(client.Find(13), 200)) << "nothing of this is worn";
  EXPECT_TRUE(client.own.moves->TryEquipmentDropV150(client.Find(13), weaponCell));
  client.Seconds(1);
  EXPECT_EQ(client.At(weaponCell), 13);
  EXPECT_EQ(client.Told(), "A felszerelés mozgatását a szerver visszaigazolta.");
  client.own.moves->TryEquipmentDropV150(client.Find(13), 220);
  EXPECT_TRUE(client.Told().starts_with("Ez a felszerelés ide most nem helyezhető.")) << "it is too high";
  // The client gets a copy of its bags that is one revision newer. The things in it are the same,
  // but what is known about them still belongs to the older revision, so a move can't be judged
  // yet.
  auto next = std::make_shared<QzInventory>(*client.game.inventory);
  ++next->revision;
  client.game.StandInDocuments().inventory = next;
  client.own.moves->TryEquipmentDropV150(client.Find(13), 210);
  EXPECT_FALSE(client.own.moves->MoveWaits()) << "nobody knows yet what is in the way";
  // After a second the client knows its bags again, and the same drop that was just held back goes
  // through.
  client.Seconds(1);
  client.own.moves->TryEquipmentDropV150(client.Find(13), 210);
  client.Seconds(1);
  EXPECT_EQ(client.At(weaponCell), 0);
}

TEST(Deeds, SomeAreThrownOnTheGround) {
  Owner client;
  // This is 2^32 + 1. Cut down to 32 bits it would be 1, which the stack does have, so the amount
  // must be compared before it is narrowed.
  client.own.drop->BeginDrop(client.Find(smallPotion), 4'294'967'297);
  EXPECT_EQ(client.game.panel, "") << "nobody has so many";
  client.own.drop->BeginDrop(client.Find(smallPotion), 5);
  client.Seconds(1);
  client.Confirm("Igen · kidobom a kijelölt mennyiséget");
  // Two frames are enough for the button to go, long before the answer, so a second tap can't
  // throw away another 5.
  client.Frames(2);
  EXPECT_FALSE(client.Shows("Igen · kidobom a kijelölt mennyiséget")) << "it is confirmed once";
  client.Seconds(1);
  // 200 less the 5 that were confirmed, once.
  EXPECT_EQ(client.Find(smallPotion).count, 195);
  EXPECT_EQ(client.game.state->groundItems.at(0).vnum, smallPotion);
  client.Press("Vissza a leltárba");
  EXPECT_EQ(client.game.panel, "Leltár");
}

// Whoever has left the window reads it, too.
TEST(Deeds, ADropEndsWithAWord) {
  Owner client;
  // Escape follows the confirmation at once, so the answer, or the end of the wait, comes when the
  // panel is already closed and only the message can tell of it.
  const auto drop = [&] {
    client.own.drop->BeginDrop(client.Find(smallPotion), 5);
    client.Seconds(1);
    client.Confirm("Igen · kidobom a kijelölt mennyiséget");
    client.Press(Key::Escape);
  };
  drop();
  client.Seconds(1);
  EXPECT_TRUE(client.Told().starts_with("Leltárváltozást észleltünk")) << client.Told();
  client.server->OnAction("item_drop_confirm", [](auto) { return true; });  // and forgets it
  drop();
  // With no change in the bags to go by, only the time limit can end the wait, and the message
  // must not claim that the drop succeeded or failed.
  client.Seconds(15);
  EXPECT_TRUE(client.Told().starts_with("Nincs biztos szerveres visszajelzés.")) << client.Told();
}

TEST(Deeds, MarkedThingsAreSoldOneByOne) {
  Owner client;
  const int64_t gold = client.game.state->gold;
  client.own.multi->Begin();
  for (const int64_t item : {int64_t(smallPotion), int64_t(bigPotion), int64_t(letter)})
    client.own.multi->ToggleMulti244(client.Find(item));
  // One protected thing holds up the whole batch: the letter is named and nothing is sold until it
  // is taken out.
  client.own.batches->BeginMulti244(Operation::Sell);
  EXPECT_EQ(client.Told(), "Megsárgult levél: védett tárgy. Vedd ki a kijelölésből.");
  // Toggling a marked thing a second time takes it out of the selection and leaves the two potions
  // marked.
  client.own.multi->ToggleMulti244(client.Find(letter));
  client.own.batches->BeginMulti244(Operation::Sell);
  client.Confirm("Igen, eladom a felsorolt halmokat");
  // The stacks go one after another, each waiting for its own answer, so this takes longer than a
  // single sale.
  client.Seconds(8);
  EXPECT_TRUE(client.Shows("Befejezve. A leltárváltozást a szerver visszaigazolta."));
  EXPECT_FALSE(client.Has(smallPotion) || client.Has(bigPotion));
  EXPECT_GT(client.game.state->gold, gold);

  client.own.multi->Begin();
  client.own.multi->ToggleMulti244(client.Find(manaPotion));
  client.own.batches->BeginMulti244(Operation::Sell);
  client.Confirm("Igen, eladom a felsorolt halmokat");
  // Leaving right after the confirmation stops the batch, and the player is told so although the
  // panel is gone.
  client.Press(Key::Escape);
  client.Seconds(1);
  EXPECT_TRUE(client.Told().starts_with("Megállítva.")) << client.Told();
}

TEST(Deeds, WhatAJourneyInterruptsIsToldInTheNextWorld) {
  struct Case {
    std::string_view told;
    void (*begin)(Owner& client);
  };
  const Case cases[] = {
      {"A játékhelyzet megváltozott. Ellenőrizd a friss leltárat; a kérés nem ismétlődik meg.",
       [](Owner& client) { client.own.moves->BeginDirectInventoryMoveV150(client.Find(smallPotion), 220); }},
      {"Megállítva. A már elküldött kérést nem ismételjük meg. Ellenőrizd a leltárt; a fennmaradó "
       "tárgyakhoz új kijelölés kell. Visszaigazolva: 0 / 1 halom.",
       [](Owner& client) {
         client.own.multi->Begin();
         client.own.multi->ToggleMulti244(client.Find(smallPotion));
         client.own.batches->BeginMulti244(Operation::Sell);
         client.Confirm("Igen, eladom a felsorolt halmokat");
       }},
  };
  for (const Case& c : cases) {
    Owner client;
    // The move is accepted but never carried out, so it is still waiting when the journey begins.
    // The sale doesn't use this call.
    client.server->On("moveItem", [](int32_t, int32_t, int32_t, int64_t, int64_t) { return true; });
    c.begin(client);
    const int64_t before = client.game.state->worldEpoch;
    client.server->Travel({villageX, villageY});
    // Both are needed: a new epoch alone doesn't mean that the new world can be seen yet, and the
    // old one shows until the epoch changes.
    client.Until([&] { return client.game.state->worldEpoch != before && client.game.WorldShows(); });
    client.Seconds(2);
    EXPECT_TRUE(client.Shows(c.told)) << client.Told();
  }
}

TEST(Deeds, NothingIsGivenAwayWhileThingsArentKnown) {
  Owner client;
  client.own.multi->Begin();
  client.own.multi->ToggleMulti244(client.Find(letter));
  // Newer bags without their facts, as after any change. Whether the letter may be destroyed can't
  // be told from them, so not even the question is opened.
  auto next = std::make_shared<QzInventory>(*client.game.inventory);
  ++next->revision;
  client.game.StandInDocuments().inventory = next;
  client.own.batches->BeginMulti244(Operation::Delete);
  EXPECT_EQ(client.game.panel, "");
  EXPECT_TRUE(client.Told().starts_with("A tárgyak adatai még töltődnek."));
}

TEST(Deeds, WhatIsReadIsntSwallowed) {
  Owner client;
  client.own.sheet->SelectItem(client.Find(soulStone));
  client.Confirm("Felvétel / használat");
  // Using this stone leads to the skill panel and sends nothing that would take it out of the
  // bags.
  EXPECT_EQ(client.game.panel, "PC képességfejlesztés");
  client.Seconds(1);
  EXPECT_TRUE(client.Has(soulStone));
}

TEST(Deeds, ManyChestsAreOpenedAtOnce) {
  Owner client;
  client.own.use->BeginBulkUseV149(client.Find(ironChest));
  client.Confirm("Jóváhagyom a használatot");
  client.Seconds(1);
  EXPECT_EQ(client.Find(ironChest).count, 50);
  // The number of chests must not fall again: one approval stands for one request, even if the
  // text is pressed a second time.
  client.Confirm("Jóváhagyom a használatot");
  client.Seconds(1);
  EXPECT_EQ(client.Find(ironChest).count, 50) << "only once";
}

TEST(Deeds, StonesGoIntoSockets) {
  Owner client;
  // Counts entries and not the pieces in them, so a stone that is used up shows as one entry less.
  const auto stones = [&] {
    return std::ranges::count(client.game.inventory->items, strengthStone, &QzItemState::vnum);
  };
  const auto before = stones();
  client.own.apply->ArmBonusV159(client.Find(strengthStone));
  EXPECT_EQ(client.game.panel, "Tárgy módosítása");
  client.Frames(1);
  client.Press("Viharkard+3");
  client.Confirm("Behelyezem a követ · 1 db");
  EXPECT_EQ(client.game.panel, "Leltár");
  // Another stone is tried while the first is still on its way. It must neither open the panel nor
  // be sent, or two would be missing below.
  client.own.apply->ApplyInventoryItemV149(client.Find(strengthStone), &client.Find(13));
  EXPECT_EQ(client.game.panel, "Leltár") << "the server hasn't answered yet";
  client.Seconds(1);
  EXPECT_EQ(stones(), before - 1);
  // A 1 is an open socket, as the item rules have it, so any other value here means that the stone
  // has gone in.
  EXPECT_NE(client.Find(13).sockets[0], 1);
}

TEST(Deeds, TheSmithMakesThingsBetterOrWorse) {
  Owner client;
  client.WalkTo({-7, -4});
  client.own.refining->BeginRefine(client.Find(13));
  client.Seconds(0.3);
  client.Press("Kovács");
  client.Press("Fejlesztési ajánlat lekérése");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Viharkard+3  →  Viharkard+4"));
  client.Confirm("Jóváhagyom · egyszeri fejlesztés");
  client.Seconds(0.5);
  // While the request is running, Escape must not close the panel, because its outcome is still to
  // be shown there.
  client.Press(Key::Escape);
  EXPECT_EQ(client.game.panel, "Tárgyfejlesztés") << "he is still at it";
  client.Seconds(2);
  // The sword is replaced either way: 14 is one step better and 12 one step worse. The message has
  // to agree with what is in the bags.
  EXPECT_FALSE(client.Has(13));
  EXPECT_TRUE(client.Has(14) || client.Has(12));
  EXPECT_TRUE(client.Told().starts_with(client.Has(14) ? "Sikeres fejlesztés" : "A szerver sikertelen"))
      << client.Told();

  // From here on no offer comes. The panel has to say that it waits, then that the offer is void,
  // and must not show the result of the first round again.
  client.server->OnAction("refine_request", [](auto) { return true; });  // and forgets it
  client.own.refining->BeginRefine(client.Find(client.Has(14) ? 14 : 12));
  client.Seconds(0.3);
  client.Press("Kovács");
  client.Press("Fejlesztési ajánlat lekérése");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("A Kovács szerveres ajánlatára várunk. Még nem küldtünk fejlesztést."))
      << "not how the last one ended";
  client.Seconds(5);
  EXPECT_TRUE(client.Shows("Az ajánlat lejárt vagy a tárgy/környezet megváltozott. Új ajánlat szükséges."));
}

TEST(Deeds, TheSmithMayRefuseOrNeverAnswer) {
  constexpr int expired = 7;  // a phase of his offer
  for (const bool refuses : {true, false}) {
    Owner client;
    client.WalkTo({-7, -4});
    client.own.refining->BeginRefine(client.Find(13));
    client.Seconds(0.3);
    client.Press("Kovács");
    client.Press("Fejlesztési ajánlat lekérése");
    client.Seconds(1);
    // The approval is taken and nothing follows, so what ends the wait is either the document
    // below or the time limit.
    client.server->OnAction("refine_accept", [](auto) { return true; });
    client.Confirm("Jóváhagyom · egyszeri fejlesztés");
    if (refuses) {
      // The refusal is built from the client's present document. Only the phase differs, and the
      // revision is one higher so that it counts as news.
      QzSystems systems = *client.game.systems;
      systems.refine.phase = expired;
      ++systems.refine.revision;
      // The text is written once and kept in the lambda, so every later question for the document
      // gets the same refusal.
      client.server->On("systems", [text = WriteRecord(systems)] { return text; });
      client.Seconds(1);
      EXPECT_TRUE(client.Told().starts_with("Az ajánlat lejárt")) << client.Told();
    } else {
      client.Seconds(16);
      EXPECT_TRUE(client.Told().starts_with("A válasz nem bizonyítható teljesen.")) << client.Told();
      // An unanswered request must not lock the player in: the way to the logout question stays
      // open.
      client.Press("Játékbeállítások · kijelentkezés");
      client.Press("Kijelentkezés");
      EXPECT_TRUE(client.Shows("Kijelentkezel a játékból?"));
    }
  }
}

TEST(Deeds, QuickSlotsHoldWhatThePlayerPutsThere) {
  Owner client;
  const QuickSlots& slots = client.own.quickSlots;
  ASSERT_EQ(slots.At(0)->type, QuickSlotType::skill);
  OpenPanel("Gyorshely");
  client.Press("Viharkard+3");
  client.Confirm("Csere jóváhagyása");
  // Either the request is still under way or the old skill is still there. The slot must not show
  // the sword on the client's word alone.
  EXPECT_TRUE(slots.Pending() || slots.At(0)->type == QuickSlotType::skill) << "not before the server has";
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("A szerver visszaigazolta a változtatást."));
  EXPECT_EQ(slots.At(0)->vnum, 13);
  client.Press("Gyorshely kiürítése…");
  client.Confirm("Kiürítés jóváhagyása");
  client.Seconds(1);
  EXPECT_EQ(slots.At(0), nullptr);

  OpenPanel("Gyorshely");
  client.Press("B");
  client.Press("Viharkard+3");
  client.Confirm("Hozzárendelés");
  client.Seconds(1);
  // The panel shows page B, whose first slot comes right after the places of page A. At(0) still
  // looks at page A, which was emptied above, so the raw list has to be read.
  EXPECT_EQ(slots.Told()->slots[QzQuickSlotPolicy::places].vnum, 13) << "on the page that it shows";
  EXPECT_EQ(slots.At(0), nullptr);

  OpenPanel("Leltár");
  client.own.chosen->CaptureItem(client.Find(13));
  // The third way starts from the chosen thing: it asks only for the slot, and the question closes
  // once it is answered.
  client.Press("Gyorshelyre");
  client.Press("A · 1");
  client.Seconds(1);
  EXPECT_EQ(slots.At(0)->vnum, 13);
  EXPECT_FALSE(client.Shows("Gyorshely kiválasztása"));
}

}  // namespace
