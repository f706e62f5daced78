#pragma once
#include <functional>
#include <string_view>

// For maps that are searched without making a string:
//   std::unordered_map<std::string, Icon, TextHash, std::equal_to<>>
struct TextHash {
  using is_transparent = void;
  size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
