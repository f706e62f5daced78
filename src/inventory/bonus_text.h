#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

using BonusLabels = std::unordered_map<int, std::string>;  // such as "Max. TP +%d", by the bonus's type

struct QzBonusText {
  static std::string Format(int type, int64_t value, std::string_view label);  // an empty label: it has none

  // Takes what it finds in the content's file. It throws at the first broken label; those before it count.
  static void ReadLabels(const std::string& text, BonusLabels& labels);
};
