#include "development/cube_browser.h"

#include <algorithm>
#include <array>
#include <bit>
#include <limits>
#include <map>

#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "session/systems_document.h"
#include "ui/job_names.h"
#include "ui/language_pick.h"
#include "ui/system_window.h"

namespace {

constexpr size_t longestTable = 8'000'000;
constexpr int weapon = 1, armour = 2;
constexpr std::string_view specials = "specials";
constexpr std::string_view weapons[] = {"SWORD", "DAGGER", "BOW", "TWO_HANDED", "BELL", "FAN"},
                           armours[] = {"ARMOR", "HELMET"}, ofOneClass[] = {"QZ_ARMOR_", "QZ_HELMET_"},
                           classes[] = {"WARRIOR", "NINJA", "SURA", "SHAMAN"};

struct Words {
  std::string_view category, hungarian, english;
};
constexpr Words prefixes[] = {{"QZ_WEAPON_", "Fegyverek", "Weapons"},
                              {"QZ_ARMOR_", "Vért", "Armour"},
                              {"QZ_HELMET_", "Sisak", "Helmet"}};
constexpr Words labels[] = {{"SWORD", "Kardok", "Swords"},
                            {"DAGGER", "Tőrök", "Daggers"},
                            {"BOW", "Íjak", "Bows"},
                            {"TWO_HANDED", "Pallosok", "Two-handed swords"},
                            {"BELL", "Harangok", "Bells"},
                            {"FAN", "Legyezők", "Fans"},
                            {"WEAPON", "Fegyverek", "Weapons"},
                            {"ARMOR", "Vértek", "Armour"},
                            {"HELMET", "Sisakok", "Helmets"},
                            {"SHIELD", "Pajzsok", "Shields"},
                            {"SHOE", "Cipők", "Shoes"},
                            {"SHOES", "Cipők", "Shoes"},
                            {"BRACELET", "Karkötők", "Bracelets"},
                            {"NECKLACE", "Nyakláncok", "Necklaces"},
                            {"EARRING", "Fülbevalók", "Earrings"},
                            {"JEWELRY", "Ékszerek", "Jewellery"},
                            {"STONE", "Kövek", "Stones"},
                            {"PET", "Házi kedvencek", "Pets"},
                            {"MOUNT", "Hátasok", "Mounts"},
                            {"TICKETS", "Belépők", "Entry tickets"},
                            {"SPECIAL", "Különleges átváltások", "Special exchanges"},
                            {"SPECIALS", "Különleges átváltások", "Special exchanges"},
                            {specials, "Különleges átváltások", "Special exchanges"},
                            {"QZ_SPECIALS_SECOND", "Különleges átváltások II", "Special exchanges II"}};

struct Row {
  int64_t id, range;
  QzCubeBrowser::Fact fact;
};

Row ReadRow(std::string_view line) {
  constexpr int64_t all = std::numeric_limits<uint32_t>::max();
  constexpr std::pair<int64_t, int64_t> limits[] = {{1, all}, {0, 1'000'000}, {weapon, armour},
                                                    {0, 255}, {0, all},       {0, 10'000}};
  const std::vector<std::string_view> fields = Split(line, '\t');
  std::array<int64_t, std::size(limits)> values{};
  bool good = fields.size() == values.size();
  for (size_t i = 0; good && i < values.size(); ++i) {
    const auto value = ParseInteger<int64_t>(fields[i]);
    good = value && *value >= limits[i].first && *value <= limits[i].second;
    if (good) values[i] = *value;
  }
  if (!good) throw FormatError("Equipment metadata row");
  const auto& [id, range, type, sub, forbidden, level] = values;
  const int mask = static_cast<int>(forbidden >> 2 & 15) ^ 15;
  return {id, range, {static_cast<int>(type), static_cast<int>(sub), mask, static_cast<int>(level)}};
}

}  // namespace

// An item's own row counts before ranges that hold it, and of these the first. So each row only gets what
// none has yet, and the search is quick.
QzCubeBrowser::QzCubeBrowser(std::string_view table) {
  if (table.empty() || table.size() > longestTable) throw FormatError("Equipment metadata size");
  std::vector<Row> rows;
  std::map<int64_t, Span> taken;
  for (const std::string_view line : Lines(table, SkipLines::Empty)) {
    const Row& row = rows.emplace_back(ReadRow(line));
    if (!taken.try_emplace(row.id, Span{row.id, row.id, row.fact}).second)
      throw FormatError("Equipment metadata row");
  }
  for (const Row& row : rows) {
    const int64_t last = row.id + row.range;
    int64_t free = row.id;
    for (auto next = taken.lower_bound(row.id); free <= last; ++next) {
      const int64_t end = next == taken.end() ? last : std::min(last, next->first - 1);
      if (free <= end) taken.emplace_hint(next, free, Span{free, end, row.fact});
      if (next == taken.end()) break;
      free = std::max(free, next->second.last + 1);
    }
  }
  for (const auto& [first, span] : taken) spans.push_back(span);
}

const QzCubeBrowser::Fact* QzCubeBrowser::Try(int64_t item) const {
  const auto next = std::ranges::upper_bound(spans, item, {}, &Span::first);
  if (next == spans.begin()) return nullptr;
  const Span& span = *std::prev(next);
  return item <= span.last ? &span.fact : nullptr;
}

bool QzCubeBrowser::Suits(int64_t item, int job) const {
  const Fact* fact = Try(item);
  return job < 0 || job >= jobs || !fact || (fact->classes >> job & 1) != 0;
}

std::string QzCubeBrowser::Category(const QzCubeRecipe& recipe) const {
  const Fact* fact = Try(recipe.reward);
  if (!fact || QzSystemWindowPolicy::Category(recipe) == specials) return ServerCategory(recipe);
  const auto sub = static_cast<size_t>(fact->sub);
  if (fact->type == weapon && sub < std::size(weapons)) return std::string(weapons[sub]);
  if (fact->type != armour || sub >= std::size(armours)) return ServerCategory(recipe);
  const auto mask = static_cast<unsigned>(fact->classes);
  if (!std::has_single_bit(mask)) return std::string(armours[sub]);
  return std::string(ofOneClass[sub]) + std::string(classes[std::countr_zero(mask)]);
}

std::string QzCubeBrowser::ServerCategory(const QzCubeRecipe& recipe) {
  const std::string_view category = QzSystemWindowPolicy::Category(recipe);
  return category == specials ? std::string(specials) : UpperCase(category);
}

std::string_view QzCubeBrowser::Job(int job, bool inEnglish) {
  if (job < 0) return LL("Minden kaszt", "All classes", inEnglish);
  return LL(jobNames[std::min(job, jobs - 1)], inEnglish);
}

std::string QzCubeBrowser::Label(std::string_view category, bool inEnglish) {
  for (const Words& prefix : prefixes)
    for (int job = 0; job < jobs; ++job)
      if (category.starts_with(prefix.category) && category.substr(prefix.category.size()) == classes[job])
        return std::string(Job(job, inEnglish)) + " · " +
               std::string(LL(prefix.hungarian, prefix.english, inEnglish));
  const auto* known = FindIn(labels, category, &Words::category);
  if (!known) return std::string(LL("Egyéb", "Other", inEnglish));
  return std::string(LL(known->hungarian, known->english, inEnglish));
}
