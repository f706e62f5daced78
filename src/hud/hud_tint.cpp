#include "hud/hud_tint.h"

#include <algorithm>

#include "ui/kit.h"
#include "ui/phone_layout.h"
#include "ui/ui.h"

namespace {

constexpr float leastWhileArranging = 0.25f;

// It opens a panel, and may do so over another one, too.
bool UsableShortcut(std::string_view element) {
  const UiKit& kit = UiKit::Now();
  return QzMobileOverhaulPolicy::Shortcut(element) &&
         QzMobileOverhaulPolicy::ShortcutPanel(kit.panels.panel) && !kit.questions.Loading() &&
         !kit.questions.QuestOverlayOpen() && !CanvasInputBlocked() && !PanelGestureBlocksClick();
}

}  // namespace

HudTint::HudTint(std::string_view element, float opacity) {
  const bool arranging = UiKit::Now().panels.panel == "Elrendezés";
  gui::color.a *= arranging ? std::max(opacity, leastWhileArranging) : opacity;
  gui::enabled =
      !arranging && opacity > 0 && !OverlayOwnsHud249() && (gui::enabled || UsableShortcut(element));
}

void ShownElements::Add(std::string_view element, const Rect& box) {
  auto picture = pictures.find(element);
  if (picture == pictures.end()) picture = pictures.emplace(element, Picture()).first;
  picture->second = {box, UiKit::Now().Frame()};
}

bool ShownElements::At(Vec2 point) const {
  const int latest = UiKit::Now().Frame() - 1;  // touches come before the frame's own picture
  return std::ranges::any_of(pictures, [&](const auto& known) {
    return known.second.frame >= latest && known.second.box.Contains(point);
  });
}
