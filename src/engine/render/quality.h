#pragma once

enum class ShadowMode { Off, Hard, All };

// What the client sets for its graphics tier.
struct Quality {
  ShadowMode shadows = ShadowMode::All;
  int shadowResolution = 1024;  // pixels of the whole map's side
  int shadowCascades = 0;       // 0 (one map) or 2
  float cascadeSplit = 0.28f;   // where the first of two ends, as part of the distance
  float shadowDistance = 40;    // m
  int samples = 1;              // of the screen
  int mipLimit = 0;             // how many of the largest mipmaps are left out
  int mostAnisotropy = 1;       // 1: off
};
