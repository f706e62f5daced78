#pragma once
#include <optional>
#include <string>

#include "inventory/item_selection.h"

class QzMorvGame;
struct PanelRow;
struct QzActorSnapshot;

// Gives a stack from the bags to somebody near. It only asks them to trade; once they do, the stack is
// proposed for the offer.
class HandingOver {
 public:
  explicit HandingOver(QzMorvGame& game) : game(game) {}

  const QzActorSnapshot* Taker(int64_t id) const;  // none: who that is can't take anything now
  void Give(const QzItemState& item, const QzActorSnapshot& taker);  // once the player has confirmed it

  void InventoryTransferPoll();
  void Forget() { gift.reset(); }
  PanelRow Row();

 private:
  struct Gift {
    QzItemSelection tradeDraggedItem;
    int64_t tradeDragPeer;
    std::string tradeDragName;
    double tradeDragDeadline;  // s
  };

  const QzActorSnapshot* Partner() const;  // none: something has changed
  void HandOverGUI();
  void AskPartner(const QzActorSnapshot& partner);

  QzMorvGame& game;
  std::optional<Gift> gift;
};
