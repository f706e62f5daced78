#pragma once
#include <optional>
#include <vector>

#include "inventory/bags_now.h"
#include "session/inventory_document.h"

// A stack that moves to another cell of its bag, whole or in part, to an empty place or onto its like. The
// plan knows what has to be there once the server has done it.
class QzInventoryTransferPlan {
 public:
  struct Item {
    QzItemState state;
    int size = 0;  // cells from top to bottom; 0: nobody knows

    bool operator==(const Item&) const = default;
  };
  using Rows = std::vector<Item>;  // all of one bag

  struct Selection {
    int64_t owner = 0, epoch = 0;
    int revision = 0;
    Rows rows;  // as they were when the stack was chosen
    Item source;

    // None: nothing certain is there.
    static std::optional<Selection> Of(const BagsNow& now, const Rows& rows, int from);
    bool Fresh(const BagsNow& now, const Rows& rows) const;
    int Bag() const;
  };

  static bool ValidGrid(const Rows& rows, int bag);  // they can lie there like this
  static std::optional<QzInventoryTransferPlan> Make(Selection selected, int target);  // none: it doesn't fit

  bool SetAmount(int64_t amount);
  bool Allows(int64_t amount) const;
  bool CanSend(const BagsNow& now, const Rows& rows) const;  // everything is still as it was
  bool Arrived(int revision, const Rows& rows) const;        // by a document of the bags

  const Selection& Selected() const { return selected; }
  int Target() const { return target; }
  bool Merging() const { return destination.has_value(); }
  const std::optional<Item>& Destination() const { return destination; }
  int64_t MaximumAmount() const { return most; }
  int64_t Amount() const { return amount; }

 private:
  QzInventoryTransferPlan(Selection selected, int target);

  Selection selected;
  int target;
  std::optional<Item> destination;  // what it is put onto
  int64_t most = 0, amount = 0;
};

// Whether amounts of it can be taken.
bool Stackable(const QzItemState& item);
