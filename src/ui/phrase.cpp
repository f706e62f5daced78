/*
 * Writes numbers in the style of the player's language and fills the gaps of a text from left to
 * right.
 */
#include "ui/phrase.h"

#include "engine/text/numbers.h"
#include "ui/language_pick.h"

namespace {
const NumberStyle& PlayersNumbers() { return InEnglish() ? englishNumbers : hungarianNumbers; }
}  // namespace

std::string WholeNumber(int64_t number) { return Whole(number, PlayersNumbers()); }

std::string DecimalNumber(double number, int mostDecimals) {
  return AtMost(number, mostDecimals, PlayersNumbers());
}

std::string PutIn(std::string_view text, std::initializer_list<std::string> parts) {
  std::string phrase;
  for (const std::string& part : parts) {
    const size_t place = text.find("{}");
    phrase.append(text.substr(0, place));
    // With more parts than gaps, the rest of the text is already appended, and the remaining parts
    // are dropped.
    if (place == text.npos) return phrase;
    phrase += part;
    text.remove_prefix(place + 2);
  }
  // Gaps left without a part keep their braces.
  return phrase.append(text);
}
