/*
 * Draws the column with what the player wears, in three sections under tabs, and below it the
 * purse with a shortcut to the shop. The section is kept in BagPages, where other panels can set
 * it too. Draw handles the tabs first, then paints the chosen section, then offers the buttons
 * that belong to it. Slots are drawn by the shared bag cells, for which this code works out only
 * the place and the cell number.
 */
#include "inventory/equipment_column.h"

#include "game/game.h"
#include "inventory/bag_cells.h"
#include "inventory/bag_fingers.h"
#include "inventory/bag_pages.h"
#include "inventory/bonus_apply.h"
#include "inventory/chosen_item.h"
#include "inventory/equipment_places.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view effects = "Effektek", ownShop = "Offline bolt";  // panels
constexpr int firstWorn = QzMorvInventoryLayout::firstWorn;
constexpr float dollScale = 1.55f;  // units of the canvas for each of the picture
// This is the picture's size times dollScale: 155 × 1.55 = 240.25 and 187 × 1.55 = 289.85. The
// three values have to change together, or the slots slide off their places in the picture.
constexpr Rect doll{49, 163, 240.25f, 289.85f};
constexpr Rect costumeButton{166.7f, 169.1f, 58.9f, 46.5f};
constexpr Rect purse = QzPcInventoryLayout::Wallet;
// Sits inside the purse, 12 units from its right edge: it starts 76 before the edge and is 64
// wide.
constexpr Rect shopButton{purse.x + purse.width - 76, purse.y + 12, 64, 65};
constexpr LinearColor touched{1, 0.82f, 0.38f, 0.12f};

struct Costume {
  int offset;
  Rect rect;
  std::string_view hungarian, english;
};
// The first number is counted from firstWorn, so it names a cell only once that has been added.
constexpr Costume costumes[] = {{21, {66, 210, 64, 150}, "Fegyver", "Weapon"},
                                {20, {204, 210, 64, 60}, "Frizura", "Hair"},
                                {19, {204, 310, 64, 95}, "Öltözet", "Body"},
                                {22, {66, 430, 64, 54}, "Szárny", "Wings"},
                                {26, {204, 430, 64, 54}, "Aura", "Aura"}};

}  // namespace

void EquipmentColumn::Draw() {
  constexpr std::pair<std::string_view, std::string_view> tabs[] = {
      {"Felszerelés", "Equipment"}, {"Viseletek", "Costumes"}, {"Egyéb", "Other"}};
  // A reference, so a pressed tab is stored in BagPages at once and the code below already goes by
  // the new section.
  int& section = game.items->pages->wearSection;
  for (int i = 0; i < int(std::size(tabs)); ++i)
    if (SystemTab(QzPcInventoryLayout::EquipmentTab(i), LL(tabs[i].first, tabs[i].second), i == section))
      section = i;
  // Slots and texts are needed only when the screen is painted. The buttons stay outside this
  // test, because presses arrive in other passes.
  if (gui::Repainting()) DrawSection();
  if (section == BagPages::Equipment) CostumeShortcut243();
  if (section == BagPages::Costumes &&
      UiButtonV158({52, 152, 240, 40}, LL("Viseletek effektjei", "Costume effects")))
    OpenPanel(effects);
  ShopShortcut();
}

// The sign for costumes on the picture leads to them.
void EquipmentColumn::CostumeShortcut243() const {
  const gui::Keep keep;
  // The shortcut rests while a move waits, an item is being dragged or the server still owes an
  // answer about a bonus. A GUI that was already disabled stays so.
  gui::enabled = gui::enabled && !game.items->moves->MoveWaits() && !game.items->fingers->Dragged() &&
                 !game.items->apply->Pending();
  if (gui::Repainting() && costumeButton.Contains(gui::Pointer())) Fill(costumeButton, touched);
  if (!UiHitAreaV158(costumeButton)) return;
  game.items->pages->wearSection = BagPages::Costumes;
  // The chosen item is dropped along with the section, so that no buttons go on acting on
  // something that has left the view.
  game.items->chosen->Forget();
}

void EquipmentColumn::DrawSection() const {
  SkinSmallFrame(QzPcInventoryLayout::Equipment);
  // The section is used as an index here without a check. The order must match the tabs in Draw
  // and the constants of BagPages, and a new tab needs its own entry.
  constexpr void (EquipmentColumn::*sections[])()
      const = {&EquipmentColumn::DrawEquipment, &EquipmentColumn::DrawCostumes, &EquipmentColumn::DrawOther};
  (this->*sections[game.items->pages->wearSection])();
  DrawWallet();
}

// The picture has a frame at each place.
void EquipmentColumn::DrawEquipment() const {
  // The slots draw their own frames only when the picture, which already contains them, could not
  // be shown.
  const bool framed = !Classic("equipment", doll);
  for (const EquipmentPlace& place : equipmentPlaces) {
    // Places are given in the picture's units, so margin and corner are added first and scaled
    // together. A place of height 2 gets a slot two sides high.
    const Vec2 corner = Vec2(doll.x, doll.y) + dollScale * (place.corner + equipmentMargin);
    constexpr float side = dollScale * equipmentCell;
    game.items->cells->DrawSlot({corner.x, corner.y, side, side * static_cast<float>(place.height)},
                                firstWorn + place.offset, framed);
  }
}

void EquipmentColumn::DrawCostumes() const {
  for (const Costume& costume : costumes) {
    const Rect& r = costume.rect;
    game.items->cells->DrawSlot(r, firstWorn + costume.offset);
    // The caption is 17 units wider than its slot on either side, so a slot of 64 leaves 98 for
    // the name.
    Text({r.x - 17, r.Bottom() + 2, r.width + 34, 21}, LL(costume.hungarian, costume.english), 12,
         Anchor::MiddleCenter);
  }
}

void EquipmentColumn::DrawOther() const {
  // Fills rows of three. Index 4 falls in column 1 of row 1, so its slot starts at 52 + 80 = 132
  // and 154 + 68 = 222.
  for (int i = 0; i < int(std::size(QzMorvInventoryLayout::Other)); ++i)
    game.items->cells->DrawSlot(
        {52 + 80 * static_cast<float>(i % 3), 154 + 68 * static_cast<float>(i / 3), 74, 64},
        firstWorn + QzMorvInventoryLayout::Other[i]);
}

void EquipmentColumn::DrawWallet() const {
  const Rect& r = purse;
  SkinSmallFrame(r);
  Text({r.x + 12, r.y + 5, 174, 22}, LL("PÉNZTÁRCA", "WALLET"), 12);
  // The amounts end 86 units before the purse's right edge and the shop button starts 76 before
  // it, so a right-aligned number keeps 10 units clear of the button.
  Text({r.x + 12, r.y + 28, r.width - 98, 25}, Phrase("{} Yang", game.state->gold), 14, Anchor::MiddleRight);
  Text({r.x + 12, r.y + 55, r.width - 98, 25},
       Phrase(LL("{} Kalóz érme", "{} Pirate coins"), game.state->vitals.pirateCoins), 12,
       Anchor::MiddleRight);
}

void EquipmentColumn::ShopShortcut() const {
  const Rect& r = shopButton;
  if (gui::Repainting()) {
    const bool pointed = r.Contains(gui::Pointer());
    SystemSection(r);
    // Without the picture, the frame and the caption still show where to press.
    if (Texture* sign = ContentImage("ui/offline-shop-v134/inventory_offshop_open_offlineshopbutton_" +
                                     std::string(pointed ? "02" : "01") + ".tga"))
      gui::Picture({r.x + r.width / 2 - 16, r.y + 3, 32, 32}, sign, gui::Fit::Inside);
    Text({r.x + 1, r.y + 35, r.width - 2, 27}, LL("Offline bolt", "Offline shop"), 11, Anchor::MiddleCenter);
  }
  if (UiHitAreaV158(r, LL("Offline bolt megnyitása", "Open offline shop"))) OpenPanel(ownShop);
}
