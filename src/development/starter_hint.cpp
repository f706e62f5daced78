#include "development/starter_hint.h"

#include <algorithm>

#include "control/control.h"
#include "development/bag_guide.h"
#include "development/equipment_catalogue.h"
#include "development/plan_rules.h"
#include "engine/base/find.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/bag_sorting.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/inventory_slots.h"
#include "session/item_facts.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/ui.h"

namespace {

constexpr double checkPause = 1;          // s
constexpr Rect hint{390, 484, 416, 116};  // below what one says aloud, and above the chat's button
constexpr LinearColor ground{0.025f, 0.055f, 0.065f}, line{0.4f, 0.9f, 0.65f};
constexpr Color green{0.4f, 1, 0.7f};

std::string Dismissal(const QzMorvGame& game) {
  return "Qz.Starter278.live." + std::to_string(game.state->main->playerId);
}

}  // namespace

int StarterHint::Weapon() const {
  const QzItemState* weapon = game.items->ItemAt(wornWeaponCell);
  if (!weapon) return -1;
  if (const QzItemFact* fact = game.items->Fact(*weapon); fact && fact->type == ItemType::weapon)
    return fact->sub;
  const QzEquipment273* known = equipment.Find(weapon->vnum);
  return known && known->type == ItemType::weapon ? known->sub : -1;
}

const QzItemState* StarterHint::Find() const {
  if (!game.inventory) return nullptr;
  const int weapon = Weapon();
  return FindIf(game.inventory->items, [&](const QzItemState& item) {
    return item.window == ItemWindow::carried && QzInventorySlots::BagOf(item.cell) >= 0 &&
           QzProgressionRules273::StarterCompatible(item.vnum, weapon);
  });
}

bool StarterHint::Dismissed() const { return game.GetEngine().preferences.GetInt(Dismissal(game)) != 0; }

void StarterHint::StarterHud278() {
  if (const double now = game.GetEngine().clock.Now(); now >= nextCheck) {
    nextCheck = now + checkPause;
    const QzItemState* item = Dismissed() ? nullptr : Find();
    starter = item ? item->vnum : 0;
  }
  // Who is attacked needs the place, and so do messages and many who speak at once.
  if (starter == 0 || game.control->Fighting() || NoticeShows() || game.social->SpokenWords().Overlaps(hint))
    return;
  const HudTint tint = game.hud->PaintHud("starter278", hint);
  Fill(hint, ground);
  Fill({hint.x, hint.y, hint.width, 2}, line);
  Text({hint.x + 16, hint.y + 8, 388, 50},
       LL("Speciális leltárodban aktiváld kosztümöd és szárnyad!",
          "Activate your costumes and wings in the special inventory!"),
       16);
  if (PagedButton({hint.x + 16, hint.y + 62, 252, 44}, LL("Mutasd, hol aktiváljam", "Show where to activate"),
                  game.items->chosen->InventorySelectionCanAct()))
    Reveal();
  if (UiButtonV158({hint.x + 280, hint.y + 62, 120, 44}, LL("Később", "Later"))) {
    game.GetEngine().preferences.SetInt(Dismissal(game), 1);
    game.GetEngine().preferences.Save();
    starter = 0;
  }
}

void StarterHint::Reveal() {
  const QzItemState* item = Find();
  if (!item || !ShowInBags(game, *item)) return;
  opened = true;
  SetMessage(
      LL("A kijelölt tárgy a kezdőajándékod. A jobb oldali Felveszem / Használat gombbal aktiválhatod. A "
         "fegyverkosztüm a viselt fegyver típusához illeszkedik.",
         "Your starter reward is selected. Tap Equip / Use on the right to activate it. A weapon costume "
         "must match your worn weapon type."));
}

void StarterHint::StarterInventoryGuide278() {
  if (!opened || game.panel != "Leltártípus") return;
  const QzItemState* item = game.items->chosen->Chosen();
  opened = item && QzProgressionRules273::Starter(item->vnum);
  if (!opened) return;
  for (const Rect& side :
       {Rect{995, 403, 228, 2}, Rect{995, 459, 228, 2}, Rect{995, 403, 2, 58}, Rect{1221, 403, 2, 58}})
    MallFillV155(side, green);
  if (!game.items->sorting->Open())
    gui::Label({62, 363, 220, 88},
               LL("Itt van a kezdőajándékod!\nA jobb oldali zölddel jelölt gombbal aktiváld.",
                  "Here is your starter reward!\nActivate it with the green-outlined button on the right."),
               MallTextV155(15, green, Anchor::UpperLeft));
}
