#pragma once
#include <string>
#include <string_view>

struct QzTextPolicy {
  // Without the game's markup for colours, links and pictures, and without control characters.
  // What lies beyond 8192 UTF-16 units is dropped.
  static std::string Plain(std::string_view text);
};
