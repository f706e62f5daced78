/*
 * Judges paths by their text alone, without looking for the files.
 */
#include "assets/content_path.h"

#include <algorithm>

bool IsInFolder(std::string_view path, std::string_view folder) {
  // Two dots are refused wherever they stand, even in a name like "a..b".
  return path.starts_with(folder) && path.find("..") == path.npos;
}

bool IsLowerHex(std::string_view text) {
  return std::ranges::all_of(text, [](char c) { return ('0' <= c && c <= '9') || ('a' <= c && c <= 'f'); });
}

bool IsHashed(std::string_view path, std::string_view folder, size_t digits,
              std::initializer_list<std::string_view> endings) {
  if (!path.starts_with(folder) || path.size() < folder.size() + digits) return false;
  path.remove_prefix(folder.size());
  // The ending has to be all that follows the digits.
  return IsLowerHex(path.substr(0, digits)) &&
         std::ranges::find(endings, path.substr(digits)) != endings.end();
}
