/*
 * Remembers a chosen item as a copy with its owner and world, and finds it again by comparing that
 * copy with what its cell holds now.
 */
#include "inventory/item_selection.h"

#include "game/game.h"
#include "inventory/inventory.h"
#include "session/world_document.h"

namespace {
int64_t OwnId(const QzMorvGame& game) { return game.state && game.state->main ? game.state->main->id : 0; }
}  // namespace

// The epoch is read only if there is an owner, since otherwise the state may be missing.
QzItemSelection::QzItemSelection(const QzMorvGame& game, const QzItemState& item)
    : owner(OwnId(game)), epoch(owner > 0 ? game.state->worldEpoch : 0), item(item) {}

const QzItemState* QzItemSelection::Find(const QzMorvGame& game) const {
  if (owner <= 0 || owner != OwnId(game) || epoch != game.state->worldEpoch) return nullptr;
  const QzItemState* now = game.items->ItemAt(item.cell);
  return now && *now == item ? now : nullptr;
}
