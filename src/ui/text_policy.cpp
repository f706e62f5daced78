/*
 * Strips markup in one walk from left to right. At each place an escaped bar is tried first, then
 * a piece of markup, then a single character.
 */
#include "ui/text_policy.h"

#include <algorithm>

#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t longestText = 8192;  // UTF-16 units
constexpr size_t colorLength = 10;    // |cffc0ffee

bool IsHex(char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f') || (c >= 'A' && c <= 'F'); }

// Length up to and including the end mark, or 0 without one, and then the bar stays as text. So
// "|Hitem|h[Sword]|h|r" becomes "[Sword]".
size_t LengthThrough(std::string_view text, std::string_view end) {
  size_t at = text.find(end, 2);
  return at == std::string_view::npos ? 0 : at + end.size();
}

// Of the markup that the text begins with; 0 when it is an ordinary bar.
size_t MarkupLength(std::string_view text) {
  if (text.size() < 2) return 0;
  switch (text[1]) {
    case 'H':
      return LengthThrough(text, "|h");  // a link's target; what it shows comes after
    case 'T':
      return LengthThrough(text, "|t");
    case 'c':
      return text.size() >= colorLength && std::ranges::all_of(text.substr(2, 8), IsHex) ? colorLength : 0;
    case 'h':
    case 'r':
      return 2;
    default:
      return 0;
  }
}

}  // namespace

std::string QzTextPolicy::Plain(std::string_view text) {
  std::string plain;
  // The limit counts the input with its markup, not the result. The text itself isn't cut, so
  // markup that straddles the limit is still recognised whole.
  const char* end = text.data() + Utf16Offset(text, longestText);
  while (text.data() < end) {
    if (text.starts_with("||")) {
      plain += '|';
      text.remove_prefix(2);
    } else if (size_t markup = text[0] == '|' ? MarkupLength(text) : 0) {
      text.remove_prefix(markup);
    } else {
      char32_t character = TakeCharacter(text);
      if (!IsControl(character) || character == '\t' || character == '\n') AppendCharacter(plain, character);
    }
  }
  return plain;
}
