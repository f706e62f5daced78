/*
 * Fits a dismount button into the gap between the experience gauge and the auto-attack button, and
 * passes a tap on to the mount requests.
 */
#include "hud/dismount_button.h"

#include <algorithm>

#include "actors/actors.h"
#include "actors/mount_requests.h"
#include "actors/season_rides.h"
#include "control/control.h"
#include "game/game.h"
#include "hud/experience.h"
#include "hud/hud.h"
#include "ui/ui.h"

namespace {
constexpr float margin = 3, widest = 38, narrowest = 16, height = 44;
}

Rect QzMountHudPlacement::Between(const Rect& experience, const Rect& automatic, const Rect& safe) {
  const float left = experience.Right() + margin, free = automatic.x - margin - left;
  // With the experience ending at 309 and the other box starting at 360, left is 312 and free is
  // 45: the button takes 38 of it and stands centred at x 315.5.
  if (free < narrowest) return {};
  const float width = std::min(free, widest);
  return {left + (free - width) / 2, std::min(std::max(automatic.y + 4, safe.y), safe.Bottom() - height),
          width, height};
}

void DismountButton::MountContextGUI() const {
  MountRequests& requests = *game.actors->riding;
  if (!requests.Rides() || game.actors->seasonRides->SeasonOwnedRide259() || !game.panel.empty()) return;
  const Rect r = QzMountHudPlacement::Between(Experience::Box(), AutoAttack::Box(), SafeCanvas());
  if (r.width <= 0) return;
  const HudTint tint = game.hud->PaintHud("mount", r);
  SkinSmallFrame(r);
  gui::Label(r, requests.Active() ? "…" : "↓", Caption(23, Anchor::MiddleCenter));
  // The hit area is asked first, even while a request is active; only the second request is held
  // back.
  if (UiHitAreaV158(r) && !requests.Active()) requests.RequestDismount();
}
