#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/gui/atlas.h"
#include "engine/gui/font.h"
#include "engine/gui/style.h"

// 0, 1 or 2: left, middle, right; and from the top down.
inline int ColumnOf(Anchor anchor) { return static_cast<int>(anchor) % 3; }
inline int RowOf(Anchor anchor) { return static_cast<int>(anchor) / 3; }

// One line of a text in its style. Widths are in the units of the rectangles.
struct TextLine {
  std::string_view text;
  float width = 0;         // without spaces at its end, when it was wrapped
  bool shortened = false;  // "…" follows, and counts in the width
};

// The lines as they stand in a box of that width. There is always at least one.
void BreakLines(std::string_view text, const Style& style, float width, std::vector<TextLine>& lines);
// The same in a box: what it has no room for gives way to "…". One line is always there.
void FitLines(std::string_view text, const Style& style, Vec2 box, std::vector<TextLine>& lines);

float WidthOf(std::string_view line, const Style& style);
size_t OffsetAt(std::string_view line, const Style& style, float x);  // the gap between letters nearest to x
constexpr std::string_view ellipsis = "…";
// The length of the longest that leaves room for "…" after it.
size_t FittingPrefix(std::string_view line, const Style& style, float width);

// A text ready to be drawn, in whole pixels from its box's corner.
struct TextPicture {
  struct Letter {
    Sides place, uv;
  };
  struct Run {  // of letters from the same page of the atlas
    int page;
    int count;
  };
  std::vector<Letter> letters;
  std::vector<Run> runs;
  Rect covers;  // pixels
};

// Everything besides the text that its picture depends on.
struct TextBox {
  float width = 0, height = 0;  // pixels
  float scale = 1;              // pixels for a unit
  float size = 0;               // units
  Anchor anchor = Anchor::UpperLeft;
  bool bold = false, wrap = false, shorten = false;
  Tone tone = Tone::Light;

  bool operator==(const TextBox&) const = default;
};

// Remembers the pictures of texts that were drawn lately.
class TextPictures {
 public:
  explicit TextPictures(Atlas& atlas) : atlas(atlas) {}
  void BeginRepaint() { ++repaint, last = nullptr; }
  const TextPicture& Get(std::string_view text, const TextBox& box);
  void Clear();  // the atlas began anew

 private:
  struct Entry {
    std::string text;
    TextBox box;
    TextPicture picture;
    unsigned usedIn = 0;    // repaint
    Entry* next = nullptr;  // what was asked for after it the last time, and mostly will be again
  };

  Entry& Find(std::string_view text, const TextBox& box);
  void ForgetUnused();
  TextPicture Make(std::string_view text, const TextBox& box);

  Atlas& atlas;
  std::unordered_multimap<uint64_t, Entry> entries;  // by hash
  size_t mostEntries = 4096;
  unsigned repaint = 0;
  Entry* last = nullptr;
  std::vector<TextLine> lines;
};
