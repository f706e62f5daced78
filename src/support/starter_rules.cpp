/*
 * Tells the starter guide under which key a player's progress is kept, which item ids belong to
 * its cards, and whether an elixir works already.
 */
#include "support/starter_rules.h"

#include <algorithm>

#include "assets/id_range.h"
#include "session/inventory_document.h"
#include "session/world_document.h"

namespace {

constexpr int hpRecovers = 534, mpRecovers = 535;  // affects

bool IsIn(std::initializer_list<IdRange> ranges, int64_t item) {
  return std::ranges::any_of(ranges, [item](const IdRange& range) { return range.Contains(item); });
}

}  // namespace

std::string QzStarterGuide226::Key(int64_t owner) {
  // Without a player id there is no key, so progress isn't mixed between characters.
  return owner > 0 ? "QzStarterGuide226.live." + std::to_string(owner) : "";
}

bool QzStarterGuide226::Hp(int64_t item) {
  return IsIn({{72723, 72726}, {76021, 76022}, {79012, 79012}}, item);
}
bool QzStarterGuide226::Mp(int64_t item) {
  return IsIn({{76004, 76005}, {79013, 79013}, {72727, 72730}}, item);
}
bool QzStarterGuide226::Cape(int64_t item) { return item == 70038 || item == 190671 || item == 76007; }

bool QzStarterGuide226::RecoveryActive(int card, const QzItemState* item, std::span<const QzAffect> affects) {
  if (card != HpElixir && card != MpElixir) return false;
  const int recovers = card == HpElixir ? hpRecovers : mpRecovers;
  // A matching affect is enough, even without an item. Otherwise the item must be of the card's
  // own kind and have 1 in its first socket; an item without sockets counts as not working.
  if (std::ranges::find(affects, recovers, &QzAffect::type) != affects.end()) return true;
  return item && (card == HpElixir ? Hp(item->vnum) : Mp(item->vnum)) && !item->sockets.empty() &&
         item->sockets[0] == 1;
}
