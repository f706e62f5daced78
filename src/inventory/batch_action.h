#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "inventory/bags_now.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"

// Whole stacks that the player gives away, one after the other. The server prepares each and gives it a
// token, which goes back once everything is still as the player saw it; then the stack has to be gone. At the
// first doubt the series ends: what was sent is never sent again, and the rest stays untouched.
class QzBatchAction244 {
 public:
  enum class Operation { Delete, Sell, Drop };
  enum class Step { Preview, Ready, Preparing, Confirming, AwaitingInventory, Complete, Stopped };

  struct Command {
    std::string_view action;
    std::vector<int32_t> arguments;
  };

  static bool IsFor(const QzMutation& mutation, Operation kind);  // the server has prepared it for that
  static size_t MaximumItems(Operation kind) { return kind == Operation::Drop ? 12 : 80; }
  // None: these can't go together.
  static std::optional<QzBatchAction244> Of(const BagsNow& now, Operation kind,
                                            std::vector<QzItemState> stacks);

  bool CanApprove(const BagsNow& now, const QzInventory& inventory) const;
  bool Approve(const BagsNow& now, const QzInventory& inventory);
  // What has to be sent now, if anything; `Result` then takes the answer.
  std::optional<Command> Tick(const BagsNow& now, const QzInventory& inventory, const QzMutation& mutation);
  void Result(bool accepted, double time);
  void Stop(std::string_view why);

  Operation Kind() const { return kind; }
  const std::vector<QzItemState>& Items() const { return items; }  // by their cells
  size_t Completed() const { return completed; }
  Step Phase() const { return phase; }
  bool Running() const { return phase > Step::Preview && phase < Step::Complete; }
  std::string_view Reason() const { return reason; }  // why a drop stopped, in Hungarian
  bool operator==(const QzBatchAction244&) const = default;

 private:
  QzBatchAction244(const BagsNow& now, Operation kind, std::vector<QzItemState> stacks);
  bool SameSituation(const BagsNow& now) const;
  bool Untouched(const QzInventory& inventory, size_t first) const;
  bool Fits(const QzMutation& mutation) const;
  bool Prepared(const QzMutation& mutation) const;
  bool Follows(int newest);
  Command Prepare(double time);
  std::optional<Command> Confirm(double time, const QzMutation& mutation);
  void Wait(const BagsNow& now, const QzInventory& inventory, const QzMutation& mutation);
  void AwaitToken(const BagsNow& now, const QzMutation& mutation);
  void Go(Step next, double time);

  Operation kind;
  std::vector<QzItemState> items;
  int64_t owner, epoch;
  int revision;  // that the next request refers to
  size_t completed = 0;
  Step phase = Step::Preview;
  std::string_view reason;
  int64_t token = 0;  // that was confirmed
  double changedAt = 0, nextAction = 0;
};
