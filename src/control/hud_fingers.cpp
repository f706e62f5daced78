/*
 * Turns a finger that lands on a skill button into one cast, and keeps its number so that Held
 * stays true until the finger is let go or lost.
 */
#include "control/hud_fingers.h"

#include "control/control.h"
#include "core/game.h"
#include "engine/input/input.h"
#include "hud/hud.h"
#include "session/skills_document.h"

// A skill is cast when the finger goes down.
bool HudFingers::Take(const Touch& touch, Vec2 point) {
  const std::optional<int> skill = game.hud->SkillAt(point);
  if (!skill) return false;
  contacts.push_back(touch.finger);
  game.control->casting.Cast(*skill);
  return true;
}

void HudFingers::LetLostFingersGo(const Input& input) {
  std::erase_if(contacts, [&](int finger) { return !input.FindTouch(finger); });
}
