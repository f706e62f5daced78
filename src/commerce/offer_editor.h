#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "inventory/item_selection.h"
#include "ui/confirmation.h"
#include "ui/list.h"

class QzMorvGame;
struct PanelRow;
struct QzExchange;

// What the player puts into an exchange: whole stacks and yang.
class OfferEditor {
 public:
  explicit OfferEditor(QzMorvGame& game) : game(game) {}

  void ChooseItem();                          // from a list
  void ProposeItem(const QzItemState& item);  // which the player still confirms
  void TypeGold(int64_t offered);
  bool Shows() const;  // one of its panels is open
  void Forget() { tradeItem.reset(), tradeGoldText.clear(); }
  std::vector<PanelRow> Rows();

 private:
  const QzExchange* Offers() const;  // none: they can't be changed now
  void TradeInventoryGUI();
  void ConfirmItem(const QzExchange& offers, const QzItemState& item);
  void DrawList();
  void TradeGoldGUI();
  void SendGold(int64_t amount);

  QzMorvGame& game;
  std::optional<QzItemSelection> tradeItem;
  Confirmation<QzItemSelection> confirmation;
  std::string tradeGoldText;  // as the player types it
  ScrollList list;
};
