/*
 * Shows one inspected item with its source, heading and description, and offers a way back.
 * InspectItem stores the inspection and opens the panel, and from then on the callbacks in Row
 * draw and close it. At each draw the inspection is checked against the game, and one that no
 * longer holds gives way to a notice. Going back clears it and reopens the list it came from, if
 * there is still one to return to.
 */
#include "inventory/inspection_panel.h"

#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/item_sheet.h"
#include "inventory/item_texts.h"
#include "session/shop_document.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

using Source = QzItemInspection::Source;

constexpr std::string_view panel = "Tárgyszemle";
constexpr Rect frame{260, 85, 790, 570};

std::string_view InspectionSource(Source kind) {
  switch (kind) {
    case Source::Inventory:
      return LL("Saját felszerelés", "Your item");
    case Source::Shop:
      return LL("Kereskedő kínálata", "Merchant offer");
    case Source::CubeResult:
      return LL("Átváltás · eredménytárgy", "Exchange · result item");
    default:
      return LL("Átváltás · alapanyag", "Exchange · material");
  }
}

std::string_view Currency(int coin) {
  if (coin == 0) return "Yang";
  return coin == 1 ? LL("másodlagos érme", "secondary coin") : LL("ismeretlen pénznem", "unknown currency");
}

std::string_view Heading(const QzItemInspection& inspection) {
  // Asked before PrototypeOnly, so an inspection for which both hold gets the text about
  // transferred bonuses.
  if (inspection.CopiesBonuses())
    return LL(
        "Eredménytárgy alapadatai. Az előző felszerelés bónuszainak átvitelét a szerver kezeli; azokat itt "
        "nem adjuk hozzá előre.",
        "Result item base stats. The server handles transfer of the previous equipment's bonuses; they are "
        "not added speculatively here.");
  if (inspection.PrototypeOnly())
    return LL(
        "Alaptárgy-előnézet, nem egy meglévő leltári példány. A tényleges eredményt a szerver adja.",
        "Base item preview, not an existing inventory instance. The server provides the actual result.");
  return LL("A kiválasztott példány szervertől kapott bónuszaival.",
            "Including the selected instance's bonuses received from the server.");
}

}  // namespace

void InspectionPanel::InspectItem(std::optional<QzItemInspection> inspection) {
  // With nothing to inspect, the earlier item and its scroll position stay as they are.
  if (!inspection) return;
  itemInspection = std::move(inspection);
  // The description of the item before may have been scrolled down; the new one has to start at
  // its top.
  itemInspectionScroll = {};
  OpenPanel(panel);
}

PanelRow InspectionPanel::Row() {
  return {.names = {panel},
          .draw = [this] { ItemInspectionGUI(); },
          .bounds = [] { return frame; },
          .back = [this] { return CloseItemInspection(); }};
}

void InspectionPanel::ItemInspectionGUI() {
  // Checked anew at each draw, not just on opening, because the shop, the exchange or the bags may
  // change while the panel is open.
  if (itemInspection && itemInspection->Current(game)) {
    DrawItem();
    Description207(
        {522, 163, 486, 407},
        std::string(Heading(*itemInspection)) + "\n\n" + game.items->ItemDescription(itemInspection->Item()),
        itemInspectionScroll, 17);
    // Only the player's own item gets the button to its actions; goods on offer and items of an
    // exchange can just be looked at.
    const bool own = itemInspection->Kind() == Source::Inventory;
    if (own && UiButtonV158({650, 607, 374, 44},
                            LL("Tárgyműveletek · használat / fejlesztés ›", "Item actions · use / refine ›")))
      return game.items->sheet->SelectItem(itemInspection->Item());
    // Beside the other button this one ends at 282 + 358 = 640, 10 units before it. Alone it ends
    // at 282 + 742 = 1024, which is also the right edge of the other, 650 + 374.
    if (UiButtonV158({282, 607, own ? 358.0f : 742.0f, 44},
                     LL("‹ Vissza · csak megtekintés", "‹ Back · view only")))
      TryCloseJourneyPanel();
    return;
  }
  Text(
      {304, 192, 690, 135},
      LL("A tárgy, az ajánlat vagy a játékhelyzet megváltozott. Lépj vissza, és válaszd ki újra a tárgyat az "
         "aktuális adatokért.",
         "The item, offer or game context changed. Go back and select it again to inspect the current "
         "details."),
      18, Anchor::UpperLeft);
  if (UiButtonV158({304, 534, 690, 48}, LL("Vissza az aktuális listához", "Back to the current list")))
    TryCloseJourneyPanel();
}

void InspectionPanel::DrawItem() const {
  SystemSection({282, 150, 210, 438});
  SystemSection({506, 150, 518, 438});
  // Used without a check, so this may be called only while there is an inspection, as
  // ItemInspectionGUI makes sure.
  const QzItemState& item = itemInspection->Item();
  Text({300, 164, 174, 42}, InspectionSource(itemInspection->Kind()), 14, Anchor::MiddleCenter);
  Classic("slot", {323, 225, 128, 140});
  game.items->ItemIcon(item.vnum, {335, 237, 104, 116});
  Text({297, 381, 181, 100}, game.items->ItemName(item.vnum), 21, Anchor::MiddleCenter);
  Text({297, 491, 181, 34}, Pieces(item.count), 15, Anchor::MiddleCenter);
  // Price and currency are shown for goods of a shop alone.
  if (itemInspection->Kind() == Source::Shop)
    Text({297, 532, 181, 44}, Phrase("{} {}", itemInspection->Price(), Currency(itemInspection->Currency())),
         13, Anchor::MiddleCenter);
}

// False: where it came from has closed, too.
bool InspectionPanel::CloseItemInspection() {
  // Has to be asked before the reset, since ReturnPanel learns from the inspection where it came
  // from.
  const std::string_view back = ReturnPanel();
  itemInspection.reset();
  if (!back.empty()) OpenPanel(back);
  return !back.empty();
}

// A shop or exchange may have closed in the meantime, and its panel is named only while it is
// still open. The player's own bags need no such check.
std::string_view InspectionPanel::ReturnPanel() const {
  if (!itemInspection) return {};
  if (itemInspection->Kind() == Source::Shop) return game.shop && game.shop->open ? "Bolt" : "";
  if (itemInspection->PrototypeOnly()) return game.systems && game.systems->cube.open ? "Átváltó" : "";
  return "Leltár";
}
