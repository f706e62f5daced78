/*
 * Turns the client's requests about its things into changes of the character's PracticeBelongings.
 * A request is checked at once, and most changes then wait in Later, which makes them only if the
 * things concerned are still the same. After each such change ShowWorn works out looks and bonuses
 * from what is worn and gives them to the hero. Some items are passed on instead, through uses,
 * read and callPet.
 */
#include "companions/practice_inventory.h"

#include "assets/fixed_effects.h"
#include "companions/equipment_list.h"
#include "companions/item_list.h"
#include "companions/practice_coins.h"
#include "companions/practice_items.h"
#include "companions/practice_session.h"
#include "companions/practice_talk.h"
#include "companions/practice_world.h"
#include "companions/treasury_list.h"
#include "engine/json/record.h"
#include "inventory/bag_layout.h"

namespace {

constexpr double answering = 0.15;                                       // s
constexpr int chestToUse = 4;                                            // sub-type of things to use
constexpr int smallPotionHeals = 20, potionHeals = 40, fruitHeals = 80;  // percent

bool IsWorn(const QzItemFact& item) {
  constexpr int types[] = {ItemType::weapon, ItemType::armour, ItemType::costume, ItemType::unique,
                           ItemType::ring,   ItemType::belt,   ItemType::effect};
  return std::ranges::find(types, item.type) != std::end(types);
}

// But for how many there are
bool SameThing(const QzItemState& thing, QzItemState other) {
  // The second thing comes by value, so its count can be evened out and the rest compared as a
  // whole.
  other.count = thing.count;
  return other == thing;
}

}  // namespace

const PartOfVillage<PracticeInventory> added;

PracticeInventory::PracticeInventory(PracticeSession& session) : PracticeAddition(session) {
  server.On("inventory", [this] { return WriteRecord(own->bags); });
  // The message names the target cell before the item's number, while Move takes them the other
  // way round.
  server.On("moveItem", [this](int32_t, int32_t from, int32_t to, int64_t vnum, int64_t count) {
    return Move(from, vnum, to, count);
  });
  server.On("useItemChecked",
            [this](int32_t, int32_t, int32_t cell, int64_t vnum) { return Find(cell, vnum) && Use(cell); });
  // A revision, the window, cell and number of what moves, the window and cell where to, and how many.
  server.OnWorldAction("item_move_v150",
                       [this](Arguments a) { return a.size() == 7 && Move(a[2], a[3], a[5], a[6]); });
  // A revision, the window, cell and number, and how many.
  server.OnWorldAction("item_bulk_v149", [this](Arguments a) {
    // Find must come first, because Use relies on the cell being filled.
    return a.size() == 5 && a[4] >= 1 && Find(a[2], a[3]) && Find(a[2], a[3])->count >= a[4] &&
           Use(a[2], a[4]);
  });
  using Bags = QzSpecialInventoryV194;
  for (int bag = 0; bag < Bags::categories; ++bag)
    for (const auto order : {Bags::Sort, Bags::Stack})
      server.Get<PracticeTalk>().OnCommand(Bags::SortCommand(bag, order), [=, this](auto&) {
        // The command counts bags from 0, Arrange from 1. No cells are named, so there is nothing
        // to compare, and the sorting goes ahead after the delay.
        return Later({}, [=](PracticeBelongings& all) { all.Arrange(bag + 1, order == Bags::Sort); });
      });
}

void PracticeInventory::Enter() {
  // The belongings are made and filled only at the character's first entry. Later entries find
  // them again, and own points right at them, so changes need no saving.
  auto& kept = server.OfCharacter<std::optional<PracticeBelongings>>();
  if (!kept) {
    kept = PracticeBelongings::Of(server.Character());
    server.richly ? kept->AddTreasures() : kept->AddProvisions();
  }
  own = &*kept;
  ShowWorn();
  // The hero's own Enter empties its experience, so this has to run after it. Leave puts the
  // experience back into the belongings.
  world.hero.Gain(own->experience);
}

// The character waits to be chosen, in what it wears.
void PracticeInventory::Leave() {
  QzCharacterSlot& character = server.Character();
  character.armor = Worn(WornPlace::armour);
  character.costumeArmor = static_cast<uint32_t>(Worn(WornPlace::costume));
  character.costumeHair = static_cast<uint32_t>(Worn(WornPlace::hair));
  own->experience = world.hero.Experience();
}

void PracticeInventory::DescribeState(QzWorldSnapshot& state) const { state.gold = own->gold; }

QzItemState* PracticeInventory::Find(int cell, int64_t vnum) {
  QzItemState* item = own->At(cell);
  return item && item->vnum == vnum ? item : nullptr;
}

// The cells must be filled, as their contents are copied here to be compared after the delay. A
// smaller count is fine as long as it still suffices: of 5 potions with 3 to be used, 2 may go
// meanwhile, but not 3. True means that the request was accepted, not that the change will happen.
bool PracticeInventory::Later(const std::vector<int>& cells, int64_t count, Work change) {
  if (!world.hero.Acts()) return false;
  std::vector<QzItemState> things;
  for (const int cell : cells) things.push_back(*own->At(cell));
  world.After(answering, [=, this, things = std::move(things), change = std::move(change)] {
    const bool there = std::ranges::all_of(things, [&](const QzItemState& thing) {
      const QzItemState* now = own->At(thing.cell);
      return now && now->count >= count && SameThing(thing, *now);
    });
    if (there) return Change(change);
    world.Notice("[LC;A tárgy közben megváltozott.;The item has changed meanwhile.]");
  });
  return true;
}

void PracticeInventory::Change(const Work& change) {
  change(*own);
  ShowWorn();
}

bool PracticeInventory::Move(int from, int64_t vnum, int to, int64_t count) {
  // The move is tried on a copy, because only doing it tells whether it is allowed. The real one
  // follows after the delay.
  PracticeBelongings tried = *own;
  if (!Find(from, vnum) || !tried.Move(from, to, count))
    return server.Deny("[LC;Ide nem tehető.;It can't be put there.]");
  return Later({from}, count, [=](PracticeBelongings& all) { all.Move(from, to, count); });
}

bool PracticeInventory::Use(int cell, int count) {
  const int64_t vnum = own->At(cell)->vnum;
  const QzItemFact fact = PracticeFact(vnum);
  // The order of these cases decides. An item with a use of its own never reaches the rest, a worn
  // one is taken off whatever its type, and one that gives a mount is ridden before it could be
  // put on.
  if (const auto special = uses.find(vnum); special != uses.end()) return special->second(cell);
  if (cell >= PracticeBelongings::firstWorn)
    return Later({cell}, [=](PracticeBelongings& all) { all.TakeOff(cell); });
  if (fact.mountRace > 0)
    return Later({cell}, [=, this](auto&) {
      // Asked only after the delay, since a fight may have begun meanwhile.
      if (!world.hero.Busy()) return world.hero.Ride(fact.mountRace);
      server.Deny("[LC;Harc közben nem szállhatsz fel.;You can't mount while you fight.]");
    });
  if (IsWorn(fact)) {
    PracticeBelongings tried = *own;
    return tried.Wear(cell) ? Later({cell}, [=](PracticeBelongings& all) { all.Wear(cell); })
                            : server.Deny("[LC;Ezt nem viselheted.;You can't wear this.]");
  }
  if (fact.type == ItemType::chest || (fact.type == ItemType::use && fact.sub == chestToUse))
    return OpenChests(cell, count);
  if (fact.type == ItemType::book || (fact.type == ItemType::use && fact.sub == practice_items::toRead))
    return read(cell);
  if (FindPetSeal(vnum)) return callPet(vnum);
  if (fact.type != ItemType::use || fact.sub != 0)
    return server.Deny("[LC;Ez most nem használható.;It can't be used now.]");
  if (practice_items::IsVoucher(vnum))
    return Later({cell}, count, [=, this](PracticeBelongings& all) {
      all.Take(cell, count);
      // The worth is found by the distance from the first voucher, which holds only for numbers
      // that IsVoucher has accepted.
      server.OfAccount<PracticeCoins>().dragon +=
          count * practice_items::voucherWorth[vnum - practice_items::coinVoucher];
    });
  return Later({cell}, count, [=, this](PracticeBelongings& all) {
    all.Take(cell, count);
    world.Happens(world.happened.potions, {.actor = world.hero.Actor().id, .type = 1});
    // Returns before the healing, so this potion gives mana and no life.
    if (vnum == practice_items::manaPotion) return world.hero.Refresh();
    world.hero.Heal(vnum == practice_items::smallPotion ? smallPotionHeals
                    : vnum == practice_items::lifeFruit ? fruitHeals
                                                        : potionHeals);
  });
}

bool PracticeInventory::OpenChests(int cell, int count) {
  return Later({cell}, count, [=, this](PracticeBelongings& all) {
    constexpr int contents[] = {practice_items::smallPotion, practice_items::bigPotion, practice_items::ore,
                                practice_items::resin, practice_items::pearl};
    for (int i = 0; i < count; ++i) {
      const int found = contents[size_t(world.chance.Whole(0, int(std::size(contents)) - 1))];
      // The find is added before its chest is taken, so a chest without room for its content stays
      // closed. If the third of five finds no room, two are gone and three remain.
      if (!all.Add(PracticeItemState(found))) return;
      all.Take(cell);
    }
  });
}

// An empty place gives 0, which ShowWorn takes for nothing worn.
int PracticeInventory::Worn(int place) const {
  const QzItemState* item = own->At(PracticeBelongings::firstWorn + place);
  return item ? LikeOf(static_cast<int>(item->vnum)) : 0;
}

void PracticeInventory::ShowWorn() {
  PracticeGear gear{.weapon = Worn(WornPlace::weapon), .armour = Worn(WornPlace::armour)};
  gear.hair = StarterLook(Worn(WornPlace::hair));
  gear.wings = Worn(WornPlace::wings);
  gear.aura = Worn(WornPlace::aura);
  // A seasonal glow is shown as itself, and any other as the first of the weapon glows.
  if (const int glow = Worn(WornPlace::effects))
    gear.glows.push_back(IsInAny(seasonGlows, glow) ? glow : weaponGlows.first);
  if (Worn(WornPlace::effects + 1)) gear.glows.push_back(armourGlows.first + 1);
  if (gear.weapon != 0) gear.harm = 1 + practice_equipment::Quality(gear.weapon);
  // Each worn piece of armour adds one more than its quality, so pieces of quality 3 and 0 give a
  // guard of 5 together.
  for (int place = 0; place < PracticeBelongings::wornPlaces; ++place)
    if (const int item = Worn(place); PracticeFact(item).type == ItemType::armour)
      gear.guard += 1 + practice_equipment::Quality(item);
  // An earned bonus that isn't for life counts as harm.
  for (const QzAttribute& bonus : own->earned)
    if (bonus.type == practice_items::lifeBonus)
      gear.life += static_cast<int>(bonus.value);
    else
      gear.harm += static_cast<int>(bonus.value);
  // The costume changes only the look; the guard was counted from the pieces worn.
  if (const int costume = Worn(WornPlace::costume)) gear.armour = costume;
  const int cover = Worn(WornPlace::weaponCostume);  // it goes with one kind of weapon
  const int kind = PracticeFact(gear.weapon).sub;
  const int covers[] = {practice_equipment::starterWeapons[kind], practice_items::winterWeapon + kind,
                        practice_items::galaWeapon + kind};
  // Replaced last, because harm and kind above must come from the real weapon. A cover made for
  // another kind isn't shown, nor is one without a weapon.
  if (gear.weapon != 0 && std::ranges::find(covers, cover) != std::end(covers)) gear.weapon = cover;
  world.hero.Wear(gear);
}
