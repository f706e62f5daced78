#include "engine/gui/text.h"

#include "engine/gui/gui.h"
#include "tests/engine/gui/panel.h"

namespace {

std::vector<std::string> Lines(std::string_view text, float width) {
  Style style;
  style.wrap = true;
  style.size = 10;
  std::vector<TextLine> lines;
  BreakLines(text, style, width, lines);
  std::vector<std::string> texts;
  for (const TextLine& line : lines) texts.emplace_back(line.text);
  return texts;
}

}  // namespace

TEST(Text, BreaksBetweenWords) {
  Style style;
  style.size = 10;
  auto widthOf = [&](std::string_view text) { return WidthOf(text, style); };
  const struct {
    std::string text;
    float width;
    std::vector<std::string> lines;
  } cases[] = {
      {"egy két három", widthOf("egy két"), {"egy két", "három"}},
      {"egy  két ", widthOf("egy"), {"egy", "két "}},
      {"egy\n\nkét", 100, {"egy", "", "két"}},
      {"őőőő ő", widthOf("őő"), {"őő", "őő", "ő"}},
      {"egy\u00a0két", widthOf("egy\u00a0k"), {"egy\u00a0k", "ét"}},
      {"", 100, {""}},
      {"őű", 1, {"ő", "ű"}},  // never less than a letter
  };
  for (const auto& c : cases) EXPECT_EQ(Lines(c.text, c.width), c.lines) << c.text;
}

TEST(Text, IsShortenedToTheLongestPrefixThatFits) {
  Style style;
  const float three = gui::SizeOf("Kép…", style).x;
  EXPECT_EQ(gui::Shorten("Képesség", style, three), "Kép…");
  EXPECT_EQ(gui::Shorten("Képesség", style, three - 1), "Ké…");
  EXPECT_EQ(gui::Shorten("Képesség", style, gui::SizeOf("Képesség", style).x), "Képesség");
  EXPECT_EQ(gui::Shorten("Képesség", style, 1), "…");
}

TEST(Font, HasAllLettersOfTheInterface) {
  for (bool bold : {false, true}) {
    Font& font = Font::Get(bold);
    const LetterPicture missing = font.Draw(0xE123, 32, 0);
    ASSERT_FALSE(missing.coverage.empty());
    for (char32_t letter : std::u32string_view(U"áéíóöőúüűÁÉÍÓÖŐÚÜŰ·…›‹×—–→↑↓↗↖✓•◇●○◢„“”’°−"))
      EXPECT_NE(font.Draw(letter, 32, 0).coverage, missing.coverage) << uint32_t(letter);
  }
  EXPECT_GT(Font::Get(true).Advance('m'), Font::Get(false).Advance('m'));
  EXPECT_LT(Font::Get(false).Kerning('A', 'V'), 0);
}
