/*
 * Sorts characters into classes and changes texts, with utf8proc's tables for what lies beyond
 * ASCII. Case changes and comparisons go character by character, without building a decomposed
 * form. Work on accents takes the text apart into letters and marks, changes that list and, for
 * searches and composing, puts it together again. A broken sequence doesn't fail: it counts as
 * U+FFFD.
 */
#include "engine/text/unicode.h"

#include <utf8proc.h>

#include <algorithm>
#include <span>
#include <utility>
#include <vector>

#include "engine/text/utf8.h"

namespace {

constexpr char32_t diaeresis = 0x308, doubleAcute = 0x30B;

// Bytes from 0x80 up are negative as signed char.
bool IsAscii(std::string_view text) {
  return std::all_of(text.begin(), text.end(), [](char c) { return static_cast<signed char>(c) >= 0; });
}

utf8proc_category_t CategoryOf(char32_t character) {
  return utf8proc_category(static_cast<utf8proc_int32_t>(character));
}

char32_t Lower(char32_t c) {
  if (c < 0x80) return c >= 'A' && c <= 'Z' ? c + 32 : c;
  return utf8proc_tolower(static_cast<utf8proc_int32_t>(c));
}
char32_t Upper(char32_t c) {
  if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 32 : c;
  return utf8proc_toupper(static_cast<utf8proc_int32_t>(c));
}

// One character gives one character, though it may take more or fewer bytes than before, so the
// reserved size is only a first guess.
template <class Change>
std::string Mapped(std::string_view text, Change change) {
  std::string mapped;
  mapped.reserve(text.size());
  while (!text.empty()) AppendCharacter(mapped, change(TakeCharacter(text)));
  return mapped;
}

// In canonical form D: each base letter, then its marks.
std::vector<utf8proc_int32_t> TakeApart(std::string_view text) {
  const auto decompose = [&](utf8proc_int32_t* into, size_t room) {
    return utf8proc_decompose(reinterpret_cast<const utf8proc_uint8_t*>(text.data()),
                              static_cast<utf8proc_ssize_t>(text.size()), into,
                              static_cast<utf8proc_ssize_t>(room), UTF8PROC_DECOMPOSE);
  };
  std::vector<utf8proc_int32_t> characters(text.size() + 1);  // enough for nearly every text
  auto length = decompose(characters.data(), characters.size());
  // A negative length is an error, such as broken UTF-8. The repaired text is valid, so it doesn't
  // come back here for that.
  if (length < 0) return TakeApart(RepairUtf8(std::string(text)));
  // The length is what the text needs, even if the room was too small; then the list is incomplete
  // and a second run fills it.
  if (static_cast<size_t>(length) > characters.size()) {
    characters.resize(length);
    decompose(characters.data(), characters.size());
  }
  characters.resize(length);
  return characters;
}

std::string Text(std::span<const utf8proc_int32_t> characters) {
  std::string text;
  text.reserve(characters.size());
  for (auto character : characters) AppendCharacter(text, character);
  return text;
}

// Takes its own copy because utf8proc composes in place. The result can be shorter, as e and
// U+0301 become one é, so only the first part of the list counts.
std::string PutTogether(std::vector<utf8proc_int32_t> characters) {
  const auto length =
      utf8proc_normalize_utf32(characters.data(), static_cast<utf8proc_ssize_t>(characters.size()),
                               static_cast<utf8proc_option_t>(UTF8PROC_COMPOSE | UTF8PROC_STABLE));
  return Text(std::span(characters).first(length));
}

}  // namespace

bool IsWhiteSpace(char32_t c) {
  if (c < 0x80) return c == ' ' || (c >= '\t' && c <= '\r');
  // The next-line character is a control by category, so the test below would miss it.
  if (c == 0x85) return true;
  const auto category = CategoryOf(c);
  return category == UTF8PROC_CATEGORY_ZS || category == UTF8PROC_CATEGORY_ZL ||
         category == UTF8PROC_CATEGORY_ZP;
}
bool IsControl(char32_t c) { return c < 0x20 || (c >= 0x7F && c < 0xA0); }
bool HasControl(std::string_view text) {
  while (!text.empty())
    if (IsControl(TakeCharacter(text))) return true;
  return false;
}
bool IsFormat(char32_t c) { return CategoryOf(c) == UTF8PROC_CATEGORY_CF; }
// No such mark lies below U+0300, which spares most letters the lookup.
bool IsNonSpacingMark(char32_t c) { return c >= 0x300 && CategoryOf(c) == UTF8PROC_CATEGORY_MN; }
bool IsDigit(char32_t c) { return CategoryOf(c) == UTF8PROC_CATEGORY_ND; }

std::string Composed(std::string_view text) {
  return IsAscii(text) ? std::string(text) : PutTogether(TakeApart(text));
}
std::string LowerCase(std::string_view text) { return Mapped(text, Lower); }
std::string UpperCase(std::string_view text) { return Mapped(text, Upper); }

std::string SearchForm(std::string_view text) {
  if (IsAscii(text)) return LowerCase(text);
  std::vector<utf8proc_int32_t> characters = TakeApart(text);
  // Works only while the marks stand apart from their letters. Composing at the end is still
  // needed for what was taken apart without such marks, such as Korean syllables.
  std::erase_if(characters, IsNonSpacingMark);
  for (auto& character : characters) character = static_cast<utf8proc_int32_t>(Lower(character));
  return PutTogether(std::move(characters));
}

// First by letters alone, where ö and ü are letters of their own behind o and u; then by accents.
std::string AlphabeticalKey(std::string_view text) {
  // Greater than any ASCII letter, but less than the bytes of other characters: ö becomes o and
  // 0x7F, which sorts behind "oz" and before "p".
  constexpr char behindAllLetters = 0x7F;
  std::string key;
  char32_t last = 0;
  for (char32_t character : TakeApart(text)) {
    if (IsNonSpacingMark(character)) {
      // Other marks leave no trace in this part, so ó counts as o here. The umlaut and the double
      // acute give the same byte, so ö and ő are equal until the second part.
      if ((character == diaeresis || character == doubleAcute) && (last == 'o' || last == 'u'))
        key += behindAllLetters;
      continue;
    }
    last = Lower(character);
    AppendCharacter(key, last);
  }
  // The zero byte is less than any letter, so "ab" comes before "abc" whatever follows it. Behind
  // it the accents decide: "kor" comes before "kór". Texts that differ only in case get the same
  // key.
  return key + '\0' + LowerCase(text);
}

// There is no early test of the sizes, as two cases of a letter can differ in bytes.
bool SameIgnoringCase(std::string_view a, std::string_view b) {
  while (!a.empty() && !b.empty())
    if (Upper(TakeCharacter(a)) != Upper(TakeCharacter(b))) return false;
  return a.empty() && b.empty();
}

bool ContainsIgnoringCase(std::string_view text, std::string_view part) {
  // An empty part is found in every text.
  return UpperCase(text).find(UpperCase(part)) != std::string::npos;
}

// Compares the same upper-case forms as SameIgnoringCase, so a map holds two keys as equal just
// when that function does. The order is by code point, not by alphabet, and a text comes before
// its continuations.
bool LessIgnoringCase::operator()(std::string_view a, std::string_view b) const {
  while (!a.empty() && !b.empty()) {
    const char32_t first = Upper(TakeCharacter(a)), second = Upper(TakeCharacter(b));
    if (first != second) return first < second;
  }
  return a.empty() && !b.empty();
}

std::string_view Trim(std::string_view text) {
  // Reads ahead; the text itself moves on only once the character proves to be white space.
  std::string_view rest = text;
  while (!rest.empty() && IsWhiteSpace(TakeCharacter(rest))) text = rest;
  while (!text.empty()) {
    // Goes back from the last byte to the one that begins its character.
    size_t last = text.size() - 1;
    while (last > 0 && !BeginsCharacter(text[last])) --last;
    rest = text.substr(last);
    // If bytes remain, the tail was more than one character: in a space followed by a stray 0x80,
    // the step back lands on the space. Cutting there would remove the damaged byte as well.
    if (!IsWhiteSpace(TakeCharacter(rest)) || !rest.empty()) break;
    text = text.substr(0, last);
  }
  return text;
}

bool IsBlank(std::string_view text) {
  while (!text.empty())
    if (!IsWhiteSpace(TakeCharacter(text))) return false;
  return true;
}

std::string CollapseWhiteSpace(std::string_view text) {
  std::string collapsed;
  bool afterSpace = false;
  // Trimmed first, so a run of white space always has text on both sides, and its first character
  // writes the one space.
  for (std::string_view rest = Trim(text); !rest.empty();) {
    const char32_t character = TakeCharacter(rest);
    const bool space = IsWhiteSpace(character);
    if (!space) AppendCharacter(collapsed, character);
    if (space && !afterSpace) collapsed += ' ';
    afterSpace = space;
  }
  return collapsed;
}
