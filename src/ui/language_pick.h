#pragma once
#include <string_view>

// Every text that the code shows is written in both languages, side by side.
constexpr std::string_view LL(std::string_view hungarian, std::string_view english, bool inEnglish) {
  return inEnglish ? english : hungarian;
}

bool InEnglish();  // the player reads English

inline std::string_view LL(std::string_view hungarian, std::string_view english) {
  return LL(hungarian, english, InEnglish());
}

// The same for a text that stands in a table.
struct Wording {
  std::string_view hungarian, english;
};
constexpr std::string_view LL(const Wording& text, bool inEnglish) {
  return LL(text.hungarian, text.english, inEnglish);
}
inline std::string_view LL(const Wording& text) { return LL(text, InEnglish()); }
