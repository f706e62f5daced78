/*
 * Draws the farming window on the HUD and passes its buttons on to the AutoFarm, which does the
 * work. Window() hands the overlay its callbacks: PcAutoFarmHUD() takes the place from
 * AutoFarmBounds(), paints the frame, and then draws either the bare title or, through DrawOpen(),
 * the whole content. Progress is read from AutoFarm again at every drawing, so that this class
 * keeps just the typed goal and whether it is collapsed. Whether something reacts is passed down
 * in gui::enabled, which is narrowed on the way and not widened.
 */
#include "control/auto_farm_window.h"

#include <algorithm>

#include "control/control.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "hud/element_boxes.h"
#include "hud/hud.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr float width = 198, height = 151, collapsedHeight = 41;
constexpr float besideMap = 8;
constexpr int longestGoal = 4, textSize = 12;

constexpr LinearColor ground{0.028f, 0.026f, 0.024f, 0.96f}, topLine{0.48f, 0.39f, 0.25f},
    bottomLine{0.19f, 0.16f, 0.11f}, plate{0.055f, 0.055f, 0.065f, 0.96f}, bar{0.78f, 0.54f, 0.18f, 0.98f},
    track{0.03f, 0.03f, 0.035f, 0.98f};
constexpr LinearColor running{0.31f, 0.78f, 0.27f}, starting{0.88f, 0.6f, 0.18f}, idle{0.5f, 0.5f, 0.5f};
constexpr LinearColor button{0.16f, 0.13f, 0.09f, 0.96f}, pointed{0.24f, 0.19f, 0.11f, 0.98f},
    off{0.08f, 0.08f, 0.08f, 0.85f}, buttonLine{0.82f, 0.58f, 0.22f, 0.95f};
constexpr Color gold{0.91f, 0.78f, 0.47f}, label{0.79f, 0.79f, 0.79f}, word{0.72f, 0.72f, 0.72f},
    faint{0.52f, 0.52f, 0.52f}, buttonText{0.92f, 0.84f, 0.64f}, offText{0.47f, 0.47f, 0.47f};

// The order matters: a request stays set while the run goes on, so the active state must be asked
// first, and "Starting…" is left for the time until the server has begun.
std::string_view StateWord(const AutoFarm& farm) {
  if (farm.Counted().active) return LL("Folyamatban", "Running");
  if (farm.Requested()) return LL("Indítás…", "Starting…");
  return farm.Counted().code == AutoFarm::complete ? LL("Teljesítve", "Complete") : LL("Haladás", "Progress");
}

// Fractions are cut off: 3725.9 s becomes 3725, which gives 1 hour, 62 % 60 = 2 minutes and 5
// seconds. The hours don't wrap after a day.
std::string Elapsed(double seconds) {
  const int whole = static_cast<int>(seconds);
  return TwoDigits(whole / 3600) + ':' + TwoDigits(whole / 60 % 60) + ':' + TwoDigits(whole % 60);
}

Style GoalField() {
  Style style = Theme().input;
  style.size = textSize;
  style.anchor = Anchor::MiddleRight;
  style.padding = {4, 4, 1, 1};
  return style;
}

// 0: it isn't a number that can be farmed.
int Goal(std::string_view typed) {
  // The field takes four characters, so the highest number that fits is 9999, which is just
  // mostStones. The 0 for anything else keeps the start button off in DrawOpen().
  const std::optional<int> goal = ParseDigits<int>(typed);
  return goal && *goal <= AutoFarm::mostStones ? *goal : 0;
}

}  // namespace

// Below the map. Where it would cover what thumbs need, it stands above that, beside the map.
Rect AutoFarmWindow::AutoFarmBounds() const {
  const Hud& hud = *game.hud;
  const Rect map = hud.MinimapBounds(), safe = SafeCanvas();
  const float top = QzHudV121Layout::Label(map, safe).Bottom() + besideMap;
  // The right edge lies 7 beyond the map's. The title plate starts 7 inside and is 184 wide, so it
  // ends at 191 of 198, exactly under the map's edge, unless the clamp shifts the window.
  const Rect usual = QzHudV121Layout::Clamp(
      {map.Right() - width + 7, top, width, farmCollapsed ? collapsedHeight : height}, safe);
  Rect window = usual;
  // Each step starts from the result of the one before, so the window ends up where the last of
  // them leaves it. If nothing has moved it, the usual place is good.
  for (const std::string_view skill : skillElements) window = hud.Above(skill, window);
  window = hud.Above("joystick", window);
  if (window == usual) return usual;
  // Once raised, the window may meet the map or its label, so it goes to the side that faces the
  // middle of the canvas. With the map on the right, its x becomes the other's x - 8 - 198.
  const bool onLeft = map.Center().x < safe.Center().x;
  for (const Rect& other : {map, hud.MapLabelBounds()})
    if (other.Overlaps(window)) window.x = onLeft ? other.Right() + besideMap : other.x - besideMap - width;
  // The shift sideways can bring it near the skills again, hence another look at them.
  return hud.BesideSkills(window);
}

// Draws a button and tells whether it was used. A button in a disabled window stays off whatever
// the caller passes, because the outer gui::enabled counts too.
bool AutoFarmWindow::FlatButton(const Rect& r, std::string_view text, bool enabled) const {
  const bool on = gui::enabled && enabled;
  const Vec2 pointer = ScreenToUI(game.GetEngine().input.GetMouse().position);
  Fill(r, !on ? off : r.Contains(pointer) ? pointed : button);
  Fill({r.x + 1, r.y + 1, r.width - 2, 1}, buttonLine);
  Txt238(r, text, textSize, on ? buttonText : offText, Anchor::MiddleCenter);
  const gui::Keep keep;
  gui::enabled = on;
  // The area that reacts reaches 3 beyond the drawn button above and below, so a button 22 high
  // can be hit over 28.
  return UiHitAreaV158({r.x, r.y - 3, r.width, r.height + 6});
}

void AutoFarmWindow::ForgetPlayer() {
  farmGoal = usualGoal;
  farmCollapsed = true;
}

PanelRow AutoFarmWindow::Row() {
  return {.names = {"Automatikus farmolás"}, .draw = [this] {
            TryCloseJourneyPanel();
            farmCollapsed = false;
          }};
}

OverlayRow AutoFarmWindow::Window() {
  return {.place = Overlay::Farming,
          .there = [this] { return game.hud->Shown("farm"); },
          .covers = [this](Vec2 point) { return AutoFarmBounds().Contains(point); },
          .draw = [this] { PcAutoFarmHUD(); }};
}

void AutoFarmWindow::PcAutoFarmHUD() {
  const Rect r = AutoFarmBounds();
  const HudTint tint = game.hud->PaintHud("farm", r);
  Fill(r, ground);
  Fill({r.x + 1, r.y + 1, r.width - 2, 1}, topLine);
  Fill({r.x + 1, r.Bottom() - 2, r.width - 2, 1}, bottomLine);
  const Rect title{r.x + 7, r.y + 7, 184, 27};
  Fill(title, plate);
  const gui::Keep keep;
  // An open panel, an overlay that holds the player or a gesture in progress makes the window
  // deaf, but it is still drawn and its numbers go on.
  gui::enabled = gui::enabled && game.panel.empty() && !game.ui->overlays.HoldPlayer() &&
                 !CanvasInputBlocked() && !PanelGestureBlocksClick();
  if (!farmCollapsed) return DrawOpen(r);
  Txt238(title, LL("Automatikus farmolás", "Automatic farming"), 13, gold, Anchor::MiddleCenter);
  // The new state shows at the next drawing, since r was computed for the collapsed height.
  if (UiHitAreaV158(r)) farmCollapsed = false;
}

void AutoFarmWindow::DrawOpen(const Rect& r) {
  AutoFarm& farm = game.control->farm;
  const AutoFarm::Progress& counted = farm.Counted();
  const auto at = [&](float x, float y, float w, float h) { return Rect{r.x + x, r.y + y, w, h}; };

  Fill(at(7, 34, 184, 2), bar);
  Fill(at(15, 17, 7, 7), counted.active ? running : farm.Requested() ? starting : idle);
  Txt238(at(29, 9, 126, 23), LL("Automatikus farm", "Automatic farm"), textSize, gold);
  if (FlatButton(at(168, 11, 17, 18), "−")) farmCollapsed = true;

  Txt238(at(14, 42, 112, 23), LL("Cél · kelvorkő", "Goal · stones"), textSize, label);
  {
    const gui::Keep keep;
    // The goal can't be edited while a run is requested or its stop is still to be heard by the
    // server.
    gui::enabled = gui::enabled && !farm.MayStop();
    farmGoal = gui::TextField(at(128, 42, 55, 24), farmGoal, longestGoal, GoalField());
  }
  // The server's total comes before the typed goal, which stands in while the server has told
  // none.
  const int goal = Goal(farmGoal), total = counted.total > 0 ? counted.total : goal;
  Txt238(at(14, 67, 91, 20), StateWord(farm), textSize, word);
  Txt238(at(103, 67, 80, 20), Phrase("{} / {}", counted.current, total), textSize, gold, Anchor::MiddleRight);
  // Without a total the bar is empty, which also avoids dividing by zero. 25 of 100 gives 0.25, or
  // 42 of the 168 units; a count above the total stays at full width.
  const float progress =
      total > 0 ? std::min(1.0f, static_cast<float>(counted.current) / static_cast<float>(total)) : 0;
  Fill(at(14, 88, 170, 8), track);
  Fill(at(15, 89, std::max(1.0f, 168 * progress), 6), bar);
  Txt238(at(14, 99, 170, 18), Phrase(LL("Idő: {}", "Time: {}"), Elapsed(farm.Lasts())), 11, faint);

  if (FlatButton(at(14, 120, 81, 22), LL("Indítás", "Start"), goal > 0 && farm.MayStart()))
    farm.StartAutoFarm(goal);
  if (FlatButton(at(103, 120, 81, 22), LL("Leállítás", "Stop"), farm.MayStop()))
    farm.StopAutoFarm(LL("Farmolás leállítva.", "Farming stopped."));
}
