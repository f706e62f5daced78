#pragma once
#include <string>

class QzMorvGame;
struct QzItemState;

// What stands beside the bags: the chosen item and what can be done with it, or help.
class ItemColumn {
 public:
  explicit ItemColumn(QzMorvGame& game) : game(game) {}

  void Wide();    // beside one large page
  void Narrow();  // beside two pages, and in the special bags' window

 private:
  void InventorySelection207(const QzItemState& item);
  void EmptyBag247() const;
  void PcInventorySelectionGUIV150(const QzItemState& item);
  void PcInventoryHelpV150() const;
  std::string Amount(const QzItemState& item) const;
  std::string Properties(const QzItemState& item) const;

  QzMorvGame& game;
};
