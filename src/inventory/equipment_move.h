#pragma once
#include <string_view>

#include "inventory/bags_now.h"
#include "session/inventory_document.h"

// Something on its way onto the player or off again. It waits until the thing is seen at its new place.
class QzEquipmentMoveV150 {
 public:
  QzEquipmentMoveV150(const BagsNow& sent, QzItemState source, int target);

  void Poll(const BagsNow& now, const QzInventory& inventory);
  void Stop(std::string_view why);

  bool Waiting() const { return message.empty(); }
  std::string_view Message() const { return message; }  // how it ended, in Hungarian

 private:
  BagsNow sent;
  QzItemState source;
  int target;
  std::string_view message;
};
