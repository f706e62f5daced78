/*
 * Draws the panel in which the player plans a new shop, adds an item to an existing one or renames
 * it. ShopDraftGUI picks one view per draw: the rename field, the price of the chosen item, or the
 * list of items to sell. Pressing a row in that list sets shopInventoryChoice, which leads to the
 * price view; from there the item goes into shopDraft, or straight to the review if a shop exists.
 * Changes leave here as argument lists handed to ShopReview. The plan lasts only as long as the
 * inventory revision it was made from.
 */
#include "commerce/own_shop_offers.h"

#include <algorithm>

#include "commerce/player_shop_rules.h"
#include "commerce/player_shops.h"
#include "commerce/shop_review.h"
#include "engine/base/find.h"
#include "engine/text/unicode.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "social/social.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Bolti kínálat", shopPanel = "Játékosboltok";
// Nineteen characters is the length of the largest int64_t, 9223372036854775807. Whether the typed
// text is a usable price is decided by QzMobileShopPolicy::Amount.
constexpr int longestTitle = 32, longestPrice = 19;
constexpr int days[] = {1, 3, 7, 15}, minutesOfDay = 1440;

}  // namespace

void DrawResults(const Pager& pager, Pages& pages, size_t count) {
  const int all = pages.Count(count);
  pager.Draw(pages.page, all,
             Phrase(LL("{} / {} · {} találat", "{} / {} · {} results"), pages.page + 1, all, count));
}

void OwnShopOffers::Open() {
  renames = false;
  shopInventoryChoice.reset();
  OpenPanel(panel);
}

void OwnShopOffers::Rename(std::string title) {
  renames = true;
  shopTitle = std::move(title);
  OpenPanel(panel);
}

void OwnShopOffers::Forget() {
  shopDraft.clear();
  shopInventoryChoice.reset();
  shopTitle.clear();
  shopPrice.clear();
  pages.page = 0;
}

PanelRow OwnShopOffers::Row() {
  return {.names = {panel},
          .draw = [this] { ShopDraftGUI(); },
          .swipe =
              [this](Vec2) {
                // The swipe area covers the rows of DrawItems: it starts at the first row's y,
                // 253, and is 4 * 64 = 256 high. Change it together with the row height and the
                // page size.
                return pages.Swiped({282, 253, 742, 256}, ForSale().size());
              }};
}

bool OwnShopOffers::HasShop() const { return shops.Told() && shops.Told()->management.ownExists; }

// A plan names cells of the bags.
void OwnShopOffers::KeepUp() {
  // A missing inventory counts as revision -1, so losing it clears the plan as well. Any new
  // revision drops the whole plan, not just the rows that changed, because a planned cell may now
  // hold something else.
  const int revision = game.inventory ? game.inventory->revision : -1;
  if (shopDraft.empty() || revision == shopDraftRevision) return;
  shopDraft.clear();
  shopInventoryChoice.reset();
  SetMessage(LL("A leltár megváltozott; az eladási tervet biztonságból töröltük. A tárgyaid nem változtak.",
                "Your inventory has changed, so the plan for your shop was cleared. Your items are as they "
                "were."));
}

void OwnShopOffers::ShopDraftGUI() {
  KeepUp();
  if (UiButtonV158({282, 636, 742, 40}, LL("Vissza a játékosbolthoz", "Back to your shop")))
    return OpenPanel(shopPanel);
  if (renames) return DrawName();
  // The item is looked up anew at each draw. If Find gives none, the list is shown instead of a
  // price for something that is gone.
  const QzItemState* item = shopInventoryChoice ? shopInventoryChoice->Find(game) : nullptr;
  if (item) return DrawPrice(*item);
  if (!HasShop()) DrawTerms();
  DrawItems();
  const bool ready = shops.MayChange() && shops.Told()->management.ownReady && !HasShop() &&
                     !shopDraft.empty() && !IsBlank(shopTitle);
  if (PagedButton({282, 575, 742, 43}, LL("Boltterv részletes ellenőrzése", "Review the plan for your shop"),
                  ready))
    ReviewShop();
}

// ---- Its name

std::optional<std::vector<uint8_t>> OwnShopOffers::Title() const {
  auto bytes = game.social->chat.Encoded(shopTitle);
  if (!bytes)
    SetMessage(LL("A bolt nevében olyan betű van, amelyet a szerver nem ismer. Írd át.",
                  "The shop's name has a character that the server doesn't know. Change it."));
  return bytes;
}

void OwnShopOffers::DrawName() {
  Text({282, 160, 742, 50}, LL("Új boltnév · legfeljebb 32 betű", "New name · 32 characters at most"), 18,
       Anchor::UpperLeft);
  shopTitle = gui::TextField({282, 227, 742, 50}, shopTitle, longestTitle, Theme().input);
  if (!PagedButton({282, 305, 742, 48}, LL("Átnevezés ellenőrzése", "Review the new name"),
                   shops.MayChange() && !IsBlank(shopTitle)))
    return;
  if (auto title = Title())
    review.Open({.action = "rename",
                 .description = Phrase(LL("A bolt új neve: {}", "The shop's new name: {}"), shopTitle),
                 .title = std::move(*title)});
}

// ---- One thing's price

void OwnShopOffers::DrawPrice(const QzItemState& item) {
  Text({282, 162, 742, 85},
       Phrase(LL("{} ×{}\nA megadott ár a teljes csomag ára Yangban.",
                 "{} ×{}\nThe price is for the whole stack, in Yang."),
              game.items->ItemName(item.vnum), item.count),
       18, Anchor::UpperLeft);
  shopPrice = gui::TextField({282, 265, 742, 50}, shopPrice, longestPrice, Theme().input);
  // No amount turns both buttons below off. *yang is read only after a press, so this depends on a
  // disabled PagedButton never reporting one.
  const auto yang = QzMobileShopPolicy::Amount(shopPrice);
  const bool allowed = shops.MayChange() && yang;
  if (HasShop()) {
    if (PagedButton({282, 340, 742, 48}, LL("Hozzáadás ellenőrzése", "Review adding it"), allowed))
      return ReviewAdding(item, *yang);
  } else if (PagedButton({282, 340, 742, 48}, LL("Hozzáadom a bolttervhez", "Add it to the plan"), allowed)) {
    return Plan(item, *yang);
  }
  if (UiButtonV158({282, 410, 742, 43}, LL("Másik tárgy választása", "Choose another item")))
    shopInventoryChoice.reset();
}

void OwnShopOffers::Plan(const QzItemState& item, int64_t yang) {
  shopDraftRevision = game.inventory->revision;
  const QzItemState planned = item;  // the choice ends here
  // Planning a cell again replaces its row: cell 12 priced at 500 and later at 700 leaves one row
  // with 700, now at the end of the plan.
  std::erase_if(shopDraft, [&](const ShopDraftRow& row) { return row.item.cell == planned.cell; });
  shopDraft.push_back({planned, yang});
  shopInventoryChoice.reset();
}

void OwnShopOffers::ReviewAdding(const QzItemState& item, int64_t yang) {
  std::vector arguments{item.cell};
  QzMobileShopPolicy::AddYang(arguments, yang);
  review.Open({.action = "add",
               .description = Phrase(LL("{} ×{} eladása a saját boltban.\nTeljes csomagár: {} Yang.",
                                        "Sell {} ×{} in your own shop.\nPrice of the whole stack: {} Yang."),
                                     game.items->ItemName(item.vnum), item.count, yang),
               .arguments = std::move(arguments),
               .ofBags = true},
              [this] { shopInventoryChoice.reset(); });
}

// ---- A new shop

void OwnShopOffers::DrawTerms() {
  constexpr std::string_view field = "shopTitle";
  // The name must be given before the field is drawn. The check below compares it with the focused
  // one, so the label disappears once the player enters the field, even while it is still empty.
  gui::NameNext(field);
  shopTitle = gui::TextField({282, 151, 462, 43}, shopTitle, longestTitle, Theme().input);
  if (shopTitle.empty() && gui::FocusedName() != field)
    MallLabelV155({296, 151, 434, 43}, LL("A bolt neve", "The shop's name"), 16, true);
  // shopDuration is an index into days, not a number of days. Each press moves it on and wraps: at
  // index 3, 15 days, (3 + 1) % 4 gives 0, one day.
  if (UiButtonV158({756, 151, 268, 43},
                   Phrase(days[shopDuration] == 1 ? LL("{} nap · időtartam ›", "{} day · duration ›")
                                                  : LL("{} nap · időtartam ›", "{} days · duration ›"),
                          days[shopDuration])))
    shopDuration = (shopDuration + 1) % std::size(days);
}

void OwnShopOffers::ReviewShop() {
  auto title = Title();
  if (!title) return;
  const int minutes = days[shopDuration] * minutesOfDay;
  // The minutes come first, then the cell and price of each planned row in the order of the plan.
  // For 3 days that is 3 * 1440 = 4320, which the description shows as 4320 / 60 = 72 hours.
  std::vector arguments{minutes};
  std::string description = Phrase(
      LL("Új bolt: {}\nIdőtartam: {} óra\n", "New shop: {}\nDuration: {} hours\n"), shopTitle, minutes / 60);
  for (const auto& [item, yang] : shopDraft) {
    arguments.push_back(item.cell);
    QzMobileShopPolicy::AddYang(arguments, yang);
    description += Phrase("\n{} ×{} · {} Yang", game.items->ItemName(item.vnum), item.count, yang);
  }
  review.Open({.action = "create",
               .description = std::move(description),
               .arguments = std::move(arguments),
               .title = std::move(*title),
               .ofBags = true},
              [this] { shopDraft.clear(); });
}

// ---- What there is to sell

const OwnShopOffers::ShopDraftRow* OwnShopOffers::Planned(const QzItemState& item) const {
  return FindIf(shopDraft, [&](const ShopDraftRow& each) { return each.item.cell == item.cell; });
}

// The pointers lead into game.inventory->items and hold only until that list changes, so the
// result is built again for each draw and swipe and isn't stored. Without an inventory it is
// empty.
std::vector<const QzItemState*> OwnShopOffers::ForSale() const {
  std::vector<const QzItemState*> items;
  if (game.inventory)
    for (const QzItemState& item : game.inventory->items)
      if (QzMobileShopPolicy::SaleCell(item)) items.push_back(&item);
  std::ranges::sort(items, {}, &QzItemState::cell);
  return items;
}

void OwnShopOffers::DrawItems() {
  Text(
      {282, 202, 742, 42},
      Phrase(LL("Eladható leltári tárgyak · tervben: {} csomag", "Items that you can sell · in the plan: {}"),
             shopDraft.size()),
      14, Anchor::UpperLeft);
  const std::vector<const QzItemState*> items = ForSale();
  const auto [first, end] = pages.Of(items.size());
  for (size_t i = first; i < end; ++i) DrawItem(*items[i], 253 + 64 * static_cast<float>(i - first));
  DrawResults({{282, 517, 182, 43}, {470, 517, 366, 43}, {842, 517, 182, 43}, Pager::Next, 16}, pages,
              items.size());
}

void OwnShopOffers::DrawItem(const QzItemState& item, float y) {
  const ShopDraftRow* planned = Planned(item);
  game.items->ItemIcon(item.vnum, {282, y, 48, 48});
  std::string text = Phrase("{} ×{}", game.items->ItemName(item.vnum), item.count);
  if (planned) text += LL("\n✓ Már a bolttervben", "\n✓ Already in the plan");
  Text({342, y, 432, 54}, text, 14, Anchor::UpperLeft);
  // The button's rectangle starts at 0, 0 because it is relative to this item's place. The cell
  // serves as its key, so the row keeps its identity when its position in the list changes.
  const gui::Item thing({798, y, 226, 45}, item.cell);
  if (!PagedButton({0, 0, 226, 45},
                   planned ? LL("Ár módosítása", "Change the price") : LL("Ár megadása", "Set a price"),
                   shops.MayChange() && game.items->Icon(item.vnum)))
    return;
  // A planned item starts from its earlier price, another one from an empty field. Setting the
  // choice is what makes ShopDraftGUI show DrawPrice.
  shopPrice = planned ? std::to_string(planned->yang) : "";
  shopInventoryChoice.emplace(game, item);
}
