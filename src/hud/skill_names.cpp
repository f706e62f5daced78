/*
 * Holds the rules for how skill levels are written and the English names of skills by id. A level
 * is turned into a letter and a count by a ladder of thresholds, and the text about the next level
 * is built on the same function, so the two agree. The names are a plain lookup that gives an
 * empty view for an unknown id, leaving the fallback to the caller. Nothing is stored between
 * calls.
 */
#include "hud/skill_names.h"

#include <algorithm>

#include "engine/base/find.h"
#include "ui/language_pick.h"

namespace {

// Ids run in blocks of 15 from 1, and the first 6 of a block are cast: 1 to 6, 16 to 21, and so on
// up to 106 to 111.
constexpr int inBlock = 15, castInBlock = 6, lastCast = 111;

// A step of the ladder begins at a level, and its grades are counted from 1.
struct Step {
  int from;
  std::string_view letter;
};
// Highest first, as the first threshold reached decides; in rising order every level from 20 up
// would be an M. A step ends where the one above it begins, so M covers 20 to 29 and counts to
// M10.
constexpr Step ladder[] = {{106, "X"}, {95, "I"}, {84, "O"}, {73, "K"}, {62, "J"},
                           {51, "H"},  {41, "L"}, {30, "G"}, {20, "M"}};
// Sits between G and L and has no count. It would otherwise come out as G11.
constexpr int perfect = 40;

struct SkillName {
  int skill;
  std::string_view name;
};
// Keyed by id because the ids have gaps. The W and S tell apart two skills that share the name
// Spirit Strike, 16 and 80.
constexpr SkillName names[] = {{1, "Three-Way Cut"},
                               {2, "Sword Spin"},
                               {3, "Berserk"},
                               {4, "Aura of the Sword"},
                               {5, "Dash"},
                               {6, "Life Force"},
                               {16, "Spirit Strike (W)"},
                               {17, "Bash"},
                               {18, "Stump"},
                               {19, "Strong Body"},
                               {20, "Sword Strike"},
                               {21, "Sword Orb"},
                               {31, "Ambush"},
                               {32, "Fast Attack"},
                               {33, "Rolling Dagger"},
                               {34, "Stealth"},
                               {35, "Poisonous Cloud"},
                               {36, "Insidious Poison"},
                               {46, "Repetitive Shot"},
                               {47, "Arrow Shower"},
                               {48, "Fire Arrow"},
                               {49, "Feather Walk"},
                               {50, "Poison Arrow"},
                               {51, "Spark"},
                               {61, "Finger Strike"},
                               {62, "Dragon Swirl"},
                               {63, "Enchanted Blade"},
                               {64, "Fear"},
                               {65, "Enchanted Armour"},
                               {66, "Dispel"},
                               {76, "Dark Strike"},
                               {77, "Flame Strike"},
                               {78, "Flame Spirit"},
                               {79, "Dark Protection"},
                               {80, "Spirit Strike (S)"},
                               {81, "Dark Orb"},
                               {91, "Flying Talisman"},
                               {92, "Shooting Dragon"},
                               {93, "Dragon's Roar"},
                               {94, "Blessing"},
                               {95, "Reflect"},
                               {96, "Dragon's Aid"},
                               {106, "Lightning Throw"},
                               {107, "Summon Lightning"},
                               {108, "Lightning Claw"},
                               {109, "Cure"},
                               {110, "Swiftness"},
                               {111, "Attack Up"},
                               {121, "Leadership"},
                               {122, "Combo"},
                               {123, "Fishing"},
                               {124, "Mining"},
                               {125, "Item Creation"},
                               {126, "Sorvel Language"},
                               {127, "Calvor Language"},
                               {128, "Jarlen Language"},
                               {129, "Polymorph"},
                               {130, "Horse Riding"},
                               {131, "Call Horse"},
                               {132, "Attack automatically"},
                               {137, "Horseback Slash"},
                               {138, "Horse Stump"},
                               {139, "Power Wave"},
                               {140, "Arrow Storm"},
                               {151, "Dragon Eyes"},
                               {152, "Blood of Dragon God"},
                               {153, "Benediction of Dragon God"},
                               {154, "Holy Armour"},
                               {155, "Acceleration"},
                               {156, "Wrath of the Dragon God"},
                               {157, "Casting Aid"},
                               {221, "Sword Spin Ward"},
                               {222, "Ambush Ward"},
                               {223, "Finger Strike Ward"},
                               {224, "Shooting Dragon Ward"},
                               {225, "Spirit Strike Ward"},
                               {226, "Fire Arrow Ward"},
                               {227, "Dark Strike Ward"},
                               {228, "Summon Lightning Ward"},
                               {229, "Wolf's Breath Ward"},
                               {236, "Sword Spin Boost"},
                               {237, "Ambush Boost"},
                               {238, "Finger Strike Boost"},
                               {239, "Shooting Dragon Boost"},
                               {240, "Spirit Strike Boost"},
                               {241, "Fire Arrow Boost"},
                               {242, "Dark Strike Boost"},
                               {243, "Summon Lightning Boost"},
                               {244, "Wolf's Breath Boost"}};

}  // namespace

// Skill 21 gives 20 % 15 = 5 and is cast, 22 gives 6 and isn't. The upper limit is needed as well:
// 121, Leadership, gives 120 % 15 = 0 and would pass by the remainder alone.
bool QzSkillProgress279::Active(int skill) {
  return skill >= 1 && skill <= lastCast && (skill - 1) % inBlock < castInBlock;
}

// The range is checked first, so a level out of range reads as a question mark rather than as a
// step that doesn't exist. The perfect level must come before the ladder, which would claim it for
// G.
std::string QzSkillProgress279::Label(int level) {
  if (level < 0 || level > highest) return "?";
  if (level == perfect) return "P";
  // The count starts at 1 on the threshold itself: level 41 is L1, level 50 is 50 - 41 + 1 = L10.
  // Below 20 no step matches and the bare number is returned, so 19 stays 19.
  for (const auto& [from, letter] : ladder)
    if (level >= from) return std::string(letter) + std::to_string(level - from + 1);
  return std::to_string(level);
}

// A level out of range counts as data that hasn't arrived, and gets a waiting text instead of a
// label.
std::string QzSkillProgress279::Next(int level, bool english) {
  if (level < 0 || level > highest)
    return std::string(LL("Friss képességadatokra várunk.", "Waiting for current skill data.", english));
  // Has to come before the general case, where level + 1 would be out of range and read as a
  // question mark. The ladder gives X11 at 116, from 116 - 106 + 1, so this text and the one below
  // are tied to that highest level.
  if (level == highest) return "X11 · MAX";
  // Label does the step changes: level 19 announces M1, 39 announces P and 40 announces L1.
  return std::string(LL("Következő: ", "Next: ", english)) + Label(level + 1) + " · MAX: X11";
}

// The view points into the constant table, so it stays valid for the whole run.
std::string_view QzSkillNames236::English(int skill) {
  const auto* found = FindIn(names, skill, &SkillName::skill);
  return found ? found->name : std::string_view();
}
