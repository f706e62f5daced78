#include "development/point_shortcuts.h"

#include <algorithm>

#include "development/development.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr int highestCount = 999;
constexpr LinearColor accent{0.95f, 0.77f, 0.4f, 0.95f};

}  // namespace

std::string QzProgressionShortcuts::Count(int points) {
  return points > highestCount ? std::to_string(highestCount) + '+' : std::to_string(std::max(0, points));
}

void PointShortcuts::ProgressionShortcutsGUI() const {
  const QzCharacterInfo& info = game.state->character;
  // Both are pages of one window, so toggling alone would only close the other one.
  const auto lead = [](std::string_view page, bool open) { open ? TogglePanel(page) : OpenPanel(page); };
  const auto shows = [&](int points) { return game.hud->Arranging() || (info.ready && points > 0); };
  if (shows(info.statPoints) &&
      ProgressionShortcut("statPlus", LL("Státusz", "Status"), "ST", info.statPoints))
    lead("Karakter", game.development->ShowsStats());
  if (shows(info.skillPoints) &&
      ProgressionShortcut("skillPlus", LL("Képesség", "Skill"), "SK", info.skillPoints))
    lead("Képességek", game.panel == "Képességek");
}

bool PointShortcuts::ProgressionShortcut(std::string_view element, std::string_view caption,
                                         std::string_view symbol, int points) const {
  const Rect r = game.hud->HudRect(element);
  const HudTint tint = game.hud->PaintHud(element, r);
  if (gui::Repainting()) {
    const float d = r.height / 50;
    const auto part = [&](float x, float y, float width, float height) {
      return Rect{r.x + x * d, r.y + y * d, width * d, height * d};
    };
    const float middle = r.width / d - 97;
    SkinSmallFrame(r);
    Fill(part(4, 6, 2, 38), accent);
    SkinSmallFrame(part(10, 10, 30, 30));
    Text(part(10, 10, 30, 30), symbol, 15, Anchor::MiddleCenter);
    Text(part(47, 4, middle, 24), caption, 17);
    Text(part(47, 25, middle, 21), LL("Fejlesztés", "Upgrade"), 14);
    SkinSmallFrame(part(middle + 50, 11, 41, 28));
    Text(part(middle + 50, 11, 41, 28), QzProgressionShortcuts::Count(points), 15, Anchor::MiddleCenter);
  }
  return UiHitAreaV158(r, caption);
}
