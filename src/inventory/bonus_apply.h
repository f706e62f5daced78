#pragma once
#include <optional>
#include <string_view>
#include <utility>

#include "inventory/item_selection.h"
#include "ui/confirmation.h"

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
  // Below what the player reads of both; `ready`: there is something to read. `slot`: the bonus that a roll
  // replaces. True: it was sent.
  bool ConfirmButton(const Rect& rect, std::string_view caption, bool ready, int slot = 4);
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
  void ReadDocuments();       // has the server answered?

 private:
  using Selection = std::optional<QzItemSelection>;
  const QzItemState* Find(const Selection& selection) const {
    return selection ? selection->Find(game) : nullptr;
  }
  bool CanAct() const;
  bool Send(int slot);

  QzMorvGame& game;
  Selection source, stoneTarget207, target;
  int bonusPlanV159 = -1;                                                  // of the roll that is reviewed
  Confirmation<std::pair<QzItemSelection, QzItemSelection>> confirmation;  // of the tool and its target
  Selection bonusPendingSourceV159, bonusPendingTargetV159;                // that the server was asked about
  double bonusPendingUntilV159 = 0;  // s; then nobody waits for it any more
};
