#pragma once
#include <cstddef>
#include <string>
#include <string_view>

// All texts are UTF-8. What comes from outside is checked or repaired once, where it comes in.
bool IsUtf8(std::string_view bytes);
// Each broken sequence becomes U+FFFD. A byte-order mark stays in the text.
std::string RepairUtf8(std::string bytes);

// Limits and cuts count UTF-16 units, as the server and the content's makers do.
size_t Utf16Length(std::string_view text);
inline bool IsLonger(std::string_view text, size_t units) {
  // Few texts need counting: a unit takes one to three bytes. More are damaged, or too many.
  return text.size() > units && (text.size() > 3 * units || Utf16Length(text) > units);
}
// The byte at which that many units have passed; a character that would be split is left out.
size_t Utf16Offset(std::string_view text, size_t units);
inline std::string_view Utf16Cut(std::string_view text, size_t most) {
  return text.substr(0, Utf16Offset(text, most));
}

// False for the later bytes of a character.
inline bool BeginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

// Character by character:
//   for (std::string_view rest = text; !rest.empty();) Draw(TakeCharacter(rest));
char32_t TakeBrokenOrLong(std::string_view& rest);
inline char32_t TakeCharacter(std::string_view& rest) {  // U+FFFD for a broken sequence
  const auto first = static_cast<unsigned char>(rest.front());
  if (first >= 0x80) return TakeBrokenOrLong(rest);
  rest.remove_prefix(1);
  return first;
}
void AppendCharacter(std::string& text, char32_t character);
