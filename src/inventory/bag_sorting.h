#pragma once
#include "ui/confirmation.h"

class QzMorvGame;

// Lets the server put a special bag in order, once the player has confirmed for which.
class BagSorting {
 public:
  explicit BagSorting(QzMorvGame& game) : game(game) {}

  void SpecialSortGUIV194();
  bool Close();                       // false: it wasn't open
  bool Open() const { return open; }  // the player chooses an order

 private:
  void ConfirmSpecialSortV194(int category, int order);

  QzMorvGame& game;
  bool open = false;
  Confirmation<int> confirmations[2];  // of each, for the category
  double specialSortPendingV194 = 0;   // s; not again before
};
