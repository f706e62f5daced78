#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "inventory/equipment_move.h"
#include "inventory/transfer_plan.h"
#include "ui/language_pick.h"

class QzMorvGame;
struct PanelRow;

// Moves things between cells: within a bag, onto the player and off again. The server does it, and until it
// has answered nothing else is moved.
class ItemMoves {
 public:
  explicit ItemMoves(QzMorvGame& game) : game(game) {}

  bool MoveWaits() const { return asked.has_value(); }
  bool TransferAvailable() const;  // nothing keeps the player from changing the bags
  BagsNow Bags(bool available) const;
  QzInventoryTransferPlan::Rows TransferRows(int bag) const;  // none while something isn't known of them
  bool FreshSelection(const QzInventoryTransferPlan::Selection& selection) const;

  void BeginDirectInventoryMoveV150(const QzItemState& item, int target);  // all of it, or what has room
  void BeginInventoryMove(const QzItemState& item, int target,
                          int64_t amount);                         // the player confirms how many
  bool TryEquipmentDropV150(const QzItemState& item, int target);  // false: nothing of this is worn

  PanelRow Row();
  void ReadDocuments();  // is it done?
  void Rest();
  void ForgetWorld();

 private:
  struct Asked {  // the server, to move something
    int64_t owner, epoch;
    double until;  // s
  };

  // None: it can't move there, and the player was told why.
  std::optional<QzInventoryTransferPlan> PlanFor(const QzItemState& item, int target,
                                                 std::string_view refusal) const;
  void Send(std::string_view sent);
  void Await(double patience);
  void End(const Wording& ofTransfer, const Wording& ofEquipment = {});
  void EndElsewhere();
  bool Arrived() const;
  bool FitsInBag(const QzItemState& item, int target) const;

  void InventoryTransferGUI();
  void DrawPlan();
  void ChooseAmount();

  QzMorvGame& game;
  std::optional<QzInventoryTransferPlan> inventoryTransfer;  // the last one, also when it has ended
  Wording reason;                                            // why it has; empty: it hasn't
  std::optional<QzEquipmentMoveV150> equipmentMoveV150;      // on its way
  std::optional<Asked> asked;                                // for either
  std::string transferAmount;                                // as the player types it
};
