#pragma once
#include <cstdint>
#include <vector>

#include "session/told_id.h"

struct QzQuickSlot {
  int index = 0;  // 0..35; the last four aren't shown
  int type = 0;   // 0 empty, 1 item, 2 skill, 3 emotion
  int skill = 0;
  int64_t position = 0;  // an item's cell, a skill's place 1..6 or an emotion's id
  int64_t vnum = 0;
  bool operator==(const QzQuickSlot&) const = default;
};

struct QzQuickSnapshot {
  ToldId owner = 0;  // player id
  ToldId worldEpoch = 0;
  int revision = 0;
  bool ready = false;
  bool pending = false;
  bool uncertain = false;  // whether the last request was applied
  std::vector<QzQuickSlot> slots;
};
