/*
 * Turns a cell's number into its bag and page by arithmetic alone. Cell 700 is in bag 2, which
 * starts at 585, and on its page 2, as 115 / 45 is 2.
 */
#include "session/inventory_slots.h"

namespace {

constexpr int mainBagCells = 225, specialBagCells = 360, specialBags = QzInventorySlots::bags - 1;

}  // namespace

int QzInventorySlots::BagOf(int cell) {
  if (cell < 0 || cell >= mainBagCells + specialBags * specialBagCells) return -1;
  return cell < mainBagCells ? 0 : 1 + (cell - mainBagCells) / specialBagCells;
}

int QzInventorySlots::Start(int bag) {
  if (bag < 0 || bag >= bags) return -1;
  return bag == 0 ? 0 : mainBagCells + (bag - 1) * specialBagCells;
}

int QzInventorySlots::Page(int cell) {
  const int bag = BagOf(cell);
  return bag < 0 ? -1 : (cell - Start(bag)) / pageCells;
}

bool QzInventorySlots::SameBag(int from, int to) {
  const int bag = BagOf(from);
  // Without the first check two cells outside the bags would match, as both give -1.
  return bag >= 0 && bag == BagOf(to);
}
