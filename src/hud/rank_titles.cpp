/*
 * Turns a rank point total into a title, a colour, the distance to the next title and a set of
 * bonuses. Everything is computed from the points alone, with no stored state, so the calls may
 * come in any order. Points fall into zones that each function tests for itself: below zero,
 * ordinary tiers of 50,000, a plateau from 200 million, then steps of 20 million up to 500
 * million. The zone limits are shared constants, which keeps title, colour and progress changing
 * at the same totals.
 */
#include "hud/rank_titles.h"

#include <algorithm>
#include <iterator>

#include "engine/base/find.h"
#include "ui/language_pick.h"

namespace {

constexpr int64_t tier = 50'000;  // points
// The ordinary tiers end at topTier, which makes 200,000,000 / 50,000 = 4000 of them counting tier
// 0. From pirates to cap there are (500 - 220) / 20 = 14 whole steps, and cap itself begins the
// fifteenth title.
constexpr int64_t topTier = 200'000'000, pirates = 220'000'000, step = 20'000'000, cap = 500'000'000;

struct Disgrace {
  int64_t from;
  Wording name;
  uint32_t color;
};
// Ordered from the mildest down, since the first band whose lower limit is reached wins. The
// limits are inclusive: -399,999 is still Neutral, -400,000 is Aggressive. The last one starts at
// INT64_MIN so that a search can't come up empty.
constexpr Disgrace disgraces[] = {{-399'999, {"Semleges", "Neutral"}, 0xFFFFFF},
                                  {-1'999'999, {"Agresszív", "Aggressive"}, 0xFFB400},
                                  {-8'999'999, {"Csalárd", "Fraudulent"}, 0xFF7800},
                                  {-19'999'999, {"Rosszindulatú", "Malicious"}, 0xFF5000},
                                  {INT64_MIN, {"Kegyetlen", "Cruel"}, 0xFF0000}};
constexpr const Disgrace& neutral = disgraces[0];

// The order and the length count: a tier's number picks the entry, so adding, removing or moving
// one renames the tiers that players already hold. 40 adjectives times 25 nouns give 1000 pairs
// before a numeral has to change.
constexpr Wording adjectives[] = {{"Bátor", "Brave"},
                                  {"Vad", "Wild"},
                                  {"Komor", "Grim"},
                                  {"Tüzes", "Fiery"},
                                  {"Jeges", "Icy"},
                                  {"Viharos", "Stormy"},
                                  {"Árnyék", "Shadow"},
                                  {"Fényes", "Radiant"},
                                  {"Vas", "Iron"},
                                  {"Acél", "Steel"},
                                  {"Pokoli", "Infernal"},
                                  {"Mennyei", "Celestial"},
                                  {"Végzetes", "Fatal"},
                                  {"Titáni", "Titanic"},
                                  {"Ősi", "Ancient"},
                                  {"Fekete", "Black"},
                                  {"Arany", "Golden"},
                                  {"Véres", "Crimson"},
                                  {"Ezüst", "Silver"},
                                  {"Misztikus", "Mystic"},
                                  {"Kegyetlen", "Cruel"},
                                  {"Rendíthetetlen", "Unshaken"},
                                  {"Legyőzhetetlen", "Invincible"},
                                  {"Halhatatlan", "Immortal"},
                                  {"Félelmetes", "Fearsome"},
                                  {"Pusztító", "Devastating"},
                                  {"Kirobbanó", "Explosive"},
                                  {"Mennydörgő", "Thunderous"},
                                  {"Csillag", "Stellar"},
                                  {"Hold", "Lunar"},
                                  {"Nap", "Solar"},
                                  {"Sárkány", "Draconic"},
                                  {"Démoni", "Demonic"},
                                  {"Isteni", "Divine"},
                                  {"Királyi", "Royal"},
                                  {"Hősies", "Heroic"},
                                  {"Legendás", "Legendary"},
                                  {"Dicső", "Glorious"},
                                  {"Végső", "Ultimate"},
                                  {"Kozmikus", "Cosmic"}};
constexpr Wording nouns[] = {{"Harcos", "Warrior"},
                             {"Bajnok", "Champion"},
                             {"Lovag", "Knight"},
                             {"Viking", "Viking"},
                             {"Kalóz", "Pirate"},
                             {"Hadvezér", "Warlord"},
                             {"Kiválasztott", "Chosen One"},
                             {"Hódító", "Conqueror"},
                             {"Őrző", "Guardian"},
                             {"Mester", "Master"},
                             {"Nagyúr", "Overlord"},
                             {"Uralkodó", "Ruler"},
                             {"Fejedelem", "Prince"},
                             {"Király", "King"},
                             {"Császár", "Emperor"},
                             {"Titán", "Titan"},
                             {"Legenda", "Legend"},
                             {"Hős", "Hero"},
                             {"Szellem", "Spirit"},
                             {"Pusztító", "Destroyer"},
                             {"Halálosztó", "Deathbringer"},
                             {"Sárkány", "Dragon"},
                             {"Démon", "Demon"},
                             {"Fenomén", "Phenomenon"},
                             {"Isten", "God"}};
// Four are enough while topTier is 4000 tiers up: the highest ordinary number is 3998, and 3998 /
// 1000 is 3.
constexpr const char* numerals[] = {"I", "II", "III", "IV"};

// Tiers with a title of their own instead of a composed one. It holds for that single tier: 100
// covers 5,000,000 to 5,049,999 points, and 101 is composed again. The numbering of the composed
// titles doesn't shift for them.
constexpr struct {
  int64_t tier;
  Wording name;
} special[] = {{1, {"Jó", "Good"}},
               {5, {"Barátságos", "Friendly"}},
               {10, {"Nemes", "Noble"}},
               {40, {"Lovagias", "Chivalric"}},
               {100, {"Zsírkirály", "Grand King"}},
               {180, {"Udvarias", "Polite"}},
               {300, {"Hősies", "Heroic"}},
               {400, {"Legendás", "Legendary"}},
               {1000, {"Félisten", "Demigod"}},
               {2000, {"Világuraló", "World Ruler"}},
               {3000, {"Transzcendens", "Transcendent"}}};
constexpr Wording phenomenal{"Fenomenális", "Phenomenal"};

// One for each step from pirates on, so the index is the number of whole steps above it:
// 380,000,000 gives (380 - 220) / 20 = 8, Ruthless Pirate.
constexpr Wording endgame[] = {{"Kitartó Kalóz I", "Persistent Pirate I"},
                               {"Kitartó Kalóz II", "Persistent Pirate II"},
                               {"Kitartó Kalóz III", "Persistent Pirate III"},
                               {"Kitartó Kalóz IV", "Persistent Pirate IV"},
                               {"Rendíthetetlen Kalóz I", "Unshaken Pirate I"},
                               {"Rendíthetetlen Kalóz II", "Unshaken Pirate II"},
                               {"Rendíthetetlen Kalóz III", "Unshaken Pirate III"},
                               {"Rendíthetetlen Kalóz IV", "Unshaken Pirate IV"},
                               {"Kíméletlen Kalóz", "Ruthless Pirate"},
                               {"Rettegett Kalóz", "Dreaded Pirate"},
                               {"Brutális Kalóz I", "Brutal Pirate I"},
                               {"Brutális Kalóz II", "Brutal Pirate II"},
                               {"Brutális Kalóz III", "Brutal Pirate III"},
                               {"Brutális Kalóz IV", "Brutal Pirate IV"},
                               {"Legendás Kalóz", "Legendary Pirate"}};

constexpr uint32_t rankColors[] = {0x40FF59, 0x33E6FF, 0x738CFF, 0xBF66FF, 0xFF59D9, 0xFF6659,
                                   0xFFA633, 0xFFE033, 0xA6FF40, 0x40FFBF, 0xB3D9FF, 0xFFBFF2};
constexpr uint32_t topColor = 0xFF33B8;

// Dereferences without a check for the end, which the INT64_MIN band makes possible.
const Disgrace& DisgraceOf(int64_t points) {
  return *std::ranges::find_if(disgraces, [points](const Disgrace& band) { return points >= band.from; });
}

// In the order in which Bonuses fills its array; the two are matched by index only.
constexpr Wording bonusNames[QzPcRankV156::bonuses] = {
    {"Maximális TP", "Maximum HP"},
    {"Szörnyek elleni erő", "Strong against monsters"},
    {"Mágiaellenállás", "Magic resistance"},
    {"Félemberek elleni erő", "Strong against half-humans"},
    {"Átható találat esélye", "Piercing hit chance"},
    {"Készségvédelem-áttörés", "Skill resistance penetration"},
    {"Átlagos kár", "Average damage"},
    {"Készségkár", "Skill damage"}};

struct Reward {
  int64_t from;  // points
  std::array<int64_t, QzPcRankV156::bonuses> bonuses;
};
// Highest first, because the first one reached is taken. Bonuses that aren't listed are zero.
constexpr Reward firstRewards[] = {
    {15'000'000, {2100, 11, 4}}, {10'000'000, {1400, 7}}, {5'000'000, {700, 4}}, {1'000'000, {350}}};
constexpr int64_t growing = 20'000'000;  // from there on they grow with each tier

// Whole steps, rounded down. The points must not be below from, as a negative result would become
// a huge index; callers check the zone first.
size_t Steps(int64_t points, int64_t from) { return static_cast<size_t>((points - from) / step); }

}  // namespace

// The zones are tested from the outside in, so what is left for the composed titles is tier 1 to
// 3999.
std::string QzPcRankV156::Title(int64_t points, bool english) {
  const auto text = [english](const Wording& name) { return std::string(LL(name, english)); };
  if (points < 0) return text(DisgraceOf(points).name);
  if (points >= pirates) return text(endgame[std::min(std::size(endgame) - 1, Steps(points, pirates))]);
  if (points >= topTier) return text(phenomenal);
  if (points < tier) return text(neutral.name);
  const int64_t reached = points / tier;
  const auto* own = FindIn(special, reached, [](const auto& title) { return title.tier; });
  if (own) return text(own->name);
  const auto number = static_cast<size_t>(reached - 1);
  // The number is read like digits: the adjective changes with each tier, the noun every 40 tiers
  // and the numeral every 1000. 2,100,000 points are tier 42, number 41: adjective 41 % 40 = 1,
  // noun 41 / 40 = 1, numeral 0, which reads Wild Champion I.
  return text(adjectives[number % std::size(adjectives)]) + ' ' +
         text(nouns[number / std::size(adjectives) % std::size(nouns)]) + ' ' +
         numerals[number / (std::size(adjectives) * std::size(nouns))];
}

// Earned leaves out -399,999 to 49,999, just the range that Title calls Neutral.
std::string QzPcRankV156::DisplayTitle(int64_t points, bool english) {
  return QzRankVisibility::Earned(points) ? Title(points, english) : std::string();
}

// Ordinary tiers go through the 12 colours in turn, so neighbours differ and a colour returns
// after 600,000 points. Titles from the special table get no colour of their own.
uint32_t QzPcRankV156::ColorRgb(int64_t points) {
  if (points < 0) return DisgraceOf(points).color;
  if (points >= cap || (points >= topTier && points < pirates)) return topColor;
  // The steps are counted from topTier here, not from pirates as in Title: 220,000,000 gives 7 + 1
  // = 8, the ninth colour.
  if (points >= pirates) return rankColors[(7 + Steps(points, topTier)) % std::size(rankColors)];
  if (points < tier) return neutral.color;
  return rankColors[static_cast<size_t>(points / tier - 1) % std::size(rankColors)];
}

// With negative points the goal is the first positive tier at 50,000, not the next milder band.
int64_t QzPcRankV156::Next(int64_t points) {
  if (points >= cap) return -1;
  if (points < 0) return tier;
  // The plateau from 200 to 220 million is as long as a step, so one formula serves both:
  // 200,000,000 leads to 220,000,000, and 230,000,000 to 220 + 20 * 1 = 240 million.
  if (points >= topTier) return pirates + step * static_cast<int64_t>(Steps(points, topTier));
  return tier * (points / tier + 1);
}

int64_t QzPcRankV156::Remaining(int64_t points) {
  if (points >= cap) return 0;
  const int64_t next = Next(points);
  // Far below zero the difference wouldn't fit in an int64_t. Comparing this way round finds that
  // out without overflowing, and the result stays at the maximum.
  return points < next - INT64_MAX ? INT64_MAX : next - points;
}

// The cap has to be handled before Next is used, whose -1 is no place to measure from.
double QzPcRankV156::Progress(int64_t points) {
  if (points >= cap) return 1;
  // The start lies one tier or step before the goal: 120,000 points run from 100,000 to 150,000,
  // which is 0.4. Negative points are measured from 0 and so come out below it, which the max
  // turns into 0.
  const int64_t next = Next(points), from = next - (points >= topTier ? step : tier);
  return std::max(0.0, static_cast<double>(points - from) / static_cast<double>(next - from));
}

std::array<int64_t, QzPcRankV156::bonuses> QzPcRankV156::Bonuses(int64_t points) {
  if (points >= topTier) {
    // k counts whole steps and stops at 15, so points beyond the cap add nothing. There the first
    // bonus is 80,000 + 8000 * 15 = 200,000 and the second 80 + 80 = 160.
    const int64_t k = (std::min(points, cap) - topTier) / step, all = (cap - topTier) / step;
    return {80'000 + 8000 * k, 80 + 80 * k / all, 35 + 3 * k, 150 + 100 * k / all, 40 + 40 * k / all, 30,
            80 * k / all,      80 * k / all};
  }
  if (points >= growing) {
    // Grows in a line towards the values at topTier, so there is no jump on reaching it. At
    // 110,000,000 t is 1800 of 3600: 2800 + 38,600 = 41,400, then 47, 21, 105, 25 and 15.
    // Multiplying before dividing matters, as t / all alone would be 0 in whole numbers.
    const int64_t above = points - growing, t = above / tier, all = (topTier - growing) / tier;
    return {2800 + 77'200 * t / all, 14 + 66 * t / all,      7 + 28 * t / all,
            60 + above / 2'000'000,  10 + above / 6'000'000, above / 6'000'000};
  }
  for (const Reward& reward : firstRewards)
    if (points >= reward.from) return reward.bonuses;
  return {};
}

// Takes 0 to bonuses - 1; the index goes straight into the table.
std::string_view QzPcRankV156::BonusName(int bonus, bool english) { return LL(bonusNames[bonus], english); }

std::string QzPcRankV156::Format(int64_t points) {
  std::string text = std::to_string(points);
  // Keeps a dot from following the minus sign: -123456 becomes -123.456, not -.123.456. Going from
  // right to left leaves the positions still to come unmoved by the dots already put in.
  const std::ptrdiff_t first = points < 0;
  for (std::ptrdiff_t i = std::ssize(text) - 3; i > first; i -= 3) text.insert(static_cast<size_t>(i), ".");
  return text;
}
