/*
 * Lists the effect items that the player wears or carries, and passes a tapped one to the item
 * sheet. Glows gathers and sorts them anew for each draw, EffectsGUI lays out the panel around
 * them, and DrawGlow makes one row with an icon and a button. The panel changes no item itself.
 */
#include "inventory/effects_panel.h"

#include <algorithm>
#include <tuple>

#include "game/game.h"
#include "inventory/bag_pages.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "inventory/item_sheet.h"
#include "session/inventory_document.h"
#include "session/item_facts.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Effektek", inventoryPanel = "Leltár";

bool Worn(const QzItemState& item) { return QzMorvInventoryLayout::Worn(item.cell); }

std::string_view KindName(int sub) {
  // The item's subtype tells the kind: 0 is for weapons, 1 for armour, and any other value gets
  // the general name.
  if (sub == 0) return LL("Fegyvereffekt", "Weapon effect");
  return sub == 1 ? LL("Vérteffekt", "Armour effect") : LL("Effekt", "Effect");
}

}  // namespace

PanelRow EffectsPanel::Row() {
  return {.names = {panel}, .draw = [this] { EffectsGUI(); }};
}

std::vector<const QzItemState*> EffectsPanel::Glows() const {
  std::vector<const QzItemState*> glows;
  if (!game.inventory) return glows;
  for (const QzItemState& item : game.inventory->items) {
    const QzItemFact* fact = game.items->Fact(item);
    // Being in the window for worn things is not enough: the cell must also be one of the worn
    // places. Items in any other window are left out.
    const bool own = item.window == ItemWindow::carried || (item.window == ItemWindow::worn && Worn(item));
    // An item whose facts aren't known yet is passed over. The sort below and DrawGlow rely on
    // this, as they read the facts without a test.
    if (own && fact && fact->type == ItemType::effect) glows.push_back(&item);
  }
  // False sorts before true, so worn ones lead: a worn armour effect (false, 1) stands before a
  // carried weapon effect (true, 0). The cell comes last and settles the order among items of one
  // kind.
  std::ranges::sort(glows, {}, [this](const QzItemState* item) {
    return std::tuple(!Worn(*item), game.items->Fact(*item)->sub, item->cell);
  });
  return glows;
}

void EffectsPanel::EffectsGUI() {
  if (UiButtonV158({292, 153, 720, 40}, LL("‹ Vissza a viseletekhez", "‹ Back to costumes"))) {
    // Set before the panel opens, so that the bags come up at the costumes instead of the section
    // shown last.
    game.items->pages->wearSection = BagPages::Costumes;
    return OpenPanel(inventoryPanel);
  }
  QzGui222::Label({292, 197, 720, 40}, LL("Fegyver- és vérteffektek", "Weapon and armour effects"),
                  Theme().title);
  Text({292, 239, 720, 38},
       LL("A felszerelt és a leltárban lévő fények. Érintsd meg a tárgyat a felvételhez vagy levételhez.",
          "The glows that you wear and carry. Tap one to put it on or take it off."),
       14, Anchor::UpperLeft);
  const auto glows = Glows();
  // An empty list can also mean that facts are still missing, so the player hears that there are
  // no effects only once these have settled.
  if (glows.empty())
    return Text({292, 278, 720, 60},
                game.items->belongings->FactsSettled()
                    ? LL("Jelenleg nincs fegyver- vagy vérteffekt a leltáradban.",
                         "You have no weapon or armour effects at present.")
                    : LL("A tárgyadatok még betöltődnek…", "Item details are still loading…"),
                18, Anchor::UpperLeft);
  // Rows are identified by cell and not by index, since an index passes to another item as soon as
  // the list changes.
  list.Draw({292, 278, 720, 349},
            {.count = glows.size(), .height = 58, .idOf = [&](size_t i) { return glows[i]->cell; }},
            [&](size_t i, const Rect& r) { DrawGlow(*glows[i], r); });
}

// Expects an item from Glows, whose facts are known.
void EffectsPanel::DrawGlow(const QzItemState& item, const Rect& r) const {
  game.items->ItemIcon(item.vnum, {r.x, r.y + 3, 52, 52});
  if (UiButtonV158(
          {r.x + 56, r.y, r.width - 56, 58},
          Phrase("{}\n{} · {}", game.items->ItemName(item.vnum), KindName(game.items->Fact(item)->sub),
                 Worn(item) ? LL("Felszerelve", "Equipped") : LL("Leltárban", "In the inventory"))))
    game.items->sheet->SelectItem(item);
}
