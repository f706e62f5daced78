/*
 * Tells whether a moved item has landed, by comparing a copy of it with what the inventory now
 * lists at both cells.
 */
#include "inventory/equipment_move.h"

#include <algorithm>
#include <ranges>

#include "engine/base/find.h"

namespace {

const QzItemState* LastAt(const QzInventory& inventory, int cell) {
  // Searched from the back, so of several entries for one cell the last counts.
  const auto backwards = inventory.items | std::views::reverse;
  return FindIf(backwards, [&](const QzItemState& item) {
    return item.cell == cell && item.window != ItemWindow::bonusSwitcher;
  });
}

// But for its place
bool Same(const QzItemState& item, const QzItemState* other) {
  if (!other) return false;
  QzItemState there = *other;
  there.window = item.window;
  there.cell = item.cell;
  return there == item;
}

}  // namespace

bool QzEquipmentMoveV150::Arrived(const QzInventory& inventory) const {
  // Without the second half, an equal item already lying at the target would pass for the moved
  // one.
  return Same(source, LastAt(inventory, target)) && !Same(source, LastAt(inventory, source.cell));
}
