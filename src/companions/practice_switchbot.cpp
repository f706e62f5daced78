/*
 * Lets a player put weapons and armour into slots, name the bonuses they want, and have the things
 * rerolled until those turn up. Requests are checked at once, but all except Aim do their work a
 * moment later through Answer; meanwhile pending holds back further requests and turns. LetLive
 * gives each active slot its turns, which use up switchers and go on until Satisfies is met. The
 * thing itself stays among the bags' items, in a window of its own, while the slot keeps its
 * number, targets and state, so the two must be changed together.
 */
#include <algorithm>
#include <cmath>
#include <span>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_items.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "development/switch_rules.h"
#include "engine/base/find.h"
#include "session/session.h"
#include "session/systems_document.h"

namespace {

using namespace practice_items;
using Policy = QzSwitchPolicyV160;

constexpr double answering = 0.4, turning = 0.9;  // s
// Turn 1 has 8 percent for each wanted row and turn 13 has 104, so by then no wanted row can miss.
constexpr int luckPerTurn = 8;                    // percent; whoever is patient finds everything
constexpr int weapons = 1, others = 2;            // sets of bonuses

const std::vector<QzSwitchCatalog>& Catalogue() {
  static const std::vector<QzSwitchCatalog> all = [] {
    constexpr struct {
      int type, most, rare;  // 0: it is never rare
    } bonuses[] = {{lifeBonus, 2000, 800}, {2, 800, 0},  {5, 12, 6}, {7, 8, 0},  {8, 20, 10}, {15, 10, 5},
                   {17, 20, 10},           {53, 50, 25}, {3, 12, 0}, {4, 12, 0}, {6, 12, 6},  {16, 10, 5},
                   {18, 20, 10},           {22, 20, 10}, {63, 10, 0}};
    std::vector<QzSwitchCatalog> rows;
    for (const int set : {weapons, others})
      for (const auto& [type, most, rare] : bonuses) {
        // Each bonus gives both sets a plain entry and, unless rare is 0, a rare one with its own
        // limit: {5, 12, 6} goes up to 12 in a plain row and up to 6 in a rare one.
        rows.push_back({set, type, most, false});
        if (rare > 0) rows.push_back({set, type, rare, true});
      }
    return rows;
  }();
  return all;
}

// Type 0 asks for nothing. More than was asked for is good enough: 12 matches a wish for 10, 9
// doesn't.
bool Matches(const QzAttribute& bonus, const QzSwitchTarget& wanted) {
  return wanted.type == 0 || (bonus.type == wanted.type && bonus.value >= wanted.value);
}

// All that one of the alternatives asks for.
bool Satisfies(const QzItemState& item, const QzSwitchSlot& slot) {
  for (int alternative = 0; alternative < Policy::alternatives; ++alternative) {
    const auto asked = [&](const QzSwitchTarget& wanted) {
      return wanted.alternative == alternative && wanted.type > 0;
    };
    const auto unmet = [&](const QzSwitchTarget& wanted) {
      return asked(wanted) && !Matches(item.attributes[size_t(wanted.index)], wanted);
    };
    // An alternative without any target must not count: nothing in it could be unmet, so
    // everything would satisfy it.
    if (std::ranges::any_of(slot.attributes, asked) && std::ranges::none_of(slot.attributes, unmet))
      return true;
  }
  return false;
}

// What a character has in the switcher, beside the things themselves.
struct Switching {
  std::array<QzSwitchSlot, Policy::slots> slots;
  std::array<int, Policy::slots> turns{};  // since it was started
};

}  // namespace

// Rerolls the bonuses of what lies in it, a switcher for each turn, until the player has what they look for.
class PracticeSwitchbot : public PracticeAddition {
 public:
  explicit PracticeSwitchbot(PracticeSession& session);
  void Enter() override;
  void LetLive() override;
  void DescribeSystems(QzSystems& systems) const override;

 private:
  using Arguments = std::span<const int32_t>;

  Switching& Mine() const { return server.OfCharacter<Switching>(); }
  QzSwitchSlot* SlotAt(int slot) const;
  QzItemState* In(PracticeBelongings& own, const QzSwitchSlot& slot) const;
  bool Answer(int slot, std::function<void(QzSwitchSlot& slot)> work);  // a moment later
  bool Aim(Arguments a);
  bool Begin(Arguments a);
  bool Stop(Arguments a);
  bool Put(Arguments a);
  bool TakeOut(Arguments a);
  void Turn(int slot);
  void Finish(QzSwitchSlot& slot);
  void Reroll(QzItemState& item, const QzSwitchSlot& slot, int luck);
  QzAttribute AnyBonus(const QzSwitchSlot& slot, const QzItemState& item, size_t row);

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  // Goes up as the slots change; Aim and Begin refuse a request that names another one.
  int revision = 1;
  // An Answer is on its way; until it is done, slots neither turn nor take requests.
  bool pending = false;
  double nextTurn = 0;  // s
};

const PartOfVillage<PracticeSwitchbot> added;

PracticeSwitchbot::PracticeSwitchbot(PracticeSession& session) : PracticeAddition(session) {
  server.OnAction("switchbot_plan_v160", [this](Arguments a) { return Aim(a); });
  server.OnAction("switchbot_start", [this](Arguments a) { return Begin(a); });
  server.OnAction("switchbot_stop", [this](Arguments a) { return Stop(a); });
  server.OnAction("switchbot_put", [this](Arguments a) { return Put(a); });
  server.OnAction("switchbot_take", [this](Arguments a) { return TakeOut(a); });
}

void PracticeSwitchbot::Enter() {
  pending = false;
  // Whatever was running stands still after entering, but keeps its thing and its targets.
  for (int number = 0; QzSwitchSlot & slot : Mine().slots) {
    slot.slot = number++;
    slot.active = false;
  }
}

QzSwitchSlot* PracticeSwitchbot::SlotAt(int slot) const {
  return slot >= 0 && slot < Policy::slots ? &Mine().slots[static_cast<size_t>(slot)] : nullptr;
}

QzItemState* PracticeSwitchbot::In(PracticeBelongings& own, const QzSwitchSlot& slot) const {
  // The pointer leads into the bags' items, so look it up again after adding or removing any.
  return FindIf(own.bags.items, [&](const QzItemState& each) {
    return each.window == ItemWindow::bonusSwitcher && each.cell == slot.slot;
  });
}

void PracticeSwitchbot::DescribeSystems(QzSystems& systems) const {
  const auto& slots = Mine().slots;
  systems.switchbot = {.revision = revision,
                       .inventoryRevision = inventory.Own().bags.revision,
                       .ready = true,
                       .pending = pending,
                       .catalogReady = true,
                       .rareReady = true,
                       .slots = {slots.begin(), slots.end()},
                       .catalog = Catalogue()};
}

bool PracticeSwitchbot::Answer(int slot, std::function<void(QzSwitchSlot& slot)> work) {
  pending = true;
  ++revision;
  // The slot's number is kept rather than a pointer, and looked up when the work is due. Callers
  // must have checked it, as the result isn't tested for null. The revision rises twice: from 5 to
  // 6 at once, and to 7 when the work is done.
  world.After(answering, [this, slot, work = std::move(work)] {
    work(*SlotAt(slot));
    pending = false;
    ++revision;
  });
  return true;
}

// Both revisions, the world, the slot, and its targets.
bool PracticeSwitchbot::Aim(Arguments a) {
  constexpr size_t first = 4;
  QzSwitchSlot* slot = a.size() == first + Policy::targets ? SlotAt(a[3]) : nullptr;
  if (!slot || pending || slot->active || a[0] != revision || a[1] != inventory.Own().bags.revision ||
      a[2] != LowBits(world.hero.Epoch()))
    return false;
  SwitchTargets plan = Policy::Copy(nullptr);
  for (size_t i = 0; i < plan.size(); ++i) {
    // A target comes as one number, with the type in the low 16 bits and the value above them:
    // 0x000A0005 is type 5 with value 10.
    plan[i].type = a[first + i] & 0xffff;
    plan[i].value = a[first + i] >> 16;
  }
  QzSystems told;
  DescribeSystems(told);
  if (!Policy::Plan(*told.switchbot, *slot, In(inventory.Own(), *slot), plan)) return false;
  slot->attributes = std::move(plan);
  slot->finished = false;
  ++revision;
  return true;
}

bool PracticeSwitchbot::Begin(Arguments a) {
  const QzSwitchSlot* slot = a.size() == 3 ? SlotAt(a[2]) : nullptr;
  if (!slot || pending || slot->active || slot->vnum == 0 || a[0] != revision ||
      a[1] != inventory.Own().bags.revision || !Policy::Configured(slot->attributes))
    return false;
  if (inventory.Own().Count(switcher) == 0)
    return server.Deny("[LC;Nincs nálad Bónuszcserélő.;You have no Bonus switchers.]");
  return Answer(a[2], [this](QzSwitchSlot& started) {
    // What already has the wanted bonuses is finished at once, without using up a switcher.
    if (Satisfies(*In(inventory.Own(), started), started)) return Finish(started);
    started.active = true;
    started.finished = false;
    Mine().turns[static_cast<size_t>(started.slot)] = 0;
    // The clock is shared, so this also puts off the next turn of slots that are already running.
    nextTurn = world.Now() + turning;
  });
}

bool PracticeSwitchbot::Stop(Arguments a) {
  const QzSwitchSlot* slot = a.size() == 2 ? SlotAt(a[1]) : nullptr;
  if (!slot || pending || !slot->active) return false;
  return Answer(a[1], [](QzSwitchSlot& stopped) { stopped.active = false; });
}

// The bags' revision, the window and the cell of a thing, its number, and the slot.
bool PracticeSwitchbot::Put(Arguments a) {
  const QzSwitchSlot* slot = a.size() == 4 ? SlotAt(a[3]) : nullptr;
  if (!slot || pending || slot->vnum != 0 || a[0] != inventory.Own().bags.revision ||
      a[1] >> 16 != ItemWindow::carried)
    return false;
  // The window was in the upper 16 bits, the cell is in the lower ones.
  const int cell = a[1] & 0xffff;
  const QzItemState* item = inventory.Own().At(cell);
  const int type = item ? PracticeFact(item->vnum).type : 0;
  if (!item || item->window != ItemWindow::carried || item->vnum != a[2] || item->count != 1 ||
      (type != ItemType::weapon && type != ItemType::armour))
    return false;
  return Answer(a[3], [this, cell, vnum = item->vnum, type](QzSwitchSlot& filled) {
    // The bags may have changed while the answer was on its way, so the thing is checked again.
    QzItemState* put = inventory.Own().At(cell);
    if (!put || put->vnum != vnum || put->count != 1) return;
    inventory.Change([&](PracticeBelongings& own) {
      put->window = ItemWindow::bonusSwitcher;
      put->cell = filled.slot;
      ++own.bags.revision;
    });
    // The whole slot is replaced, so targets for an earlier thing are gone. The set decides which
    // bonuses AnyBonus may draw.
    filled = {
        .slot = filled.slot, .set = type == ItemType::weapon ? weapons : others, .vnum = vnum, .count = 1};
  });
}

// The bags' revision, the slot, a free cell, and the thing's number.
bool PracticeSwitchbot::TakeOut(Arguments a) {
  const QzSwitchSlot* slot = a.size() == 4 ? SlotAt(a[1]) : nullptr;
  if (!slot || pending || slot->active || slot->vnum == 0 || a[0] != inventory.Own().bags.revision ||
      a[3] != slot->vnum)
    return false;
  return Answer(a[1], [this, cell = a[2]](QzSwitchSlot& emptied) {
    const QzItemState item = *In(inventory.Own(), emptied);
    inventory.Change([&](PracticeBelongings& own) {
      // When the cell can't take it, the thing stays in the switcher and the slot remains as it
      // was.
      if (!own.Place(item, cell)) return;
      own.bags.items.erase(own.bags.items.begin() + (In(own, emptied) - own.bags.items.data()));
      emptied = {.slot = emptied.slot};
    });
  });
}

// ---- Luck

void PracticeSwitchbot::LetLive() {
  if (world.Now() < nextTurn) return;
  // Counted from now, so a late call gives one turn and not several to catch up. A turn that falls
  // due during an Answer is skipped.
  nextTurn = world.Now() + turning;
  for (int slot = 0; slot < Policy::slots; ++slot)
    if (SlotAt(slot)->active && !pending) Turn(slot);
}

void PracticeSwitchbot::Turn(int number) {
  QzSwitchSlot& slot = *SlotAt(number);
  const int turn = ++Mine().turns[static_cast<size_t>(number)];
  ++revision;
  inventory.Change([&](PracticeBelongings& own) {
    // Each running slot pays for its own turn: two of them use two switchers. Without one, the
    // slot stops and the thing is left alone.
    if (!own.TakeAll(switcher, 1)) {
      slot.active = false;
      return world.Notice(
          "[LC;A switchbot megállt: elfogyott a Bónuszcserélő.;The Switchbot has stopped: no switchers are "
          "left.]");
    }
    QzItemState& item = *In(own, slot);
    Reroll(item, slot, turn * luckPerTurn);
    ++own.bags.revision;
    if (Satisfies(item, slot)) Finish(slot);
  });
}

void PracticeSwitchbot::Finish(QzSwitchSlot& slot) {
  slot.active = false;
  slot.finished = true;
  world.Notice(
      "[LC;A switchbot megtalálta, amit kerestél!;The Switchbot has found what you were looking for!]");
}

// What was found stays. All other bonuses change; with luck, into those that are looked for.
void PracticeSwitchbot::Reroll(QzItemState& item, const QzSwitchSlot& slot, int luck) {
  // Luck works towards the alternative of the first target that is set, though Satisfies accepts
  // any of them. There has to be such a target, as the result is used unchecked; Begin asks
  // Configured before it starts a slot.
  const auto first =
      std::ranges::find_if(slot.attributes, [](const auto& wanted) { return wanted.type > 0; });
  // The rows start out empty, so that AnyBonus sees only the new bonuses and those that were kept.
  const std::vector<QzAttribute> old = std::exchange(item.attributes, {});
  item.attributes.resize(old.size());
  std::vector<size_t> open;
  for (size_t row = 0; row < old.size(); ++row) {
    const QzSwitchTarget& wanted = slot.attributes[Policy::Entry(first->alternative, static_cast<int>(row))];
    // A kept row needs no luck. On turn 3, another wanted row has 24 percent to get exactly the
    // value asked for; the rest wait in open. Empty rows stay empty.
    if (old[row].type > 0 && wanted.type > 0 && Matches(old[row], wanted))
      item.attributes[row] = old[row];
    else if (old[row].type > 0 && wanted.type > 0 && world.chance.Whole(1, 100) <= luck)
      item.attributes[row] = {wanted.type, wanted.value};
    else if (old[row].type > 0)
      open.push_back(row);
  }
  // This comes last, when the kept and the lucky rows are in place, so that none of their types is
  // drawn a second time.
  for (const size_t row : open) item.attributes[row] = AnyBonus(slot, item, row);
}

// One that the thing doesn't have yet.
QzAttribute PracticeSwitchbot::AnyBonus(const QzSwitchSlot& slot, const QzItemState& item, size_t row) {
  std::vector<QzSwitchCatalog> possible;
  std::ranges::copy_if(Catalogue(), std::back_inserter(possible), [&](const QzSwitchCatalog& each) {
    return each.set == slot.set && each.rare == Policy::Rare(static_cast<int>(row)) &&
           std::ranges::find(item.attributes, each.type, &QzAttribute::type) == item.attributes.end();
  });
  const QzSwitchCatalog& found = possible[size_t(world.chance.Whole(0, int(possible.size()) - 1))];
  return {found.type, world.chance.Whole(1, found.max)};
}
