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

  // The player looks for another place for so many of it. The next tap on a cell ends that.
  void ChooseMoveV150(int64_t amount);
  bool ChoosesPlace() const { return moveAmount && Chosen(); }
  bool Splits() const { return *moveAmount < Chosen()->count; }
  void PutInto(int cell);
  void CancelMove() { moveAmount.reset(); }

  Vec2 inventoryDetailScroll{0};      // of its description
  bool inventoryQuickChoice = false;  // the player looks for a quick slot for it

 private:
  QzMorvGame& game;
  std::optional<QzItemSelection> chosenIdentity;
  std::optional<int64_t> moveAmount;  // none: it stays where it is
};
