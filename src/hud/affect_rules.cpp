/*
 * Holds the fixed rules about affects: which ones share an icon, which ones the player may end,
 * and which item bonus a point stands for.
 */
#include "hud/affect_rules.h"

#include <algorithm>
#include <iterator>

#include "engine/base/find.h"

namespace {

constexpr int cancellablePremium = 116;  // point

constexpr struct {
  int point, bonus;
} bonuses[] = {{6, 1},   {8, 2},   {12, 5},  {13, 3},  {14, 6},  {15, 4},  {17, 7},  {19, 8},
               {21, 9},  {32, 10}, {33, 11}, {40, 15}, {41, 16}, {43, 17}, {44, 18}, {45, 19},
               {46, 20}, {47, 21}, {48, 22}, {53, 63}, {54, 59}, {55, 60}, {56, 61}, {57, 62},
               {59, 78}, {60, 79}, {61, 80}, {62, 81}, {77, 37}, {95, 53}, {96, 54}, {116, 66}};

}  // namespace

int64_t QzMorvAffectPolicy::Key(int type, int apply) {
  const bool each = QzCombatPolicy241::Consumable(type) || QzCombatPolicy241::Premium(type);
  // The type fills the upper 32 bits. The cast keeps a negative apply from spreading into them.
  // Types 516, 531 and 510 stay apart by apply; others share one key per type.
  return int64_t{type} << 32 | (each ? static_cast<uint32_t>(apply) : 0);
}

bool QzCombatPolicy241::CanCancel(const QzAffect& affect) {
  // A negative remaining time, which means no limit, rules out cancelling.
  return affect.apply > 0 && affect.apply < 256 && affect.value > 0 && affect.remainingMs > 0 &&
         (Consumable(affect.type) || (Premium(affect.type) && affect.apply == cancellablePremium));
}

int QzAffectPoint241::Apply(int point) {
  const auto* known = FindIn(bonuses, point, [](const auto& row) { return row.point; });
  return known ? known->bonus : 0;
}
