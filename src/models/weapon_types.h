#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/backoff.h"

class QzMorvNativeAssets;

// The kinds of weapons, as the tables number them.
inline constexpr int unknownWeapon = -1, oneHandSword = 0, dagger = 1, bow = 2, twoHandSword = 3, bell = 4,
                     fan = 5, noWeapon = 6;

// As the folders of clips are named, by these numbers.
inline constexpr std::array<std::string_view, 7> weaponModes{
    "onehand_sword", "dualhand_sword", "bow", "twohand_sword", "bell", "fan", "general"};
// Of a weapon that the class fights with; empty for any other.
std::string_view WeaponMode(int race, int subtype);

// Which kind each item is. A table that can't be read yet is tried again.
class WeaponTypes {
 public:
  bool Read(QzMorvNativeAssets& assets, double now);  // true: all tables are there
  int WeaponSubtype(int64_t vnum) const;

 private:
  struct Table {
    std::string path;
    std::unordered_map<int64_t, int> weaponSubtypes{};  // empty: not read yet
    Backoff retry{.first = 0.5};
  };
  bool ReadWeaponTypes(Table& table, QzMorvNativeAssets& assets, double now);

  std::array<Table, 4> tables{{{"appearance/motions-v1/items.tsv"},
                               {"appearance/combos-v020/items.tsv"},
                               {"appearance/combos-v063/items.tsv"},
                               {"appearance/weapon-types-v110.tsv"}}};  // later ones win
};

// Rows of another shape are passed over.
std::unordered_map<int64_t, int> ParseWeaponTypes(std::string_view text);

// The bone of a player's hand. `logical`: "equip_right_hand" or "equip_left_hand". Empty: there is none.
struct QzWeaponSocketPolicy {
  static std::string Resolve(int race, std::string_view logical);
};
