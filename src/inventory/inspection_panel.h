#pragma once
#include "inventory/item_inspection.h"
#include "ui/panels.h"

// "Tárgyszemle": one item as it is, with nothing that could be done to it.
class InspectionPanel {
 public:
  explicit InspectionPanel(QzMorvGame& game) : game(game) {}

  void InspectItem(std::optional<QzItemInspection> inspection);  // none: nothing happens
  PanelRow Row();

 private:
  void ItemInspectionGUI();
  void DrawItem() const;
  bool CloseItemInspection();
  std::string_view ReturnPanel() const;  // empty: there is none to go back to

  QzMorvGame& game;
  std::optional<QzItemInspection> itemInspection;
  Vec2 itemInspectionScroll{0};
};
