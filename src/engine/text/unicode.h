#pragma once
#include <string>
#include <string_view>

// What Unicode knows about characters and texts. No result depends on the device's language.

bool IsWhiteSpace(char32_t character);
bool IsControl(char32_t character);         // category Cc
bool IsFormat(char32_t character);          // category Cf: joiners, direction marks, …
bool IsNonSpacingMark(char32_t character);  // category Mn
bool IsDigit(char32_t character);           // of any script

bool HasControl(std::string_view text);

std::string Composed(std::string_view text);  // canonical form C
std::string LowerCase(std::string_view text);
std::string UpperCase(std::string_view text);

// For searches: lower case without accents. "Hol fejlődjek?" gives "hol fejlodjek?".
std::string SearchForm(std::string_view text);

// Texts sorted by this key stand in the order of the Hungarian alphabet, whatever their case.
std::string AlphabeticalKey(std::string_view text);

bool SameIgnoringCase(std::string_view a, std::string_view b);
bool ContainsIgnoringCase(std::string_view text, std::string_view part);
// For maps whose keys ignore case: std::map<std::string, Peer, LessIgnoringCase>.
struct LessIgnoringCase {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const;
};

std::string_view Trim(std::string_view text);           // of white space
bool IsBlank(std::string_view text);                    // empty or white space only
std::string CollapseWhiteSpace(std::string_view text);  // trimmed, and each run becomes one space
