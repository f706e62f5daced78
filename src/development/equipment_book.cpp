/*
 * Turns the text of the equipment list into items that can be found by number and recipes that can
 * be found by source. The constructor checks and orders everything once, so that the look-ups need
 * no further checks.
 */
#include "development/equipment_book.h"

#include <algorithm>

#include "assets/id_range.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"

namespace {

constexpr int schema = 273;
constexpr size_t longest = 16'777'216, most = 20'000, valuesEach = 6;
constexpr IdRange numbers{1, 1'999'999};

}  // namespace

// An index outside the list gives 0, which also covers a default-made piece without values.
int QzEquipment273::Value(int index) const {
  return index >= 0 && index < static_cast<int>(values.size()) ? values[static_cast<size_t>(index)] : 0;
}

EquipmentBook::EquipmentBook(const std::string& text) {
  if (text.size() > longest) throw InvalidDataError("The list of equipment is too long");
  auto book = ReadRecord<QzEquipmentBook273>(text);
  if (!book || book->schema != schema || book->items.size() > most || book->recipes.size() > most)
    throw InvalidDataError("This isn't a list of equipment");
  items = std::move(book->items);
  // Runs after the move, as byNumber keeps pointers into items; items mustn't grow or be reordered
  // afterwards. A number listed twice fails at try_emplace and rejects the whole book.
  for (const QzEquipment273& item : items)
    if (!numbers.Contains(item.id) || item.values.size() != valuesEach ||
        !byNumber.try_emplace(item.id, &item).second)
      throw InvalidDataError("Wrong equipment " + std::to_string(item.id));

  // Empty entries say nothing.
  recipes = std::move(book->recipes);
  std::erase_if(recipes, [](const QzRecipe273& recipe) { return recipe.source < 1 || recipe.target < 1; });
  for (QzRecipe273& recipe : recipes)
    std::erase_if(recipe.materials,
                  [](const QzMaterial273& each) { return each.vnum < 1 || each.count < 1; });
  // RecipesFrom searches by halves and needs this order. Being stable, the sort keeps recipes of
  // one source as the file has them.
  std::ranges::stable_sort(recipes, {}, &QzRecipe273::source);
}

const QzEquipment273* EquipmentBook::Find(int64_t item) const {
  const auto found = byNumber.find(item);
  return found != byNumber.end() ? found->second : nullptr;
}

std::span<const QzRecipe273> EquipmentBook::RecipesFrom(int64_t item) const {
  return std::ranges::equal_range(recipes, item, {}, &QzRecipe273::source);
}
