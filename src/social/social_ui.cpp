#include "social/social_ui.h"

#include <algorithm>

namespace {

constexpr float column = 140, row = 48, button = 132, buttonHeight = 44, edge = 24, narrowest = 440;

float Head(bool health) { return health ? 78 : 52; }
int Columns(float width) { return std::clamp(static_cast<int>((width - edge) / column), 1, 4); }

}  // namespace

Rect QzSocialUiV166::Target(const Rect& safe, int actions, bool health) {
  const int columns = Columns(safe.width - edge), rows = (actions + columns - 1) / columns;
  const float wanted = static_cast<float>(std::min(actions, columns)) * column + edge;
  const float width = std::min(safe.width - edge, std::max(narrowest, wanted));
  const float below = actions == 0 ? 8 : static_cast<float>(rows) * row + 12;
  return {safe.Center().x - width / 2, safe.y + 12, width, Head(health) + below};
}

// The last row's are in the middle, too.
Rect QzSocialUiV166::TargetButton(const Rect& target, int actions, int index, bool health) {
  const int columns = Columns(target.width), line = index / columns;
  const auto inRow = static_cast<float>(std::min(columns, actions - line * columns));
  return {target.Center().x - (inRow * column - 8) / 2 + column * static_cast<float>(index % columns),
          target.y + Head(health) + 4 + row * static_cast<float>(line), button, buttonHeight};
}
