/*
 * Ties each kind of weapon to its number and folder name, tells which kinds a race uses, and
 * builds file names from them.
 */
#pragma once
#include <string>
#include <vector>

#include "people_moves.h"

// Kinds of weapons, as the client's paths and tables name them.
struct Kind {
  int subtype;
  Weapon weapon;
  const char* name;
};
inline constexpr Kind sword{0, Weapon::Sword, "onehand_sword"}, daggers{1, Weapon::Daggers, "dualhand_sword"},
    bow{2, Weapon::Bow, "bow"}, twoHanded{3, Weapon::TwoHanded, "twohand_sword"},
    bell{4, Weapon::Bell, "bell"}, fan{5, Weapon::Fan, "fan"}, general{6, Weapon::None, "general"};

// Races repeat their class every four: 5 gives 1, the same as race 1.
inline std::vector<Kind> KindsOf(int race) {  // that the class fights with
  switch (race % 4) {
    case 0:
      return {general, sword, twoHanded};
    case 1:
      return {general, sword, daggers, bow};
    case 2:
      return {general, sword};
    default:
      return {general, bell, fan};
  }
}

// Counts from 1 in the name: blow 0 is combo_01.gr2.
inline std::string Combo(int blow) { return "combo_0" + std::to_string(blow + 1) + ".gr2"; }
// Race 2, the bow and hurt 0 give combat/v154/hurt/2/bow/0.gr2.
inline std::string HurtPath(int race, const Kind& kind, int hurt) {
  return "combat/v154/hurt/" + std::to_string(race) + '/' + kind.name + '/' + std::to_string(hurt) + ".gr2";
}
