/*
 * Tests on the client whether an exchange can be asked for: how many at once, whether a typed
 * amount fits, and whether list, bags and gold allow it.
 */
#include "development/cube_rules.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "session/systems_document.h"

bool CubeRules::UnderWay(const QzCubeState& cube) { return cube.phase == waiting || cube.phase == uncertain; }

// Recipes with a `copy` other than 0 and those that don't stack go one at a time.
int CubeRules::Most(const QzCubeRecipe& recipe) { return recipe.stack && recipe.copy == 0 ? 200 : 1; }

std::optional<int> CubeRules::Quantity(const QzCubeRecipe& recipe, std::string_view text) {
  const auto quantity = ParseDigits<int32_t>(text);
  return quantity && *quantity >= 1 && *quantity <= Most(recipe) ? quantity : std::nullopt;
}

// The documents' numbers are so small that 200 times as much is still one.
bool CubeRules::CanExchange(const QzCubeState& cube, const QzCubeRecipe& recipe, int quantity, int inventory,
                            int64_t gold) {
  // The revisions have to match so that the list and the bags on screen belong together. The count
  // at the end turns down an index that appears twice.
  return cube.open && cube.ready && !UnderWay(cube) && cube.inventory == inventory && recipe.affordable &&
         quantity >= 1 && quantity <= Most(recipe) && recipe.count >= 1 && recipe.gold >= 0 &&
         recipe.gold * quantity <= gold &&
         std::ranges::all_of(recipe.materials,
                             [&](const QzRefineMaterial& material) {
                               return material.vnum >= 1 && material.count >= 1 &&
                                      material.owned >= material.count * quantity;
                             }) &&
         std::ranges::count(cube.rows, recipe.index, &QzCubeRecipe::index) == 1;
}
