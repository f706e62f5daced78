#pragma once
#include <algorithm>
#include <vector>

#include "companions/item_list.h"

// How equipment gets better in the practice village. The content maker lists it for the players, and the
// practice server keeps to it.
namespace practice_equipment {

inline constexpr int highestGrade = 9;

struct Need {
  int vnum, count;
};

struct Work {
  int chance;  // percent
  int price;   // yang
  std::vector<Need> needs;
};

// The smith's, on a thing of that grade.
inline Work SmithsWork(int grade) {
  Work work{100 - 10 * grade, 600 * (grade + 1), {{practice_items::ore, grade + 1}}};
  if (grade >= 3) work.needs.push_back({practice_items::resin, grade - 2});
  if (grade >= 6) work.needs.push_back({practice_items::pearl, grade - 5});
  return work;
}

// Sel-Vorong's, which makes things better by several grades.
inline constexpr int exchangeGrades = 3;
inline Work ExchangersWork(int grade) {
  return {100 - 8 * grade, 1500 * (grade + 1), {{practice_items::ore, 2 + grade}}};
}

// What weapons become at a higher level.
struct Successor {
  int plain, finer;  // of the first grade
};
inline constexpr Successor successors[]{{10, 310},    {1000, 1130}, {2000, 2150},
                                        {3000, 3160}, {5000, 5110}, {7000, 7110}};

inline constexpr int royalArmour = 11290, finerLevel = 75, royalLevel = 50, lastLevel = 99;
inline constexpr int lastSet[]{12640, 13140, 14220, 16220, 17220};
inline constexpr int starterWings = 85070;

// The costumes that beginners get for their weapon, by its sub-type.
inline constexpr int starterWeapons[]{40230, 40233, 40234, 40231, 40236, 40235};

inline int LevelFor(const PracticeItem& item) {  // that its wearer needs
  if (item.vnum == royalArmour) return royalLevel;
  if (std::ranges::find(successors, item.vnum, &Successor::finer) != std::end(successors)) return finerLevel;
  return std::ranges::find(lastSet, item.vnum) != std::end(lastSet) ? lastLevel : 1;
}

// What is dearer is better; the finest things are better than the best of the others.
inline int Quality(int64_t vnum) {
  const PracticeItem* item = FindPracticeItem(vnum);
  return item ? static_cast<int>(vnum) - item->vnum + item->price / 300 : 0;
}

inline int SuccessorOf(int64_t weapon) {  // 0: there is none
  const PracticeItem* item = FindPracticeItem(weapon);
  const auto* found = std::ranges::find(successors, item ? item->vnum : 0, &Successor::plain);
  return found != std::end(successors) ? found->finer : 0;
}

}  // namespace practice_equipment
