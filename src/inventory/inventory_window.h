#pragma once
#include <memory>

#include "ui/panels.h"

class EquipmentColumn;
class ItemColumn;
class QzMorvGame;

// The main window, with one large page or two beside each other, and that of the special bags.
class InventoryWindow {
 public:
  explicit InventoryWindow(QzMorvGame& game);
  ~InventoryWindow();
  std::vector<PanelRow> Rows();

 private:
  void PcInventoryGUIV150();
  void InventoryLarge207();
  void TwoPages();
  void DrawPane(int pane) const;
  void PairPager() const;
  void BagPager247();
  void BagJump();
  void BagButton(const Rect& rect, std::string_view mainBag, std::string_view after = {}) const;
  bool MayTurn() const;
  void UseWheel(const Rect& bags) const;

  void SpecialInventoryGUIV194();
  void DrawBagSummary() const;
  void DrawCategories() const;

  QzMorvGame& game;
  const std::unique_ptr<EquipmentColumn> equipment;
  const std::unique_ptr<ItemColumn> column;
  bool bagJump247 = false;  // all pages are offered
};
