#pragma once
#include <map>

#include "session/inventory_document.h"
#include "session/quick_slots_document.h"

struct QzCharacterSlot;

// What a character owns. Cells up to `firstWorn` are carried, those from there on are worn; no two things
// ever lie on each other. What can't be done is false, and changes nothing.
struct PracticeBelongings {
  static PracticeBelongings Of(const QzCharacterSlot& character);  // of a new one: what it wears
  void AddProvisions();                                            // for the first fights
  void AddTreasures();  // a little of everything that there is, and the skills of the class

  static constexpr int firstWorn = 3465, wornPlaces = 32;

  int race = 0;  // of the character, who can't wear everything
  int64_t gold = 0;
  int64_t experience = 0;  // towards the next level, while the character isn't in the world
  QzInventory bags;
  std::vector<QzAttribute> earned;  // bonuses that stay, such as for research
  int branch = 0;                   // of skills, once one is chosen
  bool schooled = false;            // knows the skills of both branches
  std::map<int, int> skills;        // levels of those that were raised
  int spentSkillPoints = 0;
  std::vector<QzQuickSlot> quickSlots;  // empty: nothing was put there yet
  int quickRevision = 1;

  QzItemState* At(int cell);
  const QzItemState* At(int cell) const { return const_cast<PracticeBelongings*>(this)->At(cell); }
  int64_t Count(int64_t vnum) const;  // that is carried

  bool Add(QzItemState item);              // to what is like it, or to the first free place of its bag
  bool Place(QzItemState item, int cell);  // there and nowhere else
  bool Move(int from, int to, int64_t count);
  bool Wear(int cell);                        // where it belongs; what is there comes off
  bool TakeOff(int cell);                     // to a free place of its bag
  void Take(int cell, int64_t count = 1);     // as many are gone
  bool TakeAll(int64_t vnum, int64_t count);  // of those that are carried
  void Arrange(int bag, bool byKind);         // without gaps, and what is alike in one stack

 private:
  bool Fits(int64_t vnum, int cell, const QzItemState* moving = nullptr) const;
  int FreeCell(int64_t vnum) const;  // -1: its bag is full
  bool Exchange(QzItemState& item, QzItemState& worn);
};

// Places among what is worn
namespace WornPlace {
inline constexpr int armour = 0, weapon = 4, arrows = 9, uniques = 7, costume = 19, hair = 20,
                     weaponCostume = 21, wings = 22, rings = 23, belt = 25, aura = 26, effects = 27;
}

QzItemState PracticeItemState(int64_t vnum, int64_t count = 1);  // a new one, without a place
int64_t PriceOf(const QzItemState& item);                        // yang, of the whole stack
