#include "social/social_art.h"

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Color headTop{44 / 255.0f, 43 / 255.0f, 40 / 255.0f},
    headBottom{23 / 255.0f, 26 / 255.0f, 32 / 255.0f};
constexpr LinearColor rule{0.33f, 0.27f, 0.18f}, accent{0.71f, 0.6f, 0.39f};
constexpr int headSteps = 23;

std::string_view StateOf(const Rect& r) {
  if (!gui::enabled || !r.Contains(gui::Pointer())) return "";
  return UiKit::Now().GetEngine().input.GetMouse().Held() ? "Down" : "Over";
}

}  // namespace

void SocialFrameV166(const Rect& r) {
  if (!gui::Repainting()) return;
  const float hair = Hairline();
  Fill({r.x + 3, r.y + 4, r.width, r.height}, {0, 0, 0, 0.4f});
  Fill(r, Paint247(114, 91, 55));
  const Rect inside = InsideHairline(r);
  Fill(inside, Paint247(17, 20, 25, 238));
  for (int i = 0; i < headSteps; ++i) {
    const float down = static_cast<float>(i) / (headSteps - 1);
    Fill({inside.x, inside.y + 2 * static_cast<float>(i), inside.width, 2},
         LinearColor::Seen(Lerp(headTop, headBottom, down)));
  }
  Fill({r.x + 14, r.y + 47, r.width - 28, hair}, rule);
  Fill({r.Center().x - 28, r.y, 56, hair}, accent);
}

bool SocialArt::SocialSpriteDrawV166(std::string_view key, const Rect& r) {
  return art.Draw(key, r, key == "name" ? gui::Fit::Stretch : gui::Fit::Inside);
}

bool SocialArt::SocialArtButtonV166(const Rect& r, std::string_view key, std::string_view caption,
                                    bool allowed) {
  const gui::Keep keep;
  gui::enabled = gui::enabled && allowed;
  if (!gui::enabled) gui::color.a *= 0.45f;
  if (gui::Repainting()) {
    const bool drawn = SocialSpriteDrawV166(std::string(key).append(StateOf(r)),
                                            {r.x + 7, r.y + 7, r.width - 14, r.height - 14});
    if (!drawn) SkinSmallFrame(r);
    if (!drawn || key == "send") Text(r, caption, 15, Anchor::MiddleCenter);
  }
  return UiHitAreaV158(r, caption);
}
