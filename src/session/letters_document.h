#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The quest letters, and the NPCs that quests point to.

struct QzLetter {
  int index = 0;
  std::string title;
};

struct QzQuestMarker235 {
  int64_t vid = 0;
};

struct QzLetters {
  int revision = 0;
  int64_t world235 = 0;                          // the world that the markers belong to
  std::optional<std::vector<QzLetter>> letters;  // none: nobody has told yet
  std::vector<QzQuestMarker235> targets;
};
