/*
 * Remembers which keys were down at Capture and lets them only fall away afterwards, so that a key
 * pressed later changes nothing until the next Capture.
 */
#include "control/control_carry.h"

#include <cmath>

#include "ui/panel_names.h"

namespace {
float Sign(float value) { return std::isfinite(value) ? glm::sign(value) : 0; }
}  // namespace

bool QzInventoryControlCarry::Passive(std::string_view panel) {
  const PanelName* known = FindPanelName(panel);
  return known && known->walkingOn;
}

void QzInventoryControlCarry::Capture(int64_t newOwner, int64_t newEpoch, Vec2 keys, bool newSpace) {
  Reset();
  if (newOwner <= 0 || newEpoch <= 0) return;
  active = true;
  owner = newOwner;
  epoch = newEpoch;
  held = {Sign(keys.x), Sign(keys.y)};
  space = newSpace;
}

bool QzInventoryControlCarry::Valid(int64_t ownId, int64_t worldEpoch, bool safe) {
  if (!active || !safe || owner != ownId || epoch != worldEpoch) Reset();
  return active;
}

Vec2 QzInventoryControlCarry::ReleaseKeys(Vec2 keys, bool newSpace) {
  space = space && newSpace;
  // A direction that changes is lost for good: held 1, then keys 0, then 1 again still gives 0.
  if (Sign(keys.x) != held.x) held.x = 0;
  if (Sign(keys.y) != held.y) held.y = 0;
  return held;
}
