/*
 * Draws the HUD's entry to the messenger and opens that panel when it is tapped.
 */
#include "social/friends_button.h"

#include "game/game.h"
#include "hud/hud.h"
#include "hud/system_tray.h"
#include "social/community_art.h"
#include "social/messenger_window.h"
#include "ui/ui.h"

void CommunityHud226(const QzMorvGame& game) {
  constexpr std::string_view element = "friends";
  const Rect r = game.hud->HudRect(element);
  const SystemTray& tray = *game.hud->tray;
  const bool covered = !game.panel.empty() || (tray.systemTrayOpen && tray.Rail().Overlaps(r));
  // While the HUD is being arranged the button is drawn even where something covers it, so it can
  // still be placed.
  if (covered && !game.hud->Arranging()) return;
  const HudTint tint = game.hud->PaintHud(element, r);
  Tile238(r, navy238);
  Fill({r.x, r.y, 2, r.height}, LinearColor::Seen(gold238));
  DrawCircleIcon(Circle::Friends, {r.x + 8, r.Center().y - 12, 30, 24});
  Txt238({r.x + 43, r.y + 2, r.width - 46, r.height - 4}, LL("Barátok", "Friends"), 17, paper238);
  if (UiHitAreaV158(r, element)) OpenPanel(MessengerWindow::panel);
}
