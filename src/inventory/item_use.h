#pragma once
#include <optional>
#include <string>

#include "inventory/item_selection.h"

class QzMorvGame;
struct PanelRow;

// Uses things: one by one, or many at once after the player has said how many.
class ItemUse {
 public:
  explicit ItemUse(QzMorvGame& game) : game(game) {}

  void UseChosen();
  void UseInBags();  // the same, but the bags stay open when it calls a mount
  void BeginBulkUseV149(const QzItemState& item);

  PanelRow Row();
  void ForgetWorld() { bulkIdentityV149.reset(); }

 private:
  const QzItemState* Bulk() const;  // none: it isn't what it was
  std::optional<int32_t> Amount() const;
  void SendBulkUseV149();
  void BulkUseGUIV149();

  QzMorvGame& game;
  std::optional<QzItemSelection> bulkIdentityV149;
  std::string bulkAmountV149;  // as the player types it
  bool bulkSentV149 = false;
};
