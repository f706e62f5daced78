#pragma once
#include <string_view>

#include "engine/base/math.h"

// The air that light falls through, at the richest graphics tier.

struct QzUltraShaftPolicyV173 {
  struct Sky {
    float day = 0, cloud = 0;
    Vec3 sun{0};                // towards it, of any length
    float solarVisibility = 0;  // 0: hidden
  };
  // `sunOnScreen`: 0..1 across and up, and its depth.
  static QzUltraShaftPolicyV173 Resolve(int tier, bool depthTextures, std::string_view map, const Sky& sky,
                                        Vec3 sunOnScreen);
  static float ClearAirScale(float day, float cloud);  // how much of the mist stays

  bool active = false;
  bool radial = false;  // they spread from the sun, which is in the picture or close to it
  float strength = 0;
};

struct QzUltraRealismPolicyV142 {
  static float Density(std::string_view map, float day, float cloud);  // of the mist near the ground
};
