/*
 * Breaks text into lines, measures it and turns it into placed letters, which are kept for later
 * repaints. TextPictures::Get finds a stored picture or has Make build one: it breaks the lines,
 * shortens them if asked, then takes each letter from the atlas. Measuring and placing both walk
 * with a Pen, so kerning and advances agree between them. The pen counts in ems, line widths are
 * in units, and finished pictures are in pixels. Lines are views into the given text, which has to
 * outlive them.
 */
#include "engine/gui/text.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>

#include "engine/text/utf8.h"

namespace {

constexpr float widthSlack = 0.01f;   // units; a text fits the width that was measured for it
constexpr float heightSlack = 0.42f;  // ems; above small letters a line is empty, and may stand out

// Walks along a line; the pen stands where the next letter begins, in ems.
class Pen {
 public:
  explicit Pen(bool bold) : font(Font::Get(bold)) {}

  // Where the letter begins.
  float Write(char32_t character) {
    // Kerning moves the start of this letter, so it is added before the start is noted.
    at += font.Kerning(last, character);
    const float start = at;
    at += font.Advance(character);
    last = character;
    return start;
  }
  float At() const { return at; }

 private:
  Font& font;
  char32_t last = 0;
  float at = 0;
};

bool IsSpace(char32_t character) { return character == ' ' || character == '\t'; }

void WrapLine(std::string_view line, const Style& style, float width, std::vector<TextLine>& lines) {
  const float limit = (width + widthSlack) / style.size;
  // Each round yields one line and starts a new pen for what is left.
  while (true) {
    Pen pen(style.bold);
    size_t wordsEnd = 0, nextWord = 0;  // of the last word that is followed by a space
    float wordsWidth = 0;
    // Spaces at the start then don't count as the end of a word.
    bool afterSpace = true;
    std::string_view rest = line;
    size_t cut = 0;
    float cutWidth = 0;
    while (!rest.empty()) {
      const size_t at = line.size() - rest.size();
      const float before = pen.At();
      const char32_t character = TakeCharacter(rest);
      pen.Write(character);
      if (IsSpace(character)) {
        // Notes the width before the space, so that spaces at a line's end don't count.
        if (!afterSpace) wordsEnd = at, wordsWidth = before;
        nextWord = line.size() - rest.size();
        afterSpace = true;
        continue;
      }
      afterSpace = false;
      // The first character stays even if it is too wide; each line thus takes something, and the
      // loop ends.
      if (pen.At() <= limit || at == 0) continue;
      // One word alone may be too long; it is broken where the line ends.
      cut = wordsEnd > 0 ? wordsEnd : at;
      cutWidth = wordsEnd > 0 ? wordsWidth : before;
      if (wordsEnd == 0) nextWord = at;
      break;
    }
    if (cut == 0) {
      // Everything fitted. Trailing spaces stay in the text but not in its width, unless the line
      // is nothing but spaces.
      lines.push_back({line, (afterSpace && wordsEnd > 0 ? wordsWidth : pen.At()) * style.size});
      return;
    }
    lines.push_back({line.substr(0, cut), cutWidth * style.size});
    line.remove_prefix(nextWord);
  }
}

// Leaves out some of the box's fields, such as bold and wrap; Find compares text and box in full,
// so equal hashes do no harm.
uint64_t HashOf(std::string_view text, const TextBox& box) {
  uint64_t hash = std::hash<std::string_view>()(text);
  for (float part : {box.width, box.height, box.size, box.scale, float(box.anchor)})
    hash = (hash ^ std::bit_cast<uint32_t>(part)) * 0x9E3779B97F4A7C15u;
  return hash;
}

}  // namespace

// An empty text gives one empty line, and "a\n" gives two, the second one empty.
void BreakLines(std::string_view text, const Style& style, float width, std::vector<TextLine>& lines) {
  lines.clear();
  while (true) {
    const size_t end = std::min(text.find('\n'), text.size());
    const std::string_view line = text.substr(0, end);
    if (style.wrap)
      WrapLine(line, style, width, lines);
    else
      lines.push_back({line, WidthOf(line, style)});
    if (end == text.size()) return;
    text.remove_prefix(end + 1);
  }
}

void FitLines(std::string_view text, const Style& style, Vec2 box, std::vector<TextLine>& lines) {
  BreakLines(text, style, box.x, lines);
  const float room = (box.y / style.size + heightSlack) / Font::lineHeight;
  // Turned around with a negation so that a room that is not a number also ends up here, where one
  // line is left.
  if (lines.size() > 1 && !(room >= static_cast<float>(lines.size()))) {
    lines.resize(room > 1 ? static_cast<size_t>(room) : 1);
    // The last line takes as much as it can of what would follow.
    std::string_view& last = lines.back().text;
    const auto start = static_cast<size_t>(last.data() - text.data());
    last = text.substr(start, text.find('\n', start) - start);
    // Infinite, so that the loop below shortens this line in any case and shows that text is left
    // out, even if the line itself would fit.
    lines.back().width = std::numeric_limits<float>::infinity();
  }
  const float widest = std::max(box.x + widthSlack, WidthOf(ellipsis, style));  // a lone "×" stays
  for (TextLine& line : lines) {
    if (line.width <= widest) continue;
    // The prefix leaves room for the ellipsis. It may be empty, and then the ellipsis stands
    // alone.
    line.text = line.text.substr(0, FittingPrefix(line.text, style, box.x + widthSlack));
    line.width = WidthOf(line.text, style) + WidthOf(ellipsis, style);
    line.shortened = true;
  }
}

float WidthOf(std::string_view line, const Style& style) {
  Pen pen(style.bold);
  while (!line.empty()) pen.Write(TakeCharacter(line));
  return pen.At() * style.size;
}

// Gives the byte offset of the gap nearest to `x`. For a letter from 10 to 18 units the middle is
// 14: 13 gives the offset before it, 15 goes on to the next letter. Beyond the end it is the
// line's length.
size_t OffsetAt(std::string_view line, const Style& style, float x) {
  Pen pen(style.bold);
  for (std::string_view rest = line; !rest.empty();) {
    const size_t at = line.size() - rest.size();
    const float start = pen.Write(TakeCharacter(rest));
    if (x < (start + pen.At()) / 2 * style.size) return at;
  }
  return line.size();
}

// Counts in bytes but stops only where a character begins, so none is cut apart.
size_t FittingPrefix(std::string_view line, const Style& style, float width) {
  width -= WidthOf(ellipsis, style);
  Pen pen(style.bold);
  for (std::string_view rest = line; !rest.empty();) {
    const size_t at = line.size() - rest.size();
    pen.Write(TakeCharacter(rest));
    if (pen.At() * style.size > width) return at;
  }
  return line.size();
}

const TextPicture& TextPictures::Get(std::string_view text, const TextBox& box) {
  // Texts tend to come in the same order at each repaint, so the entry that followed the last one
  // before is tried first, which saves the hashing. The guess may be wrong, hence the full
  // comparison.
  Entry* entry = last ? last->next : nullptr;
  if (!entry || entry->text != text || entry->box != box) entry = &Find(text, box);
  if (last) last->next = entry;
  last = entry;
  entry->usedIn = repaint;
  return entry->picture;
}

TextPictures::Entry& TextPictures::Find(std::string_view text, const TextBox& box) {
  const uint64_t hash = HashOf(text, box);
  const auto [first, end] = entries.equal_range(hash);
  for (auto it = first; it != end; ++it)
    if (it->second.text == text && it->second.box == box) return it->second;
  if (entries.size() >= mostEntries) ForgetUnused();
  return entries.emplace(hash, Entry{std::string(text), box, Make(text, box)})->second;
}

void TextPictures::ForgetUnused() {
  // Keeps what was used in this repaint or the one before.
  std::erase_if(entries, [this](const auto& entry) { return entry.second.usedIn + 1 < repaint; });
  // These links may point to entries that were just erased.
  for (auto& entry : entries) entry.second.next = nullptr;
  // With 600 entries left the limit is at least 1200, so the next clearing doesn't follow at once.
  mostEntries = std::max(mostEntries, entries.size() * 2);
}

void TextPictures::Clear() {
  entries.clear();
  last = nullptr;
}

TextPicture TextPictures::Make(std::string_view text, const TextBox& box) {
  Style style;
  style.size = box.size;
  style.bold = box.bold;
  style.wrap = box.wrap;
  // The box is in pixels, while lines are broken in units.
  const Vec2 room = Vec2{box.width, box.height} / box.scale;
  box.shorten ? FitLines(text, style, room, lines) : BreakLines(text, style, room.x, lines);

  const float em = box.size * box.scale;
  const float height = static_cast<float>(lines.size()) * Font::lineHeight * em;
  // In row 1, a text of 20 in a box of 60 starts at 20. A text higher than the box gets a negative
  // top and stands out on both sides.
  float top = (box.height - height) * static_cast<float>(RowOf(box.anchor)) / 2;
  TextPicture picture;
  IVec2 low{std::numeric_limits<int>::max()}, high{std::numeric_limits<int>::min()};
  for (const TextLine& line : lines) {
    const float left = (box.width - line.width * box.scale) * static_cast<float>(ColumnOf(box.anchor)) / 2;
    // Whole pixels downwards, so that all letters of a line share one baseline; only sideways do
    // they stand on fractions.
    const int baseline = static_cast<int>(std::lround(top + Font::ascent * em));
    Pen pen(box.bold);
    const auto add = [&](char32_t character) {
      // With four shifts, a letter at 10.3 pixels gives 41, which is pixel 10 and shift 1. The
      // mask and the `>> 2` below depend on that number of shifts.
      const auto at = std::lround((left + pen.Write(character) * em) * Atlas::shifts);
      const AtlasLetter& letter =
          atlas.Letter(character, box.bold, em, static_cast<int>(at & (Atlas::shifts - 1)), box.tone);
      // A space, for instance, has no picture, but the pen has already moved on.
      if (letter.spot.width == 0) return;
      const int x = static_cast<int>(at >> 2) + letter.left, y = baseline + letter.top;
      const AtlasSpot& spot = letter.spot;
      const Sides place{float(x), float(y), float(x + spot.width), float(y + spot.height)};
      const Sides uv{float(spot.x), float(spot.y), float(spot.x + spot.width), float(spot.y + spot.height)};
      picture.letters.push_back({place, uv * (1.0f / Atlas::side)});
      // Neighbouring letters on the same atlas page form one run; a change of page starts another.
      if (picture.runs.empty() || picture.runs.back().page != spot.page)
        picture.runs.push_back({spot.page, 0});
      ++picture.runs.back().count;
      low = glm::min(low, IVec2{x, y});
      high = glm::max(high, IVec2{x + spot.width, y + spot.height});
    };
    for (std::string_view rest = line.text; !rest.empty();) add(TakeCharacter(rest));
    if (line.shortened) add(U'…');
    top += Font::lineHeight * em;
  }
  // Without letters, `low` and `high` still hold their extreme start values, so `covers` is left
  // as it was.
  if (!picture.letters.empty())
    picture.covers = {float(low.x), float(low.y), float(high.x - low.x), float(high.y - low.y)};
  return picture;
}
