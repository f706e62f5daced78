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
constexpr int onPage = 3, pickup = 6;

struct System {
  std::string_view panel, hungarian, english, icon;
};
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

bool Built(int index) { return index == pickup || UiKit::Now().panels.Find(systems[index].panel); }

bool Fills(int page) { return Built(page * onPage) || Built(page * onPage + 1) || Built(page * onPage + 2); }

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
            return (game.hud->Shown("systemsToggle") && game.hud->HudRect("systemsToggle").Contains(point)) ||
                   (systemTrayOpen && Rail().Contains(point));
          },
      .draw = [this] { SystemTrayGUI(); },
      .swipe =
          [this](Vec2) {
            const int pages = int(Pages().size());
            return SwipeSurface{.rect = Rail(), .pages = pages, .turn = [this, pages](int step) {
                                  systemTrayPage = QzPanelGesturePolicy::Page(systemTrayPage, step, pages);
                                }};
          }};
}

std::vector<int> SystemTray::Pages() const {
  std::vector<int> pages;
  for (int page = 0; page < int(std::size(systems)) / onPage; ++page)
    if (Fills(page)) pages.push_back(page);
  return pages;
}

Rect SystemTray::Rail() const {
  Rect r = Placed("rail", rail);
  if (Pages().size() == 1) r.height = next.y - rail.y;
  return r;
}

void SystemTray::SystemTrayGUI() {
  if (game.hud->buttons.PcHudButton("systemsToggle", {}, systemTrayOpen ? "‹" : "›")) {
    systemTrayOpen = !systemTrayOpen;
    game.LetGo();
  }
  if (systemTrayOpen) DrawRail();
}

void SystemTray::DrawRail() {
  const std::vector<int> pages = Pages();
  const int last = int(pages.size()) - 1, shown = std::clamp(systemTrayPage, 0, last);
  const Rect r = Rail();
  const HudTint tint = game.hud->PaintHud("rail", r);
  SkinSmallFrame(r);
  for (int i = 0; i < onPage; ++i)
    if (Built(pages[size_t(shown)] * onPage + i)) DrawSystem(pages[size_t(shown)] * onPage + i);
  if (last == 0) return;
  if (PagedButton(Placed("systemPrevious", previous), "‹", shown > 0)) systemTrayPage = shown - 1;
  if (PagedButton(Placed("systemNext", next), Phrase("{}/{} ›", shown + 1, last + 1), shown < last))
    systemTrayPage = shown + 1;
}

void SystemTray::DrawSystem(int index) {
  const std::string_view element = systemElements[index];
  const Rect r = game.hud->HudRect(element);
  if (index == pickup) return game.control->pickup.AutoPickupSystemButton(r);
  const HudTint tint = game.hud->PaintHud(element, r);
  const System& system = systems[index];
  if (gui::Repainting()) {
    const float side = std::min(44.0f, r.height - 12);
    SkinSmallFrame(r);
    Classic(system.icon, {r.x + 7, r.Center().y - side / 2, side, side});
    Text({r.x + 58, r.y + 5, std::max(20.0f, r.width - 64), r.height - 10},
         LL(system.hungarian, system.english), 15);
  }
  if (PanelGestureBlocksClick() || !UiHitAreaV158(r, system.hungarian)) return;
  OpenPanel(system.panel);
  systemTrayOpen = false;
}
