/*
 * Gives each control a number from its kind, its place and how often the same came before in the
 * pass.
 */
#include "engine/gui/control_numbers.h"

#include <algorithm>

int ControlNumbers::Next(uint32_t kindAndPlace) {
  if (used * 2 > slots.size()) {
    slots.assign(slots.size() * 2, {});  // equal ones are counted anew, this once
    used = 0;
  }
  // Works because the table's size stays a power of two.
  const size_t mask = slots.size() - 1;
  size_t at = kindAndPlace & mask;
  while (slots[at].pass == pass && slots[at].kindAndPlace != kindAndPlace) at = (at + 1) & mask;
  Slot& slot = slots[at];
  if (slot.pass != pass) slot = {kindAndPlace, pass, 0}, ++used;
  const uint32_t number = Mix(kindAndPlace, slot.count++) & 0x7FFFFFFF;
  return static_cast<int>(std::max(number, 1u));
}
