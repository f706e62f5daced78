#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "development/cube_browser.h"

struct QzCubeState;
struct QzInventory;
struct QzSystems;

// What the player looks for.
struct CubeWish {
  int job = -1;            // a class; below 0: any
  bool ownedOnly = false;  // made of equipment that the player carries
  std::string category;    // empty: any
  std::string search;
  bool operator==(const CubeWish&) const = default;
};

// An exchange's recipes, which can be tens of thousands. They are gone through when something has changed,
// not in each pass.
class CubeRecipes {
 public:
  using NameOf = std::function<std::string(int64_t item)>;
  struct Documents {
    std::shared_ptr<const QzSystems> systems;  // there
    std::shared_ptr<const QzInventory> inventory;
    const QzCubeBrowser* browser = nullptr;  // none: nobody knows the equipment; class and kind don't count
    bool operator==(const Documents&) const = default;
  };

  explicit CubeRecipes(NameOf nameOf) : nameOf(std::move(nameOf)) {}

  void Look(Documents newest, const CubeWish& wish);  // first in each pass
  void Prepare();                                     // a few names, so that a search finds them ready
  void ForgetNames() { names.clear(); }               // they may be in another language now

  const QzCubeState& Cube() const;
  const std::vector<size_t>& Found() const { return found; }                 // places of its rows
  const std::vector<int64_t>& Ids() const { return ids; }                    // their indices
  const std::vector<std::string>& Categories() const { return categories; }  // of that class and equipment

 private:
  struct Product {
    int64_t item;
    std::string said;  // its category, by the server
    size_t kind;       // place in `kinds`
  };
  bool ReadProducts();
  void Find(const CubeWish& wish);
  std::vector<bool> KindsCalled(std::string_view search) const;
  std::unordered_map<int64_t, int64_t> Equipment() const;

  NameOf nameOf;
  Documents documents;
  CubeWish seen;
  std::vector<Product> products;   // of all rows
  std::vector<std::string> kinds;  // the categories of these
  std::vector<std::string> names;  // of the first products, in capitals
  std::vector<size_t> found;
  std::vector<int64_t> ids;
  std::vector<std::string> categories;
};
