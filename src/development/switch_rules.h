#pragma once
#include <vector>

#include "session/systems_document.h"

using SwitchTargets = std::vector<QzSwitchTarget>;

inline bool operator==(const QzSwitchTarget& a, const QzSwitchTarget& b) {
  return a.alternative == b.alternative && a.index == b.index && a.type == b.type && a.value == b.value;
}

// What the bonus switcher may look for. A plan has a target for each row of bonuses, in both alternatives; a
// target without a type is none.
struct QzSwitchPolicyV160 {
  static constexpr int slots = 5, alternatives = 2, rows = 7, normalRows = 5;  // the others are rare
  static constexpr size_t targets = alternatives * rows;
  static constexpr int mostTypes = 256, greatestValue = 32767;
  static constexpr int addons[] = {71, 72};  // skill and average damage, which no catalogue limits

  static bool Rare(int row) { return row >= normalRows; }
  static size_t Entry(int alternative, int row) { return static_cast<size_t>(alternative * rows + row); }

  static bool Visible(const QzItemState* item, int row);  // the item has such a bonus, which can be rerolled
  static bool Addon(const QzItemState* item);             // its first bonus is one of the `addons`
  static int Suggested(int type);                         // value of those; 0 for any other
  // 0: the row can't have such a bonus.
  static int Maximum(const QzSwitchbot& bot, const QzSwitchSlot& slot, const QzItemState* item, int row,
                     int type);
  static SwitchTargets Copy(const QzSwitchSlot* slot);  // what the server looks for, as a plan
  static bool IsPlan(const SwitchTargets& plan);        // each target stands in its place
  static bool Plan(const QzSwitchbot& bot, const QzSwitchSlot& slot, const QzItemState* item,
                   const SwitchTargets& plan);
  static bool Configured(const SwitchTargets& plan);  // there is something to look for
};
