#pragma once
#include <optional>
#include <string>
#include <vector>

// The content's document of English texts: "locale/display-en-v222.json".

struct QzTranslationRow222 {
  std::string hu, en;
};

struct QzTranslationData222 {
  static constexpr int current = 222;
  int schema = 0;
  std::optional<std::vector<QzTranslationRow222>> rows;
};
