/*
 * Plans one change of a quick slot and judges what became of it, comparing server snapshots
 * without sending anything. Plan keeps the snapshot's owner, epoch and revision and the slot's old
 * content; CanSubmit demands that these still hold, and Observe looks for the wanted content under
 * another revision. The slots are looked up by number, so a snapshot has to be sorted by index
 * before it comes here.
 */
#include "inventory/quick_edit.h"

#include "inventory/quick_slots.h"
#include "session/inventory_slots.h"
#include "session/session.h"

namespace {

constexpr int64_t greatestItem = 4'294'967'295;
constexpr int skillPlaces = 6;

bool WellFormed(const QzQuickSlot& content) {
  const auto& [index, type, skill, position, vnum] = content;
  switch (type) {
    case 0:
      return true;
    case QuickSlotType::item:
      return QzInventorySlots::BagOf(static_cast<int>(position)) >= 0 && vnum >= 1 && vnum <= greatestItem;
    case QuickSlotType::skill:
      return position >= 1 && position <= skillPlaces;
    default:
      return type == QuickSlotType::emotion && position > 0 && position <= INT32_MAX;
  }
}

}  // namespace

// Two empty slots are equal whatever their other fields hold. The vnum counts for items alone, and
// `skill` and `index` are left out.
bool SameContent(const QzQuickSlot& one, const QzQuickSlot& other) {
  return one.type == other.type &&
         (one.type == 0 ||
          (one.position == other.position && (one.type != QuickSlotType::item || one.vnum == other.vnum)));
}

QzQuickEdit256::QzQuickEdit256(const QzQuickSnapshot& told, const QzQuickSlot& before,
                               const QzQuickSlot& desired)
    : owner(told.owner),
      worldEpoch(told.worldEpoch),
      revision(told.revision),
      before(before),
      desired(desired) {
  // The caller's content may carry any index, so it takes that of the planned slot.
  this->desired.index = before.index;
}

std::optional<QzQuickEdit256> QzQuickEdit256::Plan(const QzQuickSnapshot* told, int index,
                                                   const QzQuickSlot& content) {
  // The range check must come before the slot is read.
  if (!told || !QzQuickSlotPolicy::Editable(*told) || index < 0 || index >= QzQuickSlotPolicy::shown ||
      !WellFormed(content) || SameContent(told->slots[size_t(index)], content))
    return {};
  return QzQuickEdit256(*told, told->slots[size_t(index)], content);
}

bool QzQuickEdit256::CanSubmit(const QzQuickSnapshot* told) const {
  return told && told->owner == owner && told->worldEpoch == worldEpoch && told->revision == revision &&
         QzQuickSlotPolicy::Editable(*told) && SameContent(told->slots[size_t(before.index)], before);
}

ServerRequest::Answer QzQuickEdit256::Observe(const QzQuickSnapshot* told) const {
  using Answer = ServerRequest::Answer;
  if (!told) return Answer::None;
  if (told->uncertain) return Answer::Uncertain;
  // An unchanged revision says nothing yet. A change sent at revision 7 is judged at 8 or whatever
  // differs from 7, once nothing is pending.
  if (!told->ready || told->pending || told->revision == revision) return Answer::None;
  return SameContent(told->slots[size_t(before.index)], desired) ? Answer::Confirmed : Answer::Refused;
}
