/*
 * Scrolls a view with one finger and lets it glide on after a quick lift. ScrollByFinger claims a
 * finger that goes down through TakeFinger, then lets FollowFinger or Glide move the position,
 * depending on the phase. The views share one fingerScroll, so a new claim replaces the old one.
 * Lift has to come after the touch's last pass, as it chooses between stopping and gliding by the
 * speed measured until then.
 */
#include <cmath>

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/gui/context.h"

namespace {

constexpr double glideTime = 0.5;     // s in which a glide loses 63 % of its speed
constexpr float slowestGlide = 60;    // units a second
constexpr float newestMotion = 0.5f;  // what the last frame counts for in the finger's speed
constexpr float tapMoves = 12;        // units; what moves so far isn't a tap
constexpr float scrolls = 10;         // up or down

}  // namespace

void FingerScroll::Lift() {
  if (phase == Phase::Waits || (phase == Phase::Follows && std::abs(speed) < slowestGlide))
    phase = Phase::None;
  if (phase == Phase::Follows) phase = Phase::Glides;
}

void GuiContext::ScrollByFinger(const Rect& viewport, float& position, float hidden) {
  using Phase = FingerScroll::Phase;
  const uint32_t view = PathTo(Kind::Region, viewport);
  const auto touches = engine.input.FreeTouches();
  const bool oneFinger = held && touches.size() == 1;
  const bool goesDown = oneFinger && touches[0].phase == TouchPhase::Began &&
                        (event == gui::Event::MouseDown || event == gui::Event::Used);
  // While hot is 0, a view asked later in the same pass takes the finger over from an earlier one.
  if (goesDown && hot == 0 && gui::enabled && hidden > 0 && PointerIn(viewport)) TakeFinger(view, position);

  FingerScroll& scroll = fingerScroll;
  if (scroll.phase == Phase::None || scroll.view != view) return;
  const bool glides = scroll.phase == Phase::Glides;
  if (glides ? position != scroll.left : !oneFinger) {
    if (!glides) hot = nobody;  // two fingers press nothing, either
    scroll = {};
    return;
  }
  // Keeps what others did to the position meanwhile: with origin 100 and the finger 20 down, left
  // is 80; if the position is now 90, origin becomes 110, and 110 - 20 gives 90 again.
  scroll.origin += position - scroll.left;
  if (glides)
    Glide(position);
  else
    FollowFinger(position);
  if (position < 0 || position > hidden) scroll.speed = 0;
  // origin isn't clamped, so a finger that pulled past the end has to come back that far before
  // the view moves again.
  scroll.left = position = std::clamp(position, 0.0f, hidden);
}

// On a view that still glides, the finger stops it and presses nothing.
void GuiContext::TakeFinger(uint32_t view, float position) {
  using Phase = FingerScroll::Phase;
  const bool stops = fingerScroll.phase == Phase::Glides && fingerScroll.view == view;
  fingerScroll = {stops ? Phase::Follows : Phase::Waits, view, PointerHere(), position, position};
  if (stops) hot = nobody;
}

void GuiContext::FollowFinger(float& position) {
  FingerScroll& scroll = fingerScroll;
  const Touch& touch = engine.input.FreeTouches()[0];
  const Vec2 moved = gui::FromScreen(touch.position) - scroll.start;
  if (scroll.phase == FingerScroll::Phase::Waits) {
    if (glm::length(moved) >= tapMoves) hot = nobody;
    // Moved by (3, 11), the view starts to follow; by (11, 11) it doesn't, though those 15.6 units
    // already cancel the press.
    if (std::abs(moved.y) <= scrolls || std::abs(moved.y) <= std::abs(moved.x)) return;
    scroll.phase = FingerScroll::Phase::Follows;
    hot = nobody;
  }
  position = scroll.origin - moved.y;
  const auto time = static_cast<float>(engine.clock.Delta());
  // Other passes of the frame would count the same delta again, and a lifted finger leaves the
  // speed for Lift.
  if (event != gui::Event::Repaint || touch.Lifted() || time <= 0) return;
  scroll.speed = glm::mix(scroll.speed, touch.delta.y / painter.place.Scale() / time, newestMotion);
}

void GuiContext::Glide(float& position) {
  if (event != gui::Event::Repaint || !engine.input.FreeTouches().empty()) return;
  const double time = engine.clock.Delta();
  position += fingerScroll.speed * static_cast<float>(time);
  // The exponential makes the loss independent of the frame rate: from 600 units a second, a glide
  // lasts about 1.15 s and covers about 270 units.
  fingerScroll.speed *= static_cast<float>(std::exp(-time / glideTime));
  if (std::abs(fingerScroll.speed) < slowestGlide) fingerScroll.phase = FingerScroll::Phase::None;
}
