/*
 * Cuts a text into views without copying it. Lines takes the pieces of Split, then removes
 * carriage returns and filters.
 */
#include "engine/text/split.h"

#include <algorithm>

#include "engine/text/unicode.h"

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  for (;;) {
    // Without a separator the rest is the last piece, so even an empty text gives one piece, and
    // "a,,b" gives three.
    const size_t end = text.find(separator);
    pieces.push_back(text.substr(0, end));
    if (end == std::string_view::npos) return pieces;
    text.remove_prefix(end + 1);
  }
}

std::vector<std::string_view> SplitWords(std::string_view text, std::string_view separators) {
  std::vector<std::string_view> words;
  // Jumps over a whole run of separators, so no word is empty.
  for (size_t start = 0; (start = text.find_first_not_of(separators, start)) != std::string_view::npos;) {
    const size_t end = std::min(text.find_first_of(separators, start), text.size());
    words.push_back(text.substr(start, end - start));
    start = end;
  }
  return words;
}

std::vector<std::string_view> Lines(std::string_view text, SkipLines skip) {
  std::vector<std::string_view> lines;
  for (std::string_view raw : Split(text, '\n')) {
    const std::string_view line = raw.substr(0, raw.find_last_not_of('\r') + 1);
    // A raw line of just "\r" shows the difference: Empty keeps it as an empty line, Trimmed and
    // White drop it. With None, a final line break leaves an empty last line.
    const bool skipped = (skip == SkipLines::Empty && raw.empty()) ||
                         (skip == SkipLines::Trimmed && line.empty()) ||
                         (skip == SkipLines::White && IsBlank(line));
    if (!skipped) lines.push_back(line);
  }
  return lines;
}
