/*
 * Lists the weapons and armour that have several grades, with their values and the ways to raise
 * them, as one JSON record. EquipmentList walks through the items grade by grade; Described
 * derives the numbers from price, level and grade, and Recipe links a grade to a higher one. A
 * grade's id is the item's vnum plus the grade, and both functions must keep to that for recipes
 * to find their items.
 */
#include "equipment_files.h"

#include <cmath>

#include "companions/equipment_list.h"
#include "development/equipment_book.h"
#include "engine/json/record.h"

namespace {

using namespace practice_equipment;

// The dearer and the better worked, the stronger; and what only the experienced can wear is stronger than all
// else.
QzEquipment273 Described(const PracticeItem& item, int grade) {
  const bool experienced = LevelFor(item) > 1;
  // A price of 10000 gives strength 100, and better grows by 3 + 100 / 12 = 11 with each grade.
  // Integer division drops the rest.
  const int strength = experienced ? 130 : static_cast<int>(std::sqrt(item.price)),
            better = grade * (3 + strength / 12);
  QzEquipment273 equipment{.id = item.vnum + grade, .type = item.type, .sub = item.sub};
  equipment.level = LevelFor(item);
  // Read for weapons alone, as the same sub numbers mean other things for armour; hence also the
  // checks of the type further down.
  const bool magic = item.sub >= 4 || item.sub == 0;  // bells, fans, and swords of those who cast
  if (item.type == ItemType::weapon)
    equipment.values = {
        0, magic ? strength / 2 : 0, magic ? strength / 2 + 12 : 0, strength, strength + 14, better};
  else
    equipment.values = {item.sub == ArmourType::body ? strength / 5 : 0, strength, 0, 0, 0, better / 2};
  const auto gives = [&](int bonus, int64_t value) { equipment.applies.push_back({bonus, value}); };
  if (item.type == ItemType::weapon) gives(7, 10 + strength / 8);
  if (item.sub == ArmourType::shoes && item.type == ItemType::armour) gives(8, 5 + grade);
  if (item.sub >= ArmourType::necklace && item.type == ItemType::armour)
    gives(1, 20LL * strength + 50 * grade);
  // Ordinary pieces get this from grade 7 on, with 10, then 20 at grade 8; those of the
  // experienced start with 30 at grade 0.
  if (const int fine = experienced ? 3 + grade : grade - 6; fine > 0) gives(53, 10LL * fine);
  return equipment;
}

QzRecipe273 Recipe(const PracticeItem& item, int grade, int better, const Work& work, std::string method) {
  QzRecipe273 recipe{.source = item.vnum + grade, .target = item.vnum + grade + better};
  recipe.level = LevelFor(item);
  recipe.chance = work.chance;
  recipe.gold = work.price;
  // The cube counts the piece itself among its materials, while refining leaves it out. This has
  // to be asked before method is moved away.
  if (method == "cube") recipe.materials.push_back({recipe.source, 1});
  for (const auto& [material, count] : work.needs) recipe.materials.push_back({material, count});
  recipe.method = std::move(method);
  return recipe;
}

}  // namespace

std::string EquipmentList() {
  QzEquipmentBook273 book{.schema = 273};
  for (const PracticeItem& item : practice_items::all) {
    if ((item.type != ItemType::weapon && item.type != ItemType::armour) || item.grades == 1) continue;
    for (int grade = 0; grade < item.grades; ++grade) {
      book.items.push_back(Described(item, grade));
      if (grade + 1 < item.grades)
        book.recipes.push_back(Recipe(item, grade, 1, SmithsWork(grade), "refine"));
      // Near the top grade the exchange would lead past the last one, to an id that isn't this
      // item's, so no recipe is made there.
      if (grade + exchangeGrades < item.grades)
        book.recipes.push_back(Recipe(item, grade, exchangeGrades, ExchangersWork(grade), "cube"));
    }
  }
  return WriteRecord(book);
}
