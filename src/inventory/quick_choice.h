#pragma once
#include <optional>

#include "engine/base/math.h"

class QzMorvGame;

// Where the player chooses the quick slot that a thing, a skill or an emotion gets. Each way to show them
// tells which one is pressed.
//
//   if (const auto slot = choice.Draw({674, 308}); slot && slots.BindQuick(content, *slot)) End();
class QuickChoice {
 public:
  explicit QuickChoice(QzMorvGame& game) : game(game) {}

  void Begin();                          // with the page that shows
  std::optional<int> Draw(Vec2 corner);  // all pages, and what they hold, on 330 x 188 units
  // Only the names of the page that shows, in two columns; tells the place on it, as `BindQuickItem` takes
  // it.
  std::optional<int> DrawNames(const Rect& first, Vec2 step, bool allowed) const;

 private:
  QzMorvGame& game;
  int page = 0;
};
