#include "social/emojis.h"

#include "engine/base/log.h"
#include "engine/json/record.h"
#include "social/social_sprites.h"
#include "social/social_ui.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {
constexpr int columns = 8;
}

void Emojis::Read() {
  socialArtReadV166 = true;
  try {
    const auto art = ReadRecord<SocialArtV166>(UiKit::Now().questions.ContentText(socialArtFile));
    if (!art) return;
    for (const SocialSpriteV166& sprite : art->sprites)
      if (const auto part = PartBetween(sprite.left, sprite.top, sprite.right, sprite.bottom))
        socialSpritesV166[sprite.key] = {.file = sprite.file, .part = *part, .texture = {}};
  } catch (const std::exception& failure) {
    LogWarning("QZ_SOCIAL166_ART_PENDING reason=" + KindOf(failure));
  }
}

void Emojis::Draw(int emoji, const Rect& r) {
  if (!socialArtReadV166) Read();
  const auto sprite = socialSpritesV166.find("emoji" + std::to_string(emoji));
  if (Texture* picture = sprite == socialSpritesV166.end() ? nullptr : sprite->second.Picture())
    gui::Picture(r, picture, gui::Fit::Inside);
  else
    Text(r, QzSocialUiV166::EmojiToken(emoji), 10, Anchor::MiddleCenter);
}

int Emojis::Pick(const Rect& r) {
  int picked = 0;
  for (int i = 0; i < QzSocialUiV166::emojis; ++i) {
    const Rect cell{r.x + 12 + 48.0f * static_cast<float>(i % columns),
                    r.y + 58 + 43.0f * static_cast<float>(i / columns), 44, 40};
    if (gui::Repainting()) {
      PcThemeCell(cell);
      Draw(i + 1, {cell.x + 5, cell.y + 3, 34, 34});
    }
    if (UiHitAreaV158(cell)) picked = i + 1;
  }
  return picked;
}
