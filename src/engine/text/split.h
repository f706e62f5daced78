#pragma once
#include <string_view>
#include <vector>

// The pieces point into the text that was given.

std::vector<std::string_view> Split(std::string_view text, char separator);  // empty pieces stay
std::vector<std::string_view> SplitWords(std::string_view text, std::string_view separators = " \t");

// Which lines a table's reader passes over. It matters: a line that one table skips is a fault in another.
enum class SkipLines {
  None,
  Empty,    // before the carriage returns at their ends are removed
  Trimmed,  // empty after that
  White     // nothing but white space
};
std::vector<std::string_view> Lines(std::string_view text, SkipLines skip = SkipLines::Trimmed);
