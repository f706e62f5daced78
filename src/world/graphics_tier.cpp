#include "world/graphics_tier.h"

#include <cmath>

#include "core/game.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/graphics_device.h"
#include "engine/render/light.h"
#include "world/map.h"

namespace {

constexpr char tierKey[] = "QzGraphicsTier";
constexpr float cascadeSplit = 0.28f;
constexpr float shadowBias = 0.045f, shadowNormalBias = 0.2f, shadowStrength = 0.8f;

ShadowMode ShadowsOf(const QzGraphicsProfile& profile) {
  if (!profile.Shadows) return ShadowMode::Off;
  return profile.SoftShadows ? ShadowMode::All : ShadowMode::Hard;
}

}  // namespace

void GraphicsTier::UseStored() {
  const Engine& engine = game.GetEngine();
  const int usual =
      QzDeviceStartupV132::InitialTier(engine.device.memoryMegabytes, engine.graphics.Facts().largestTexture);
  SetQuality(engine.preferences.GetInt(tierKey, usual));
}

void GraphicsTier::SetQuality(int tier) {
  const GraphicsFacts& facts = game.GetEngine().graphics.Facts();
  profile = QzGraphicsProfile::Resolve(tier, {.depthTextures = facts.depthTextures,
                                              .halfFloatTargets = facts.halfFloatTargets,
                                              .largestTexture = facts.largestTexture});
  ConfigureEngine();
  ConfigureCamera();
  ConfigureSun();
  ConfigureMap();
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetInt(tierKey, profile.Tier);
  preferences.Save();
  LogInfo("QZ_MORV_GRAPHICS_APPLIED tier=" + std::to_string(profile.Tier) +
          " shadows=" + std::to_string(profile.ShadowMap) + " shadowDistance=" +
          std::to_string(std::lround(profile.ShadowDistance)) + " mip=" + std::to_string(profile.TextureMip) +
          " terrainError=" + std::to_string(profile.TerrainError) + " effects=" + profile.Effects() +
          " limitation=" + std::string(profile.Limitation));
}

void GraphicsTier::ConfigureEngine() {
  Graphics& graphics = game.GetEngine().graphics;
  graphics.quality = {.shadows = ShadowsOf(profile),
                      .shadowResolution = profile.ShadowMap,
                      .shadowCascades = profile.Cascades,
                      .cascadeSplit = cascadeSplit,
                      .shadowDistance = profile.ShadowDistance,
                      .samples = std::max(1, profile.Samples),
                      .mipLimit = profile.TextureMip,
                      .mostAnisotropy = std::max(1, profile.Anisotropy)};
}

void GraphicsTier::ConfigureCamera() {
  if (!game.view) return;
  game.view->farthest = profile.FarPlane;
  game.view->allowsHdr = profile.Hdr;
  game.view->allowsSamples = profile.Samples > 0;
}

void GraphicsTier::ConfigureSun() {
  if (!game.worldSun) return;
  DirectionalLight& sun = *game.worldSun;
  sun.shadows = ShadowsOf(profile);
  sun.shadowResolution = profile.ShadowMap;
  sun.shadowBias = shadowBias;
  sun.shadowNormalBias = shadowNormalBias;
  sun.shadowStrength = shadowStrength;
}

void GraphicsTier::ConfigureMap() {
  if (game.map) game.map->SetTerrainDetail(profile.TerrainError);
}
