#pragma once
#include <string_view>

#include "ui/label_cache.h"

class QzMorvGame;

// Titles of letters and answers to questions, which the server writes with tokens.
class QuestLabels {
 public:
  explicit QuestLabels(QzMorvGame& game) : game(game) {}

  std::string_view QuestLabel(
      std::string_view source);  // in the player's language; lasts until the next frame

 private:
  QzMorvGame& game;
  QzLocalizedLabelCache cache;
};
