/*
 * Asks the server to use the chosen item, singly or in a typed amount. Use first sends books,
 * bonus items, dragon seals and mount seals down their own ways and requests only what remains. A
 * bulk use goes from BeginBulkUseV149 through the panel and its confirmation to SendBulkUseV149.
 * Each way remembers its last request in an Asked, which holds back a repeat for the same
 * unchanged item for some seconds. The bags aren't changed here; that is left to the server.
 */
#include "inventory/item_use.h"

#include "actors/actors.h"
#include "development/development.h"
#include "engine/engine.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "inventory/bonus_apply.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "inventory/item_texts.h"
#include "quests/quests.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Tömeges tárgyhasználat", inventoryPanel = "Leltár",
                           mountPanel = "Hátasok";
constexpr int longestAmount = 6;                     // digits
constexpr double patience = 3, patienceForMany = 8;  // s; some things are used and stay as they are

// The smaller of stack and limit: a stack of 350 with a limit of 200 gives "200".
std::string MostOf(const QzItemState& item) {
  return std::to_string(std::min<int64_t>(item.count, QzItemActionPolicyV149::BulkLimit(item.vnum)));
}

}  // namespace

// Any change of the item, such as a smaller count, ends the hold before its time, since the item
// no longer equals the one asked for. An Asked that was not filled yet holds nothing.
bool ItemUse::Asked::Holds(const QzMorvGame& game, const QzItemState& item) const {
  return selection && selection->Item() == item && selection->Find(game) &&
         game.GetEngine().clock.Now() < until;
}

void ItemUse::Use(bool showsMounts) {
  const ChosenItem& chosen = *game.items->chosen;
  const QzItemState* item = chosen.Chosen();
  // The one check of a missing item; the branches below rely on it and dereference the pointer
  // freely.
  if (!item || !chosen.InventorySelectionCanAct())
    return SetMessage(LL("A tárgy most nem használható; friss szerveradatok szükségesek.",
                         "The item cannot be used now; fresh server data is required."));
  if (QzItemActionPolicyV149::Read(item->vnum))
    return game.development->OpenReader207(
        item->vnum == QzItemActionPolicyV149::soulStone ? ReadFrom::SoulStone : ReadFrom::Book);
  const KnownItem known = game.items->Known(item);
  // The order matters: an item that fits several branches takes the first, and only what passes
  // all of them reaches the plain request.
  if (QzItemActionPolicyV149::Applicable(known)) {
    game.items->apply->ArmBonusV159(*item);
    return;
  }
  if (Quests::IsJournalDragonSeal(item->vnum)) return OpenPanel(Quests::nursery);
  if (known && known.fact->mountRace > 0) {
    game.actors->UseMountSeal(*item);
    if (showsMounts) OpenPanel(mountPanel);
    return;
  }
  // Still within the patience of the last request: the press is dropped without a message.
  if (one.Holds(game, *item)) return;
  const QzItemSelection used(game, *item);
  const int revision = game.items->NewestRevision();
  // Found again after the revision was read, as the earlier pointer tells only of the bags before
  // it. If the item is gone, nothing is sent.
  item = used.Find(game);
  const bool sent = item && game.session->UseItemChecked(revision, item->window, item->cell, item->vnum);
  // Pet seals aren't held back, so one can be used twice in quick succession, to summon the pet
  // and dismiss it again.
  if (sent && !game.items->texts->IsPetSeal(item->vnum))
    one = {used, game.GetEngine().clock.Now() + patience};
  SetMessage(sent ? LL("Tárgyhasználat elküldve; a változást a szerver igazolja vissza.",
                       "Item use sent; the server confirms the change.")
                  : LL("A tárgy most nem használható. Válaszd ki újra a friss leltárból.",
                       "The item cannot be used now. Select it again from the current inventory."));
}

// ---- Many at once

const QzItemState* ItemUse::Bulk() const { return bulkIdentityV149 ? bulkIdentityV149->Find(game) : nullptr; }

void ItemUse::BeginBulkUseV149(const QzItemState& item) {
  if (!game.items->chosen->InventorySelectionCanAct() ||
      !QzItemActionPolicyV149::CanBulk(game.items->Known(&item)))
    return;
  // Remembers the item as it is now. Once it changes, Bulk finds nothing and the amount can't be
  // confirmed any more.
  bulkIdentityV149.emplace(game, item);
  bulkAmountV149 = MostOf(item);
  bulkSentV149 = false;
  OpenPanel(panel);
}

// None: not so many can be used now.
std::optional<int32_t> ItemUse::Amount() const {
  // Checked at each drawing and once more at sending. The item is tested for null before `many`
  // and the limits look into it, so keep that order.
  const QzItemState* item = Bulk();
  const auto amount = ParseDigits<int32_t>(bulkAmountV149);
  if (bulkSentV149 || !item || many.Holds(game, *item) || !amount || *amount < 1 || *amount > item->count ||
      *amount > QzItemActionPolicyV149::BulkLimit(item->vnum) ||
      !QzItemActionPolicyV149::CanBulk(game.items->Known(item)) ||
      !game.items->chosen->InventorySelectionCanAct())
    return {};
  return amount;
}

void ItemUse::SendBulkUseV149() {
  // The revision is read before Amount checks the item again, so the check covers the time between
  // the press and the request. Needs bulkIdentityV149, which the caller has through a valid
  // Amount.
  const int32_t revision = game.items->NewestRevision();
  const QzItemState& item = bulkIdentityV149->Item();
  const auto amount = Amount();
  // Without an amount nothing is sent and the flag stays false, which leaves the panel open for
  // another try.
  bulkSentV149 = amount && game.session->SystemAction("item_bulk_v149",
                                                      {LowBits(game.state->worldEpoch), revision, item.window,
                                                       item.cell, LowBits(item.vnum), *amount});
  if (bulkSentV149) many = {bulkIdentityV149, game.GetEngine().clock.Now() + patienceForMany};
  SetMessage(bulkSentV149 ? LL("Tömeges használat elküldve.", "Bulk request sent.")
                          : LL("Nem küldhető el. Válaszd ki újra a friss leltárból.",
                               "Cannot send. Select the item again."));
}

PanelRow ItemUse::Row() {
  return {.names = {panel}, .draw = [this] { BulkUseGUIV149(); }};
}

void ItemUse::ChooseAmount(const QzItemState* item) {
  Text({282, 294, 250, 38}, LL("Felhasználandó darab", "Quantity to use"), 18, Anchor::UpperLeft);
  const gui::Keep keep;
  gui::enabled = gui::enabled && item && !bulkSentV149;
  std::string amount = gui::TextField({552, 294, 280, 44}, bulkAmountV149, longestAmount, Theme().input);
  if (UiButtonV158({842, 294, 182, 44}, "Maximum")) amount = MostOf(*item);
  // A confirmation begun for 10 pieces must not carry over to 100.
  if (amount != bulkAmountV149) confirmation.Forget();
  bulkAmountV149 = std::move(amount);
}

void ItemUse::BulkUseGUIV149() {
  const QzItemState* item = Bulk();
  QzGui222::Label({282, 150, 742, 48}, LL("Tömeges használat / ládanyitás", "Bulk use / open chests"),
                  Theme().title);
  std::string what(LL("A tárgy adatai megváltoztak.", "The item changed."));
  // Comes before the item itself, because after sending the stack is likely to change and Bulk
  // then finds none. The name is taken from the remembered item instead of reporting a change.
  if (bulkSentV149 && bulkIdentityV149)
    what = game.items->ItemName(bulkIdentityV149->Item().vnum) +
           std::string(LL(" · kérés elküldve", " · request sent"));
  else if (item)
    what = Phrase("{} ×{}", game.items->ItemName(item->vnum), item->count);
  Text({282, 214, 742, 70}, what, 18, Anchor::UpperLeft);
  ChooseAmount(item);
  Text({282, 360, 742, 100},
       bulkSentV149
           ? LL("A kérés elküldve. A szerver ütemezve dolgozza fel. A megmaradt tárgyak és a jutalmak a "
                "leltárban frissülnek.",
                "Request sent. The server processes the batch and updates remaining items and rewards.")
           : LL("Csak a megadott mennyiséget kérjük egyszer. Ládákból legfeljebb 200, Élet gyümölcséből "
                "80\u00a0000 darab kérhető, ugyanúgy, mint a PC-s Ctrl+használattal. A szerver megállíthatja "
                "a folyamatot, például megtelt leltárnál.",
                "One request only. Up to 200 chests or 80,000 Life Fruit, matching PC Ctrl+use. The server "
                "may stop processing, for example when inventory is full."),
       18, Anchor::UpperLeft);
  constexpr Rect button{282, 480, 742, 52};
  const std::string_view confirm = LL("Jóváhagyom a használatot", "Confirm use");
  // An amount is only returned while bulkIdentityV149 is set, so it can be dereferenced in the
  // second branch. The confirmation is tied to both the item and the amount.
  if (const auto amount = Amount(); !amount)
    PagedButton(button, confirm, false);
  else if (confirmation.Button(button, confirm, {*bulkIdentityV149, *amount}))
    SendBulkUseV149();
  if (!UiButtonV158({282, 550, 742, 48}, LL("Vissza a leltárba", "Back to inventory"))) return;
  // `many` keeps its own copy of the selection, so leaving the panel and coming back doesn't
  // shorten the wait.
  bulkIdentityV149.reset();
  OpenPanel(inventoryPanel);
}
