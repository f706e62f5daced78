/*
 * Draws the bar along the lower edge and the buttons that open panels, and opens the panel when
 * one is pressed. Each button works out its box, holds a HudTint from PaintHud while it draws, and
 * then tests for a press, so that fade and enabled state cover both steps. Taskbar pictures come
 * first; where there is none, a framed sprite or caption stands in. The buttons draw only while
 * the GUI repaints, but test for the press on every call.
 */
#include "hud/hud_buttons.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/bag_pages.h"
#include "inventory/inventory.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Rect center{375, 631, 569, 89}, post{1014, 651, 36, 69};  // pieces of the bar
constexpr LinearColor plainBar{0.035f, 0.021f, 0.011f, 0.95f};

struct TaskbarPicture {
  std::string_view element, key;
};
constexpr TaskbarPicture pictures[] = {
    {"inventory", "inventory_button_"}, {"character", "character_button_"}, {"settings", "system_button_"}};

bool DrawPiece(const Rect& rect, std::string_view key) {
  Texture* piece = ThemedTaskbarTexture(key, PcTaskbarTexture(key));
  if (piece) gui::Picture(rect, piece);
  return piece;
}

// The ending of the picture's key: 01 while the pointer is elsewhere, 03 while the mouse is held
// on an enabled button, else 02. A disabled button under a held pointer thus keeps 02.
std::string_view Pressed(const Rect& rect) {
  if (!rect.Contains(gui::Pointer())) return "01";
  return gui::enabled && UiKit::Now().GetEngine().input.GetMouse().Held() ? "03" : "02";
}

// False: there is no picture for it.
bool PcTaskbarButton(std::string_view element, const Rect& r) {
  const auto* known = FindIn(pictures, element, &TaskbarPicture::element);
  if (!known) return false;
  Texture* picture = PcTaskbarTexture(std::string(known->key).append(Pressed(r)));
  if (picture) gui::Picture({r.x + 2, r.y + 2, r.width - 4, r.height - 4}, picture, gui::Fit::Inside);
  return picture;
}

}  // namespace

void HudButtons::PcBottomBarGUI() const {
  const Rect full = FullCanvas(), safe = SafeCanvas();
  const float top = QzAndroidCanvas::Bottom(safe).y;
  const Rect band{full.x, top, full.width, full.Bottom() - top};
  // Drawn before the tint exists, so the player's fade for the taskbar touches the middle and
  // right pieces but not this band.
  if (!DrawPiece(band, "taskbar_base")) Fill(band, plainBar);
  const Rect middle = QzAndroidCanvas::Place("quick", center, safe);
  const HudTint tint = game.hud->PaintHud("taskbar", middle);
  DrawPiece(middle, "taskbar_center");
  DrawPiece(QzAndroidCanvas::Place("settings", post, safe), "taskbar_right");
}

void HudButtons::ShortcutsGUI() const {
  if (PcHudButton("settings", "settings")) TogglePanel("Beállítások");
  if (PcHudButton("inventory", "inventory")) game.items->pages->OpenMainInventoryV182();
  SpecialBagButtonV182();
  if (PcHudButton("character", "character")) TogglePanel("Karakter");
  if (PcHudButton("chat", {}, "…", 27)) TogglePanel("Csevegés");
}

// Beside the character's button.
void HudButtons::SpecialBagButtonV182() const {
  const Rect character = game.hud->HudRect("character");
  // Standing 56 to the left with a width of 52 leaves a gap of 4 to the character's button.
  const Rect r =
      QzAndroidCanvas::Place("specialInventory", {character.x - 56, character.y, 52, 52}, SafeCanvas());
  const HudTint tint = game.hud->PaintHud("specialInventory", r);
  if (gui::Repainting()) {
    SkinSmallFrame(r);
    Classic("inventory", {r.x + 8, r.y + 5, 36, 33});
    gui::Label({r.x + 2, r.Bottom() - 17, r.width - 4, 17}, LL("Spec.", "Special"),
               Caption(11, Anchor::MiddleCenter));
  }
  if (UiHitAreaV158(r)) TogglePanel("Leltártípus");
}

bool HudButtons::PcHudButton(std::string_view element, std::string_view icon, std::string_view caption,
                             int size) const {
  const Rect r = game.hud->HudRect(element);
  const HudTint tint = game.hud->PaintHud(element, r);
  // The condition itself draws the picture; frame and content follow only when that fails.
  if (gui::Repainting() && !PcTaskbarButton(element, r)) {
    SkinSmallFrame(r);
    if (icon.empty())
      gui::Label(r, caption, Caption(size, Anchor::MiddleCenter));
    else
      Classic(icon, {r.x + 7, r.y + 7, r.width - 14, r.height - 14});
  }
  return UiHitAreaV158(r);
}
