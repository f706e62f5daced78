/*
 * Leads a character through the PlanStage steps in order: first gifts, then levels to reach, worn
 * pieces turned into better ones, a last set and an upgraded weapon. How far each character is
 * lives in its Way, while the receipts and the busy flag belong to the addition and start afresh
 * on Enter. Requests from the client are checked at once and take effect after a short wait. GoOn
 * then passes the goals that are met and raises the revision, and DescribeSystems copies the state
 * into the record for the client.
 */
#include <algorithm>

#include "companions/equipment_list.h"
#include "companions/practice_growth.h"
#include "companions/practice_inventory.h"
#include "companions/practice_items.h"
#include "companions/practice_session.h"
#include "companions/practice_talk.h"
#include "companions/practice_world.h"
#include "development/plan_rules.h"
#include "engine/text/numbers.h"
#include "session/systems_document.h"

namespace {

using namespace practice_equipment;

constexpr double looking = 0.5, converting = 0.8;  // s
constexpr int notAnswered = 0, notNow = 2;         // to whether things are picked up
constexpr int reward = 1, change = 3;              // kinds of receipts
constexpr int potions = 50;

// How far a character has come.
struct Way {
  PlanStage stage = PlanStage::Gifts;
  // The count of receipts also gives each receipt its serial. It is kept with the character, so
  // serials go on rising although the list is emptied on Enter.
  uint32_t revision = 1, drops = 0, receipts = 0;
  int pickup = notAnswered;
  bool offered = false;
};

}  // namespace

// Leads beginners from their first gifts over three levels, at which what they wear becomes something better,
// to the work of the smith and of the biologist.
class PracticePlan : public PracticeAddition {
 public:
  explicit PracticePlan(PracticeSession& session);
  void Enter() override;
  void DescribeSystems(QzSystems& systems) const override;

 private:
  using Arguments = std::span<const int32_t>;

  Way& Mine() const { return server.OfCharacter<Way>(); }
  int WeaponGrade() const;
  int Progress(PlanStage stage) const;
  static int Goal(PlanStage stage);

  bool Rise(int level);
  bool Look();
  void GoOn();
  void Give();
  bool Pickup(int choice);
  bool Equip(int level);
  int NewFor(const QzItemState& worn) const;
  void Convert(int place);
  void WearLastSet();
  void Tell(int kind, int64_t vnum, int64_t count = 1, int64_t previous = 0);

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  std::vector<QzReward273> receipts;
  // Shared by Look and Equip, so that one of their steps waits at a time. Both end in GoOn.
  bool busy = false;
};

const PartOfVillage<PracticePlan> added;

PracticePlan::PracticePlan(PracticeSession& session) : PracticeAddition(session) {
  server.OnWorldAction("progression_sync273", [this](Arguments a) { return a.empty() && Look(); });
  server.OnWorldAction("progression_pickup273",
                       [this](Arguments a) { return a.size() == 1 && Pickup(a[0]); });
  server.OnWorldAction("progression_equip273", [this](Arguments a) { return a.size() == 1 && Equip(a[0]); });
  // Text that is no number becomes 0, which Rise turns down because it is not above the hero's
  // level.
  server.Get<PracticeTalk>().OnCommand(
      "/level ", [this](const std::string& level) { return Rise(ParseDigits<int>(level).value_or(0)); });
  world.OnDeath([this](const PracticeBeing& being) {
    // Beings whose first entry in leaves is 0 don't count as drops.
    if (being.kind.leaves[0] == 0) return;
    ++Mine().drops;
    ++Mine().revision;
  });
}

void PracticePlan::Enter() {
  receipts.clear();
  // A step still waiting from before must not keep Look and Equip blocked.
  busy = false;
  // Give moves the stage on, so a character gets the gifts on its first entry and not again.
  if (Mine().stage == PlanStage::Gifts) Give();
}

void PracticePlan::Tell(int kind, int64_t vnum, int64_t count, int64_t previous) {
  receipts.push_back({.serial = ++Mine().receipts,
                      .vnum = static_cast<int>(vnum),
                      .count = static_cast<int>(count),
                      .previous = static_cast<int>(previous),
                      .kind = kind});
}

// For those who want to see later steps at once, with what belongs to them.
bool PracticePlan::Rise(int level) {
  const QzActorSnapshot& hero = world.hero.Actor();
  if (level <= hero.level || level > PracticeHero::highestLevel) return false;
  while (hero.level < level) world.hero.Gain(1000);
  // Characters already marked as schooled gain just the levels, without treasures or a new set of
  // quick slots.
  if (inventory.Own().schooled) return true;
  inventory.Change([](PracticeBelongings& own) { own.AddTreasures(); });
  auto& growth = server.Get<PracticeGrowth>();
  for (int i = 0; i < PracticeGrowth::skillsEach; ++i) growth.ToQuickSlots(growth.FirstSkill() + i);
  return true;
}

// ---- The steps

int PracticePlan::WeaponGrade() const {
  const QzItemState* weapon = inventory.Own().At(PracticeBelongings::firstWorn + WornPlace::weapon);
  const PracticeItem* known = weapon ? FindPracticeItem(weapon->vnum) : nullptr;
  // The grades of a weapon have consecutive vnums, so the distance from the listed one is the
  // grade: 14 with a listed 10 is grade 4. No weapon, or one that isn't listed, counts as 0.
  return known ? static_cast<int>(weapon->vnum) - known->vnum : 0;
}

int PracticePlan::Goal(PlanStage stage) {
  switch (stage) {
    case PlanStage::Level50:
      return royalLevel;
    case PlanStage::Level75:
      return finerLevel;
    case PlanStage::BetterWeapon:
      return lastLevel;
    case PlanStage::Upgrades:
      return highestGrade;
    default:
      // These stages have nothing to count. GoOn stops at them, and those with a conversion wait
      // for Equip.
      return 0;
  }
}

int PracticePlan::Progress(PlanStage stage) const {
  // Capped at the goal, which lets GoOn test for equality: with a goal of 50, a hero of level 60
  // still shows 50.
  return std::min(Goal(stage), stage == PlanStage::Upgrades ? WeaponGrade() : world.hero.Actor().level);
}

bool PracticePlan::Look() {
  // The waiting step will call GoOn anyway, so a second request counts as accepted without a timer
  // of its own.
  if (busy) return true;
  busy = true;
  world.After(looking, [this] {
    busy = false;
    GoOn();
  });
  return true;
}

void PracticePlan::GoOn() {
  Way& way = Mine();
  // Passes several stages in one go when the hero is already beyond their goals. This relies on
  // the enumerators standing in the order of the plan.
  while (Goal(way.stage) > 0 && Progress(way.stage) == Goal(way.stage))
    way.stage = PlanStage(int(way.stage) + 1);
  ++way.revision;
}

void PracticePlan::Give() {
  inventory.Change([this](PracticeBelongings& own) {
    const QzItemState* weapon = own.At(PracticeBelongings::firstWorn + WornPlace::weapon);
    // The kind of weapon worn selects the matching starter weapon; empty hands get the first in
    // the list.
    const int kind = weapon ? PracticeFact(weapon->vnum).sub : 0;
    for (const auto& [vnum, count] :
         {Need{starterWeapons[kind], 1}, Need{starterWings, 1}, Need{practice_items::bigPotion, potions}})
      if (own.Add(PracticeItemState(vnum, count))) Tell(reward, vnum, count);
  });
  Mine().stage = PlanStage::Level50;
}

bool PracticePlan::Pickup(int choice) {
  Way& way = Mine();
  // notAnswered is a valid choice here: it asks for the offer and leaves the question open. After
  // a real answer, further choices are refused.
  if (choice < notAnswered || choice > notNow || way.pickup != notAnswered) return false;
  world.After(looking, [this, choice] {
    Way& now = Mine();
    now.pickup = choice;
    now.offered = choice == notAnswered && now.drops > 0;
    ++now.revision;
  });
  return true;
}

// ---- What is worn becomes something better

bool PracticePlan::Equip(int level) {
  const PlanStage stage = Mine().stage;
  // The level named by the client must be the one at which the present stage converts, so a
  // request meant for another stage is refused.
  if (busy || QzProgressionRules273::ConversionLevel(int(stage)) != level) return false;
  const int place = stage == PlanStage::RoyalArmour ? WornPlace::armour : WornPlace::weapon;
  const QzItemState* worn = inventory.Own().At(PracticeBelongings::firstWorn + place);
  // The last set comes as new items, so it needs nothing worn beforehand.
  if (stage != PlanStage::Level99Set && (!worn || NewFor(*worn) == 0))
    return server.Deny(stage == PlanStage::RoyalArmour
                           ? "[LC;Előbb vegyél fel egy vértet.;Put on some armour first.]"
                           : "[LC;Előbb vegyél fel egy fejleszthető fegyvert.;Take up a weapon first that "
                             "can become a better one.]");
  busy = true;
  world.After(converting, [this, stage, place] {
    busy = false;
    if (stage == PlanStage::Level99Set)
      WearLastSet();
    else
      Convert(place);
  });
  return true;
}

int PracticePlan::NewFor(const QzItemState& worn) const {
  // Armour has a single successor, whereas a weapon's depends on its vnum. 0 means that there is
  // nothing better.
  return PracticeFact(worn.vnum).type == ItemType::armour ? royalArmour : SuccessorOf(worn.vnum);
}

// With its stones and bonuses.
void PracticePlan::Convert(int place) {
  inventory.Change([this, place](PracticeBelongings& own) {
    QzItemState* worn = own.At(PracticeBelongings::firstWorn + place);
    // Looked up again, because the piece may have been taken off during the wait. The stage then
    // stays, and the player can try once more.
    const int next = worn ? NewFor(*worn) : 0;
    if (next == 0) return;
    // Replacing the vnum in place is what keeps the item's other properties. exchange hands the
    // old vnum to the receipt.
    Tell(change, next, 1, std::exchange(worn->vnum, next));
    // The item was written to directly, so the revision of the bags has to be raised by hand.
    ++own.bags.revision;
    Mine().stage = PlanStage(int(Mine().stage) + 1);
  });
  GoOn();
}

void PracticePlan::WearLastSet() {
  inventory.Change([this](PracticeBelongings& own) {
    for (const int vnum : lastSet) {
      if (!own.Add(PracticeItemState(vnum))) continue;
      // Add has just succeeded, so the search finds an item and its cell can be read.
      const int cell = std::ranges::find(own.bags.items, vnum, &QzItemState::vnum)->cell;
      own.Wear(cell);
      // The first piece of the set is reported as a change, the others as rewards.
      Tell(vnum == lastSet[0] ? change : reward, vnum);
    }
  });
  Mine().stage = PlanStage::Upgrades;
  GoOn();
}

void PracticePlan::DescribeSystems(QzSystems& systems) const {
  const Way& way = Mine();
  systems.progression273 = {.ready = true,
                            .offer = way.offered,
                            .revision = way.revision,
                            .ownDrops = way.drops,
                            .stage = int(way.stage),
                            .current = Progress(way.stage),
                            .target = Goal(way.stage),
                            .pickup = way.pickup,
                            .receipts = receipts};
}
