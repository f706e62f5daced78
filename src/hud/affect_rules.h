#pragma once
#include <cstdint>
#include <vector>

#include "session/world_document.h"

struct QzMorvAffectPolicy {
  static int64_t Key(int type, int apply);  // affects with the same one are the same to the player
  static bool Visible(int type, bool catalogued) { return catalogued && type > 0 && type != 221; }
  static bool Timeless(int64_t remainingMs) { return remainingMs < 0 || remainingMs > 536'870'911'000; }
};

struct QzCombatPolicy241 {
  static bool Consumable(int type) { return type == 516 || type == 531; }  // the player drank it
  static bool Premium(int type) { return type == 510; }
  static bool CanCancel(const QzAffect& affect);  // by the player
};

struct QzAffectPoint241 {
  static int Apply(int point);  // the bonus, as items have it; 0: they have none like it
};
