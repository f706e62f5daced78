#pragma once
#include <optional>

#include "inventory/item_selection.h"

class QzMorvGame;

// One thing that is used on another: a stone for a socket, or what changes bonuses. The player chooses both,
// which uses up nothing, and then confirms. Whether it worked shows by what has become of them.
class BonusApply {
 public:
  explicit BonusApply(QzMorvGame& game) : game(game) {}

  bool ArmBonusV159(const QzItemState& tool);  // false: it isn't one, or not now
  void BeginStoneFor207(const QzItemState& target);
  void ApplyInventoryItemV149(const QzItemState& tool, const QzItemState* target);  // none: an empty cell
  bool BonusTapV159(const QzItemState* item);  // on a cell of the bags; false: no tool waits for it
  bool Confirm(int slot = 4);                  // which bonus a roll replaces; true: it was sent
  void OtherTarget() { target.reset(); }
  void CancelBonusChoiceV159();

  const QzItemState* BonusSourceV159() const { return Find(source); }              // the tool
  const QzItemState* FixedStoneTarget207() const { return Find(stoneTarget207); }  // a stone is sought for it
  const QzItemState* Target() const { return Find(target); }                       // that the player reviews
  bool ForStone() const { return stoneTarget207.has_value(); }
  bool Reviewing() const { return target.has_value(); }
  bool Fresh() const;    // the review can still be confirmed
  bool Pending() const;  // the server hasn't answered the last one
  int Plan() const { return bonusPlanV159; }

  void PollBonusApplyV159();  // each frame
  void ForgetWorld();

 private:
  using Selection = std::optional<QzItemSelection>;
  const QzItemState* Find(const Selection& selection) const {
    return selection ? selection->Find(game) : nullptr;
  }
  bool CanAct() const;

  QzMorvGame& game;
  Selection source, stoneTarget207, target;
  int bonusPlanV159 = -1;  // of the roll that is reviewed
  Selection bonusPendingSourceV159, bonusPendingTargetV159;
  double bonusPendingUntilV159 = 0;  // s
};
