#include "inventory/inventory.h"

#include "assets/catalogues.h"
#include "core/game.h"

std::string Inventory::ItemName(int64_t item) const {
  const auto known = game.catalogues->items.find(item);
  return known != game.catalogues->items.end() ? known->second.name
                                               : "Ismeretlen tárgy #" + std::to_string(item);
}
