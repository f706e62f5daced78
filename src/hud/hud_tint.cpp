/*
 * Sets the GUI's opacity and enabled state for one element; `keep` is built before the
 * constructor's body runs and changes them.
 */
#include "hud/hud_tint.h"

#include "ui/kit.h"
#include "ui/phone_layout.h"
#include "ui/ui.h"

namespace {

// It opens a panel, and may do so over another one, too.
bool UsableShortcut(std::string_view element) {
  const UiKit& kit = UiKit::Now();
  return (QzMobileOverhaulPolicy::Shortcut(element) || element == "specialInventory") &&
         QzMobileOverhaulPolicy::ShortcutPanel(kit.panels.panel) && !kit.questions.Loading() &&
         !kit.overlays.HoldPlayer() && !CanvasInputBlocked() && !PanelGestureBlocksClick();
}

}  // namespace

HudTint::HudTint(std::string_view element, float opacity, bool usable) {
  // Multiplied, so it adds to a fade already in force: 0.5 on 0.8 leaves 0.4.
  gui::color.a *= opacity;
  gui::enabled =
      usable && (gui::enabled || UsableShortcut(element)) && !UiKit::Now().overlays.PointerCovered();
}
