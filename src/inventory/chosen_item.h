#pragma once
#include <optional>

#include "engine/base/math.h"
#include "inventory/item_selection.h"

// The item that the player has tapped, and that the buttons beside the bags act on.
class ChosenItem {
 public:
  explicit ChosenItem(QzMorvGame& game) : game(game) {}

  void CaptureItem(const QzItemState& item);
  void Forget();
  const QzItemState* Chosen() const;      // none: there is none, or it isn't what it was
  bool InventorySelectionCanAct() const;  // nothing keeps the player from using things

  Vec2 inventoryDetailScroll{0};  // of its description

 private:
  QzMorvGame& game;
  std::optional<QzItemSelection> chosenIdentity;
};
