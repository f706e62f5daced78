/*
 * Reads a table of item number ranges, tells whether an item falls into one, and composes the
 * description of a pet seal. The constructor refuses the whole table at the first bad line, so
 * Contains can rely on ranges that ascend and don't overlap.
 */
#include "inventory/pet_seals.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/text/numbers.h"
#include "engine/text/split.h"
#include "engine/text/unicode.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {
constexpr size_t longestTable = 65'536, mostIntervals = 2048;
constexpr int64_t greatestItem = 2'000'000;
}  // namespace

QzPetSealCatalogue::QzPetSealCatalogue(std::string_view text) {
  if (text.size() > longestTable) throw ArgumentError("Invalid seal catalogue");
  for (std::string_view line : Lines(text)) {
    line = Trim(line);
    if (line.empty()) continue;
    const auto fields = Split(line, '\t');
    if (fields.size() != 2) throw ArgumentError("Invalid seal interval");
    // A number that can't be read becomes 0 and fails the check below: `first` has to exceed
    // `before`, which is at least 0, and `last` can't be less than `first`.
    const int64_t first = ParseInteger<int64_t>(Trim(fields[0])).value_or(0),
                  last = ParseInteger<int64_t>(Trim(fields[1])).value_or(0),
                  before = intervals.empty() ? 0 : intervals.back().last;
    // After 100 to 120, a range from 120 is refused, as 120 <= 120, while one from 121 passes.
    // This keeps the order that the search in Contains needs.
    if (first <= before || last < first || last > greatestItem) throw ArgumentError("Invalid seal interval");
    intervals.push_back({first, last});
  }
  if (intervals.empty() || intervals.size() > mostIntervals) throw ArgumentError("Empty seal catalogue");
}

bool QzPetSealCatalogue::Contains(int64_t item) const {
  // Finds the first range that begins after the item; only the one before it can hold the item.
  // With 100 to 120 and 200 to 210, 120 is in, 150 fails at the end of the first range, and 50 has
  // no range before it.
  const auto next = std::ranges::upper_bound(intervals, item, {}, &Interval::first);
  return next != intervals.begin() && item <= std::prev(next)->last;
}

std::string QzPetSealCatalogue::Describe(std::string_view name, std::optional<int> level,
                                         const std::vector<std::string>& bonuses, int64_t count,
                                         bool english) {
  // Takes the language from the parameter, so the whole text follows what the caller asked for.
  const auto pick = [english](std::string_view hungarian, std::string_view other) {
    return LL(hungarian, other, english);
  };
  std::string text = Phrase(pick("Kispetpecsét: {}\n", "Pet seal: {}\n"), name);
  text +=
      level
          ? Phrase(pick("Szerveres petszint: {}", "Server pet level: {}"), *level)
          : std::string(pick(
                "Ehhez a pecséthez még nincs friss, ellenőrzött petszint. Frissítsd a Saját kispetek listát.",
                "No fresh verified level for this seal. Refresh My pets."));
  text += pick("\n\nA pecséttel előhívhatod vagy elküldheted a kispetet.\n",
               "\n\nUse the seal to summon or dismiss your pet.\n");
  if (!bonuses.empty()) text += pick("\nA tárgypéldány kapott bónuszai:\n", "\nReceived item attributes:\n");
  for (const std::string& bonus : bonuses) text += bonus + '\n';
  text += pick(
      "\nA régi, rögzített tárgyleírás nem igazolja a kispet aktuális bónuszait. Az összesített élő "
      "bónuszokat a karakterlapon ellenőrizheted.",
      "\nStatic old descriptions are not live pet bonuses. Check your character sheet for current total "
      "bonuses.");
  return text + Phrase(pick("\n\nMennyiség: {} db", "\n\nCount: {} pcs"), count);
}
