#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "session/told_id.h"

// The quest letters, and the NPCs that quests point to.

struct QzLetter {
  int index = 0;
  std::string title;
};

struct QzQuestMarker235 {
  ToldId vid = 0;
};

struct QzLetters {
  int revision = 0;
  ToldId world235 = 0;                           // the world that the markers belong to
  std::optional<std::vector<QzLetter>> letters;  // none: nobody has told yet
  std::vector<QzQuestMarker235> targets;
};
