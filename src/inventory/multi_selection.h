#pragma once
#include <string_view>
#include <vector>

#include "inventory/item_selection.h"

class QzMorvGame;
struct Rect;

// Stacks that the player marks one after the other, to part with all of them in one go. What changes or moves
// isn't marked any more.
class MultiSelection {
 public:
  explicit MultiSelection(QzMorvGame& game) : game(game) {}

  bool On() const { return multiSelect; }
  void Begin();
  void End();
  void ToggleMulti244(const QzItemState& item);
  bool Selected(int cell) const;
  std::vector<QzItemState> Items() const;  // that are marked

  void MultiActions244(const Rect& column);  // beside the bags

 private:
  void Refresh();

  QzMorvGame& game;
  bool multiSelect = false;
  std::vector<QzItemSelection> selected;
};
