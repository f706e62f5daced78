#pragma once
#include <cstddef>
#include <string>
#include <vector>

#include "assets/melee_records.h"

// What befalls the player in a fight: how others strike, and how players show that they are hit.

struct QzIncomingProfileV154 {
  int id = 0;           // race of who strikes
  int hittingType = 0;  // 2: the player staggers
  int motionType = 0;   // 2: each group touches at most once in a strike
  std::string clip;
  float duration = 0;
  float invisible = 0;  // s after a touch in which nothing else touches
  std::vector<QzSweepGroup> groups;
};

struct QzHurtClipV154 {
  int race = 0, variant = 0;
  std::string mode;  // kind of the weapon
  std::string clip;
};

struct QzIncomingDataV154 {
  int schema = 0;
  std::vector<QzIncomingProfileV154> profiles;
  std::vector<QzHurtClipV154> reactions;
};

struct QzPlayerBodyV154 {
  int race = 0;
  std::string root;
  std::vector<QzDefendingSphere> spheres;
};
struct QzPlayerBodiesV154 {
  int schema = 0;
  std::vector<QzPlayerBodyV154> bodies;
};

inline constexpr int incomingSchema = 154;
inline constexpr size_t hurtClips = 96;
inline constexpr float strikeRadius = 20;  // cm, of all weapons that strike players
inline constexpr int hurtVariants = 4;     // two from ahead, then two from behind
