#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "session/inventory_slots.h"

// Where items lie: the pages of the bags, each of 9 rows with 5 cells, and what is worn.
struct QzMorvInventoryLayout {
  static constexpr int columns = 5, rows = 9, firstWorn = 3465, wornCells = 32;
  // Places among what is worn that have no name of their own.
  static constexpr int Other[] = {11, 12, 13, 14, 15, 16, 17, 18, 27, 28, 29, 30, 31};

  static bool Worn(int cell) { return cell >= firstWorn && cell < firstWorn + wornCells; }
  static int Pages(int bag);                      // 0: there is no such bag
  static int Cell(int bag, int page, int index);  // -1: there is none
  static std::string_view WearName(int offset);   // of a worn cell, in Hungarian
  static std::string_view BagName(int bag, bool english);
};

// The main window, on the canvas. It shows two pages side by side, the left one even.
struct QzPcInventoryLayout {
  static constexpr Rect Frame{24, 20, 1232, 650}, Equipment{44, 144, 256, 358}, Bags{316, 142, 650, 468},
      Details{984, 78, 250, 570}, Wallet{44, 512, 256, 90}, Pager{316, 618, 650, 44};

  // Empty: there is no such place.
  static Rect Page(int pane);
  static Rect Slot(int pane, int index, int height);
  static Rect PairTab(int pair, int pages);
  static Rect EquipmentTab(int index);

  static int FirstPage(int page, int pages);  // of the two that show it
  static int Turn(int page, int step, int pages);
  static int VisiblePage(int page, int pane, int pages);  // -1: nothing is there
};

// The special bags' window. Their categories are the bags after the main one.
struct QzSpecialInventoryV194 {
  static constexpr int categories = QzInventorySlots::bags - 1;
  static constexpr Rect Grid{316, 80, 260, 468}, Pager{316, 554, 260, 94};

  static int Cell(int category, int page, int slot);  // -1: there is none
  static Rect Slot(int slot, int height);
  static Rect Page(int page);
  static Rect Category(int category);

  enum Order { Sort, Stack };
  static std::string SortCommand(int category, int order);  // what the chat tells the server; empty: nothing
};
