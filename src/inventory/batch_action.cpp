/*
 * Drops, deletes or sells several stacks one by one, as a state machine moved on by Tick. After
 * Approve, each stack goes through a prepare command, a wait for the token, a confirm command and
 * a wait until it has left the inventory. Tick returns the commands instead of sending them, and
 * Result takes whether the request was accepted. `completed` is the index of the stack whose turn
 * it is, and `revision` is the inventory that its commands refer to. Any mismatch or timeout stops
 * the series for good, and a confirmation isn't repeated.
 */
#include "inventory/batch_action.h"

#include <algorithm>

#include "session/inventory_slots.h"
#include "session/session.h"

namespace {

// The least time between a step and the next command, then the longest waits for a token and for
// the stack to go.
constexpr double spacing = 0.7, preparing = 5, confirming = 14;  // s
// The greatest unsigned 32-bit number. Vnum, count and token are held to it before LowBits puts
// them into a command.
constexpr int64_t greatestNumber = 4'294'967'295;
constexpr int prepared = 1, uncertain = 3, changed = 4;  // states of a mutation
constexpr int deletion = 100, sale = 101;                // kinds of one; all others are drops
constexpr std::string_view nobodyKnows =
    "Nincs biztos szerveres visszajelzés. A sorozat megállt; nem küldjük újra a kidobást.";

// The cell is in the low 16 bits and the window above them: cell 90 in window 1 gives 65626.
int Packed(const QzItemState& item) { return item.cell | item.window << 16; }

bool CanGo(const QzItemState& item, QzBatchAction244::Operation kind) {
  // What isn't carried gets -1 and is refused for each operation. Drops are limited to the main
  // bag; deletions and sales take any bag.
  const int bag = item.window == ItemWindow::carried ? QzInventorySlots::BagOf(item.cell) : -1;
  return (kind == QzBatchAction244::Operation::Drop ? bag == 0 : bag >= 0) && item.vnum >= 1 &&
         item.vnum <= greatestNumber && item.count >= 1 && item.count <= greatestNumber;
}

// How many lie there, and whether they are this one.
enum class There { Nothing, This, SomethingElse };
There Look(const QzInventory& inventory, const QzItemState& item) {
  There there = There::Nothing;
  for (const QzItemState& other : inventory.items)
    if (other.window == item.window && other.cell == item.cell)
      there = there == There::Nothing && other == item ? There::This : There::SomethingElse;
  return there;
}

}  // namespace

QzBatchAction244::QzBatchAction244(const BagsNow& now, Operation kind, std::vector<QzItemState> stacks)
    : kind(kind), items(std::move(stacks)), owner(now.owner), epoch(now.epoch), revision(now.revision) {}

std::optional<QzBatchAction244> QzBatchAction244::Of(const BagsNow& now, Operation kind,
                                                     std::vector<QzItemState> stacks) {
  // Sorting puts equal cells side by side for the duplicate test, and also sets the order in which
  // the stacks go.
  std::ranges::sort(stacks, {}, &QzItemState::cell);
  const bool twice = std::ranges::adjacent_find(stacks, {}, &QzItemState::cell) != stacks.end();
  if (now.owner <= 0 || now.epoch <= 0 || now.revision < 0 || stacks.empty() || twice ||
      stacks.size() > MaximumItems(kind) ||
      !std::ranges::all_of(stacks, [&](const QzItemState& item) { return CanGo(item, kind); }))
    return {};
  return QzBatchAction244(now, kind, std::move(stacks));
}

bool QzBatchAction244::IsFor(const QzMutation& mutation, Operation kind) {
  if (kind == Operation::Drop) return mutation.action244 != deletion && mutation.action244 != sale;
  return mutation.action244 == (kind == Operation::Delete ? deletion : sale);
}

bool QzBatchAction244::SameSituation(const BagsNow& now) const {
  return now.owner == owner && now.epoch == epoch && now.available;
}

bool QzBatchAction244::Untouched(const QzInventory& inventory, size_t first) const {
  // `first` may equal the number of items while the last stack is awaited; the range is then empty
  // and the answer is true.
  return std::all_of(items.begin() + static_cast<ptrdiff_t>(std::min(first, items.size())), items.end(),
                     [&](const QzItemState& item) { return Look(inventory, item) == There::This; });
}

bool QzBatchAction244::CanApprove(const BagsNow& now, const QzInventory& inventory) const {
  // The revision has to be the one the preview was made from, even if the stacks themselves look
  // the same.
  return phase == Step::Preview && SameSituation(now) && now.revision == revision && Untouched(inventory, 0);
}

bool QzBatchAction244::Approve(const BagsNow& now, const QzInventory& inventory) {
  if (!CanApprove(now, inventory)) {
    // A failed approval ends this series; a new one has to be made from a new selection.
    Stop("A leltár megváltozott. Válaszd ki újra a tárgyakat.");
    return false;
  }
  Go(Step::Ready, now.time);
  return true;
}

void QzBatchAction244::Go(Step next, double time) {
  phase = next;
  // The timeouts count from `changedAt`, so each step begins its own wait.
  changedAt = time;
  nextAction = time + spacing;
}

void QzBatchAction244::Result(bool accepted, double time) {
  if (!accepted) Stop("A kérés nem fogadható el. Nem ismételjük meg automatikusan.");
  // Restarts the timeout, so the wait counts from the answer to the request and not from when Tick
  // returned it.
  changedAt = time;
}

void QzBatchAction244::Stop(std::string_view why) {
  // The first reason stays, and a finished series can't turn into a stopped one.
  if (phase == Step::Complete || phase == Step::Stopped) return;
  reason = why;
  phase = Step::Stopped;
}

// Whether it is about the stack whose turn it is.
bool QzBatchAction244::Fits(const QzMutation& mutation) const {
  const QzItemState& item = items[completed];
  // The mutation has to agree in kind, revision, place, vnum and count, so one about another stack
  // or an older inventory isn't taken for this one.
  return IsFor(mutation, kind) && mutation.inventoryRevision == revision &&
         mutation.packedPosition == Packed(item) && mutation.vnum == item.vnum &&
         mutation.count == item.count;
}

std::optional<QzBatchAction244::Command> QzBatchAction244::Tick(const BagsNow& now,
                                                                const QzInventory& inventory,
                                                                const QzMutation& mutation) {
  if (!Running()) return {};
  const bool sent = phase == Step::AwaitingInventory;
  if (!SameSituation(now))
    Stop("A karakter, a pálya vagy a műveleti helyzet megváltozott. A sorozat leállt.");
  else if (!Untouched(inventory, completed + sent))
    Stop("Egy kijelölt tárgy megváltozott. A fennmaradó tárgyakat nem dobjuk ki.");
  else if (sent)
    Wait(now, inventory, mutation);
  else if (!Follows(now.revision))
    Stop("A leltár revíziója megváltozott. Új kijelölés szükséges.");
  else if (phase == Step::Preparing)
    AwaitToken(now, mutation);
  else if (now.time >= nextAction)
    return phase == Step::Ready ? Prepare(now.time) : Confirm(now.time, mutation);
  return {};
}

// Other changes of the bags don't matter between two sales; a drop ends with any.
bool QzBatchAction244::Follows(int newest) {
  // The newer revision is taken over only in Ready. Once a stack is being prepared, a change stops
  // deletions and sales too, as the token belongs to the old revision.
  if (phase == Step::Ready && kind != Operation::Drop) revision = newest;
  return newest == revision;
}

QzBatchAction244::Command QzBatchAction244::Prepare(double time) {
  // Indexed by the value of `kind`, so the names must keep the order of Operation.
  constexpr std::string_view actions[] = {"item_delete_prepare244", "item_sell_prepare244",
                                          "item_drop_prepare"};
  const QzItemState& item = items[completed];
  Go(Step::Preparing, time);
  return {actions[int(kind)], {revision, Packed(item), LowBits(item.vnum), LowBits(item.count)}};
}

bool QzBatchAction244::Prepared(const QzMutation& mutation) const {
  return mutation.state == prepared && Fits(mutation) && mutation.token >= 1 &&
         mutation.token <= greatestNumber;
}

// The newest token counts: a series that was stopped may have left an older one for the same stack.
std::optional<QzBatchAction244::Command> QzBatchAction244::Confirm(double time, const QzMutation& mutation) {
  // Checked again, because at least 0.7 s pass between seeing the token and confirming it, and the
  // mutation may have changed meanwhile.
  if (!Prepared(mutation)) {
    Stop("Az előkészítés megváltozott. A kidobás nem folytatódik.");
    return {};
  }
  token = mutation.token;
  Go(Step::AwaitingInventory, time);
  if (kind == Operation::Drop) return Command{"item_drop_confirm", {LowBits(token)}};
  return Command{"item_multi_confirm244", {LowBits(token), mutation.action244}};
}

void QzBatchAction244::AwaitToken(const BagsNow& now, const QzMutation& mutation) {
  if (Prepared(mutation))
    Go(Step::Confirming, now.time);
  else if (now.time - changedAt > preparing)
    Stop("Az előkészítés nem kapott biztos visszajelzést. A sorozat leállt.");
}

// Until the stack is gone.
void QzBatchAction244::Wait(const BagsNow& now, const QzInventory& inventory, const QzMutation& mutation) {
  const There there = Look(inventory, items[completed]);
  const bool told = mutation.token == token, fits = Fits(mutation);
  if (there == There::SomethingElse)
    return Stop("A kért tárgyhely megváltozott. Ellenőrizd a leltárat és a földet.");
  // Success needs everything together: the changed state with this token, a newer revision and an
  // empty place. If the stack vanishes first, the series waits for the rest.
  if (told && fits && mutation.state == changed && now.revision != revision && there == There::Nothing) {
    // The next stack is prepared against the inventory that this one left behind.
    revision = now.revision;
    ++completed;
    Go(completed == items.size() ? Step::Complete : Step::Ready, now.time);
  } else if ((told && (fits || kind == Operation::Drop) && mutation.state == uncertain) ||
             now.time - changedAt > confirming) {
    Stop(nobodyKnows);
  }
}
