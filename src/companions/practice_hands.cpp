/*
 * Plays the client by feeding touches and keys to the engine and running its frames by hand. Time
 * passes only in Seconds and Until and in the single frames between, so each press needs a frame
 * before its release to be noticed. Steps that depend on the screen wait with Until first, which
 * gives up after a fixed time instead of hanging.
 */
#include "companions/practice_hands.h"

#include <algorithm>
#include <cmath>

#include "actors/actors.h"
#include "companions/practice_world.h"
#include "control/control.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "hud/hud.h"
#include "world/world_projection.h"

namespace {

constexpr double patience = 30, reading = 0.5, settling = 0.3, around = 0.5;  // s
constexpr int thumb = 1, finger = 2;                                          // touches
constexpr float arrived = 0.3f;                                               // m

}  // namespace

void PracticeHands::Seconds(double seconds) {
  for (const double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) engine.Frame();
}

bool PracticeHands::Until(const std::function<bool()>& done) {
  // The condition is tested before the time, so nothing runs if it already holds, and once more at
  // the end, so that what the last frame brought still counts.
  for (const double end = engine.clock.Now() + patience; !done() && engine.clock.Now() < end;) engine.Frame();
  return done();
}

Rect PracticeHands::PlaceOf(std::string_view text) {
  if (!Until([&] { return Shows(text); })) throw InvalidOperationError("Nothing says " + std::string(text));
  return screen.FindText(text)->rect;
}

void PracticeHands::Press(std::string_view text) {
  Until([&] {
    const GuiItem* control = screen.FindControl(text);
    return control && control->enabled;
  });
  Seconds(reading);
  screen.Press(text);
}

void PracticeHands::PressBack() {
  engine.input.KeyDown(Key::Escape);
  engine.Frame();
  engine.input.KeyUp(Key::Escape);
  engine.Frame();
}

void PracticeHands::Write(std::string_view text) {
  Until([&] { return engine.input.VisibleKeyboard(); });
  screen.Type(text);
  engine.input.KeyDown(Key::Return);
  engine.Frame();
  engine.input.KeyUp(Key::Return);
  engine.Frame();
}

void PracticeHands::TapOn(std::string_view somebody) {
  const auto* actor = FindIn(game.state->actors, somebody, &QzActorSnapshot::name);
  if (!actor) throw InvalidOperationError("Nobody is called " + std::string(somebody));
  // Aims 0.4 above the node's position, at the body and not at the point where it stands.
  const Vec3 body = game.actors->Find(actor->id)->node->Position() + Vec3(0, 0.4f, 0);
  engine.input.TouchDown(finger, Vec2(QzWorldProjection::ScreenPoint(*game.view, body)));
  engine.Frame();
  engine.input.TouchUp(finger);
  Seconds(settling);
}

void PracticeHands::Hold(std::string_view element, double seconds) {
  engine.input.TouchDown(finger, screen.ToScreen(game.hud->HudRect(element).Center()));
  Seconds(seconds);
  engine.input.TouchUp(finger);
  engine.Frame();
}

Vec2 PracticeHands::FromMiddle(Vec2 serverPlace) { return (serverPlace - Vec2(villageX, villageY)) / 100.0f; }

void PracticeHands::WalkTo(Vec2 place) {
  const auto turn = [&](float aside) {
    const Vec2 way = place - FromMiddle(game.control->ServerPlace());
    // A way along +y gives 180 degrees and one along +x gives 90, to which the detour is added.
    game.control->Look(180 - glm::degrees(std::atan2(way.x, way.y)) + aside, 34);
    return glm::length(way);
  };
  turn(0);
  const Rect stick = game.hud->HudRect("joystick");
  engine.input.TouchDown(thumb, screen.ToScreen(stick.Center()));
  engine.Frame();
  // The stick is held at its upper edge from here on, so the walk goes forward and is steered by
  // turning the view alone.
  engine.input.TouchMove(thumb, screen.ToScreen({stick.Center().x, stick.y}));
  engine.Frame();
  // Each round walks straight until it arrives, stands still or runs out of patience. If it is
  // still short, it walks half a second at 70 degrees to one side, and the next time to the other.
  // After the fourth detour it lets go, wherever it is.
  for (const float aside : {70, -70, 70, -70}) {
    Until([&] { return turn(0) < arrived || !game.control->Walking(); });
    if (turn(0) < arrived) break;
    turn(aside);
    Seconds(around);
  }
  engine.input.TouchUp(thumb);
  Seconds(settling);
}
