/*
 * Lets a character call a pet by its seal, buy seals and raise pets. A request is checked and
 * accepted at once, but its work runs after a short wait, and DescribeSystems then tells the
 * outcome of a deal. Which pet was called and the levels are kept with the character, while the
 * fields of PracticePets hold only for one stay. Buying and raising need a refresh first, and
 * refreshing and dealing share `busy`, so that one of them runs at a time.
 */
#include <algorithm>
#include <map>
#include <span>

#include "companions/item_list.h"
#include "companions/practice_coins.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_world.h"
#include "session/systems_document.h"

namespace {

constexpr double looking = 0.4, working = 1;     // s
constexpr int highestLevel = 20, perLevel = 25;  // of magic points

struct Kennel {
  // A family that is missing here is at level 1. The level belongs to the family and not to the
  // seal, so it outlasts a seal that is lost and bought again.
  std::map<int, int> levels;  // by family
  int called = 0;             // the seal of who follows; 0: nobody
};

// Ties an item's number to the field of the purse that counts it, so that Raise handles the three
// ways to pay with the same code.
struct Payment {
  int item;
  int64_t PracticePurse::*held;
};
constexpr Payment payments[] = {{practice_items::magicPoint, &PracticePurse::magicPoints},
                                {practice_items::magicChest, &PracticePurse::magicChests},
                                {practice_items::largeMagicChest, &PracticePurse::largeMagicChests}};

// What a client is told stands in `actor`, and how the being behaves in `kind`; race, life and
// speed are set alike in both.
PracticeBeing Companion(const PracticePet& pet) {
  PracticeBeing being{
      .kind = {.type = ActorType::npc, .race = pet.race, .speed = 190, .rests = 1, .follows = true}};
  being.actor.type = being.kind.type;
  being.actor.race = pet.race;
  being.actor.name = pet.name;
  being.actor.hp = being.actor.maxHp = being.kind.life;
  being.actor.moveSpeed = being.kind.speed;
  being.actor.affectsKnown = true;
  being.actor.affectFlags = {0, 0};
  return being;
}

}  // namespace

// Pets follow who calls them by their seals, one at a time, and grow for magic points.
class PracticePets : public PracticeAddition {
 public:
  explicit PracticePets(PracticeSession& session);
  void Enter() override;
  void LetLive() override;
  void DescribeState(QzWorldSnapshot& state) const override;
  void DescribeSystems(QzSystems& systems) const override;

 private:
  using Arguments = std::span<const int32_t>;
  using Work = std::function<std::string()>;  // what went wrong; empty: nothing

  Kennel& Mine() const { return server.OfCharacter<Kennel>(); }
  PracticePurse& Purse() const { return server.OfCharacter<PracticePurse>(); }
  int LevelOf(const PracticePet& pet) const;
  // The step from level 1 costs 25 and the last, from 19, costs 475; all 19 steps together cost
  // 4750.
  static int64_t PriceAt(int level) { return int64_t{perLevel} * level; }

  bool Refresh();
  bool Call(int seal);
  void Summon(const PracticePet& pet);
  bool Deal(Work work);
  std::string Sell(int family);
  std::string Raise(int seal, int payment);

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  int64_t companion = 0;  // who follows now
  bool listed = false, busy = false;
  bool done = false;
  std::string result;  // of the last deal
};

const PartOfVillage<PracticePets> added;

PracticePets::PracticePets(PracticeSession& session) : PracticeAddition(session) {
  server.OnAction("pet_refresh", [this](Arguments a) { return a.empty() && Refresh(); });
  // Revisions of the systems and the bags, the pet's id, which is its family, and its seal.
  server.OnAction("pet_toggle", [this](Arguments a) {
    // The bags' revision has to match, so that a seal isn't used from a list of the bags that has
    // changed since.
    return a.size() == 4 && a[1] == inventory.Own().bags.revision && Call(a[3]);
  });
  server.OnAction("pet_buy", [this](Arguments a) {
    return a.size() == 1 && Deal([this, family = a[0]] { return Sell(family); });
  });
  server.OnAction("pet_upgrade", [this](Arguments a) {
    return a.size() == 3 && Deal([this, seal = a[1], payment = a[2]] { return Raise(seal, payment); });
  });
  inventory.OnPetSeal([this](int64_t seal) { return Call(static_cast<int>(seal)); });
  auto& stories = server.Get<PracticeStories>();
  const auto greets = [&stories](const PracticePet& pet) {
    const std::string name(pet.name);
    stories.Greets(name, {name + " örömében körbeszalad, aztán rád néz: merre megyünk?",
                          name + " runs around you for joy, and looks up: where are we going?"});
  };
  std::ranges::for_each(practicePets, greets);
  std::ranges::for_each(winterPets, greets);
}

// The kennel still knows who was called, so the pet joins the village again. The list has to be
// refreshed anew before a deal.
void PracticePets::Enter() {
  listed = busy = false;
  result.clear();
  companion = 0;
  if (const PracticePet* pet = FindPetSeal(Mine().called)) Summon(*pet);
}

// Whose seal is gone goes home.
void PracticePets::LetLive() {
  // Looks for the seal itself, however it left the bags. The exchange clears `companion`, so the
  // pet is sent away once.
  if (companion == 0 || inventory.Own().Count(Mine().called) > 0) return;
  world.SendAway(std::exchange(companion, 0));
  Mine().called = 0;
}

void PracticePets::Summon(const PracticePet& pet) { companion = world.Join(Companion(pet)); }

// Works as a switch, decided after the wait by who is called then. With A following, the seal of B
// sends A away and brings B; the seal of B once more sends B away and leaves nobody called.
bool PracticePets::Call(int seal) {
  const PracticePet* pet = FindPetSeal(seal);
  if (!pet || !world.hero.Acts() || inventory.Own().Count(seal) == 0) return false;
  world.After(looking, [this, pet] {
    if (companion != 0) world.SendAway(std::exchange(companion, 0));
    const bool leaves = Mine().called == pet->seal;
    Mine().called = leaves ? 0 : pet->seal;
    if (!leaves) Summon(*pet);
  });
  return true;
}

bool PracticePets::Refresh() {
  if (busy) return false;
  busy = true;
  world.After(looking, [this] {
    busy = false;
    listed = true;
  });
  return true;
}

// The work returns an error code or nothing. `done` has to be read from that before the empty text
// is replaced by "ok". The work runs later, so it must hold its arguments by value.
bool PracticePets::Deal(Work work) {
  if (busy || !listed || !world.hero.Acts()) return false;
  busy = true;
  world.After(working, [this, work = std::move(work)] {
    busy = false;
    result = work();
    done = result.empty();
    if (done) result = "ok";
  });
  return true;
}

// Sells only from practicePets, and no second seal of a kind that is already in the bags.
std::string PracticePets::Sell(int family) {
  const auto* pet = std::ranges::find(practicePets, family, &PracticePet::family);
  if (pet == std::end(practicePets) || inventory.Own().Count(pet->seal) > 0) return "invalid_item";
  if (Purse().pirateCoins < 1) return "not_enough";
  // Change gives nothing back here, so the flag carries out whether the seal found room. The coin
  // is taken only after that, and a full bag costs nothing.
  bool added = false;
  inventory.Change([&](PracticeBelongings& own) { added = own.Add(PracticeItemState(pet->seal)); });
  if (!added) return "no_room";
  --Purse().pirateCoins;
  return "";
}

int PracticePets::LevelOf(const PracticePet& pet) const {
  const auto known = Mine().levels.find(pet.family);
  return known != Mine().levels.end() ? known->second : 1;
}

// Everything is checked before anything is taken. At level 3 it takes 75 of the chosen item and
// makes the level 4; the chests cost the same number as the points.
std::string PracticePets::Raise(int seal, int item) {
  const PracticePet* pet = FindPetSeal(seal);
  const Payment* payment = std::ranges::find(payments, item, &Payment::item);
  if (!pet || payment == std::end(payments) || inventory.Own().Count(seal) == 0) return "invalid_item";
  const int level = LevelOf(*pet);
  if (level >= highestLevel) return "max_level";
  // A reference into the purse, so the subtraction below changes what the character has.
  int64_t& held = Purse().*payment->held;
  if (held < PriceAt(level)) return "not_enough_items";
  held -= PriceAt(level);
  Mine().levels[pet->family] = level + 1;
  return "";
}

void PracticePets::DescribeState(QzWorldSnapshot& state) const {
  state.vitals.pirateCoins = Purse().pirateCoins;
}

void PracticePets::DescribeSystems(QzSystems& systems) const {
  const PracticePurse& purse = Purse();
  systems.petUseReady = world.hero.Acts();
  systems.petInventoryRevision = inventory.Own().bags.revision;
  QzPetMorv& pets = systems.petMorv;
  pets = {.schema = 1,
          .limit = highestLevel,
          .pointVnum = practice_items::magicPoint,
          .coinVnum = practice_items::pirateCoin,
          .points = purse.magicPoints,
          .coins = purse.pirateCoins,
          .chest1 = purse.magicChests,
          .chest2 = purse.largeMagicChests,
          .ready = listed,
          .pending = busy,
          .chestPayments = true,
          .resultOk = done,
          .resultCode = result};
  // Until the first refresh only the purse and the state of the requests are told, with no pets.
  if (!listed) return;
  const auto list = [&pets](const PracticePet& pet) {
    pets.choices.push_back({.family = pet.family, .vnum = pet.seal, .race = pet.race, .pvp = pet.pvp});
  };
  std::ranges::for_each(practicePets, list);
  // Sell doesn't offer these, so they are listed only for those who have their seal.
  for (const PracticePet& pet : winterPets)
    if (inventory.Own().Count(pet.seal) > 0) list(pet);
  for (const QzItemState& item : inventory.Own().bags.items) {
    const PracticePet* pet = FindPetSeal(item.vnum);
    // Things that are worn share the list with the bags but have cells from firstWorn on; only
    // seals in the bags count.
    if (!pet || item.cell >= PracticeBelongings::firstWorn) continue;
    const int level = LevelOf(*pet);
    const int64_t price = PriceAt(level);
    pets.owned.push_back({.family = pet->family,
                          .vnum = pet->seal,
                          .level = level,
                          .cell = item.cell,
                          .itemId = pet->family,
                          .price = price,
                          .chest1Price = price,
                          .chest2Price = price});
  }
}
