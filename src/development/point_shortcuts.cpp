/*
 * Shows HUD buttons for unspent status and skill points, and toggles the matching panel when one
 * is pressed. Both go through ProgressionShortcut, which draws the button and reports the press.
 */
#include "development/point_shortcuts.h"

#include <algorithm>

#include "game/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr int highestCount = 999;
constexpr LinearColor accent{0.95f, 0.77f, 0.4f, 0.95f};

}  // namespace

std::string QzProgressionShortcuts::Count(int points) {
  // 999 stays "999", 1000 becomes "999+", and a negative number shows as "0".
  return points > highestCount ? std::to_string(highestCount) + '+' : std::to_string(std::max(0, points));
}

void PointShortcuts::ProgressionShortcutsGUI() const {
  const QzCharacterInfo& info = game.state->character;
  // While the HUD is being arranged the buttons appear even without points, so that they can be
  // placed.
  const auto shows = [&](int points) { return game.hud->Arranging() || (info.ready && points > 0); };
  if (shows(info.statPoints) &&
      ProgressionShortcut("statPlus", LL("Státusz", "Status"), "ST", info.statPoints))
    TogglePanel("Karakter");
  if (shows(info.skillPoints) &&
      ProgressionShortcut("skillPlus", LL("Képesség", "Skill"), "SK", info.skillPoints))
    TogglePanel("Képességfejlesztés");
}

bool PointShortcuts::ProgressionShortcut(std::string_view element, std::string_view caption,
                                         std::string_view symbol, int points) const {
  const Rect r = game.hud->HudRect(element);
  const HudTint tint = game.hud->PaintHud(element, r);
  // Only the drawing is limited to repainting; the hit area below runs in the other passes too,
  // where input comes in.
  if (gui::Repainting()) {
    const float d = r.height / 50;
    const auto part = [&](float x, float y, float width, float height) {
      return Rect{r.x + x * d, r.y + y * d, width * d, height * d};
    };
    // The width in units of a button 50 high. At 300 x 75, d is 1.5 and width 200, so the count
    // box starts at 165 and stays at the right edge whatever the proportions.
    const float width = r.width / d;
    SkinSmallFrame(r);
    Fill(part(4, 6, 2, 38), accent);
    SkinSmallFrame(part(10, 10, 30, 30));
    Text(part(10, 10, 30, 30), symbol, 12, Anchor::MiddleCenter);
    Text(part(47, 5, width - 89, 24), caption, 13);
    Text(part(47, 27, width - 89, 18), LL("Fejlesztés", "Upgrade"), 10);
    SkinSmallFrame(part(width - 35, 12, 29, 26));
    Text(part(width - 35, 12, 29, 26), QzProgressionShortcuts::Count(points), 11, Anchor::MiddleCenter);
  }
  return UiHitAreaV158(r, caption);
}
