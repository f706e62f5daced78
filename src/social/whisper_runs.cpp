#include "social/whisper_runs.h"

#include <algorithm>

#include "engine/text/utf8.h"
#include "social/social_ui.h"

namespace {

constexpr size_t longestText = 2048;  // UTF-16 units
constexpr float leastWidth = 40;

// A word, or a single space.
size_t WordLength(std::string_view text) {
  size_t length = 1;
  const size_t end = text[0] == ' ' ? 1 : std::min(text.find_first_of(" \r\n"), text.size());
  while (length < end && !QzSocialUiV166::EmojiAt(text.substr(length))) ++length;
  return length;
}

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
    if (x > 0 && x + wanted > width) NextLine();
  }
  void Write(std::string_view text) {
    line += text;
    x = start + measure(line);
  }
  void WriteWord(std::string_view word) {
    const float wanted = measure(word);
    if (word != " ") MakeRoom(std::min(wanted, width));
    if (wanted <= width) return Write(word);
    while (!word.empty()) {
      std::string_view rest = word;
      TakeCharacter(rest);
      const std::string_view letter = word.substr(0, word.size() - rest.size());
      MakeRoom(measure(letter));
      Write(letter);
      word = rest;
    }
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
    size_t taken = 1;
    if (const int emoji = QzSocialUiV166::EmojiAt(text)) {
      pen.Put(emoji);
      taken = QzSocialUiV166::tokenLength;
    } else if (text[0] == '\n') {
      pen.NextLine();
    } else if (text[0] != '\r') {
      taken = WordLength(text);
      pen.WriteWord(text.substr(0, taken));
    }
    text.remove_prefix(taken);
  }
  pen.Flush();
  Height = pen.y + lineHeight;
}
