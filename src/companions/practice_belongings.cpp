/*
 * Keeps what a character owns in one list of items, each with a cell: below firstWorn it lies in a
 * bag, from there on it is worn. Fits and Belongs decide where a thing may go, and FreeCell
 * searches with them before something gets a cell of its own. The methods that change the list
 * raise the revision. Pointers from At hold only until something is added to the list or erased
 * from it. `race` has to be set before a weapon is worn, since Belongs asks for it.
 */
#include "companions/practice_belongings.h"

#include <algorithm>

#include "companions/item_list.h"
#include "companions/practice_items.h"
#include "engine/base/find.h"
#include "models/weapon_types.h"
#include "session/inventory_slots.h"
#include "session/world_document.h"

namespace {

constexpr int across = 5, pageRows = 9, pageCells = across * pageRows;
constexpr int64_t mostOfOne = 200'000;
constexpr int carried = 1, worn = 2;  // windows
// Other sockets can hold the vnum of the stone in them, as on the vest in AddTreasures.
constexpr int emptySocket = 1, goldSocket = 2;

// The values are compared with what BagOf gives for a cell, so their order matters.
enum Bag { Main, Books, Stones, Materials, Chests, Costumes, Hair, Wings, WeaponCostumes, Mounts };

int BagFor(const QzItemFact& item) {
  constexpr Bag costumes[] = {Costumes, Hair, WeaponCostumes, Wings, Wings};  // by sub-type
  if (item.mountRace > 0) return Mounts;
  if (item.type == ItemType::costume) return costumes[item.sub];
  if (item.type == ItemType::book) return Books;
  if (item.type == ItemType::stone) return Stones;
  if (item.type == ItemType::material) return Materials;
  return item.type == ItemType::chest ? Chests : Main;
}

// Two things of a kind may be worn where there are two places for them.
bool Belongs(const QzItemFact& item, int place, int race) {
  constexpr int armour[] = {WornPlace::armour, 1, 10, 3, 2, 5, 6};  // by sub-type
  constexpr int costumes[] = {WornPlace::costume, WornPlace::hair, WornPlace::weaponCostume, WornPlace::wings,
                              WornPlace::aura};
  const auto within = [&](int first, int places) { return place >= first && place < first + places; };
  switch (item.type) {
    case ItemType::weapon:
      if (item.sub == arrowWeapon) return place == WornPlace::arrows;
      return place == WornPlace::weapon && !WeaponMode(race, item.sub).empty();
    case ItemType::armour:
      return place == armour[item.sub];
    case ItemType::costume:
      return place == costumes[item.sub];
    case ItemType::unique:
      return within(WornPlace::uniques, 2);
    case ItemType::ring:
      return within(WornPlace::rings, 2);
    case ItemType::belt:
      return place == WornPlace::belt;
    case ItemType::effect:
      return place == WornPlace::effects + item.sub;
    default:
      return false;
  }
}

// Piles may join only if nothing gets lost by it, so things with attributes or with different
// sockets stay apart.
bool Alike(const QzItemState& one, const QzItemState& other) {
  return one.vnum == other.vnum && (one.flags & stacksFlag) && !(one.antiFlags & noStackFlag) &&
         one.sockets == other.sockets && one.attributes.empty() && other.attributes.empty();
}

void Put(QzItemState& item, int cell) {
  item.cell = cell;
  item.window = cell < PracticeBelongings::firstWorn ? carried : worn;
}

}  // namespace

QzItemState PracticeItemState(int64_t vnum, int64_t count) {
  QzItemState item{.vnum = vnum, .count = count, .sockets = {0, 0, 0}};
  if (const PracticeItem* known = FindPracticeItem(vnum)) {
    item.flags = known->flags;
    item.antiFlags = known->antiFlags;
  }
  return item;
}

int64_t PriceOf(const QzItemState& item) {
  const PracticeItem* known = FindPracticeItem(item.vnum);
  // The factor is the grade, counted from the first vnum of the kind: at a price of 100, the third
  // grade costs 300 apiece. An unknown item is worth 0.
  return known ? item.count * known->price * (item.vnum - known->vnum + 1) : 0;
}

// Finds a thing by its top cell only, not by those it covers below. What is in the bonusSwitcher
// window is passed over, so that its cell numbers aren't mistaken for these.
QzItemState* PracticeBelongings::At(int cell) {
  return FindIf(bags.items, [&](const QzItemState& item) {
    return item.cell == cell && item.window != ItemWindow::bonusSwitcher;
  });
}

int64_t PracticeBelongings::Count(int64_t vnum) const {
  int64_t count = 0;
  for (const QzItemState& item : bags.items)
    if (item.vnum == vnum && item.window == carried) count += item.count;
  return count;
}

bool PracticeBelongings::Fits(int64_t vnum, int cell, const QzItemState* moving) const {
  const QzItemFact fact = PracticeFact(vnum);
  if (cell >= firstWorn) return !At(cell) && Belongs(fact, cell - firstWorn, race);
  // It has to end on the page where it begins: cell 38 is in row 7, counted from 0, so two rows
  // fit and three don't.
  if (QzInventorySlots::BagOf(cell) < 0 || cell % pageCells / across + fact.size > pageRows) return false;
  return std::ranges::none_of(bags.items, [&](const QzItemState& item) {
    // Two things in a column overlap if each starts above the other's end. One three rows tall at
    // cell 2 covers 2, 7 and 12, so 7 is refused and 17 is free. `moving` is left out, so that it
    // can shift by less than its own height.
    return &item != moving && item.window == carried && item.cell % across == cell % across &&
           item.cell < cell + across * fact.size && cell < item.cell + across * PracticeFact(item.vnum).size;
  });
}

int PracticeBelongings::FreeCell(int64_t vnum) const {
  const int bag = BagFor(PracticeFact(vnum));
  for (int cell = 0; cell < firstWorn; ++cell)
    if (QzInventorySlots::BagOf(cell) == bag && Fits(vnum, cell)) return cell;
  return -1;
}

// Joins one pile entirely or goes to a new cell; it isn't split to fill a pile up to mostOfOne. On
// false nothing has changed.
bool PracticeBelongings::Add(QzItemState item) {
  auto* like = FindIf(bags.items, [&](const QzItemState& other) {
    return other.window == carried && Alike(item, other) && other.count + item.count <= mostOfOne;
  });
  if (like) {
    like->count += item.count;
  } else {
    const int cell = FreeCell(item.vnum);
    if (cell < 0) return false;
    Put(item, cell);
    bags.items.push_back(std::move(item));
  }
  ++bags.revision;
  return true;
}

bool PracticeBelongings::Place(QzItemState item, int cell) {
  if (cell < 0 || cell >= firstWorn || !Fits(item.vnum, cell)) return false;
  Put(item, cell);
  bags.items.push_back(std::move(item));
  ++bags.revision;
  return true;
}

void PracticeBelongings::Take(int cell, int64_t count) {
  // The caller makes sure that something lies there. Taking as many as there are, or more, removes
  // it.
  QzItemState& item = *At(cell);
  item.count -= count;
  if (item.count <= 0) bags.items.erase(bags.items.begin() + (&item - bags.items.data()));
  ++bags.revision;
}

bool PracticeBelongings::TakeAll(int64_t vnum, int64_t count) {
  // Counted first, so that it takes all or nothing and the search below finds a pile each time.
  // For 6 out of piles of 3 and 5 it takes 3 and 3, and 2 are left.
  if (Count(vnum) < count) return false;
  while (count > 0) {
    const QzItemState& item = *std::ranges::find_if(
        bags.items, [&](const QzItemState& each) { return each.vnum == vnum && each.window == carried; });
    const int64_t part = std::min(count, item.count);
    Take(item.cell, part);
    count -= part;
  }
  return true;
}

void PracticeBelongings::Arrange(int bag, bool byKind) {
  std::vector<QzItemState> all;
  // Taken out first, so that adding them again joins like piles and fills the bag from its first
  // cell.
  std::erase_if(bags.items, [&](const QzItemState& item) {
    const bool there = item.window == carried && QzInventorySlots::BagOf(item.cell) == bag;
    if (there) all.push_back(item);
    return there;
  });
  if (byKind) std::ranges::stable_sort(all, {}, &QzItemState::vnum);
  for (QzItemState& item : all) Add(std::move(item));
}

bool PracticeBelongings::Move(int from, int to, int64_t count) {
  QzItemState* item = At(from);
  if (!item || from == to || count < 1 || count > item->count) return false;
  const bool whole = count == item->count;
  if (QzItemState* other = At(to)) {
    // A worn place changes hands only for a whole pile. Within the bags, one thing on another
    // either joins it or is refused.
    if (std::max(from, to) >= firstWorn) return whole && Exchange(*item, *other);
    if (!Alike(*item, *other) || other->count + count > mostOfOne) return false;
    other->count += count;
    // Comes last, as it may erase `item` and so move `other` in the list.
    Take(from, count);
    return true;
  }
  // A whole pile leaves its cells, so it doesn't stand in its own way. Of a split one the rest
  // stays, so the part has to fit beside it.
  if (!Fits(item->vnum, to, whole ? item : nullptr) || (!whole && !(item->flags & stacksFlag))) return false;
  if (whole) {
    Put(*item, to);
  } else {
    item->count -= count;
    QzItemState part = *item;
    part.count = count;
    Put(part, to);
    bags.items.push_back(std::move(part));
  }
  ++bags.revision;
  return true;
}

// One of the two is worn, and the other takes its place.
bool PracticeBelongings::Exchange(QzItemState& item, QzItemState& other) {
  QzItemState &off = item.window == worn ? item : other, &on = item.window == worn ? other : item;
  if (on.window == worn || !Belongs(PracticeFact(on.vnum), off.cell - firstWorn, race)) return false;
  const int place = off.cell, cell = on.cell;
  // `on` leaves the bag first, so its cells count as free for `off`. If that doesn't fit there,
  // another free cell will do; without one, `on` goes back and nothing has changed.
  Put(on, place);
  const int free = Fits(off.vnum, cell) ? cell : FreeCell(off.vnum);
  if (free < 0) Put(on, cell);
  if (free < 0) return false;
  Put(off, free);
  ++bags.revision;
  return true;
}

bool PracticeBelongings::Wear(int cell) {
  const QzItemState* item = At(cell);
  if (!item) return false;
  // The first free place is taken; if all that suit are full, the first of them is exchanged. A
  // second ring goes beside the first, a third replaces the first.
  int occupied = -1;
  for (int place = 0; place < wornPlaces; ++place) {
    if (!Belongs(PracticeFact(item->vnum), place, race)) continue;
    if (!At(firstWorn + place)) return Move(cell, firstWorn + place, item->count);
    if (occupied < 0) occupied = firstWorn + place;
  }
  return occupied >= 0 && Move(cell, occupied, item->count);
}

bool PracticeBelongings::TakeOff(int cell) {
  const QzItemState* item = At(cell);
  const int free = item ? FreeCell(item->vnum) : -1;
  return free >= 0 && Move(cell, free, item->count);
}

PracticeBelongings PracticeBelongings::Of(const QzCharacterSlot& character) {
  PracticeBelongings own{.race = character.race};
  const auto add = [&own](int64_t vnum) {
    own.Add(PracticeItemState(vnum));
    return own.bags.items.back().cell;
  };
  constexpr int weapons[] = {10, 1000, 10, 5000};  // by class: swords, daggers and a bell
  // The classes repeat every four races: race 5 gives 1, the daggers.
  own.Wear(add(weapons[character.race % 4]));
  own.Wear(add(15001));
  for (const uint32_t costume : {character.costumeArmor, character.costumeHair})
    if (costume != 0) own.Wear(add(costume));
  if (character.mountVnum != 0) add(character.mountVnum);
  add(practice_items::specialFunctions);
  return own;
}

void PracticeBelongings::AddProvisions() {
  gold += 2'000;
  Add(PracticeItemState(practice_items::smallPotion, 20));
  Add(PracticeItemState(practice_items::manaPotion, 10));
  Add(PracticeItemState(practice_items::letter));
}

void PracticeBelongings::AddTreasures() {
  using namespace practice_items;
  QzItemState tooMuch;  // for the bags
  // The reference holds only until the next add, which may move the list, so an item is filled in
  // before another is added.
  const auto add = [&, this](int64_t vnum, int64_t count = 1) -> QzItemState& {
    return Add(PracticeItemState(vnum, count)) ? bags.items.back() : tooMuch;
  };
  gold += 25'000;
  schooled = true;
  if (QzItemState* weapon = At(firstWorn + WornPlace::weapon)) {
    const PracticeItem& kind = *FindPracticeItem(weapon->vnum);
    // The last grade: a kind that starts at 10 and has ten grades ends at 19.
    weapon->vnum = kind.vnum + kind.grades - 1;
  }

  QzItemState& vest = add(11203);
  vest.sockets = {strengthStone, emptySocket, goldSocket};
  vest.attributes = {{1, 500}, {8, 10}};
  QzItemState& sword = add(13);
  sword.sockets = {emptySocket, emptySocket, 0};
  sword.attributes = {{72, 14}, {71, -3}, {17, 5}};
  add(11216).attributes = {{1, 1200}, {8, 10}, {5, 6}, {17, 12}, {53, 30}, {15, 3}, {6, 4}};
  for (const int vnum : {3005, 2004, 1002, 5001, 7000, 12203, 13002, 14001, 16004, 17000}) add(vnum);
  for (const int vnum : {ringOfFriends, letter, soulStone, 85101, 85102})
    if (Count(vnum) == 0) add(vnum);
  add(smallPotion, 200);
  add(bigPotion, 35);
  add(manaPotion, 80);
  add(lifeFruit, 250);
  add(arrow, 500);
  for (const int tool : {bonusScroll, bonusMarble, firstRoll, firstRoll + 1}) add(tool, 5);
  for (const int stone : {strengthStone, strengthStone, strengthStone + 1, goldStone, brokenStone})
    add(stone);
  for (int i = 0; i < 8; ++i) add(skillBook);
  add(ore, 40);
  add(resin, 12);
  add(pearl, 3);
  add(woodenChest, 24);
  add(ironChest, 250);
  for (const int costume : {979101, 979124, 170412, 979111, galaBody, falconWings, iceWings, sunAura})
    if (Count(costume) == 0) add(costume);  // it may be what the character chose
  for (const int seal : {horseSeal, emberDragon, wanderingDragon, foxSeal}) add(seal);
  // Joins the soulStone that is there already, if its kind stacks.
  add(soulStone, 30);
  for (const int book : {50301, 50304, 50600}) add(book, 6);
  add(clearMind, 12);
  add(sageWords, 4);
  add(elementSeal, 130);
  add(switcher, 80);
  for (const int vnum : {lifeElixir, manaElixir}) add(vnum);
  add(braveryCape, 5);
}
