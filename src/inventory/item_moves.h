#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "game/server_request.h"
#include "inventory/equipment_move.h"
#include "inventory/transfer_plan.h"

class QzMorvGame;
struct PanelRow;

// Moves things between cells: within a bag, onto the player and off again. The server does it, and until it
// has answered nothing else is moved.
class ItemMoves {
 public:
  explicit ItemMoves(QzMorvGame& game) : game(game) {}

  bool MoveWaits() const { return move.Waiting(); }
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
  void ForgetWorld();

 private:
  std::optional<QzInventoryTransferPlan> PlanFor(const QzItemState& item, int target) const;
  void Send(std::string_view sent);
  void Await(double patience, std::string_view confirmed);
  bool Arrived() const;
  bool FitsInBag(const QzItemState& item, int target) const;

  void InventoryTransferGUI();
  void DrawPlan();
  void ChooseAmount();

  QzMorvGame& game;
  // What is on its way, or is still being decided
  std::optional<QzInventoryTransferPlan> inventoryTransfer;
  std::optional<QzEquipmentMoveV150> equipmentMoveV150;
  ServerRequest move;          // of either
  std::string transferAmount;  // as the player types it
};
