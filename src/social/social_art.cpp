/*
 * Draws social sprites and buttons, with a frame and caption where a sprite can't be drawn.
 */
#include "social/social_art.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

std::string_view StateOf(const Rect& r) {
  // A disabled button, or one the pointer isn't on, keeps the plain key.
  if (!gui::enabled || !r.Contains(gui::Pointer())) return "";
  return UiKit::Now().GetEngine().input.GetMouse().Held() ? "Down" : "Over";
}

}  // namespace

bool SocialArt::SocialSpriteDrawV166(std::string_view key, const Rect& r) {
  return art.Draw(key, r, key == "name" ? gui::Fit::Stretch : gui::Fit::Inside);
}

bool SocialArt::SocialArtButtonV166(const Rect& r, std::string_view key, std::string_view caption,
                                    bool allowed) {
  const gui::Keep keep;
  // Narrows what was set outside: allowed can't enable a button in a disabled surrounding.
  gui::enabled = gui::enabled && allowed;
  if (!gui::enabled) gui::color.a *= 0.45f;
  if (gui::Repainting()) {
    // The state is appended to the key, so "send" becomes "sendDown" while pressed.
    const bool drawn = SocialSpriteDrawV166(std::string(key).append(StateOf(r)),
                                            {r.x + 7, r.y + 7, r.width - 14, r.height - 14});
    if (!drawn) SkinSmallFrame(r);
    if (!drawn || key == "send") Text(r, caption, 15, Anchor::MiddleCenter);
  }
  // Outside the painting branch, since presses come in other passes too.
  return UiHitAreaV158(r, caption);
}
