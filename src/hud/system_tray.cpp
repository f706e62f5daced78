/*
 * Draws a tab at the screen edge and, while it is open, a paged rail of buttons that open the
 * game's panels. Row hands the overlay list closures, and all of them work on the same open flag
 * and page. SystemTrayGUI flips the flag, DrawRail picks the entries of the current page, and
 * DrawSystem draws one and handles its tap. What lies on the rail goes through Aside, so that it
 * follows when the rail moves.
 */
#include "hud/system_tray.h"

#include <algorithm>

#include "control/control.h"
#include "game/game.h"
#include "hud/element_boxes.h"
#include "hud/hud.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Rect rail{8, 174, 180, 262}, previous{14, 380, 78, 48}, next{104, 380, 78, 48};
constexpr int pickup = 6;

struct System {
  std::string_view panel, hungarian, english, icon;
};
// The position in this table is also the index into systemElements, so both must keep the same
// order, and the empty entry must stay at index `pickup`.
constexpr System systems[] = {
    {"Teleport", "Teleport", "Teleport", "teleport"},
    {"Dungeonok", "Dungeonok", "Dungeons", "dungeon"},
    {"Képességfejlesztés", "Készségek", "Skills", "skillDevelopment"},
    {"Biológus", "Biológus", "Biologist", "biologist"},
    {"Switchbot", "Switchbot", "Switchbot", "switchbot"},
    {"Küldetések", "Küldetések", "Quests", "quests"},
    {},  // the switch of automatic pickup
    {"Kalóz pontok · Kincstár", "Kalóz pontok · Kincstár", "Pirate Points · Treasury", "inventory"},
    {"Kalóz krónika", "Ajándéknapló · Napi feladataim", "Gift journal · Daily tasks", "quests"}};

Rect Placed(std::string_view element, const Rect& box) {
  return QzAndroidCanvas::Place(element, box, SafeCanvas());
}

}  // namespace

OverlayRow SystemTray::Row() {
  return {
      .place = Overlay::Tray,
      .there = [] { return true; },
      .covers =
          [this](Vec2 point) {
            // A closed tray claims only its tab, and only while the HUD shows that.
            return (game.hud->Shown("systemsToggle") && game.hud->HudRect("systemsToggle").Contains(point)) ||
                   (systemTrayOpen && Rail().Contains(point));
          },
      .draw = [this] { SystemTrayGUI(); },
      .swipe = [this](Vec2) { return systemTrayPage.Swiped(Rail(), std::size(systems)); }};
}

// While the player arranges them, its systems stand where they are put.
Rect SystemTray::Rail() const {
  const Rect usual = Placed("rail", rail);
  return game.hud->Arranging() ? usual : game.hud->BesideSkills(usual);
}

// Only the sideways shift is passed on. If the rail is placed at x 8 but drawn at 200, a button
// meant for x 14 goes to 206.
Rect SystemTray::Aside(Rect usual) const {
  usual.x += Rail().x - Placed("rail", rail).x;
  return usual;
}

void SystemTray::SystemTrayGUI() {
  if (game.hud->buttons.PcHudButton("systemsToggle", {}, systemTrayOpen ? "‹" : "›")) {
    systemTrayOpen = !systemTrayOpen;
    game.LetGo();
  }
  if (systemTrayOpen) DrawRail();
}

void SystemTray::DrawRail() {
  const Rect r = Rail();
  const HudTint tint = game.hud->PaintHud("rail", r);
  SkinSmallFrame(r);
  // The page counts from 0, so page 0 of 3 reads "1/3 ›". The entries are drawn before the buttons
  // change the page, so a new page shows from the next pass on.
  const int page = systemTrayPage.page, pages = systemTrayPage.Count(std::size(systems));
  const auto [first, end] = systemTrayPage.Of(std::size(systems));
  for (size_t i = first; i < end; ++i) DrawSystem(int(i));
  if (PagedButton(Aside(Placed("systemPrevious", previous)), "‹", page > 0)) systemTrayPage.page = page - 1;
  if (PagedButton(Aside(Placed("systemNext", next)), Phrase("{}/{} ›", page + 1, pages), page + 1 < pages))
    systemTrayPage.page = page + 1;
}

void SystemTray::DrawSystem(int index) {
  const std::string_view element = systemElements[index];
  const Rect r = Aside(game.hud->HudRect(element));
  // This must come before systems[index] is used: the entry there is empty and has no panel to
  // open.
  if (index == pickup) return game.control->pickup.AutoPickupSystemButton(r);
  const HudTint tint = game.hud->PaintHud(element, r);
  const System& system = systems[index];
  if (gui::Repainting()) {
    // A button 48 high gets an icon of 36. From 56 on it stays at 44, which ends 7 before the
    // label at 58.
    const float side = std::min(44.0f, r.height - 12);
    SkinSmallFrame(r);
    Classic(system.icon, {r.x + 7, r.Center().y - side / 2, side, side});
    gui::Label({r.x + 58, r.y + 5, std::max(20.0f, r.width - 64), r.height - 10},
               LL(system.hungarian, system.english), Caption(12, Anchor::MiddleLeft));
  }
  if (PanelGestureBlocksClick() || !UiHitAreaV158(r, system.hungarian)) return;
  OpenPanel(system.panel);
  systemTrayOpen = false;
}
