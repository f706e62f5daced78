#pragma once
#include <optional>
#include <string>
#include <utility>

#include "inventory/item_selection.h"
#include "ui/confirmation.h"

class QzMorvGame;
struct PanelRow;

// Uses things: one by one, or many at once after the player has said how many.
class ItemUse {
 public:
  explicit ItemUse(QzMorvGame& game) : game(game) {}

  void UseChosen() { Use(true); }
  void UseInBags() { Use(false); }  // the same, but the bags stay open when it calls a mount
  void BeginBulkUseV149(const QzItemState& item);

  PanelRow Row();
  void ForgetWorld() { bulkIdentityV149.reset(); }

 private:
  // What the server was last asked to use. A slow one may still be at it, and a second request would use
  // more.
  struct Asked {
    std::optional<QzItemSelection> selection;
    double until = 0;  // s
    bool Holds(const QzMorvGame& game, const QzItemState& item) const;
  };

  void Use(bool showsMounts);
  const QzItemState* Bulk() const;  // none: it isn't what it was
  std::optional<int32_t> Amount() const;
  void SendBulkUseV149();
  void ChooseAmount(const QzItemState* item);
  void BulkUseGUIV149();

  QzMorvGame& game;
  Asked one, many;
  std::optional<QzItemSelection> bulkIdentityV149;
  std::string bulkAmountV149;  // as the player types it
  bool bulkSentV149 = false;
  Confirmation<std::pair<QzItemSelection, int32_t>> confirmation;
};
