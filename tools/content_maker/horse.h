#pragma once
#include "people.h"

// A small horse, 1.3 m high at its back, that stands over the place where its rider sits.
struct HorseLook {
  Color coat{0.47f, 0.23f, 0.11f}, points{0.11f, 0.075f, 0.065f};  // points: its mane, tail and legs
  Color cloth{0.60f, 0.09f, 0.10f};                                // under the saddle
  float socks = 0;                                                 // m of its legs that are white
  float dapples = 0;                                               // 0..1
  bool reindeer = false;  // with antlers, and white fur under its neck
  bool redNose = false;
};
inline constexpr HorseLook santasReindeer{
    .coat = {0.40f, 0.28f, 0.19f}, .points = {0.24f, 0.17f, 0.13f}, .dapples = 0.25f, .reindeer = true};
enum class Tack { None, Saddle, Harness };

struct HorseMotions {
  Figure wait, run, stamp, rear, dead;
};
Skeleton HorseBones();
Model Horse(const HorseLook& look, Tack tack, const std::string& texture);
HorseMotions HorseClips();
inline constexpr float rearSeconds = 1;
inline constexpr float gallop = 6.5f, gallopSeconds = 0.52f;  // m/s, and of one bound
inline constexpr Vec3 saddlePlace{0, 1.345f, 0.03f};          // where who rides sits
