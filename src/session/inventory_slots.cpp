#include "session/inventory_slots.h"

namespace {

constexpr int mainBagCells = 225, specialBagCells = 360, specialBags = 9;

}  // namespace

int QzInventorySlots::BagOf(int cell) {
  if (cell < 0 || cell >= mainBagCells + specialBags * specialBagCells) return -1;
  return cell < mainBagCells ? 0 : 1 + (cell - mainBagCells) / specialBagCells;
}

bool QzInventorySlots::SameBag(int from, int to) {
  const int bag = BagOf(from);
  return bag >= 0 && bag == BagOf(to);
}
