#pragma once
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "ui/list.h"

class BonusApply;
class QzMorvGame;
struct PanelRow;
struct QzItemState;

// Where the player chooses what a stone or another tool is used on, and confirms it.
class BonusWindow {
 public:
  BonusWindow(QzMorvGame& game, BonusApply& apply) : game(game), apply(apply) {}
  PanelRow Row();

 private:
  void ApplyGUI207();
  void ApplyReview207(const QzItemState& tool);
  void Details(const QzItemState& item);
  void Choices();
  std::vector<const QzItemState*> Fitting() const;
  bool DrawChoice(const Rect& card, const QzItemState& item) const;  // true: pressed
  std::string_view Warning(bool stone) const;
  void Leave();

  QzMorvGame& game;
  BonusApply& apply;
  ScrollList applyList207;
  Vec2 applyDescription207{0};
};
