#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>

#include "development/switch_rules.h"
#include "game/server_request.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"

class QzMorvGame;

// The chosen slot of the bonus switcher and the thing in it.
struct SwitchView {
  std::shared_ptr<const QzSwitchbot> bot;  // none: nobody has told of it yet
  std::shared_ptr<const QzInventory> inventory;
  const QzSwitchSlot* slot = nullptr;  // none: nothing certain is told of it
  const QzItemState* item = nullptr;
  bool editable = false;  // the slot can be changed
  bool fresh = false;     // and its targets: they belong to the item as it is now
};

// Rerolls the bonuses of things until they are what the player wants. The server does that; here the player
// says what for. What they edit is only told as a whole, and lasts until the item or what the server looks
// for changes.
class Switchbot {
 public:
  static constexpr std::string_view panel = "Switchbot";

  explicit Switchbot(QzMorvGame& game);
  void ReadDocuments();
  void ForgetPlayer();

  // What the player looks at
  int switchSlot = 0, switchAlternative = 0;
  SwitchView Look() const;
  const QzSwitchSlot* SlotAt(int slot) const;  // none: nothing is certain about it
  void Select(int slot);                       // what was edited gives way to what the server looks for

  // What it should look for. Whoever shows that calls `ObserveSwitch160` first, in each pass.
  SwitchView ObserveSwitch160();
  struct Goal {
    int type = 0;
    std::string value = "0";  // as the player types it
  };
  const Goal& GoalAt(size_t entry) const { return goals[entry]; }
  void SetGoal(size_t entry, Goal goal);
  void SetGoals(const SwitchTargets& plan);
  std::optional<SwitchTargets> SwitchPlan160() const;  // none: some value is no number

  // Requests. They tell the player what becomes of them.
  bool SaveSwitch160();  // true: the server has exactly what is edited here
  void ReviewStart();    // saves it, and lets the player confirm the rest
  // What it will look for when they confirm; none: nothing yet.
  const std::optional<SwitchTargets>& Reviewed() const { return switchStartReview; }
  void Disarm() { switchStartReview.reset(); }
  void Start();
  void Stop();
  void TakeOut();
  bool Put(QzItemState item);

 private:
  struct Draft {  // whose goals are edited
    int64_t owner, epoch;
    QzItemState item;
    SwitchTargets told;  // by the server
  };

  bool IsOf(const Draft& edited, const QzItemState& item) const;
  bool SwitchMayEdit(const SwitchView& view) const;
  void ResetSwitch160();
  int FreeNormalCellForSwitch(const QzItemState& item) const;  // -1: there is none
  void ReadBack();
  bool ReadNewest();
  void Await();

  QzMorvGame& game;
  std::shared_ptr<const QzSwitchbot> bot;  // as it was last told
  std::optional<Draft> draft;
  std::array<Goal, QzSwitchPolicyV160::targets> goals;
  SwitchTargets saved;  // that the server took, but hasn't shown yet
  std::optional<SwitchTargets> switchStartReview;
  ServerRequest request;
  int before = 0;  // the revision that it was made from
};
