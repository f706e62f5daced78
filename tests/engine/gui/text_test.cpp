/*
 * Checks how text is measured, broken into lines and shortened, and that the fonts have the
 * letters it needs. Widths in the cases are measured with the same style instead of written as
 * numbers, so the tests don't depend on the font's exact measures.
 */
#include "engine/gui/text.h"

#include "engine/gui/gui.h"
#include "tests/engine/gui/panel.h"

namespace {

// Uses the same size, 10, as the test that measures the widths; with another one the breaks would
// move.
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
  // Spaces at a break disappear, those at the end of the text stay. A no-break space is no place
  // to break, so that word is cut between letters like any other that is too long. Empty text is
  // still one line.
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
  // One unit less than needed costs a whole letter, since the dots need their room, too.
  EXPECT_EQ(gui::Shorten("Képesség", style, three - 1), "Ké…");
  EXPECT_EQ(gui::Shorten("Képesség", style, gui::SizeOf("Képesség", style).x), "Képesség");
  EXPECT_EQ(gui::Shorten("Képesség", style, 1), "…");
}

TEST(Text, GivesWayToDotsWhereItsBoxHasNoRoom) {
  Style style;
  style.size = 10;  // a line is 12 high
  style.wrap = true;
  const auto widthOf = [&](std::string_view text) { return WidthOf(text, style); };
  const struct {
    std::string text;
    Vec2 box;
    std::string shown;
  } cases[] = {
      {"egy két három", {widthOf("egy két"), 24}, "egy két|három"},
      {"egy két három",
       {widthOf("egy két"), 20},
       "egy két|három"},  // what is above small letters doesn't count
      {"egy két három", {widthOf("egy két…"), 12}, "egy két…"},
      {"egy két három négy", {widthOf("három…"), 24}, "egy két|három…"},
      {"egy\nkét", {100, 12}, "egy…"},
      {"őőőő", {widthOf("őő…"), 12}, "őő…"},
      {"egy két", {100, 1}, "egy két"},
      {"×", {1, 12}, "×"},
      {"egy", {100, std::numeric_limits<float>::quiet_NaN()}, "egy"},
  };
  for (const auto& c : cases) {
    std::vector<TextLine> lines;
    FitLines(c.text, style, c.box, lines);
    std::string shown;
    // Joins the lines with a bar and adds the dots here, as a shortened line only carries a mark
    // for them.
    for (const TextLine& line : lines)
      shown.append(shown.empty() ? "" : "|").append(line.text).append(line.shortened ? "…" : "");
    EXPECT_EQ(shown, c.shown);
  }
}

TEST(Font, HasAllLettersOfTheInterface) {
  for (bool bold : {false, true}) {
    Font& font = Font::Get(bold);
    // A code from the private use area, which stands for the picture of a letter that the font
    // lacks.
    const LetterPicture missing = font.Draw(0xE123, 32, 0);
    // Without a visible picture the comparison below would say little.
    ASSERT_FALSE(missing.coverage.empty());
    for (char32_t letter : std::u32string_view(U"áéíóöőúüűÁÉÍÓÖŐÚÜŰ·…›‹×—–→↑↓↗↖✓•◇●○◢„“”’°−"))
      EXPECT_NE(font.Draw(letter, 32, 0).coverage, missing.coverage) << uint32_t(letter);
  }
  EXPECT_GT(Font::Get(true).Advance('m'), Font::Get(false).Advance('m'));
  EXPECT_LT(Font::Get(false).Kerning('A', 'V'), 0);
}
