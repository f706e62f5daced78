/*
 * Breaks a message into runs of text and emojis, placed on lines of equal height. The constructor
 * hands one token or character at a time to a Pen, which collects letters until an emoji, a new
 * line or the end makes them a run. Lines break between characters, without regard to words.
 */
#include "social/whisper_runs.h"

#include <algorithm>

#include "engine/text/utf8.h"
#include "social/social_ui.h"

namespace {

constexpr size_t longestText = 2048;  // UTF-16 units
constexpr float leastWidth = 40;

struct Pen {
  QzWhisperRunsV166& made;
  const float width, lineHeight;
  const QzWhisperRunsV166::Measure& measure;
  std::string line = {};  // that isn't a run yet
  float start = 0, x = 0, y = 0;

  void Flush() {
    if (!line.empty()) made.Runs.push_back({line, 0, {start, y, measure(line) + 2, lineHeight}});
    line.clear();
    start = x;
  }
  void NextLine() {
    Flush();
    start = x = 0;
    y += lineHeight;
  }
  void MakeRoom(float wanted) {
    // At the start of a line nothing breaks, so even what is wider than the line gets placed. With
    // a width of 100 and x at 80, an emoji of 24 goes to the next line.
    if (x > 0 && x + wanted > width) NextLine();
  }
  void Write(std::string_view letter) {
    const float wanted = measure(letter);
    MakeRoom(wanted);
    line += letter;
    x += wanted;
  }
  void Put(int emoji) {
    MakeRoom(lineHeight);
    Flush();
    made.Runs.push_back({{}, emoji, {x, y, lineHeight, lineHeight}});
    start = x += lineHeight;
  }
};

}  // namespace

QzWhisperRunsV166::QzWhisperRunsV166(std::string_view text, float width, float lineHeight,
                                     const Measure& measure) {
  Pen pen{*this, std::max(width, leastWidth), lineHeight, measure};
  for (text = Utf16Cut(text, longestText); !text.empty();) {
    if (const int emoji = QzSocialUiV166::EmojiAt(text)) {
      pen.Put(emoji);
      text.remove_prefix(QzSocialUiV166::tokenLength);
      continue;
    }
    std::string_view rest = text;
    TakeCharacter(rest);
    const std::string_view letter = text.substr(0, text.size() - rest.size());
    // A "\r" is dropped, so "\r\n" breaks once.
    if (letter == "\n")
      pen.NextLine();
    else if (letter != "\r")
      pen.Write(letter);
    text = rest;
  }
  // Without this the letters after the last break would be lost.
  pen.Flush();
  // An empty text has no runs, but still the height of one line.
  Height = pen.y + lineHeight;
}
