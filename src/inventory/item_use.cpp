#include "inventory/item_use.h"

#include "actors/actors.h"
#include "actors/mount_requests.h"
#include "development/development.h"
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
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Tömeges tárgyhasználat", inventoryPanel = "Leltár",
                           mountPanel = "Hátasok";
constexpr int longestAmount = 6;  // digits
constexpr double patience = 3;    // s; some things are used and stay as they are

std::string MostOf(const QzItemState& item) {
  return std::to_string(std::min<int64_t>(item.count, QzItemActionPolicyV149::BulkLimit(item.vnum)));
}

}  // namespace

void ItemUse::Asked::Observe(const QzMorvGame& game) {
  const bool same = item && item->Find(game);
  request.Observe(game, same ? ServerRequest::Answer::None : ServerRequest::Answer::Confirmed);
}

void ItemUse::ReadDocuments() {
  one.Observe(game);
  many.Observe(game);
}

// What leads to another world was used there.
void ItemUse::ForgetWorld() {
  one.request.Forget();
  bulkIdentityV149.reset();
}

void ItemUse::UseChosen() {
  const ChosenItem& chosen = *game.items->chosen;
  const QzItemState* item = chosen.Chosen();
  if (!item || !chosen.InventorySelectionCanAct())
    return SetMessage(LL("A tárgy most nem használható; friss szerveradatok szükségesek.",
                         "The item cannot be used now; fresh server data is required."));
  if (QzItemActionPolicyV149::Read(item->vnum))
    return game.development->OpenReader207(
        item->vnum == QzItemActionPolicyV149::soulStone ? ReadFrom::SoulStone : ReadFrom::Book);
  if (Quests::IsJournalDragonSeal(item->vnum)) return OpenPanel(Quests::nursery);
  const KnownItem known = game.items->Known(item);
  if (known && known.fact->mountRace > 0) {
    game.actors->riding->UseMountSeal(*item);
    game.ui->panels.panel = mountPanel;
    return;
  }
  if (QzItemActionPolicyV149::Applicable(known)) {
    game.items->apply->ArmBonusV159(*item);
    return;
  }
  if (one.request.Waiting() && one.item->Item() == *item)
    return SetMessage(LL("A korábbi használat szerverválaszára várunk.", "Waiting for the previous use."));
  const bool sent =
      game.session->UseItemChecked(game.inventory->revision, item->window, item->cell, item->vnum);
  if (sent && !game.items->texts->IsPetSeal(item->vnum)) {
    one.item.emplace(game, *item);
    one.request.Begin(
        game, {.patience = patience,
               .uncertain = std::string(LL("A tárgy még nem változott. Nézd meg, mit üzent a szerver.",
                                           "The item hasn't changed yet. See what the server said."))});
  }
  SetMessage(sent ? LL("Tárgyhasználat elküldve; a változást a szerver igazolja vissza.",
                       "Item use sent; the server confirms the change.")
                  : LL("A tárgy most nem használható. Válaszd ki újra a friss leltárból.",
                       "The item cannot be used now. Select it again from the current inventory."));
}

void ItemUse::UseInBags() {
  const std::string bags = game.panel;
  UseChosen();
  if (game.panel == mountPanel) game.ui->panels.panel = bags;
}

// ---- Many at once

const QzItemState* ItemUse::Bulk() const { return bulkIdentityV149 ? bulkIdentityV149->Find(game) : nullptr; }

void ItemUse::BeginBulkUseV149(const QzItemState& item) {
  if (!game.items->chosen->InventorySelectionCanAct() ||
      !QzItemActionPolicyV149::CanBulk(game.items->Known(&item)))
    return;
  if (many.request.Waiting())
    return SetMessage(LL("A korábbi használat szerverválaszára várunk.", "Waiting for the previous use."));
  bulkIdentityV149.emplace(game, item);
  bulkAmountV149 = MostOf(item);
  bulkSentV149 = false;
  OpenPanel(panel);
}

// None: not so many can be used now.
std::optional<int32_t> ItemUse::Amount() const {
  const QzItemState* item = Bulk();
  const auto amount = ParseDigits<int32_t>(bulkAmountV149);
  if (bulkSentV149 || !item || !amount || *amount < 1 || *amount > item->count ||
      *amount > QzItemActionPolicyV149::BulkLimit(item->vnum) ||
      !QzItemActionPolicyV149::CanBulk(game.items->Known(item)) ||
      !game.items->chosen->InventorySelectionCanAct())
    return {};
  return amount;
}

void ItemUse::SendBulkUseV149() {
  const QzItemState& item = *Bulk();
  bulkSentV149 =
      game.session->SystemAction("item_bulk_v149", {LowBits(game.state->worldEpoch), game.inventory->revision,
                                                    item.window, item.cell, LowBits(item.vnum), *Amount()});
  if (bulkSentV149) {
    many.item = bulkIdentityV149;
    many.request.Begin(game, {.confirmed = std::string(LL("A szerver feldolgozza a tömeges használatot.",
                                                          "The server works on your bulk use."))});
  }
  SetMessage(bulkSentV149 ? LL("Tömeges használat elküldve.", "Bulk request sent.")
                          : LL("Nem küldhető el. Válaszd ki újra a friss leltárból.",
                               "Cannot send. Select the item again."));
}

PanelRow ItemUse::Row() {
  return {.names = {panel}, .draw = [this] { BulkUseGUIV149(); }};
}

void ItemUse::ChooseAmount(const QzItemState& item) {
  Text({282, 294, 250, 44}, LL("Felhasználandó darab", "Quantity to use"), 18);
  std::string amount = gui::TextField({552, 294, 280, 44}, bulkAmountV149, longestAmount, Theme().input);
  if (UiButtonV158({842, 294, 182, 44}, "Maximum")) amount = MostOf(item);
  if (amount != bulkAmountV149) confirmation.Forget();
  bulkAmountV149 = std::move(amount);
}

void ItemUse::BulkUseGUIV149() {
  const QzItemState* item = Bulk();
  Text({282, 150, 742, 48}, LL("Tömeges használat / ládanyitás", "Bulk use / open chests"), 24);
  if (bulkIdentityV149) game.items->ItemIcon(bulkIdentityV149->Item().vnum, {282, 214, 64, 64});
  const std::string name = bulkIdentityV149 ? game.items->ItemName(bulkIdentityV149->Item().vnum) : "";
  Text({360, 214, 664, 64},
       bulkSentV149 ? name + std::string(LL(" · kérés elküldve", " · request sent"))
       : item       ? Phrase("{} ×{}", name, item->count)
                    : std::string(LL("A tárgy adatai megváltoztak.", "The item changed.")),
       20);
  if (item && !bulkSentV149) ChooseAmount(*item);
  Text({282, 360, 742, 108},
       bulkSentV149
           ? LL("A kérés elküldve. A szerver ütemezve dolgozza fel. A megmaradt tárgyak és a jutalmak a "
                "leltárban frissülnek.",
                "Request sent. The server processes the batch and updates remaining items and rewards.")
           : LL("Csak a megadott mennyiséget kérjük egyszer. Ládákból legfeljebb 200, Élet gyümölcséből "
                "80\u00a0000 darab kérhető, ugyanúgy, mint a PC-s Ctrl+használattal. A szerver megállíthatja "
                "a folyamatot, például megtelt leltárnál.",
                "One request only. Up to 200 chests or 80,000 Life Fruit, matching PC Ctrl+use. The server "
                "may stop processing, for example when inventory is full."),
       17, Anchor::UpperLeft);
  constexpr Rect button{282, 480, 742, 52};
  const std::string_view confirm = LL("Jóváhagyom a használatot", "Confirm use");
  if (const auto amount = Amount(); !amount)
    PagedButton(button, confirm, false);
  else if (confirmation.Button(button, confirm, {*bulkIdentityV149, *amount}))
    SendBulkUseV149();
  if (!UiButtonV158({282, 550, 742, 48}, LL("Vissza a leltárba", "Back to inventory"))) return;
  bulkIdentityV149.reset();
  OpenPanel(inventoryPanel);
}
