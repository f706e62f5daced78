/*
 * Lays the emojis out as a grid of eight columns and reports which cell was hit, counting from 1
 * so that 0 can mean none.
 */
#include "social/emojis.h"

#include "social/social_ui.h"
#include "ui/ui.h"

namespace {
constexpr int columns = 8;
}

void Emojis::Draw(int emoji, const Rect& r) {
  if (!art.SocialSpriteDrawV166("emoji" + std::to_string(emoji), r))
    Text(r, QzSocialUiV166::EmojiToken(emoji), 10, Anchor::MiddleCenter);
}

int Emojis::Pick(const Rect& r) {
  int picked = 0;
  for (int i = 0; i < QzSocialUiV166::emojis; ++i) {
    // Index 9 is column 1 of row 1: its cell begins 60 right of and 95 below the corner.
    const Rect cell{r.x + 12 + 48.0f * static_cast<float>(i % columns),
                    r.y + 52 + 43.0f * static_cast<float>(i / columns), 44, 40};
    if (gui::Repainting()) {
      SkinSmallFrame(cell);
      Draw(i + 1, {cell.x + 5, cell.y + 3, 34, 34});
    }
    if (UiHitAreaV158(cell)) picked = i + 1;
  }
  return picked;
}
