/*
 * Knows which book teaches which passive skill and picks the next one to read from the player's
 * items. Find goes through the rules in order, so their order in the table decides which of
 * several fitting books is taken. The names serve callers that have no other name for a skill.
 */
#include "development/passive_books.h"

#include <algorithm>

#include "engine/base/find.h"
#include "session/inventory_document.h"
#include "session/inventory_slots.h"

namespace {

constexpr int leadership = 121, combo = 122, mining = 124, polymorph = 129;

// Levels run from min up to but not including max; a max of 0 means no limits.
struct Rule {
  int skill, id;  // the book's item number
  int min = 0, max = 0, charLevel = 0;
};
// Those of combo and mining serve at any level. The first that the player owns is read.
constexpr Rule rules[] = {{leadership, 50301, 0, 20},
                          {leadership, 50302, 20, 30},
                          {leadership, 50303, 30, 40},
                          {combo, 50306},
                          {combo, 50305},
                          {combo, 50304},
                          {mining, 50600},
                          {polymorph, 50314, 0, 20, 15},
                          {polymorph, 50315, 20, 30, 25},
                          {polymorph, 50316, 30, 40, 35}};

// At leadership level 20 the first book no longer serves and 50302 does. Polymorph at 20 needs
// character level 25 for 50315, so at 24 no book serves. With a max of 0 the character level isn't
// looked at either.
bool Serves(const Rule& rule, int level, int characterLevel) {
  return rule.max == 0 || (level >= rule.min && level < rule.max && characterLevel >= rule.charLevel);
}

int HighestLevel(int skill) {
  if (skill == combo) return 2;
  return skill >= 126 && skill <= 128 ? 20 : 40;  // foreign languages are learned sooner
}

struct SkillName {
  int skill;
  std::string_view name;
};
constexpr SkillName names[] = {
    {leadership, "Vezetés"},    {combo, "Combo"},  {123, "Horgászni"}, {mining, "Bányászat"},
    {125, "Tárgyak készítése"}, {126, "Sorvel"},   {127, "Calvor"},    {128, "Jarlen"},
    {polymorph, "Átváltozás"},  {130, "Lovaglás"}, {131, "Ló hívás"},  {132, "Automatikus támadás"},
    {164, "Szörny elleni erő"}};

}  // namespace

std::string_view QzReaderBooks207::Name(int skill) {
  const auto* known = FindIn(names, skill, &SkillName::skill);
  return known ? known->name : std::string_view();
}

// The skill's first rule stands for it, so combo gives 50306.
int QzReaderBooks207::RepresentativeBook(int skill) {
  const auto* rule = FindIn(rules, skill, &Rule::skill);
  return rule ? rule->id : 0;
}

const QzItemState* QzReaderBooks207::Find(int skill, int level, int characterLevel,
                                          std::span<const QzItemState> items) {
  // Needed for books without limits, which would otherwise be offered for a skill that is already
  // complete.
  if (level >= HighestLevel(skill)) return nullptr;
  for (const Rule& rule : rules) {
    if (rule.skill != skill || !Serves(rule, level, characterLevel)) continue;
    // Only a carried book in bag 0 counts. The result points into the caller's items and is valid
    // as long as they are.
    const auto* book = FindIf(items, [&](const QzItemState& item) {
      return item.vnum == rule.id && item.window == ItemWindow::carried && item.count > 0 &&
             QzInventorySlots::BagOf(item.cell) == 0;
    });
    if (book) return book;
  }
  return nullptr;
}
