#pragma once
#include "session/inventory_document.h"

class QzMorvGame;

// An item that was chosen. It is found again only while nothing of it has changed, and the player is still
// the same character in the same world.
class QzItemSelection {
 public:
  QzItemSelection(const QzMorvGame& game, const QzItemState& item);

  const QzItemState* Find(const QzMorvGame& game) const;  // none: it isn't what it was
  const QzItemState& Item() const { return item; }        // as it was when it was chosen
  bool operator==(const QzItemSelection&) const = default;

 private:
  int64_t owner = 0, epoch = 0;
  QzItemState item;
};
