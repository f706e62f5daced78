/*
 * Holds the fixed rules of the plan: which records from the server are acceptable, what each stage
 * is called, which stages convert or upgrade equipment, and which gifts go with which weapon. The
 * functions keep no state and work on their arguments and the constant tables here. Valid is the
 * gate that ProgressionPlan puts each record through before using it, while the text functions
 * also accept a stage out of range.
 */
#include "development/plan_rules.h"

#include <algorithm>
#include <cmath>

#include "assets/id_range.h"
#include "models/weapon_types.h"
#include "session/systems_document.h"
#include "ui/language_pick.h"

namespace {

constexpr int mostSteps = 1'000'000, mostItems = 200'000, stages = 9, answers = 3, kinds = 3;
// items.last bounds vnum and previous as well, where 0 is allowed besides for "no item".
constexpr IdRange items{1, 9'999'999};
constexpr double countsAfter = 0.15, countsFor = 1.45;  // s
constexpr int64_t starterWings = 85070;

struct StageText {
  std::string_view titleHu, titleEn, actionHu, actionEn;
};
constexpr std::string_view guideHu = "Fejlődési útmutató", guideEn = "Progression guide",
                           weaponHu = "Fejleszd tovább fegyvered", weaponEn = "Upgrade your weapon further";
// Indexed by stage - 1, so the order has to follow PlanStage. An entry left out would compile and
// leave the last stage with empty texts.
constexpr StageText texts[stages] = {
    {"Kezdőajándékaid automatikus átadása", "Automatic starter rewards", "Átadás újraellenőrzése",
     "Recheck delivery"},
    {"Érd el az 50-es szintet · királyvért", "Reach level 50 · royal armour", guideHu, guideEn},
    {"Váltsd királyvértre a viselt vérted", "Convert your worn armour to royal",
     "Átváltom a vértem királyvértre", "Convert my worn armour"},
    {"Érd el a 75-ös szintet · fegyver", "Reach level 75 · weapon", guideHu, guideEn},
    {"Váltsd át a viselt fegyvered", "Your upgradable weapon is ready", "Átváltom a fegyverem a következőre",
     "Upgrade to my next weapon"},
    {"Fejleszd fegyvered · következő szintcél: 99", "Upgrade your weapon · next level goal: 99", weaponHu,
     weaponEn},
    {"A 99-es felszerelésed megérkezett", "Your level-99 equipment is ready",
     "Felveszem a 99-es felszerelést", "Equip my level-99 set"},
    {"A következő felszerelésfejlesztés", "Your next equipment upgrade", weaponHu, weaponEn},
    {"Folytasd a biológuskutatást", "Continue biologist research", guideHu, guideEn}};

const StageText& TextOf(int stage) {
  // Stage 3 reads texts[2]. Anything outside 1 to 9, such as 0 or 10, gets the last entry, so the
  // index stays within the table.
  return texts[stage >= 1 && stage <= stages ? static_cast<size_t>(stage - 1) : stages - 1];
}

// Weapons' costumes, each for one kind.
constexpr struct {
  // Several costumes may share a weapon, as 40230 and 40232 do, but each item stands here once, so
  // the first match is the one.
  int item, weapon;
} weaponCostumes[] = {{40230, oneHandSword}, {40231, twoHandSword}, {40232, oneHandSword}, {40233, dagger},
                      {40234, bow},          {40235, fan},          {40236, bell}};

const auto* FindCostume(int64_t item) {
  const auto* found = std::ranges::find(weaponCostumes, item, [](const auto& each) { return each.item; });
  return found != std::end(weaponCostumes) ? found : nullptr;
}

}  // namespace

bool QzProgressionRules273::Valid(const QzProgress273& plan) {
  // A target of 0 is valid and forces current to 0 too. One bad receipt rejects the whole record,
  // so none of its receipts is taken.
  return plan.ready && plan.stage >= 1 && plan.stage <= stages && plan.current >= 0 &&
         plan.current <= plan.target && plan.target <= mostSteps && plan.vnum >= 0 &&
         plan.vnum <= items.last && plan.pickup >= 0 && plan.pickup < answers &&
         plan.receipts.size() <= mostReceipts &&
         std::ranges::all_of(plan.receipts, [](const QzReward273& each) { return Valid(each); });
}

bool QzProgressionRules273::Valid(const QzReward273& receipt) {
  // The cast refuses 0 and serials from 2147483648 up, which turn negative.
  return static_cast<int32_t>(receipt.serial) > 0 && items.Contains(receipt.vnum) && receipt.count >= 1 &&
         receipt.count <= mostItems && receipt.previous >= 0 && receipt.previous <= items.last &&
         receipt.kind >= 1 && receipt.kind <= kinds;
}

double QzProgressionRules273::Counter(double percentage, double age) {
  // What is left falls from 1 to 0 between 0.15 s and 1.6 s. Its cube makes the number rise fast
  // and settle slowly: for 40 at 0.875 s, left is 0.5 and the result 0.875 * 40 = 35.
  const double left = 1 - std::clamp((age - countsAfter) / countsFor, 0.0, 1.0);
  return (1 - left * left * left) * percentage;
}

std::string_view QzProgressionRules273::Title(int stage) {
  return LL(TextOf(stage).titleHu, TextOf(stage).titleEn);
}

std::string_view QzProgressionRules273::Action(int stage) {
  return LL(TextOf(stage).actionHu, TextOf(stage).actionEn);
}

int QzProgressionRules273::ConversionLevel(int stage) {
  // Besides being the level, a value other than 0 tells callers that the stage can be converted.
  // Unknown stages fall to 0, so no request is made for them.
  switch (PlanStage(stage)) {
    case PlanStage::RoyalArmour:
      return 50;
    case PlanStage::NextWeapon:
      return 75;
    case PlanStage::Level99Set:
      return 99;
    default:
      return 0;
  }
}

bool QzProgressionRules273::UpgradeAction(int stage) {
  return PlanStage(stage) == PlanStage::BetterWeapon || PlanStage(stage) == PlanStage::Upgrades;
}

bool QzProgressionRules273::Starter(int64_t item) { return item == starterWings || FindCostume(item); }

bool QzProgressionRules273::StarterCompatible(int64_t item, int weapon) {
  const auto* costume = FindCostume(item);
  // Wings suit any weapon, even -1 for none. A costume needs its own kind: 40234 goes with a bow
  // and nothing else.
  return item == starterWings || (costume && costume->weapon == weapon);
}
