/*
 * Applies a graphics tier to the running game. SetQuality gets a profile from the graphics
 * component on the camera's node, keeps it, hands it to the engine, the sun, the map and the
 * world's render target, and saves the tier. The kept profile lets ConfigureMap repeat its part
 * later for a new map. ShowWorld and HideWorld switch the view and its target together.
 */
#include "world/graphics_tier.h"

#include <cmath>

#include "effects/effects.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/light.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/settings.h"
#include "platform/platform.h"
#include "world/camera_state.h"
#include "world/map.h"
#include "world/post_processing.h"
#include "world/world_target.h"

namespace {

constexpr char tierKey[] = "QzGraphicsTier";
constexpr float cascadeSplit = 0.28f;
constexpr float shadowBias = 0.045f, shadowNormalBias = 0.2f;

// Soft shadows count only when shadows are on at all.
ShadowMode ShadowsOf(const QzGraphicsProfile& profile) {
  if (!profile.Shadows) return ShadowMode::Off;
  return profile.SoftShadows ? ShadowMode::All : ShadowMode::Hard;
}

}  // namespace

// The device's own tier is just the fallback for the preference. SetQuality saves whatever it
// applies, so the fallback is saved too.
void GraphicsTier::UseStored() {
  const Engine& engine = game.GetEngine();
  const int usual =
      QzDeviceStartupV132::InitialTier(engine.device.memoryMegabytes, engine.graphics.facts.largestTexture);
  SetQuality(engine.preferences.GetInt(tierKey, usual));
}

void GraphicsTier::SetQuality(int tier) {
  // The view must exist by now, because its node carries the components.
  Node& camera = game.view->GetNode();
  graphics = camera.FindOrAdd<QzMorvGraphics>();
  // This comes before the Configure steps, since they read the profile. From here on profile.Tier
  // counts and not the argument, so the saved tier is the one that was applied.
  profile = graphics->Configure(tier);
  QzMorvSkillEffects::ConfigureImpactsV170(profile.Tier);
  camera.FindOrAdd<QzMorvRenderCameraState>();
  ConfigureLook();
  ConfigureEngine();
  ConfigureSun();
  ConfigureMap();
  UpdateWorldGraphicsActivity();
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetInt(tierKey, profile.Tier);
  preferences.Save();
  LogInfo("QZ_MORV_GRAPHICS_APPLIED tier=" + std::to_string(profile.Tier) +
          " shadows=" + std::to_string(profile.ShadowMap) + " shadowDistance=" +
          std::to_string(std::lround(profile.ShadowDistance)) + " mip=" + std::to_string(profile.TextureMip) +
          " terrainError=" + std::to_string(profile.TerrainError) + " effects=" + graphics->Effects() +
          " limitation=" + std::string(profile.Limitation));
}

void GraphicsTier::ConfigureLook() {
  // Before the first SetQuality there is nothing to set, and SetQuality calls this itself once the
  // component is there.
  if (!graphics) return;
  const Preferences& preferences = game.GetEngine().preferences;
  graphics->Look = settings::colorLook.Read(preferences);
  graphics->Readability = settings::brightness.Read(preferences);
}

// Null until the first SetQuality. The pointer leads into the component, so it must not outlive
// it.
const FrameStatistics* GraphicsTier::Frames() const { return graphics ? &graphics->statistics : nullptr; }

void GraphicsTier::ConfigureEngine() {
  Graphics& engine = game.GetEngine().graphics;
  // The profile writes 0 for a single sample and for no anisotropy, and both reach the engine as
  // 1.
  engine.quality = {.shadows = ShadowsOf(profile),
                    .shadowResolution = profile.ShadowMap,
                    .shadowCascades = profile.Cascades,
                    .cascadeSplit = cascadeSplit,
                    .shadowDistance = profile.ShadowDistance,
                    .samples = std::max(1, profile.Samples),
                    .mipLimit = profile.TextureMip,
                    .mostAnisotropy = std::max(1, profile.Anisotropy)};
  engine.globals.Set("_QzLightingDetail", profile.Detail);
  engine.globals.Set("_QzUltra", profile.Tier == 3);
  game.view->farthest = profile.FarPlane;
}

void GraphicsTier::ConfigureSun() {
  // The sun may be absent, and the rest of SetQuality goes on without it. Its shadow mode and size
  // come from the same profile as the engine's, so the two agree.
  if (!game.worldSun) return;
  DirectionalLight& sun = *game.worldSun;
  sun.shadows = ShadowsOf(profile);
  sun.shadowResolution = profile.ShadowMap;
  sun.shadowBias = shadowBias;
  sun.shadowNormalBias = shadowNormalBias;
  sun.shadowStrength = shadowStrength;
}

void GraphicsTier::ConfigureMap() {
  // A tier can be set while no map is loaded. The map then gets its share when ConfigureMap is
  // called for it.
  if (!game.map) return;
  game.map->SetTerrainDetail(profile.TerrainError);
  game.map->ConfigureGrass(profile.Tier);
}

void GraphicsTier::UpdateWorldGraphicsActivity() {
  const bool played = game.InWorld();
  if (graphics) {
    graphics->WorldActive = played;
    graphics->WorldMapName = game.map ? game.map->MapName : "";
    graphics->FocusHeight = game.local.y;
  }
  if (!game.view) return;
  // The power scale is read anew at each call, so a change takes effect the next time the world is
  // shown.
  target = game.view->GetNode().FindOrAdd<QzMobileWorldTarget>();
  target->Configure(profile.Tier, played, game.platform->PowerScale());
}

void GraphicsTier::ShowWorld() {
  if (game.view) game.view->SetEnabled(true);
  // The target may still be empty here, and the update below then finds or adds it.
  if (target) target->SetEnabled(true);
  UpdateWorldGraphicsActivity();
}

void GraphicsTier::HideWorld() {
  if (game.view) game.view->SetEnabled(false);
  if (target) target->SetEnabled(false);
  // Cleared directly, since UpdateWorldGraphicsActivity would set it again while the player is in
  // the world.
  if (graphics) graphics->WorldActive = false;
}
