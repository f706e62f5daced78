#pragma once
#include <array>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

// A letter's picture: how far each pixel is covered, 0 to 255, the top row first.
struct LetterPicture {
  int width = 0, height = 0;
  int left = 0, top = 0;  // from the pen on the baseline, upwards positive
  std::vector<uint8_t> coverage;
};

// The interface's font in one weight: Open Sans, and DejaVu Sans for what that lacks.
// Lengths are parts of the em, so that they are the same at every size.
class Font {
 public:
  static Font& Get(bool bold);  // an InputOutputError when it isn't installed
  ~Font();

  // A line holds accented capitals and descenders, and no more: panels are laid out for it.
  static constexpr float ascent = 0.95f, lineHeight = 1.2f;

  float Advance(char32_t character) {
    return character < latin.size() ? latin[character].advance : Find(character).advance;
  }
  float Kerning(char32_t left, char32_t right) {
    return left < latin.size() && right < latin.size() ? LatinKerning(left)[right] : 0;
  }

  // `shift`: how far right of a whole pixel the pen stands, 0 to 1.
  LetterPicture Draw(char32_t character, float pixels, float shift);

 private:
  struct Face;
  struct Letter {
    Face* face = nullptr;
    unsigned glyph = 0;
    float advance = 0;
  };
  static constexpr size_t latinEnd = 0x180;
  using KerningRow = std::array<float, latinEnd>;

  explicit Font(bool bold);
  Letter Load(char32_t character) const;
  const Letter& Find(char32_t character);
  const KerningRow& LatinKerning(char32_t left) { return kerning[left] ? *kerning[left] : LoadKerning(left); }
  const KerningRow& LoadKerning(char32_t left);

  std::vector<std::unique_ptr<Face>> faces;  // the first that has a letter draws it
  std::array<Letter, latinEnd> latin;
  std::unordered_map<char32_t, Letter> others;
  std::array<std::unique_ptr<KerningRow>, latinEnd> kerning;
};
