/*
 * Decides which targets a bonus switcher's slot may be given. A plan is a flat list of 14 targets,
 * ordered by alternative and then by row; Copy builds one from a slot, IsPlan checks its form, and
 * Plan checks it against the item and the limits from Maximum. Nothing here keeps state.
 */
#include "development/switch_rules.h"

#include <algorithm>

#include "session/systems_document.h"

namespace {

constexpr int greatestAddon = 9999;

bool IsAddon(int type) {
  return std::ranges::find(QzSwitchPolicyV160::addons, type) != std::end(QzSwitchPolicyV160::addons);
}

// None: there is no such element, or several claim to be it.
template <class List, class Is>
auto OnlyOne(const List& list, Is is) -> decltype(list.data()) {
  const auto found = std::ranges::find_if(list, is);
  // Ambiguous data counts as missing: callers get null for duplicates instead of whichever came
  // first.
  if (found == list.end() || std::any_of(found + 1, list.end(), is)) return nullptr;
  return &*found;
}

}  // namespace

bool QzSwitchPolicyV160::Visible(const QzItemState* item, int row) {
  if (!item || row < 0 || row >= rows || row >= static_cast<int>(item->attributes.size())) return false;
  const QzAttribute& bonus = item->attributes[static_cast<size_t>(row)];
  return bonus.type > 0 && bonus.value != 0;
}

bool QzSwitchPolicyV160::Addon(const QzItemState* item) {
  return item && !item->attributes.empty() && IsAddon(item->attributes.front().type);
}

int QzSwitchPolicyV160::Suggested(int type) { return type == addons[0] ? 20 : type == addons[1] ? 50 : 0; }

int QzSwitchPolicyV160::Maximum(const QzSwitchbot& bot, const QzSwitchSlot& slot, const QzItemState* item,
                                int row, int type) {
  if (!bot.catalogReady || type <= 0 || type >= mostTypes || !Visible(item, row)) return 0;
  // Rare rows need their own part of the catalogue to be ready, besides the general one.
  if (Rare(row) && !bot.rareReady) return 0;
  // On an item whose first bonus is 71 or 72, those two types skip the catalogue in the normal
  // rows and share one limit.
  if (!Rare(row) && Addon(item) && IsAddon(type)) return greatestAddon;
  const QzSwitchCatalog* known = OnlyOne(bot.catalog, [&](const QzSwitchCatalog& entry) {
    return entry.type == type && entry.set == slot.set && entry.rare == Rare(row) && entry.max > 0;
  });
  // The cap keeps the value within 15 bits, as it is later packed above the type in one 32-bit
  // number.
  return known ? std::min(greatestValue, known->max) : 0;
}

SwitchTargets QzSwitchPolicyV160::Copy(const QzSwitchSlot* slot) {
  SwitchTargets plan;
  for (int alternative = 0; alternative < alternatives; ++alternative)
    for (int row = 0; row < rows; ++row) {
      const QzSwitchTarget* told =
          slot ? OnlyOne(slot->attributes,
                         [&](const QzSwitchTarget& target) {
                           return target.alternative == alternative && target.index == row;
                         })
               : nullptr;
      // A target that is missing or told twice becomes an empty one, so the result has its full
      // length and order even for a null slot.
      plan.push_back(told ? *told : QzSwitchTarget{.alternative = alternative, .index = row});
    }
  return plan;
}

bool QzSwitchPolicyV160::IsPlan(const SwitchTargets& plan) {
  if (plan.size() != targets) return false;
  for (size_t i = 0; i < plan.size(); ++i) {
    const QzSwitchTarget& target = plan[i];
    // Position and content must agree: alternative 1, row 2 belongs at 1 * 7 + 2 = 9.
    if (target.alternative < 0 || target.alternative >= alternatives || target.index < 0 ||
        target.index >= rows || Entry(target.alternative, target.index) != i)
      return false;
    const auto sameBefore = [&](const QzSwitchTarget& other) {
      return other.alternative == target.alternative && other.type == target.type;
    };
    // A type may occur once in each alternative, yet may be in both. Empty targets are exempt, or
    // no plan could have two of them.
    if (target.type > 0 && std::any_of(plan.begin(), plan.begin() + static_cast<ptrdiff_t>(i), sameBefore))
      return false;
  }
  return true;
}

bool QzSwitchPolicyV160::Plan(const QzSwitchbot& bot, const QzSwitchSlot& slot, const QzItemState* item,
                              const SwitchTargets& plan) {
  // The plan holds only for the single item that lies in this very slot.
  if (!IsPlan(plan) || !item || item->window != ItemWindow::bonusSwitcher || item->cell != slot.slot ||
      item->vnum != slot.vnum || item->count != 1)
    return false;
  return std::ranges::all_of(plan, [&](const QzSwitchTarget& target) {
    // An empty target passes; one half filled in, such as type 5 with value 0, is refused by the
    // next test.
    if (target.type == 0 && target.value == 0) return true;
    return target.type > 0 && target.value > 0 &&
           target.value <= Maximum(bot, slot, item, target.index, target.type);
  });
}

bool QzSwitchPolicyV160::Configured(const SwitchTargets& plan) {
  return std::ranges::any_of(
      plan, [](const QzSwitchTarget& target) { return target.type > 0 && target.value > 0; });
}
