/*
 * Looks up an item's name in the catalogue; an unknown item 123 becomes "Ismeretlen tárgy #123".
 */
#include "inventory/item_names.h"

#include "assets/catalogues.h"
#include "core/game.h"

std::string ItemName(const QzMorvGame& game, int64_t item) {
  const auto found = game.catalogues->items.find(item);
  return found != game.catalogues->items.end() ? found->second.name
                                               : "Ismeretlen tárgy #" + std::to_string(item);
}
