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
    const bool own = item.window == ItemWindow::carried || (item.window == ItemWindow::worn && Worn(item));
    if (own && fact && fact->type == ItemType::effect) glows.push_back(&item);
  }
  std::ranges::sort(glows, {}, [this](const QzItemState* item) {
    return std::tuple(!Worn(*item), game.items->Fact(*item)->sub, item->cell);
  });
  return glows;
}

void EffectsPanel::EffectsGUI() {
  if (UiButtonV158({282, 148, 742, 46}, LL("‹ Vissza a viseletekhez", "‹ Back to costumes"))) {
    game.items->pages->wearSection = BagPages::Costumes;
    return OpenPanel(inventoryPanel);
  }
  Text({282, 200, 742, 38}, LL("Fegyver- és vérteffektek", "Weapon and armour effects"), 22);
  Text({282, 238, 742, 40},
       LL("A felszerelt és a leltárban lévő fények. Érintsd meg a tárgyat a felvételhez vagy levételhez.",
          "The glows that you wear and carry. Tap one to put it on or take it off."),
       17);
  const auto glows = Glows();
  if (glows.empty())
    return Text({282, 296, 742, 60},
                game.items->belongings->FactsSettled()
                    ? LL("Jelenleg nincs fegyver- vagy vérteffekt a leltáradban.",
                         "You have no weapon or armour effects at present.")
                    : LL("A tárgyadatok még betöltődnek…", "Item details are still loading…"),
                18);
  list.Draw({282, 290, 742, 340},
            {.count = glows.size(), .height = 66, .idOf = [&](size_t i) { return glows[i]->cell; }},
            [&](size_t i, const Rect& r) { DrawGlow(*glows[i], r); });
}

void EffectsPanel::DrawGlow(const QzItemState& item, const Rect& r) const {
  PremiumCardV194(r, Worn(item));
  const std::string name = game.items->ItemName(item.vnum);
  game.items->ItemIcon(item.vnum, {r.x + 10, r.y + 7, 52, 52});
  Text({r.x + 78, r.y + 6, r.width - 90, 30}, name, 19);
  Text({r.x + 78, r.y + 35, r.width - 90, 25},
       Phrase("{} · {}", KindName(game.items->Fact(item)->sub),
              Worn(item) ? LL("Felszerelve", "Equipped") : LL("Leltárban", "In the inventory")),
       17);
  if (UiHitAreaV158(r, name)) game.items->sheet->SelectItem(item);
}
