/*
 * Turns the recipes of the server's document into a filtered list and the categories to choose
 * from. Look goes on when documents or wish differ from the last ones; ReadProducts then rebuilds
 * what is derived from the rows, if they changed, and Find filters. `products`, `names` and the
 * rows share one order, and `found` keeps places in it, so a change of the rows has to renew them
 * together.
 */
#include "development/cube_recipes.h"

#include <algorithm>
#include <unordered_map>

#include "engine/text/unicode.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"

namespace {

constexpr size_t namesAtOnce = 400;
constexpr int lastCell = 224;  // where equipment is taken from

}  // namespace

// Look has to have run before with a systems document; until then there is none to point to.
const QzCubeState& CubeRecipes::Cube() const { return documents.systems->cube; }

void CubeRecipes::Look(Documents newest, const CubeWish& wish) {
  if (newest == documents && wish == seen) return;
  // Categories come from the browser, so with another one the products are emptied to make
  // ReadProducts build them again.
  const bool others = newest.browser != documents.browser;
  documents = std::move(newest);
  if (others) products.clear();
  // ReadProducts stands first so that it runs in each case. The equipment filter also depends on
  // bags and materials, which can change while products and wish stay the same.
  if (ReadProducts() || wish != seen || wish.ownedOnly) Find(wish);
  seen = wish;
  // Taken anew even without Find, as a document with equal products may have other indices.
  ids.clear();
  for (const size_t row : found) ids.push_back(Cube().rows[row].index);
}

// False: they are the same as before. The server repeats them in each document.
bool CubeRecipes::ReadProducts() {
  const std::vector<QzCubeRecipe>& rows = Cube().rows;
  const auto same = [](const QzCubeRecipe& row, const Product& product) {
    return row.reward == product.item && row.category == product.said;
  };
  if (std::ranges::equal(rows, products, same)) return false;
  products.clear();
  names.clear();
  kinds.clear();
  std::unordered_map<std::string, size_t> places;
  for (const QzCubeRecipe& row : rows) {
    const std::string kind =
        documents.browser ? documents.browser->Category(row) : QzCubeBrowser::ServerCategory(row);
    // A kind gets the next place when it first appears: sword, bow, sword gives places 0, 1, 0.
    const auto [place, isNew] = places.try_emplace(kind, kinds.size());
    if (isNew) kinds.push_back(kind);
    products.push_back({row.reward, row.category, place->second});
  }
  return true;
}

void CubeRecipes::Prepare() {
  // Goes on where `names` ends: 1000 products take three calls, with 400, 400 and 200.
  const size_t end = std::min(names.size() + namesAtOnce, products.size());
  while (names.size() < end) names.push_back(UpperCase(nameOf(products[names.size()].item)));
}

// By their labels, so that "swo" finds all swords.
std::vector<bool> CubeRecipes::KindsCalled(std::string_view search) const {
  std::vector<bool> called;
  for (const std::string& kind : kinds)
    called.push_back(ContainsIgnoringCase(QzCubeBrowser::Label(kind, false), search) ||
                     ContainsIgnoringCase(QzCubeBrowser::Label(kind, true), search));
  return called;
}

// That the player carries and doesn't wear, and the largest stack of each.
std::unordered_map<int64_t, int64_t> CubeRecipes::Equipment() const {
  // The largest stack counts, not the sum: stacks of 2 and 3 don't meet a material that needs 4.
  // The browser has to be there, which Find makes sure of.
  std::unordered_map<int64_t, int64_t> carried;
  if (!documents.inventory) return carried;
  for (const QzItemState& item : documents.inventory->items)
    if (item.window == ItemWindow::carried && item.cell <= lastCell && documents.browser->Try(item.vnum))
      carried[item.vnum] = std::max(carried[item.vnum], item.count);
  return carried;
}

void CubeRecipes::Find(const CubeWish& wish) {
  found.clear();
  categories.clear();
  const std::string search = UpperCase(Trim(wish.search));
  while (!search.empty() && names.size() < products.size()) Prepare();
  const std::vector<bool> called = KindsCalled(search);
  const bool ownedOnly = wish.ownedOnly && documents.browser;
  const auto equipment = ownedOnly ? Equipment() : std::unordered_map<int64_t, int64_t>();
  const auto owned = [&](const QzRefineMaterial& material) {
    const auto item = equipment.find(material.vnum);
    return item != equipment.end() && item->second >= material.count;
  };
  std::vector<bool> listed(kinds.size());
  for (size_t row = 0; row < products.size(); ++row) {
    const Product& product = products[row];
    if (product.item <= 0 || (documents.browser && !documents.browser->Suits(product.item, wish.job)) ||
        (ownedOnly && std::ranges::none_of(Cube().rows[row].materials, owned)))
      continue;
    // Stands before the tests of category and search, so that the choice of categories doesn't
    // shrink to what is chosen or typed.
    if (!listed[product.kind]) categories.push_back(kinds[product.kind]);
    listed[product.kind] = true;
    if ((wish.category.empty() || kinds[product.kind] == wish.category) &&
        (search.empty() || called[product.kind] || names[row].find(search) != std::string::npos))
      found.push_back(row);
  }
}
