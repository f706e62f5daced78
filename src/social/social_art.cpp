#include "social/social_art.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

std::string_view StateOf(const Rect& r) {
  if (!gui::enabled || !r.Contains(gui::Pointer())) return "";
  return UiKit::Now().GetEngine().input.GetMouse().Held() ? "Down" : "Over";
}

}  // namespace

bool SocialArt::SocialSpriteDrawV166(std::string_view key, const Rect& r) {
  return art.Draw(key, r, key == "name" ? gui::Fit::Stretch : gui::Fit::Inside);
}

bool SocialArt::SocialArtButtonV166(const Rect& r, std::string_view key, std::string_view caption,
                                    bool allowed) {
  if (!art.Find(key)) return PagedButton(r, caption, allowed);
  const gui::Keep keep;
  gui::enabled = gui::enabled && allowed;
  if (!gui::enabled) gui::color.a *= 0.45f;
  if (gui::Repainting()) {
    SocialSpriteDrawV166(std::string(key).append(StateOf(r)), {r.x + 7, r.y, r.width - 14, r.height});
    if (key == "send") Text(r, caption, 17, Anchor::MiddleCenter);  // the others' pictures say it
  }
  return UiHitAreaV158(r, caption);
}
