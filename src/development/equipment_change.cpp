/*
 * Works out how two pieces of equipment differ and puts it into words. Compare takes the base
 * values that suit the type first, then the bonuses whose sums differ; Text shows one such change
 * with both its values.
 */
#include "development/equipment_change.h"

#include <algorithm>
#include <cmath>

#include "development/equipment_book.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/item_facts.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {

struct BaseValue {
  std::string_view labelHu, labelEn;
  int shownBy;  // it counts where one of the two has this value; -1: always
  double (*of)(const QzEquipment273& item);
};

// Value 5 counts twice for armour: with 30 in value 1 and 10 in value 5, the defence is 30 + 2 ×
// 10 = 50.
constexpr BaseValue ofArmour[] = {
    {"Alapvédelem", "Base defence", 1,
     [](const QzEquipment273& item) { return item.Value(1) + 2.0 * item.Value(5); }},
    {"Mágikus alapvédelem", "Base magic defence", 0,
     [](const QzEquipment273& item) { return 1.0 * item.Value(0); }}};

constexpr BaseValue ofWeapons[] = {
    {"Fizikai alapsebzés", "Base physical attack", -1,
     [](const QzEquipment273& item) { return (item.Value(3) + item.Value(4)) / 2.0 + item.Value(5); }},
    {"Mágikus alapsebzés", "Base magic attack", 1, [](const QzEquipment273& item) {
       // Without magic values of its own a weapon gets 0, so value 5 alone doesn't pass for magic
       // attack.
       const bool magic = item.Value(1) > 0 || item.Value(2) > 0;
       return magic ? (item.Value(1) + item.Value(2)) / 2.0 + item.Value(5) : 0;
     }}};

std::span<const BaseValue> BaseValuesOf(int type) {
  if (type == ItemType::armour) return ofArmour;
  if (type == ItemType::weapon) return ofWeapons;
  return {};
}

double Sum(const QzEquipment273& item, int bonus) {
  double sum = 0;
  for (const QzEquipmentApply273& apply : item.applies)
    if (apply.id == bonus) sum += static_cast<double>(apply.value);
  return sum;
}

}  // namespace

std::vector<QzChange273> QzChange273::Compare(const QzEquipment273* old, const QzEquipment273* next) {
  if (!next) return {};
  // An empty place becomes a piece of the same kind with nothing in it. It passes the check below,
  // and its zeros make Percent() false, which avoids a division by zero.
  const QzEquipment273 nothing{.type = next->type, .sub = next->sub};
  const QzEquipment273 &was = old ? *old : nothing, &is = *next;
  if (was.type != is.type || was.sub != is.sub) return {};

  std::vector<QzChange273> changes;
  for (const BaseValue& value : BaseValuesOf(is.type))
    if (value.shownBy < 0 || was.Value(value.shownBy) > 0 || is.Value(value.shownBy) > 0)
      changes.push_back({value.labelHu, value.labelEn, 0, value.of(was), value.of(is)});
  // Each bonus is noted once, the old piece's first. If the old one lists a bonus as 3 and 4 and
  // the new one as 10, that makes a single change from 7 to 10.
  std::vector<int> bonuses;
  for (const QzEquipment273* item : {&was, &is})
    for (const QzEquipmentApply273& apply : item->applies)
      if (apply.id > 0 && std::ranges::find(bonuses, apply.id) == bonuses.end()) bonuses.push_back(apply.id);
  for (const int bonus : bonuses)
    if (const double before = Sum(was, bonus), after = Sum(is, bonus); before != after)
      changes.push_back({{}, {}, bonus, before, after});
  return changes;
}

std::string QzChange273::Text(const QzMorvGame& game) const {
  // Rounded for display only: 24.5 is shown as 25, but Difference() still reckons with 24.5.
  const auto was = std::llround(before), is = std::llround(after);
  if (applyId == 0) return Phrase("{}: {} → {}", LL(labelHu, labelEn), was, is);
  return game.items->BonusText(applyId, was) + " → " + game.items->BonusText(applyId, is);
}

// Zero gets a plus as well.
std::string Percentage(double difference) {
  return (difference >= 0 ? "+" : "") + Number(difference, 1) + '%';
}
