/*
 * Opens, draws and closes the one panel that can be open, and gives swipes to what lies under the
 * finger. The router holds the panel's name, empty for none, and its PanelRow brings what is
 * special about it as optional functions. On closing, `back` may take the request, `closed` may
 * refuse it, and `gone` follows before the name is cleared. PanelGesturePoll turns touches into
 * page turns, and SuppressGestureGUIEvent uses up the pointer events that would otherwise press
 * something as well.
 */
#include "ui/panels.h"

#include <algorithm>

#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"
#include "ui/above_keyboard.h"
#include "ui/buttons.h"
#include "ui/kit.h"
#include "ui/notices.h"
#include "ui/panel_names.h"
#include "ui/phone_layout.h"
#include "ui/system_window.h"
#include "ui/touch_scroll.h"
#include "ui/windows.h"

namespace {

constexpr Rect emptyBody{282, 150, 742, 475};
constexpr double betweenTaps = 0.5;  // s; so long after the last one, nobody is about to tap

bool IsCalled(const PanelRow& row, std::string_view name) { return FindIn(row.names, name); }

PanelRouter& Router() { return UiKit::Now().panels; }

void DrawStandardWindow(const PanelRow* row) {
  const Rect bounds = PanelBounds();
  Frame(bounds, Router().panel);
  if (PcWindowCloseButton(bounds)) {
    // Returns whether it closed or not: `row` was looked up before, and its panel may be gone by
    // now.
    TryCloseJourneyPanel();
    return;
  }
  if (row && row->draw)
    row->draw();
  else
    TouchLayout body(emptyBody);
}

void ForgetPanel() {
  PanelRouter& router = Router();
  // These run while the name is still set, so they can see which panel is closing.
  for (const auto& forget : router.whenClosed) forget();
  router.panel.clear();
  ResetPanelGesture();
}

}  // namespace

const PanelRow* PanelRouter::Find(std::string_view name) const {
  return FindIf(rows, [&](const PanelRow& row) { return IsCalled(row, name); });
}

const PanelRow* PanelRouter::Row() const {
  if (panel.empty()) return nullptr;
  // `last` is only a hint. Its row is tested against the name each time, so after a change of
  // panel it falls back to the search.
  if (last < rows.size() && IsCalled(rows[last], panel)) return &rows[last];
  const PanelRow* row = Find(panel);
  if (row) last = size_t(row - rows.data());
  return row;
}

bool PanelRouter::Shows(std::string_view name) const {
  const PanelRow* row = Row();
  // Compares rows, not names: a panel that is called by several names shows under each of them.
  return row && IsCalled(*row, name);
}

void PanelGUI() {
  if (Router().panel.empty()) return;
  // Without this the panel's buttons would count as the HUD's, and the panel itself would cover
  // them.
  const DrawnOverlay here(Overlay::Panel);
  const AboveKeyboard raised;
  const PanelRow* row = Router().Row();
  if (row && row->ownWindow)
    row->draw();
  else
    DrawStandardWindow(row);
}

void OpenPanel(std::string_view requested) {
  UiKit& kit = UiKit::Now();
  const PanelName* known = FindPanelName(requested);
  if (!known) LogWarning("QZ_PANEL_UNKNOWN name=" + std::string(requested));
  // May be another panel than the one requested, when that is only a page of it.
  const std::string name(known ? known->Opens() : requested);
  const PanelRow* old = kit.panels.Row();
  if (name != kit.panels.panel && old) {
    // A refusal leaves the old panel as it was, since nothing has been changed yet. Opening the
    // same panel again asks neither function.
    if (old->left && !old->left()) return;
    if (old->gone) old->gone();
  }
  kit.questions.PanelControlsChanged(name);
  if (name != kit.panels.panel) kit.keyboard = {};
  kit.panels.panel = name;
  // Also when the same panel is opened again, unlike the keyboard above.
  kit.panels.list = {};
  const PanelRow* row = kit.panels.Row();
  // Gets the name that was asked for, not the one that opened, so the row can tell which page was
  // meant.
  if (row && row->opened) row->opened(requested);
}

void TogglePanel(std::string_view requested) {
  const UiKit& kit = UiKit::Now();
  // Only this way in is held back; a direct OpenPanel isn't tested for any of it.
  if (kit.questions.Loading() || kit.overlays.HoldPlayer() || CanvasInputBlocked() ||
      PanelGestureBlocksClick())
    return;
  if (QzMobileOverhaulPolicy::ToggleCloses(kit.panels.panel, requested))
    TryCloseJourneyPanel();
  else
    OpenPanel(requested);
}

// True doesn't mean that the panel is gone: `back` may have taken the request and left it open.
// False means that `closed` refused.
bool TryCloseJourneyPanel() {
  if (const PanelRow* row = Router().Row()) {
    if (row->back && row->back()) return true;
    if (row->closed && !row->closed()) return false;
    if (row->gone) row->gone();
  }
  ForgetPanel();
  return true;
}

void DropPanel() {
  if (Router().panel.empty()) return;
  if (const PanelRow* row = Router().Row()) {
    // Called for what it does; its answer can't keep the panel open here, and `back` isn't asked
    // at all.
    if (row->closed) row->closed();
    if (row->gone) row->gone();
  }
  ForgetPanel();
}

Rect PanelBounds() {
  const PanelRow* row = Router().Row();
  return row && row->bounds ? row->bounds() : QzSystemWindowLayout::Frame;
}

bool Modal() {
  const UiKit& kit = UiKit::Now();
  // These hold even with no panel open or with the overlays off, so they come first.
  if (kit.questions.Loading() || kit.overlays.HoldPlayer() || kit.questions.HoldsThePlayer()) return true;
  if (kit.panels.panel.empty() || kit.overlays.off) return false;
  const PanelRow* row = kit.panels.Row();
  // A panel without a row counts as covering the HUD.
  return !row || row->coversHud || kit.GetEngine().input.VisibleKeyboard();
}

// Also where it returns to from above a keyboard.
bool PanelCovers(Vec2 point) {
  const PanelRouter& router = Router();
  const PanelRow* row = router.Row();
  const auto covers = [&](Vec2 place) {
    return router.covered.Contains(place) || (row && row->covers && row->covers(place));
  };
  // With the panel raised by 200, a point at 150 is tested at 350 too, which is where it lies in
  // the panel's own layout.
  return covers(point) || covers(point + Vec2(0, UiKit::Now().keyboard.raised));
}

bool KeyboardOpen() {
  const UiKit& kit = UiKit::Now();
  return kit.GetEngine().input.VisibleKeyboard() || kit.questions.KeyboardCovers();
}

// Who taps or types meanwhile means something else, and could lose it by that.
bool HandsFree() {
  const UiKit& kit = UiKit::Now();
  // After a tap at 10 s this is false at 10.3 and can be true from 10.5 on.
  return !KeyboardOpen() && kit.Clock() - kit.handsUsed >= betweenTaps && !kit.questions.Fighting();
}

// ---- Swipes

namespace {

std::optional<SwipeSurface> SurfaceAt(Vec2 point) {
  const UiKit& kit = UiKit::Now();
  const PanelRow* row = kit.panels.Row();
  const OverlayRow* over = kit.overlays.At(point);
  std::optional<SwipeSurface> surface;
  // An overlay above the panel keeps the finger even if it has no swipe of its own; the panel
  // below isn't asked then.
  if (over && over->place != Overlay::Panel)
    surface = over->swipe ? over->swipe(point) : std::nullopt;
  else if (point.y += kit.keyboard.raised; row && row->swipe)
    surface = row->swipe(point);
  // For a panel, `point` has been moved by now to where it lies without the keyboard, so the
  // rectangle is compared in the panel's own layout.
  if (!surface || !surface->rect.Contains(point)) return std::nullopt;
  return surface;
}

void ForgetSwipe(UiKit& kit, bool untilReleased) {
  kit.panelGesture.Cancel(kit.Clock());
  // While this is set, FollowOneFinger ignores the touch; PanelGesturePoll clears it when no
  // finger is left.
  kit.panelGestureWaitRelease = untilReleased;
  kit.swiped.reset();
}

void FollowOneFinger(UiKit& kit, const Touch& touch) {
  if (kit.panelGestureWaitRelease) return;
  const Vec2 point = ScreenToUI(touch.position);
  QzPanelGesturePolicy& gesture = kit.panelGesture;
  // Only a finger that goes down on a surface starts a swipe, not one that slides onto it.
  if (touch.phase == TouchPhase::Began && !gesture.Captured())
    if (auto surface = SurfaceAt(point);
        surface && gesture.Begin(touch.finger, point.x, point.y, true, kit.Clock()))
      kit.swiped = std::move(surface);
  if (!kit.swiped || gesture.Finger != touch.finger) return;
  gesture.Move(touch.finger, point.x, point.y);
  if (kit.swiped->underFinger && touch.phase != TouchPhase::Cancelled) {
    if (const int step = gesture.Turns(point.x, point.y, kit.Clock())) {
      // Taken out before ForgetSwipe, which resets `swiped` and would destroy it.
      const auto turn = std::move(kit.swiped->turn);
      ForgetSwipe(kit, true);  // it turns no more than one
      return turn(step);
    }
  }
  if (!touch.Lifted()) return;
  const int step =
      gesture.End(touch.finger, point.x, point.y, kit.Clock(), touch.phase == TouchPhase::Cancelled);
  // Emptied before the turn is called, so that whatever the turn does to `swiped` can't destroy
  // the function that is running. A surface that turns under the finger does nothing more on
  // release.
  const auto surface = std::exchange(kit.swiped, std::nullopt);
  if (step && surface->turn && !surface->underFinger) surface->turn(step);
}

}  // namespace

std::string PanelGestureContext() {
  const UiKit& kit = UiKit::Now();
  // What lies over the panel decides first, so a dialog that comes up counts as a change of place.
  if (const std::string over = kit.overlays.Context(); !over.empty()) return over;
  if (kit.panels.panel.empty()) return "world";
  const PanelRow* row = kit.panels.Row();
  return row && row->context ? kit.panels.panel + ':' + row->context() : kit.panels.panel;
}

std::string BrowseContext245() {
  return UiKit::Now().questions.SessionContext() + '|' + PanelGestureContext();
}

void PanelGesturePoll() {
  UiKit& kit = UiKit::Now();
  if (const PanelRow* row = kit.panels.Row(); !kit.panels.panel.empty())
    kit.panels.covered = row && row->coversScreen ? FullCanvas() : PanelBounds();
  BrowsePoll245();
  const auto touches = kit.GetEngine().input.FreeTouches();
  // Compared before any touch is followed, so a swipe begun in one place can't turn pages in
  // another. If its finger is still down, it has to be lifted first.
  if (std::string context = PanelGestureContext(); context != kit.panelGestureOwner) {
    ForgetSwipe(kit, kit.panelGestureWaitRelease || (kit.panelGesture.Captured() && !touches.empty()));
    kit.panelGestureOwner = std::move(context);
  }
  if (gui::PointerPulls()) {
    // LetGo, not Cancel: that would block clicks for a while, and the control that is being pulled
    // would lose its drag and release events.
    kit.panelGesture.LetGo();
    kit.swiped.reset();
  } else if (touches.empty()) {
    // The wait ends here, but the click of the finger that was just lifted may still come, so
    // clicks stay blocked a little longer.
    if (kit.panelGestureWaitRelease) kit.panelGesture.Suppress(kit.Clock());
    ForgetSwipe(kit, false);
  } else if (touches.size() == 1) {
    FollowOneFinger(kit, touches[0]);
  } else {
    // Several fingers end a swipe that is running, or prevent one where a finger has just gone
    // down on a surface. Elsewhere they are left alone.
    const bool concernsPanel =
        kit.panelGesture.Captured() || kit.panelGestureWaitRelease ||
        std::ranges::any_of(touches, [](const Touch& touch) {
          return touch.phase == TouchPhase::Began && SurfaceAt(ScreenToUI(touch.position));
        });
    if (concernsPanel) ForgetSwipe(kit, true);
  }
}

void SuppressGestureGUIEvent() {
  UiKit& kit = UiKit::Now();
  // A press that began on one panel or screen doesn't end on the next.
  if (std::string context = BrowseContext245(); context != kit.pressContext) {
    gui::ReleaseHotControl();
    kit.pressContext = std::move(context);
  }
  const gui::Event event = gui::CurrentEvent();
  const bool pointer =
      event == gui::Event::MouseDown || event == gui::Event::MouseUp || event == gui::Event::MouseDrag;
  // The release is used up too, or a swipe that ends over a button could press it.
  if (pointer && (PanelGestureBlocksClick() || kit.questions.MouseInWorld() ||
                  kit.canvas.gestureEpoch.Blocks(kit.Clock())))
    gui::Use();
  const bool arrow = gui::PressedKey() == Key::Up || gui::PressedKey() == Key::Down;
  if (arrow && !gui::HasKeyboard() && !Modal()) gui::Use();  // the player walks, and scrolls nothing
}
