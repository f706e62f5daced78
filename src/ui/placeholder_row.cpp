#include "ui/placeholder_row.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t mostGaps = 8;
constexpr size_t longestRow = 1024;  // UTF-16 units
constexpr size_t leastStart = 3;     // characters before the first placeholder
constexpr size_t longestText = 256;  // UTF-16 units that a %s can stand for
constexpr size_t longestNumber = 40;

using Gaps = std::vector<PlaceholderRow::Gap>;

// Cuts a text at its placeholders and leaves what follows the last one.
Gaps TakeGaps(std::string_view& text) {
  static const Pattern placeholder(
      R"(%(?:([0-9]+)\$)?[-+ #0]*[0-9]*(?:\.[0-9]+)?(?:ll|l|h)?([diuoxXfFgGcs]))");
  Gaps gaps;
  const char* rest = text.data();
  for (const Pattern::Groups& found : placeholder.FindAll(text)) {
    const std::string_view whole = found[0], position = found[1], kind = found[2];
    int argument =
        position.empty() ? static_cast<int>(gaps.size()) : ParseDigits<int32_t>(position).value_or(0) - 1;
    gaps.push_back({{rest, static_cast<size_t>(whole.data() - rest)}, kind[0], argument});
    rest = whole.data() + whole.size();
  }
  text.remove_prefix(static_cast<size_t>(rest - text.data()));
  return gaps;
}

// Whether the positions name each placeholder once.
bool Positioned(const Gaps& gaps) {
  std::vector<int> arguments;
  for (const auto& gap : gaps) arguments.push_back(gap.argument);
  std::ranges::sort(arguments);
  for (size_t i = 0; i < arguments.size(); ++i)
    if (arguments[i] != static_cast<int>(i)) return false;
  return true;
}

void CountInOrder(Gaps& gaps) {
  for (size_t i = 0; i < gaps.size(); ++i) gaps[i].argument = static_cast<int>(i);
}

bool BelongsToNumber(char c) {  // or one of the two bytes of a no-break space
  return (c >= '0' && c <= '9') || std::string_view("-+., \u00a0").find(c) != std::string_view::npos;
}

// A quick look that dismisses nearly every text of another row.
bool MayFit(const Gaps& gaps, std::string_view end, std::string_view text) {
  if (!text.starts_with(gaps[0].before) || !text.ends_with(end)) return false;
  size_t at = 0;
  for (const auto& gap : gaps) {
    at = text.find(gap.before, at);
    if (at == std::string_view::npos) return false;
    at += gap.before.size();
  }
  return true;
}

// Finds what of a text stands in the gaps of a row.
class Matcher {
 public:
  Matcher(const Gaps& gaps, std::string_view end, std::string_view text)
      : gaps(gaps), end(end), text(text), hopeless(gaps.size() * (text.size() + 1)) {}

  bool Match() { return Fill(0, gaps[0].before.size()); }
  std::string_view Found(int argument) const { return found[static_cast<size_t>(argument)]; }

 private:
  // The gap begins at `start`; so do the rest of the row and of the text.
  bool Fill(size_t gap, size_t start) {
    if (gap == gaps.size()) return start == text.size();
    // Without this, a text that nearly fits would be tried in every combination.
    auto tried = hopeless.begin() + static_cast<ptrdiff_t>(gap * (text.size() + 1) + start);
    if (*tried) return false;
    *tried = true;
    if (gaps[gap].kind == 's') return FillWithText(gap, start);
    if (gaps[gap].kind == 'c')
      return start < text.size() && text[start] != '\n' && GoOn(gap, start, NextCharacter(start));
    return FillWithNumber(gap, start);
  }

  bool FillWithText(size_t gap, size_t start) {  // with as little as will do
    size_t units = 0;
    for (size_t at = start; at < text.size() && text[at] != '\n';) {
      size_t next = NextCharacter(at);
      units += next - at == 4 ? 2 : 1;
      if (units > longestText) return false;
      if (GoOn(gap, start, next)) return true;
      at = next;
    }
    return false;
  }

  bool FillWithNumber(size_t gap, size_t start) {  // with as much as will do
    size_t stop = start;
    while (stop < text.size() && stop - start < longestNumber && BelongsToNumber(text[stop])) ++stop;
    for (; stop > start; --stop)
      if (GoOn(gap, start, stop)) return true;
    return false;
  }

  bool GoOn(size_t gap, size_t start, size_t stop) {
    std::string_view literal = gap + 1 < gaps.size() ? gaps[gap + 1].before : end;
    if (!text.substr(stop).starts_with(literal) || !Fill(gap + 1, stop + literal.size())) return false;
    found[static_cast<size_t>(gaps[gap].argument)] = text.substr(start, stop - start);
    return true;
  }

  size_t NextCharacter(size_t at) const {
    std::string_view rest = text.substr(at);
    TakeCharacter(rest);
    return text.size() - rest.size();
  }

  const Gaps& gaps;
  std::string_view end, text;
  std::vector<bool> hopeless;                    // for each gap, the places where it can't begin
  std::array<std::string_view, mostGaps> found;  // by argument
};

}  // namespace

std::optional<PlaceholderRow> PlaceholderRow::Make(std::string_view hungarian, std::string_view english) {
  if (hungarian.find('%') == std::string_view::npos || hungarian.find("|H") != std::string_view::npos)
    return {};
  PlaceholderRow row;
  row.hungarianEnd = hungarian;
  row.englishEnd = english;
  row.hungarian = TakeGaps(row.hungarianEnd);
  row.english = TakeGaps(row.englishEnd);
  if (row.hungarian.empty() || row.hungarian.size() != row.english.size() ||
      row.hungarian.size() > mostGaps || IsLonger(hungarian, longestRow) ||
      Utf16Length(row.hungarian[0].before) < leastStart)
    return {};
  if (!Positioned(row.hungarian) || !Positioned(row.english)) {
    CountInOrder(row.hungarian);
    CountInOrder(row.english);
  }
  return row;
}

std::optional<std::string> PlaceholderRow::Translate(std::string_view text) const {
  if (!MayFit(hungarian, hungarianEnd, text)) return {};
  Matcher matcher(hungarian, hungarianEnd, text);
  if (!matcher.Match()) return {};
  std::string translated;
  for (const Gap& gap : english) {
    translated += gap.before;
    translated += matcher.Found(gap.argument);
  }
  translated += englishEnd;
  return translated;
}
