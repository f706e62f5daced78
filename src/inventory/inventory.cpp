#include "inventory/inventory.h"

#include "assets/catalogues.h"
#include "core/game.h"
#include "ui/english.h"

std::string Inventory::ItemName(int64_t item) const {
  const auto known = game.catalogues->items.find(item);
  if (known == game.catalogues->items.end()) return "Ismeretlen tárgy #" + std::to_string(item);
  return std::string(QzEnglish222::Ui(known->second.name));
}
