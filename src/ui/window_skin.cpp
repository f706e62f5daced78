/*
 * Draws window frames in one of two ways: three named kinds are painted in code by
 * PremiumSurface198, any other name is put together from nine pictures of the skin catalogue.
 * PcWindowTexture fetches one picture, and DrawPcFrame holds its drawing back until it has all
 * nine.
 */
#include "ui/window_skin.h"

#include "engine/base/log.h"
#include "engine/gui/gui.h"
#include "ui/kit.h"
#include "ui/window_layout.h"

namespace {

constexpr std::string_view PcNineSuffixes[] = {"TL", "T", "TR", "L", "Base", "R", "BL", "B", "BR"};

}  // namespace

Texture* PcWindowTexture(std::string_view key) {
  const AtlasSprite* sprite = UiKit::Now().windowSkin.art.Find(key);
  if (!sprite) return nullptr;
  // Picture may raise the failure count. Comparing before and after logs a new failure once, not
  // at each later call that finds nothing.
  const int before = sprite->retry.failures;
  Texture* picture = sprite->Picture();
  if (sprite->retry.failures > before)
    LogWarning("QZ_MORV_PC_WINDOW_SPRITE_FALLBACK key=" + std::string(key));
  return picture;
}

bool DrawPcFrame(const Rect& rect, std::string_view frame, float corner) {
  if (!(rect.width > 0 && rect.height > 0)) return false;
  if (frame == "board" || frame == "thin" || frame == "gold") {
    PremiumSurface198(rect, frame == "board" ? SurfaceRole::Shell : SurfaceRole::Panel);
    return true;
  }
  Texture* pictures[QzPcWindowLayout::pieces];
  bool complete = true;
  for (int i = 0; i < QzPcWindowLayout::pieces; ++i) {
    pictures[i] = PcWindowTexture(std::string(frame).append(PcNineSuffixes[i]));
    complete = complete && pictures[i];
  }
  // Asking for all nine first keeps a half-loaded frame off the screen.
  if (!complete) return false;
  for (int i = 0; i < QzPcWindowLayout::pieces; ++i) {
    const Rect piece = QzPcWindowLayout::Piece(rect, corner, i);
    // At twice the corner's width or less, the middle column has no width left and is skipped.
    if (piece.width > 0 && piece.height > 0) gui::Picture(piece, pictures[i]);
  }
  return true;
}
