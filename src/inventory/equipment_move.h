#pragma once
#include "session/inventory_document.h"

// Something on its way onto the player or off again.
class QzEquipmentMoveV150 {
 public:
  QzEquipmentMoveV150(QzItemState source, int target) : source(std::move(source)), target(target) {}
  bool Arrived(const QzInventory& inventory) const;  // it is seen at its new place, and not at the old one

 private:
  QzItemState source;
  int target;
};
