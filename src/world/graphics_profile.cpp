/*
 * Turns a graphics tier and a device's abilities into concrete drawing settings. Resolve copies
 * the tier's row from a constant table, then cuts it down to what the device can do and adds a
 * text on what is lost. InitialTier works apart from that, from memory and texture size alone.
 * Nothing here keeps state.
 */
#include "world/graphics_profile.h"

#include <algorithm>

namespace {

constexpr int modestTexture = 2048;                        // pixels
constexpr int modestMemory = 3072, generousMemory = 6144;  // MB
constexpr int smallestShadowMap = 256;

// Rows must stay in order from -1 to 3, since Resolve indexes them with the tier plus 1. Fields
// that a row leaves out keep the header's defaults, so tier 0 has a far plane of 200 m.
constexpr QzGraphicsProfile profiles[] = {
    {.Tier = -1, .TextureMip = 2, .TerrainError = 16, .FarPlane = 140},
    {.Tier = 0, .TextureMip = 1},
    {.Tier = 1,
     .ShadowMap = 1024,
     .Samples = 2,
     .Anisotropy = 2,
     .TerrainError = 5,
     .ShadowDistance = 40,
     .FarPlane = 300,
     .Shadows = true},
    {.Tier = 2,
     .ShadowMap = 2048,
     .Cascades = 2,
     .Samples = 2,
     .Anisotropy = 4,
     .TerrainError = 3,
     .ShadowDistance = 70,
     .FarPlane = 360,
     .Detail = 0.5f,
     .Contrast = 0.015f,
     .Saturation = 1.015f,
     .Shadows = true,
     .SoftShadows = true},
    {.Tier = 3,
     .ShadowMap = 2048,
     .Cascades = 2,
     .Samples = 2,
     .Anisotropy = 8,
     .TerrainError = 2,
     .ShadowDistance = 100,
     .FarPlane = 420,
     .Detail = 1,
     .Contrast = 0.065f,
     .Saturation = 1.06f,
     .Shadows = true,
     .SoftShadows = true},
};

// The first limitation that applies hides the rest: tier 3 without depth textures and half floats
// tells only of the depth. The texts are literals, so the returned view never dangles.
std::string_view LimitationOf(const QzGraphicsProfile& profile, const GraphicsAbilities& device) {
  if (profile.Tier < 0)
    return "Very low: no grass, real-time shadows, reflection camera or heavy post effects. "
           "Brightness remains available.";
  if (profile.Tier < 2) return "";
  if (!device.imageEffects) return "A készülék nem támogatja az utófeldolgozást.";
  if (profile.Tier == 3 && !device.depthTextures)
    return "A mélységi árnyékolás ezen a készüléken nem támogatott.";
  return device.halfFloatTargets ? "" : "HDR helyett normál színtartományú feldolgozás aktív.";
}

}  // namespace

// Clamping alone would turn -1 into 0. Other values are clamped: -5 gives 0 and 7 gives 3.
int QzGraphicsPreset::Normalize(int tier) { return tier == -1 ? tier : std::clamp(tier, 0, 3); }

int QzDeviceStartupV132::InitialTier(int memoryMegabytes, int largestTexture) {
  if (largestTexture > 0 && largestTexture < modestTexture) return -1;
  // An unknown memory size of 0 gives tier 0, but a known 2048 MB gives -1.
  if (memoryMegabytes < modestMemory) return memoryMegabytes > 0 ? -1 : 0;
  return largestTexture > 0 && memoryMegabytes >= generousMemory ? 1 : 0;
}

QzGraphicsProfile QzGraphicsProfile::Resolve(int tier, const GraphicsAbilities& device) {
  QzGraphicsProfile profile = profiles[QzGraphicsPreset::Normalize(tier) + 1];
  // The row's size is the upper bound. A largest texture of 0 gives 256.
  profile.ShadowMap = std::clamp(device.largestTexture, smallestShadowMap, profile.ShadowMap);
  profile.ColorGrading = device.imageEffects;
  profile.Limitation = LimitationOf(profile, device);
  // Below tier 2 the row's own samples stay, and HDR, bloom, FXAA and occlusion keep their
  // default, off.
  if (profile.Tier < 2) return profile;
  profile.Hdr = device.halfFloatTargets;
  profile.Bloom = profile.Fxaa = device.imageEffects;
  profile.Occlusion = profile.Tier == 3 && device.imageEffects && device.depthTextures;
  if (device.imageEffects) profile.Samples = 0;  // smoothed afterwards
  return profile;
}

std::string QzGraphicsProfile::Effects() const {
  if (Tier < 0) return "SDR · minimal";
  std::string text = Hdr ? "HDR" : "SDR";
  if (Bloom) text += " · fényudvar";
  if (Occlusion) text += " · mélységi árnyékolás";
  if (Fxaa) text += " · FXAA";
  return text;
}
