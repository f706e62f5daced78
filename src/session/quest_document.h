#pragma once
#include <optional>
#include <string>
#include <vector>

struct QzQuest {
  int serial = -1;                    // -1: no dialogue
  std::optional<std::string> source;  // the page, which the text module turns into a QzQuestPage
};

struct QzQuestImage {
  int item = 0;
  std::string title, description;
};

struct QzQuestPage {
  std::string text;
  std::vector<std::string> choices;
  std::vector<QzQuestImage> images;
  bool supported = false, next = false, done = false, input = false, pending = false;
};
