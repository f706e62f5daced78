#pragma once
#include <string>
#include <string_view>

// How richly the world is drawn: -1 (very low), 0, 1, 2 or 3 (Ultra).
struct QzGraphicsPreset {
  static int Normalize(int tier);
};

struct QzDeviceStartupV132 {
  // What a phone begins with until its player chooses. 0: not known.
  static int InitialTier(int memoryMegabytes, int largestTexture);
};

struct GraphicsAbilities {
  bool imageEffects = false;  // the drawn world can be worked over before it shows
  bool depthTextures = false, halfFloatTargets = false;
  int largestTexture = 0;
};

// What a tier means on this device.
struct QzGraphicsProfile {
  int Tier = 0;
  int ShadowMap = 512;                       // texels of its side
  int Cascades = 0;                          // 0: one shadow map for all distances
  int Samples = 0;                           // of each pixel; 0: one
  int TextureMip = 0;                        // how many of the largest mipmaps are left out
  int Anisotropy = 0;                        // 0: off
  int TerrainError = 10;                     // as QzMorvMap::SetTerrainDetail takes it
  float ShadowDistance = 0, FarPlane = 200;  // m
  float Detail = 0;                          // of the light, 0 to 1
  float Contrast = 0, Saturation = 0;        // of the picture; a saturation of 0 leaves it alone
  bool Shadows = false, SoftShadows = false;
  bool Hdr = false, Bloom = false, Occlusion = false, Fxaa = false, ColorGrading = false;
  std::string_view Limitation;  // what the device can't do at this tier, for the player; empty: nothing

  static QzGraphicsProfile Resolve(int tier, const GraphicsAbilities& device);
  std::string Effects() const;  // for the player
};
