/*
 * Decides from an item's state and its known facts what may be done with it: bulk use, application
 * to another item, setting stones and rolling bonuses. The rules build on each other: the bonus
 * checks start from the general ones and pass stones on to the stone checks. They only read their
 * arguments, and a KnownItem that lacks its state or its fact is refused.
 */
#include "inventory/item_rules.h"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/device/hash.h"
#include "session/character_policy.h"
#include "session/inventory_slots.h"
#include "session/world_document.h"

namespace {

constexpr int lifeFruit = 71107, costumeTools[] = {71090, 71091};
constexpr int firstWeaponRoll = 89083, lastWeaponRoll = 89086, firstCostumeRoll = 89080,
              lastCostumeRoll = 89082;
constexpr int chestToUse = 4, tools[] = {18, 19, 22, 24};  // sub-types of things to use
constexpr int averageDamage = 72, skillDamage = 71;        // bonuses
constexpr size_t normalBonuses = 5, allBonuses = 9, sockets = 4;

// The window alone isn't enough: a cell that belongs to no bag doesn't count as carried.
bool Carried(const QzItemState& item) {
  return item.window == ItemWindow::carried && QzInventorySlots::BagOf(item.cell) >= 0;
}

bool IsCostumeTool(int64_t vnum) { return std::ranges::find(costumeTools, vnum) != std::end(costumeTools); }

}  // namespace

// ---- Uses

int QzItemActionPolicyV149::BulkLimit(int64_t vnum) { return vnum == lifeFruit ? 80'000 : 200; }

bool QzItemActionPolicyV149::CanBulk(const KnownItem& known) {
  if (!known || !Carried(*known.item) || known.item->count < 2) return false;
  // The reference keeps the temporary pair alive for as long as the two names are used.
  const auto& [type, sub] = std::pair(known.fact->type, known.fact->sub);
  return known.item->vnum == lifeFruit || type == ItemType::quest || type == ItemType::chest ||
         (type == ItemType::use && sub == chestToUse);
}

// The base race is used only if it is known and in range; otherwise the current race has to do.
int QzItemActionPolicyV149::CharacterRace(const QzActorSnapshot& player) {
  const bool known = player.baseRaceKnown && player.baseRace >= 0 && player.baseRace < characterRaces;
  return known ? player.baseRace : player.race;
}

bool QzItemActionPolicyV149::Equipment(const KnownItem& known) {
  return known && (known.fact->type == ItemType::weapon || known.fact->type == ItemType::armour ||
                   known.fact->type == ItemType::costume);
}

bool QzItemActionPolicyV149::Applicable(const KnownItem& tool) {
  return tool &&
         (tool.fact->type == ItemType::stone || IsCostumeTool(tool.item->vnum) ||
          (tool.item->flags & appliesFlag) ||
          (tool.fact->type == ItemType::use && std::ranges::find(tools, tool.fact->sub) != std::end(tools)));
}

// Costume tools are decided before the flag is looked at, so the flag can't widen their targets:
// equipment, and of armour only the body piece. Other tools with the flag take any known target,
// the rest only equipment. A tool never applies to its own cell.
bool QzItemActionPolicyV149::CanApply(const KnownItem& tool, const KnownItem& target) {
  if (!Applicable(tool) || !target) return false;
  if (tool.item->window == target.item->window && tool.item->cell == target.item->cell) return false;
  if (IsCostumeTool(tool.item->vnum))
    return Equipment(target) &&
           (target.fact->type != ItemType::armour || target.fact->sub == ArmourType::body);
  return (tool.item->flags & appliesFlag) || Equipment(target);
}

// ---- Stones

bool QzStoneApplyV193::Stone(const KnownItem& item) { return item && item.fact->type == ItemType::stone; }

bool QzStoneApplyV193::Owner(const KnownItem& item) {
  constexpr int jewels[] = {ArmourType::bracelet, ArmourType::necklace, ArmourType::earrings};
  if (!item) return false;
  return item.fact->type == ItemType::weapon ||
         (item.fact->type == ItemType::armour &&
          std::ranges::find(jewels, item.fact->sub) == std::end(jewels));
}

bool QzStoneApplyV193::Empty(const KnownItem& item) {
  return Owner(item) && Carried(*item.item) && std::ranges::any_of(item.item->sockets, [](int socket) {
           return socket == silver || socket == gold;
         });
}

// Returns the first socket that takes the stone, of at most four. Sub-type 1 needs a gold one,
// sub-type 0 takes silver or gold: with {silver, gold} the first gets index 1, the second index 0.
int QzStoneApplyV193::Socket(const KnownItem& stone, const QzItemState& target) {
  if (!Stone(stone) || stone.fact->sub > 1 || stone.fact->sub < 0 || !Carried(target)) return -1;
  const bool golden = stone.fact->sub == 1;
  for (size_t i = 0; i < std::min(sockets, target.sockets.size()); ++i)
    if (target.sockets[i] == gold || (target.sockets[i] == silver && !golden)) return static_cast<int>(i);
  return -1;
}

bool QzStoneApplyV193::CanTarget(const KnownItem& stone, const KnownItem& target) {
  return Owner(target) && Socket(stone, *target.item) >= 0;
}

// ---- Bonuses

bool QzBonusApplyV159::WeaponRoll(int64_t vnum) { return vnum >= firstWeaponRoll && vnum <= lastWeaponRoll; }

bool QzBonusApplyV159::Tool(const KnownItem& item) {
  return item && Carried(*item.item) && item.item->count > 0 && QzItemActionPolicyV149::Applicable(item);
}

bool QzBonusApplyV159::CanTarget(const KnownItem& tool, const KnownItem& target) {
  if (!Tool(tool) || !target || target.item->count <= 0 || !QzItemActionPolicyV149::CanApply(tool, target))
    return false;
  const int64_t vnum = tool.item->vnum;
  const auto& [type, sub] = std::pair(target.fact->type, target.fact->sub);
  // The general rules have already passed here; each kind of tool then narrows them, and tools
  // without a rule of their own keep the general answer.
  if (QzStoneApplyV193::Stone(tool)) return QzStoneApplyV193::CanTarget(tool, target);
  if (WeaponRoll(vnum))
    return Carried(*target.item) && type == ItemType::weapon && sub >= 0 && sub < arrowWeapon;
  if (vnum >= firstCostumeRoll && vnum <= lastCostumeRoll)
    return type == ItemType::costume && sub == CostumeType::weapon;
  return true;
}

// The roll's number picks the bonus: 89083 and 89085 look for 72, 89084 and 89086 for 71. A weapon
// that has it once gets that place, else the first empty one; having it twice gives -1. For 89084,
// types {5, 71, 0, 0, 0} give 2, {5, 9, 0, 0, 0} give 3, and five other bonuses give 0.
int QzBonusApplyV159::Plan(int64_t tool, const QzItemState& target) {
  if (!WeaponRoll(tool)) return -1;
  const int wanted = (tool - firstWeaponRoll) % 2 == 0 ? averageDamage : skillDamage;
  int found = 0, empty = 0;
  // Counts down from 4 to 0, so that `empty` ends on the first free place. Attributes missing from
  // the list count as empty.
  for (size_t i = normalBonuses; i-- > 0;) {
    const int type = i < target.attributes.size() ? target.attributes[i].type : 0;
    if (type == wanted && found > 0) return -1;
    if (type == wanted) found = static_cast<int>(i) + 1;
    if (type == 0) empty = static_cast<int>(i) + 1;
  }
  return found > 0 ? found : empty;
}

// Slot 5 is open only when the plan left the choice to the player; slot 4 passes with any plan but
// -1.
bool QzBonusApplyV159::Choice(int plan, int slot) {
  return plan >= 0 && (slot == 4 || (slot == 5 && plan == 0));
}

// Hashes 23 values of four bytes: the vnum, nine pairs of type and value, and four sockets.
// Missing entries are added as zeros, so a short list gives the same result as a padded one. Count
// and cell are left out, so moving the item doesn't change it.
int32_t QzBonusApplyV159::Fingerprint(const QzItemState& item) {
  std::string bytes;
  const auto add = [&bytes](int64_t value) {
    // Lowest byte first, whatever the machine's own order: 0x01020304 is added as 04 03 02 01.
    for (int byte = 0; byte < 4; ++byte) bytes += static_cast<char>(value >> (8 * byte));
  };
  add(item.vnum);
  for (size_t i = 0; i < allBonuses; ++i) {
    const QzAttribute bonus = i < item.attributes.size() ? item.attributes[i] : QzAttribute();
    add(bonus.type);
    add(bonus.value);
  }
  for (size_t i = 0; i < sockets; ++i) add(i < item.sockets.size() ? item.sockets[i] : 0);
  return static_cast<int32_t>(Fnv1a32(bytes));
}
