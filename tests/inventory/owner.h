#pragma once
#include "companions/item_list.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "tests/support/in_the_village.h"

// A player in the practice village who does something with the things in the bags.
struct Owner : InTheVillage {
  Owner() { Seconds(0.5); }

  const QzItemState& Find(int64_t vnum) const {
    return *std::ranges::find(game.inventory->items, vnum, &QzItemState::vnum);
  }
  bool Has(int64_t vnum) const {
    return std::ranges::find(game.inventory->items, vnum, &QzItemState::vnum) != game.inventory->items.end();
  }
  int64_t At(int cell) const {
    const QzItemState* item = own.ItemAt(cell);
    return item ? item->vnum : 0;
  }
  using Client::Press;
  void Press(std::string_view text) {  // in a panel that has just opened
    Frames(2);
    Client::Press(text);
  }
  void Confirm(std::string_view text) {  // once it could be read
    Seconds(1);
    Client::Press(text);
  }
  bool MayPress(std::string_view button) const {
    const GuiItem* control = screen.FindControl(button);
    return control && control->enabled;
  }
  const std::string& Told() const { return game.ui->messageText; }

  Inventory& own = *game.items;
};
