#pragma once
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "assets/defending_bodies.h"

// How weapons go through the air in strikes, as the content's documents tell it: in the files' axes and
// centimetres, by seconds of the clip.

// A weapon at one moment, from where its holder stands then.
struct QzSweepSample {
  float t = 0;
  float ax = 0, ay = 0, az = 0, bx = 0, by = 0, bz = 0;  // its ends
  float radius = 0;

  Vec3 A() const { return FightPoint(ax, ay, az); }
  Vec3 B() const { return FightPoint(bx, by, bz); }
};

// A part of a strike that hits each victim at most once.
struct QzSweepGroup {
  float start = 0, end = 0;
  float force = 0, stiffen = 0;
  int hittingType = 0;  // 0: it shows nothing
  bool splash = false;  // hits all around for as long as it lasts
  std::vector<QzSweepSample> samples;
};

// How far the strike has carried its holder.
struct QzMotionRoot {
  float t = 0, x = 0, y = 0, z = 0;
  Vec3 Point() const { return FightPoint(x, y, z); }
};

struct QzSweepClip {
  std::string clip;  // file
  int race = 0, subtype = 0;
  int step = 0;   // of the combo, from 0
  int index = 0;  // by which a mount finds its part in it
  bool mounted = false;
  float duration = 0;
  std::vector<QzSweepGroup> groups;
  std::vector<QzMotionRoot> root;
};

struct QzSweepData {
  int schema = 0;
  std::vector<QzSweepClip> clips;
  std::vector<QzDefendingBody> bodies;
};

struct QzAdditionalDefenders {
  int schema = 0;
  std::vector<QzDefendingBody> bodies;
};

// Exactly so many, and where their clips lie.
inline constexpr size_t meleeClips = 106;
inline constexpr std::string_view comboFolders[]{"appearance/combos-v020/", "appearance/combos-v063/",
                                                 "appearance/combos-v067/"};
