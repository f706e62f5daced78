/*
 * Measures texts with their style's padding, by their own line breaks in SizeOf and broken to a
 * width in HeightOf, cuts them short, and readies their letters in the atlas.
 */
#include <algorithm>

#include "engine/gui/context.h"
#include "engine/text/utf8.h"

namespace gui {

Vec2 SizeOf(std::string_view text, const Style& style) {
  Vec2 size{0, 0};
  while (true) {
    const size_t end = std::min(text.find('\n'), text.size());
    size = {std::max(size.x, WidthOf(text.substr(0, end), style)), size.y + LineHeight(style)};
    // The line is counted before this test, so an empty text is one line high, and a line break at
    // the end adds an empty line.
    if (end == text.size()) break;
    text.remove_prefix(end + 1);
  }
  return size + Vec2{style.padding.Across(), style.padding.Down()};
}

float HeightOf(std::string_view text, const Style& style, float width) {
  static std::vector<TextLine> lines;  // keeps its memory
  BreakLines(text, style, width - style.padding.Across(), lines);
  return static_cast<float>(lines.size()) * LineHeight(style) + style.padding.Down();
}

float LineHeight(const Style& style) { return Font::lineHeight * style.size; }

std::string Shorten(std::string_view text, const Style& style, float width) {
  const float room = width - style.padding.Across();
  if (WidthOf(text, style) <= room) return std::string(text);
  return std::string(text.substr(0, FittingPrefix(text, style, room))).append(ellipsis);
}

void PrepareGlyphs(std::string_view text, float size, bool bold) {
  // Without a current context there is neither a canvas to take the scale from nor an atlas to
  // fill.
  if (!guiNow) return;
  const float pixels = size * Placement(guiNow->canvas).Scale();
  for (std::string_view rest = text; !rest.empty();) {
    const char32_t character = TakeCharacter(rest);
    for (int shift = 0; shift < Atlas::shifts; ++shift)
      guiNow->painter.atlas.Letter(character, bold, pixels, shift, Tone::Light);
  }
}

}  // namespace gui
