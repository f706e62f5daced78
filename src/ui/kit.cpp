/*
 * Keeps the state that the drawing kit's free functions share, and makes it reachable through one
 * pointer to the kit in use. Each frame, polling gathers touches and mouse buttons into runs of
 * taps and then moves gestures and overlays on; each interface pass first settles language, styles
 * and canvas.
 */
#include "ui/kit.h"

#include <utility>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/scene/component.h"
#include "ui/english.h"
#include "ui/language_pick.h"
#include "ui/notices.h"

namespace {
constexpr double doubleTap = 0.4;  // s; quick people lose no tap by it
constexpr float samePlace = 60;    // units; taps that lie no further apart

UiKit* now = nullptr;
}  // namespace

// Taps at 1.0, 1.5 and 2.0 s in one place are one run that began at 1.0, so for something that
// appeared at 1.8 `Outlasts` says yes until 2.8. A lift begins no run, but the rest is counted
// from it.
void TapRun::Tap(Vec2 point, bool lifted, double now) {
  const auto at = [&](const Run& each) { return glm::distance(point, each.place) <= samePlace; };
  if (!at(run)) {
    if (lifted && !at(other)) return;  // of a finger that rested elsewhere, such as on the joystick
    // The other thumb's run comes back with its own beginning; a new place overwrites the older of
    // the two.
    std::swap(run, other);
  }
  if (!lifted && (!at(run) || now - run.last >= readingTime)) run.began = now;
  run.place = point;
  run.last = now;
}

bool TapRun::Outlasts(double moment, double now) const {
  return run.began <= moment && now - run.last < readingTime;
}

UiKit::UiKit(const Component& game) : game(game) {
  now = this;
  overlays.Add({.place = Overlay::Notice, .there = NoticeShows, .covers = NoticeHit, .draw = NoticeGUI});
  overlays.Add(
      {.place = Overlay::Panel, .there = [this] { return !panels.panel.empty(); }, .covers = PanelCovers});
}

UiKit::~UiKit() {
  // A newer kit may have taken over, and its language must not be reset by the old one's end.
  if (now != this) return;
  now = nullptr;
  QzEnglish222::Clear();
  QzEnglish222::English = false;
}

UiKit& UiKit::Now() {
  if (!now) throw InvalidOperationError("No game uses the drawing kit");
  return *now;
}

Engine& UiKit::GetEngine() const { return game.GetEngine(); }
double UiKit::Clock() const { return GetEngine().clock.Now(); }
int UiKit::Frame() const { return GetEngine().clock.Frame(); }

void UiKit::Poll() {
  // Repeated here and in each pass, so that the kit at work is the one that the free functions
  // find.
  now = this;
  const Input& input = GetEngine().input;
  if (!input.Touches().empty() || input.GetMouse().Held()) handsUsed = Clock();
  PollUICanvasGeometry();
  for (const Touch& touch : input.Touches())  // also those that only the world sees
    if (touch.phase == TouchPhase::Began || touch.Lifted())
      taps.Tap(ScreenToUI(touch.position), touch.Lifted(), Clock());
  if (const Mouse& mouse = input.GetMouse(); mouse.Pressed() || mouse.Released())
    taps.Tap(ScreenToUI(mouse.position), mouse.Released(), Clock());
  PanelGesturePoll();
  overlays.Poll(Clock());
  // The keyboard's place is asked for once the hands have rested 0.4 s, not between the taps of a
  // double tap.
  if (Clock() - handsUsed >= doubleTap) PollKeyboardPlace();
}

void UiKit::BeginPass() {
  now = this;
  gui::SetGlance({.usual = glanceTime, .doubleTap = doubleTap});
  SyncLanguage222();
  theme.SetupStyles();
  PrepareUICanvas();
  overlays.BeginPass();
}

bool InEnglish() { return now && now->language == "en"; }
