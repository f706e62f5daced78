/*
 * Lets the player use one item on another: a stone goes into a socket, other tools add or replace
 * a bonus, and rolls set a damage bonus on a weapon. Apply and Roll check the request against the
 * present bags and hand the change itself to the inventory, together with the two cells it
 * concerns. That change draws the random result and uses up the tool, whatever the draw brings.
 */
#include <span>

#include "companions/item_list.h"
#include "companions/practice_belongings.h"
#include "companions/practice_inventory.h"
#include "companions/practice_items.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "inventory/item_rules.h"

namespace {

constexpr int breaks = 30;  // percent of all stones
constexpr size_t mostBonuses = 5;
constexpr int averageDamage = 72, skillDamage = 71;

// The result points at fact, which therefore has to live as long as the result is used. An empty
// cell gives an empty KnownItem and leaves fact alone.
KnownItem Known(const QzItemState* item, QzItemFact& fact) {
  if (!item) return {};
  fact = PracticeFact(item->vnum);
  return {item, &fact};
}

}  // namespace

// Things that are used on others: stones, which may break, and what changes bonuses.
class PracticeTools : public PracticeAddition {
 public:
  explicit PracticeTools(PracticeSession& session);

 private:
  using Arguments = std::span<const int32_t>;

  bool Apply(int tool, int target);
  bool Roll(int tool, int target, int slot);
  void Insert(PracticeBelongings& own, int stone, int target);
  void Enchant(QzItemState& item);

  PracticeInventory& inventory = server.Get<PracticeInventory>();
};

const PartOfVillage<PracticeTools> added;

PracticeTools::PracticeTools(PracticeSession& session) : PracticeAddition(session) {
  // A revision, and the window, cell and number of the tool and of what it is used on.
  server.OnWorldAction("item_apply_v149", [this](Arguments a) { return a.size() == 7 && Apply(a[2], a[5]); });
  // A revision, both cells, both numbers, which bonus, and how the weapon looked to the player.
  server.OnWorldAction("weapon_roll_v159", [this](Arguments a) {
    // With a wrong number of arguments the weapon is null as well, so the one test below covers
    // both cases and a[6] is never read from a shorter list.
    const QzItemState* weapon = a.size() == 7 ? inventory.Own().At(a[2]) : nullptr;
    // The fingerprint is of the weapon as the player saw it, so a roll is refused once the weapon
    // no longer matches it.
    return weapon && QzBonusApplyV159::Fingerprint(*weapon) == a[6] && Roll(a[1], a[2], a[5]);
  });
}

bool PracticeTools::Apply(int tool, int target) {
  QzItemFact toolFact, targetFact;
  const PracticeBelongings& own = inventory.Own();
  const KnownItem source = Known(own.At(tool), toolFact);
  if (!QzBonusApplyV159::CanTarget(source, Known(own.At(target), targetFact)))
    return server.Deny("[LC;Ezek nem illenek össze.;These don't go together.]");
  // Worked out here, so that the function below carries plain values and no pointers into the bags
  // or to the local facts.
  const bool stone = QzStoneApplyV193::Stone(source);
  return inventory.Later({tool, target}, [=, this](PracticeBelongings& all) {
    if (stone)
      Insert(all, tool, target);
    else
      Enchant(*all.At(target));
    // The tool goes last, because Insert still reads the stone from its cell.
    all.Take(tool);
  });
}

// Relies on Apply having had the pair accepted: neither cell is tested again, and the socket
// serves as an index as it is.
void PracticeTools::Insert(PracticeBelongings& own, int stone, int target) {
  QzItemFact fact;
  const KnownItem source = Known(own.At(stone), fact);
  QzItemState& owner = *own.At(target);
  const int socket = QzStoneApplyV193::Socket(source, owner);
  // A draw of 30 still breaks the stone and 31 doesn't. A broken one takes up the socket all the
  // same.
  const bool broken = world.chance.Whole(1, 100) <= breaks;
  owner.sockets[size_t(socket)] = broken ? practice_items::brokenStone : static_cast<int>(source.item->vnum);
}

// Another bonus, or another last one.
void PracticeTools::Enchant(QzItemState& item) {
  // An item with four bonuses gets a fifth; one with five keeps its first four and has the last
  // replaced. The type is drawn from the first eight entries of the table, and may be one that the
  // item already has.
  if (item.attributes.size() < mostBonuses) item.attributes.emplace_back();
  item.attributes.back() = {practice_items::bonuses[size_t(world.chance.Whole(0, 7))].type,
                            world.chance.Whole(1, 12)};
}

bool PracticeTools::Roll(int tool, int target, int slot) {
  const PracticeBelongings& own = inventory.Own();
  const QzItemState *scroll = own.At(tool), *weapon = own.At(target);
  // The -1 for an empty cell must not get past Choice, since scroll is read right after it.
  const int plan = scroll && weapon ? QzBonusApplyV159::Plan(scroll->vnum, *weapon) : -1;
  if (!QzBonusApplyV159::Choice(plan, slot)) return false;
  // A positive plan names the place itself; otherwise it is the one the player chose. Places count
  // from 1.
  const size_t place = static_cast<size_t>(plan > 0 ? plan : slot);
  const int type = scroll->vnum == practice_items::firstRoll ? averageDamage : skillDamage;
  return inventory.Later({tool, target}, [=, this](PracticeBelongings& all) {
    QzItemState& rolled = *all.At(target);
    // Grows the list up to the place and never shortens it. With two bonuses and place 5, the
    // third and fourth become default entries, and the fifth is written next.
    rolled.attributes.resize(std::max(rolled.attributes.size(), place));
    rolled.attributes[place - 1] = {type, world.chance.Whole(-10, 40)};
    all.Take(tool);
  });
}
