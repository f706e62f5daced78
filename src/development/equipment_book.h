#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

struct QzEquipmentApply273 {
  int id = 0;  // type of the bonus
  int64_t value = 0;
};

struct QzEquipment273 {
  int id = 0;  // the item's number
  int type = 0, sub = 0;
  int level = 0;
  std::vector<int> values;  // six, whose meaning depends on the type
  std::vector<QzEquipmentApply273> applies;

  int Value(int index) const;  // 0: it has none
};

struct QzMaterial273 {
  int64_t vnum = 0, count = 0;
};

struct QzRecipe273 {
  int source = 0, target = 0;  // items
  int level = 0;
  int chance = 0;  // percent
  int64_t gold = 0, gem = 0;
  std::string method;  // "refine" at a smith, or "cube"
  std::vector<QzMaterial273> materials;
};

// The file
struct QzEquipmentBook273 {
  int schema = 0;
  std::vector<QzEquipment273> items;
  std::vector<QzRecipe273> recipes;
};

// What pieces of equipment there are, and what each can become. All look-ups are immediate.
class EquipmentBook {
 public:
  explicit EquipmentBook(const std::string& text);  // of the file; throws what is wrong with it

  const QzEquipment273* Find(int64_t item) const;                // none: it isn't listed
  std::span<const QzRecipe273> RecipesFrom(int64_t item) const;  // in the file's order
  std::span<const QzRecipe273> Recipes() const { return recipes; }

 private:
  std::vector<QzEquipment273> items;
  std::unordered_map<int64_t, const QzEquipment273*> byNumber;
  std::vector<QzRecipe273> recipes;  // by their source
};
