/*
 * Follows several fingers at once on the skill buttons, the quick slots and the page button. Begin
 * claims a finger and stores what its lifting shall do; Step finds that record by the finger's
 * number and runs the tap or the swipe once it lifts. A finger that Begin refused has no record,
 * so Step passes over it.
 */
#include "control/five_fingers.h"

#include <algorithm>

#include "control/control.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "session/world_document.h"
#include "ui/kit.h"

namespace {
constexpr float tapReach = 18;  // units
}

bool QzFiveFingers257::Begin(const Touch& touch, Vec2 point) {
  Capture capture{.finger = touch.finger, .start = point};
  // The first taker wins. TakeSkill casts within this very test, so the check for death has to
  // stand before it.
  if (game.state->main->dead || !(TakeSkill(capture) || TakeQuickSlot(capture) || TakeQuickPage(capture)))
    return false;
  contacts.push_back(std::move(capture));
  return true;
}

// A skill doesn't wait until the finger is lifted.
bool QzFiveFingers257::TakeSkill(Capture& capture) const {
  const std::optional<int> skill = game.hud->SkillAt(capture.start);
  if (skill) game.control->casting.Cast(*skill);
  return skill.has_value();
}

bool QzFiveFingers257::TakeQuickSlot(Capture& capture) const {
  QuickBar& bar = game.hud->quickBar;
  const QuickSlots& slots = game.items->quickSlots;
  const std::optional<int> place = bar.PlaceAt(capture.start);
  if (!place) return false;
  capture.button = game.hud->QuickRect257(*place);
  const auto held = [&slots](int at) {
    const QzQuickSlot* slot = slots.At(at);
    return slot ? *slot : QzQuickSlot();
  };
  if (!game.ui->overlays.TappedOn(capture.start))
    capture.tapped = [&bar, held, place = *place, shown = held(*place)] {
      // The slot may have got other contents while the finger was down; then the tap uses nothing.
      if (held(place) == shown) bar.Use(place);
    };
  capture.swiped = [&bar, &slots](Vec2 way) {
    if (QzDock254::WantsPageSwipe(way)) bar.ChoosePage(QzDock254::NextPage(slots.quickPage, way.x < 0));
  };
  return true;
}

bool QzFiveFingers257::TakeQuickPage(Capture& capture) const {
  // Set even when the finger is elsewhere. That works because this taker comes last and Begin then
  // drops the capture.
  capture.button = game.hud->PageAnchor254();
  capture.tapped = [this] { game.hud->quickBar.OpenPages(); };
  return game.hud->Shown("quickpage") && capture.button.Contains(capture.start);
}

void QzFiveFingers257::Step(const Touch& touch, Vec2 point) {
  const auto found = std::ranges::find(contacts, touch.finger, &Capture::finger);
  if (found == contacts.end()) return;
  const Vec2 way = point - found->start;
  // Stays true: a finger that strays 18 units and comes back is no tap any more.
  found->moved = found->moved || glm::length(way) >= tapReach;
  if (!touch.Lifted()) return;
  // Taken out of the list before a callback runs, so that one which clears or changes the contacts
  // doesn't destroy the record in use.
  const Capture capture = std::move(*found);
  contacts.erase(found);
  if (touch.phase == TouchPhase::Cancelled) return;
  if (capture.moved && capture.swiped) capture.swiped(way);
  if (!capture.moved && capture.tapped && capture.button.Contains(point)) capture.tapped();
}

void QzFiveFingers257::DropMissing(const Input& input) {
  std::erase_if(contacts, [&](const Capture& each) { return !input.FindTouch(each.finger); });
}
