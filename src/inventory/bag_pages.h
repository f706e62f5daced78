#pragma once
#include <array>

#include "inventory/bag_layout.h"

class QzMorvGame;

// Which bag the player looks at, and which of its pages.
class BagPages {
 public:
  explicit BagPages(QzMorvGame& game) : game(game) {}

  int Bag() const { return inventorySection; }
  int Page() const { return inventoryPage; }
  int Pages() const { return QzMorvInventoryLayout::Pages(inventorySection); }
  std::string_view InventoryBagName(int bag) const;

  void ForgetPlayer();
  void OpenMainInventoryV182();  // the HUD's button: on the main bag's first page, or closes it
  void SetInventoryPage(int page);
  void TurnInventoryPage(int step);  // by as many pages as show
  void ShowMainBag();
  void ShowCell(int cell);
  void SelectSpecialBagV194(int category);
  bool PrepareSpecialBagV194();  // false: not now

  enum Worn { Equipment, Costumes, Other };
  int wearSection = Equipment;  // of what is worn, beside the bags

  bool inventoryLarge207 = true;  // the main window shows one large page; else two beside each other

 private:
  QzMorvGame& game;
  int inventorySection = 0, inventoryPage = 0;
  std::array<int, QzSpecialInventoryV194::categories> specialPagesV194{};  // where the player was
  int lastSpecialBagV194 = 1;
};
