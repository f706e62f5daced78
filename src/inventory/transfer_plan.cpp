/*
 * Works out whether a stack can move to another cell of its bag, and later whether the bags show
 * that it did. Selection::Of copies the rows together with owner, epoch and revision; Make joins
 * that copy with a target, SetAmount can change how many go, and CanSend holds the live bags
 * against the copy. Arrived then judges a later revision by the same numbers. Nothing here changes
 * a bag.
 */
#include "inventory/transfer_plan.h"

#include <algorithm>
#include <set>

#include "engine/base/find.h"
#include "inventory/bag_layout.h"
#include "session/item_facts.h"

namespace {

using Item = QzInventoryTransferPlan::Item;
using Rows = QzInventoryTransferPlan::Rows;
using Layout = QzMorvInventoryLayout;

constexpr int64_t greatestNumber = 4'294'967'295;  // of items, and of how many there are

bool IsNumber(int64_t number) { return number >= 1 && number <= greatestNumber; }

// Marks the cells that something of this size takes. False: it reaches over its page's end, or onto others.
bool Lay(std::set<int>& taken, int cell, int size) {
  // Counts from the bag's start, then within the page, then in rows. Were a page 45 cells, 5 to a
  // row, the 52nd cell after the start would be 7 in its page, so row 1.
  const int row = (cell - QzInventorySlots::Start(QzInventorySlots::BagOf(cell))) %
                  QzInventorySlots::pageCells / Layout::columns;
  if (size < 1 || size > 3 || row + size > Layout::rows) return false;
  // On a clash the cells marked so far stay in the set, so a caller must drop it after false, as
  // Grid and Fits do.
  for (int i = 0; i < size; ++i)
    if (!taken.insert(cell + Layout::columns * i).second) return false;
  return true;
}

// The cells that are taken; none: these rows can't all be in one bag.
std::optional<std::set<int>> Grid(const Rows& rows, int bag) {
  std::set<int> taken;
  for (const auto& [item, size] : rows)
    if (QzInventorySlots::BagOf(item.cell) != bag || !IsNumber(item.vnum) || !IsNumber(item.count) ||
        !Lay(taken, item.cell, size))
      return {};
  return taken;
}

// A thing is in the way of itself, too.
bool Fits(const Rows& rows, const Item& item, int target) {
  // Since the item's own cells count as taken, one of size 2 can't move down by a single row.
  std::optional<std::set<int>> taken = Grid(rows, QzInventorySlots::BagOf(item.state.cell));
  return taken && Lay(*taken, target, item.size);
}

const Item* At(const Rows& rows, int cell) {
  return FindIn(rows, cell, [](const Item& row) { return row.state.cell; });
}

Item Placed(Item item, int cell, int64_t count) {
  item.state.cell = cell;
  item.state.count = count;
  return item;
}

// With cell and count made equal, the comparison is left with all the rest, so stacks that differ
// in anything else don't merge.
bool Compatible(const Item& moved, const Item& there) {
  return Stackable(there.state) && there.state.count < QzInventorySlots::StackMaximum &&
         Placed(moved, there.state.cell, there.state.count) == there;
}

}  // namespace

bool Stackable(const QzItemState& item) {
  return (item.flags & stacksFlag) && !(item.antiFlags & noStackFlag);
}

int QzInventoryTransferPlan::Selection::Bag() const { return QzInventorySlots::BagOf(source.state.cell); }

std::optional<QzInventoryTransferPlan::Selection> QzInventoryTransferPlan::Selection::Of(const BagsNow& now,
                                                                                         const Rows& rows,
                                                                                         int from) {
  const Item* source = At(rows, from);
  if (now.owner <= 0 || now.epoch <= 0 || now.revision < 0 || !source ||
      !ValidGrid(rows, QzInventorySlots::BagOf(from)))
    return {};
  return Selection{now.owner, now.epoch, now.revision, rows, *source};
}

// The order of the rows doesn't matter, but another revision makes the choice stale even if the
// rows are alike.
bool QzInventoryTransferPlan::Selection::Fresh(const BagsNow& now, const Rows& theirs) const {
  return now.owner == owner && now.epoch == epoch && now.revision == revision &&
         std::ranges::is_permutation(rows, theirs);
}

bool QzInventoryTransferPlan::ValidGrid(const Rows& rows, int bag) { return Grid(rows, bag).has_value(); }

QzInventoryTransferPlan::QzInventoryTransferPlan(Selection selected, int target)
    : selected(std::move(selected)), target(target) {}

std::optional<QzInventoryTransferPlan> QzInventoryTransferPlan::Make(Selection selected, int target) {
  // Copied before selected is moved from; after that the rows have to be read from the plan.
  const Item source = selected.source;
  if (target == source.state.cell || !QzInventorySlots::SameBag(source.state.cell, target)) return {};
  QzInventoryTransferPlan plan(std::move(selected), target);
  plan.most = source.state.count;
  if (const Item* there = At(plan.selected.rows, target)) {
    if (!Compatible(source, *there)) return {};
    plan.destination = *there;
    // Only the room that is left can be filled: if a stack held 200, moving 30 onto 190 would
    // allow 10.
    plan.most = std::min(plan.most, QzInventorySlots::StackMaximum - there->state.count);
  } else if (!Fits(plan.selected.rows, source, target)) {
    return {};
  }
  plan.amount = plan.most;
  return plan;
}

// What doesn't stack only moves whole.
bool QzInventoryTransferPlan::Allows(int64_t wanted) const {
  return wanted >= 1 && wanted <= most &&
         (wanted == selected.source.state.count || Stackable(selected.source.state));
}

bool QzInventoryTransferPlan::SetAmount(int64_t wanted) {
  if (!Allows(wanted)) return false;
  amount = wanted;
  return true;
}

bool QzInventoryTransferPlan::CanSend(const BagsNow& now, const Rows& rows) const {
  return now.available && selected.Fresh(now, rows) && Allows(amount);
}

bool QzInventoryTransferPlan::Arrived(int revision, const Rows& rows) const {
  if (revision <= selected.revision || !ValidGrid(rows, selected.Bag())) return false;
  const Item& source = selected.source;
  // Moving 20 of 50 onto 30 leaves 30 behind and must make 50 at the target. Both counts have to
  // match exactly.
  const int64_t left = source.state.count - amount, before = destination ? destination->state.count : 0;
  const Item* there = At(rows, target);
  if (!there || *there != Placed(source, target, before + amount)) return false;
  // When the whole stack went, all the cells it covered must now be free, not just its first.
  if (left == 0) return Fits(rows, *there, source.state.cell);
  const Item* rest = At(rows, source.state.cell);
  return rest && *rest == Placed(source, source.state.cell, left);
}
