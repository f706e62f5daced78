#include "companions/windows_1250.h"

#include "engine/text/utf8.h"

namespace {

constexpr char32_t firstOther = 0x80;  // below, bytes are ASCII

// What the bytes from 0x80 on stand for. Five of them have no character and stand for themselves.
constexpr std::u32string_view others =
    U"€\201‚\203„…†‡\210‰Š‹ŚŤŽŹ\220‘’“”•–—\230™š›śťžź"
    U"\u00A0ˇ˘Ł¤Ą¦§¨©Ş«¬\u00AD®Ż°±˛ł´µ¶·¸ąş»Ľ˝ľż"
    U"ŔÁÂĂÄĹĆÇČÉĘËĚÍÎĎĐŃŇÓÔŐÖ×ŘŮÚŰÜÝŢß"
    U"ŕáâăäĺćçčéęëěíîďđńňóôőö÷řůúűüýţ˙";

uint8_t Encoded(char32_t character) {
  if (character < firstOther) return static_cast<uint8_t>(character);
  const size_t place = others.find(character);
  return place == others.npos ? '?' : static_cast<uint8_t>(firstOther + place);
}

}  // namespace

std::vector<uint8_t> ToWindows1250(std::string_view text) {
  std::vector<uint8_t> bytes;
  bytes.reserve(text.size());  // so that no part of a password is left where it grew
  while (!text.empty()) bytes.push_back(Encoded(TakeCharacter(text)));
  return bytes;
}

std::string FromWindows1250(std::span<const uint8_t> bytes) {
  std::string text;
  for (const uint8_t byte : bytes)
    AppendCharacter(text, byte < firstOther ? byte : others[byte - firstOther]);
  return text;
}
