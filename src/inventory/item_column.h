#pragma once
#include <string>

#include "engine/base/math.h"
#include "inventory/bonus_card.h"
#include "inventory/quick_choice.h"
#include "ui/confirmation.h"

class QzMorvGame;
struct QzItemState;

// What stands beside the bags: the chosen item and what can be done with it, or help.
class ItemColumn {
 public:
  explicit ItemColumn(QzMorvGame& game) : game(game), card(game), quickChoice(game) {}

  void Wide();    // beside one large page
  void Narrow();  // beside two pages, and in the special bags' window

  static constexpr Rect useWide{848, 478, 370, 48}, useNarrow{998, 406, 222, 52};  // the main button

 private:
  void InventorySelection207(const QzItemState& item);
  void InventoryQuick207(const QzItemState& item);
  void EmptyBag247() const;
  void PcInventorySelectionGUIV150(const QzItemState& item);
  void ChooseQuickSlot(const QzItemState& item);
  void PcInventoryHelpV150() const;
  void ChoosePlace() const;

  void MoveButtons(const QzItemState& item, const Rect& move, const Rect& split,
                   std::string_view splits) const;
  void RefineButton(const QzItemState& item, const Rect& rect, bool allowed) const;
  void Bind(const QzItemState& item, int place) const;
  std::string_view WideUse(const QzItemState& item) const;  // what using it means
  std::string_view NarrowUse(const QzItemState& item) const;
  std::string_view UseName(const QzItemState& item) const;
  std::string Amount(const QzItemState& item) const;

  QzMorvGame& game;
  BonusCard card;
  QuickChoice quickChoice;
  Reading reading;  // of the slots
};
