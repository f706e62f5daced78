/*
 * Decodes, writes and measures UTF-8. The decoder takes over from TakeCharacter for bytes from
 * 0x80 up and removes at least one byte whatever it finds, so loops over a text end. The UTF-16
 * measures look only at the kind of each byte and don't decode for their count.
 */
#include "engine/text/utf8.h"

#include <simdjson.h>

#include <algorithm>
#include <cstdint>
#include <cstring>

namespace {

constexpr char32_t broken = 0xFFFD;

bool IsFourByteLead(char byte) { return static_cast<unsigned char>(byte) >= 0xF0; }

}  // namespace

bool IsUtf8(std::string_view bytes) { return simdjson::validate_utf8(bytes.data(), bytes.size()); }

std::string RepairUtf8(std::string bytes) {
  if (IsUtf8(bytes)) return bytes;
  std::string text;
  text.reserve(bytes.size());
  // The result can outgrow the reserved size, as one broken byte becomes the three bytes of
  // U+FFFD.
  for (std::string_view rest = bytes; !rest.empty();) AppendCharacter(text, TakeCharacter(rest));
  return text;
}

// One unit for each byte, none for those that continue a character, two for the first of four.
size_t Utf16Length(std::string_view text) {
  using Lanes = int8_t __attribute__((vector_size(16)));
  // Each block changes a lane by at most one, so 127 blocks keep it between -127 and 127; one sum
  // over a longer text could overflow.
  constexpr size_t mostBlocks = 127;  // what a lane can count
  size_t units = text.size();
  while (text.size() >= sizeof(Lanes)) {
    const size_t blocks = std::min(text.size() / sizeof(Lanes), mostBlocks);
    Lanes extra{};
    for (size_t i = 0; i < blocks; ++i) {
      Lanes bytes;
      // Copied, as the text needn't be aligned for a vector.
      std::memcpy(&bytes, text.data() + i * sizeof(Lanes), sizeof(Lanes));
      // A comparison gives -1 in the lanes where it holds.
      extra += ((bytes & int8_t(0xC0)) == int8_t(0x80)) - ((bytes & int8_t(0xF0)) == int8_t(0xF0));
    }
    // A negative lane wraps when added to the unsigned sum, which subtracts it as meant. é is 2
    // bytes less 1, so 1 unit; a character of four bytes is 4 less 3 plus 1, so 2.
    for (size_t i = 0; i < sizeof(Lanes); ++i) units += extra[i];
    text.remove_prefix(blocks * sizeof(Lanes));
  }
  // The same count for the fewer than 16 bytes that are left.
  for (char byte : text) units += IsFourByteLead(byte) - !BeginsCharacter(byte);
  return units;
}

size_t Utf16Offset(std::string_view text, size_t units) {
  if (text.size() <= units) return text.size();  // no character has more units than bytes
  size_t at = 0;
  for (std::string_view rest = text; !rest.empty(); at = text.size() - rest.size()) {
    const size_t needed = IsFourByteLead(rest.front()) ? 2 : 1;
    // In "a" and an emoji with 2 units allowed, one is left after the "a", the emoji needs two,
    // and the offset stays at 1.
    if (units < needed) break;
    units -= needed;
    TakeCharacter(rest);
  }
  return at;
}

char32_t TakeBrokenOrLong(std::string_view& rest) {
  const auto first = static_cast<unsigned char>(rest.front());
  // The second byte's range keeps out what is needlessly long, surrogates, and what lies past U+10FFFF.
  unsigned char low = 0x80, high = 0xBF;
  // Stays 1 for a byte that can't begin a character: a stray later byte, 0xC0, 0xC1, or 0xF5 and
  // above. That one byte is removed as broken.
  size_t length = 1;
  char32_t character = broken;
  if (first >= 0xC2 && first <= 0xDF) {
    length = 2, character = first & 0x1F;
  } else if (first >= 0xE0 && first <= 0xEF) {
    length = 3, character = first & 0x0F;
    // E0 80 would start a character below U+0800, which fits in two bytes.
    if (first == 0xE0) low = 0xA0;
    // ED A0 would start the surrogates at U+D800.
    if (first == 0xED) high = 0x9F;
  } else if (first >= 0xF0 && first <= 0xF4) {
    length = 4, character = first & 0x07;
    if (first == 0xF0) low = 0x90;
    if (first == 0xF4) high = 0x8F;
  }
  for (size_t i = 1; i < length; ++i) {
    // Past the end a 0 stands in, which is below the range, so a cut-off character is broken too.
    const unsigned char next = i < rest.size() ? rest[i] : 0;
    if (next < low || next > high) {
      // The byte that didn't fit stays for the next call: E2 82 41 gives U+FFFD and then "A".
      rest.remove_prefix(i);
      return broken;
    }
    // C3 A9: 3 shifted by six is 0xC0, and with 0x29 that makes 0xE9, é.
    character = character << 6 | (next & 0x3F);
    low = 0x80, high = 0xBF;
  }
  rest.remove_prefix(length);
  return character;
}

void AppendCharacter(std::string& text, char32_t character) {
  // Six bits for each later byte: U+20AC gives E2, 82, AC.
  const auto follower = [&](int shift) { return static_cast<char>(0x80 | (character >> shift & 0x3F)); };
  if (character < 0x80) {
    text += static_cast<char>(character);
  } else if (character < 0x800) {
    text += {static_cast<char>(0xC0 | character >> 6), follower(0)};
  } else if (character < 0x10000) {
    text += {static_cast<char>(0xE0 | character >> 12), follower(6), follower(0)};
  } else {
    text += {static_cast<char>(0xF0 | character >> 18), follower(12), follower(6), follower(0)};
  }
}
