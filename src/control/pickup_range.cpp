/*
 * Draws the panel that shows the server's pickup radius and opens the server's settings by using
 * an item from the bag. The panel changes no setting itself: it reads the radius and the extended
 * mode from the systems document at each draw. The button leads to OpenSettings only when the
 * settings item is there and the player is free to act.
 */
#include "control/pickup_range.h"

#include <algorithm>

#include "engine/base/find.h"
#include "game/game.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr int bagCells = 224;
constexpr int64_t settings = 190670;  // the item that opens the server's own settings

// Centred in the safe canvas, with at least 16 units free at each side and 15 above and below: a
// safe canvas of 600 by 400 gives 568 by 370. The panel row uses the same function for its bounds,
// so they agree with what is drawn.
Rect PickupFrame241() {
  const Rect safe = SafeCanvas();
  const Vec2 size{std::min(safe.width - 32, 650.0f), std::min(safe.height - 30, 450.0f)};
  return {safe.Center().x - size.x / 2, safe.Center().y - size.y / 2, size.x, size.y};
}

std::string CurrentRange(const QzSystems* systems) {
  // An unknown radius gets a waiting text, as a zero would look like a real range. The document
  // counts in centimetres, so 300 is shown as 3 m.
  if (!systems || !systems->pickup.settingsKnown)
    return std::string(LL("szerveradatra várunk…", "waiting for server settings…"));
  return Number(static_cast<double>(systems->pickup.radius) / 100, 1) + " m";
}

std::string_view Explanation(bool extended) {
  if (extended)
    return LL(
        "A bővített felszedés aktív: a kliens a teljes, szerver által engedett kb. 20 méteres hatókört "
        "használja. Más játékos védett tárgyait nem veszi fel.",
        "Extended pickup is active: the client uses the full server-permitted range of about 20 "
        "metres. Other players' protected items are not collected.");
  return LL(
      "A normál hatókör kb. 3 méter. A PC-s bővített mód kb. 20 méterre növeli, és a szerver a "
      "karakterhez menti.\n\nA megnyíló Speciális funkciók panelen válaszd:\nTovábbi lehetőségek → Autó "
      "tárgy felszedő → Bekapcsolás.",
      "Normal range is about 3 metres. The PC extended mode increases it to about 20 metres and is saved "
      "for your character by the server.\n\nIn Special functions choose:\nAdditional options → Automatic "
      "item pickup → Enable.");
}

// Null when there is no inventory or no such item among the carried cells; other windows don't
// count.
const QzItemState* SettingsItem(const QzInventory* inventory) {
  if (!inventory) return nullptr;
  return FindIf(inventory->items, [](const QzItemState& item) {
    return item.window == ItemWindow::carried && item.cell <= bagCells && item.vnum == settings;
  });
}

void OpenSettings(QzMorvGame& game, const QzItemState& item) {
  // The revision goes with the cell and the vnum, which ties the request to the inventory in which
  // the item was found. The panel closes only after success, so a refusal leaves it open.
  if (!game.session->UseItemChecked(game.inventory->revision, item.window, item.cell, item.vnum))
    return SetMessage(LL("A panel most nem nyitható meg. Nem módosítottunk beállítást.",
                         "Cannot open settings now. No setting was changed."));
  TryCloseJourneyPanel();
  SetMessage(LL("További lehetőségek → Autó tárgy felszedő → Bekapcsolás.",
                "Additional options → Automatic item pickup → Enable."));
}

void PickupConfigGUI241(QzMorvGame& game) {
  const Rect r = PickupFrame241();
  Tile238(r, navy238);
  GoldRule(r.x + 16, r.y + 1, r.width - 32);
  Txt238({r.x + 24, r.y + 18, r.width - 88, 40}, LL("TÁRGYFELSZEDŐ · HATÓKÖR", "AUTO PICKUP · RANGE"), 23,
         gold238);
  if (PcWindowCloseButton(r)) {
    TryCloseJourneyPanel();
    return;
  }
  const QzSystems* systems = game.systems.get();
  Txt238({r.x + 26, r.y + 82, r.width - 52, 48},
         Phrase(LL("Aktuális szerveres hatókör: {}", "Current server range: {}"), CurrentRange(systems)), 21,
         paper238);
  const bool extended = systems && systems->pickup.plusEnabled;
  Txt238({r.x + 26, r.y + 145, r.width - 52, r.height - 250}, Explanation(extended), 17, faded238,
         Anchor::UpperLeft);

  const QzItemState* item = SettingsItem(game.inventory.get());
  // The order matters: the world is checked before the own actor is read. A missing item makes
  // this false, and the dereference below relies on the tab reporting no tap then.
  const bool allowed =
      item && !game.offline && game.InWorld() && !game.state->main->dead && !game.ui->overlays.HoldPlayer();
  // At a width of 650 the split is at 416: the first button runs from 24 to 410, the second from
  // 416 to 626.
  const float y = r.Bottom() - 70, split = r.width * 0.64f;
  if (SystemTab({r.x + 24, y, split - 30, 48},
                LL("Szerveres beállítás megnyitása", "Open server range settings"), false, allowed))
    return OpenSettings(game, *item);
  if (SystemTab({r.x + split, y, r.width - split - 24, 48}, LL("Bezárás", "Close"), false))
    TryCloseJourneyPanel();
}

}  // namespace

PanelRow PickupRangePanel(QzMorvGame& game) {
  return {.names = {"Tárgyfelszedő beállításai"},
          .draw = [&game] { PickupConfigGUI241(game); },
          .ownWindow = true,
          .bounds = PickupFrame241};
}
