#pragma once
#include <vector>

#include "ui/list.h"

class QzMorvGame;
struct PanelRow;
struct QzItemState;

// The glows for weapons and armour that the player has. One that is tapped can be put on or taken off.
class EffectsPanel {
 public:
  explicit EffectsPanel(QzMorvGame& game) : game(game) {}
  PanelRow Row();

 private:
  std::vector<const QzItemState*> Glows() const;  // worn ones first
  void EffectsGUI();
  void DrawGlow(const QzItemState& item, const Rect& rect) const;

  QzMorvGame& game;
  ScrollList list;
};
