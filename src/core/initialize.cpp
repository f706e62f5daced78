/*
 * Takes the game from readable content to the login: screen, session bridge, camera, light,
 * content and preferences, in that order. The camera comes before the light, because the fog takes
 * its colour from the camera's background. A failure in OpenContent is logged and thrown on to the
 * caller, and nothing after it runs.
 */
#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/sound/audio_listener.h"
#include "entry/entry.h"
#include "game/game.h"
#include "game/layers.h"
#include "game/room.h"
#include "platform/platform.h"
#include "session/session.h"
#include "world/world.h"

namespace {

constexpr Color horizon{0.21f, 0.27f, 0.32f, 1};
constexpr Color ambientSky{0.37f, 0.40f, 0.43f, 1}, ambientEquator{0.29f, 0.31f, 0.32f, 1},
    ambientGround{0.18f, 0.17f, 0.15f, 1};
constexpr float sunIntensity = 0.85f;
constexpr float fogStart = 180, fogEnd = 340;     // m
constexpr float nearest = 0.15f, farthest = 400;  // m

}  // namespace

// What a failed try has set up already serves the next one.
void QzMorvGame::InitializeGame() {
  platform->ConfigureMobileScreen();
  session = GetNode().FindOrAdd<QzMorvSessionBridge>();
  SetUpCamera();
  SetUpLight();
  HideWorldV139();
  OpenContent();
  ReadPreferences();
  world->UseStoredQuality();
  LogInfo("QZ_MORV_LOGIN_READY");
  platform->launch = LaunchFlags::Read(GetEngine().modules);
  if (platform->launch.offline) StartRoutine(platform->Offline());
}

void QzMorvGame::OpenContent() {
  try {
    assets->Initialize(true);
    // All eight characters are plain ASCII, which code page 1250 stores in one byte each. Any
    // other length means that the encoder doesn't work, and the start stops here.
    if (Encode1250(GetEngine().modules, "Qz teszt").size() != 8)
      throw InvalidDataError("A szövegkódolás ellenőrzése sikertelen.");
    entry->background = assets->Texture("ui/login.jpg", true);
    ReadCatalogues();
  } catch (const std::exception& failure) {
    LogError("QZ_MORV_BOOT_FAILED " + KindOf(failure));
    throw;
  }
}

void QzMorvGame::ReadPreferences() {
  const Preferences& preferences = GetEngine().preferences;
  // Anything but "en", a missing entry too, becomes "hu". The rooms read theirs afterwards, with
  // the language already settled.
  language = preferences.GetText("QzLoginLanguage") == "en" ? "en" : "hu";
  Each(&Room::ReadPreferences);
}

void QzMorvGame::SetUpCamera() {
  // Start may have found a camera already. Only one that is made here gets a listener as well.
  if (!view) view = GetScene().FindFirst<Camera>();
  if (!view) {
    Node& node = GetScene().AddNode("Qz játékkamera");
    view = node.Add<Camera>();
    node.Add<AudioListener>().mirrored = true;  // as the picture is
  }
  GetEngine().graphics.mainCamera = view;
  view->background = horizon;
  view->clear = ClearMode::Color;
  view->nearest = nearest;
  view->farthest = farthest;
}

void QzMorvGame::SetUpLight() {
  worldSun = GetScene().FindFirst<DirectionalLight>();
  if (!worldSun) {
    Node& node = GetScene().AddNode("Napfény");
    node.SetRotation(Euler(42, -35, 0));
    worldSun = node.Add<DirectionalLight>();
    worldSun->shadows = ShadowMode::All;
  }
  // Takes out the one bit of the preview layer, so the world's sun doesn't light what is shown
  // there.
  worldSun->layers &= ~(1u << previewLayer);
  worldSun->intensity = sunIntensity;

  Graphics& graphics = GetEngine().graphics;
  graphics.ambient = {ambientSky, ambientEquator, ambientGround};
  // Fog is complete at 340 m, before the camera's far limit of 400 m, so distant things fade out
  // before they are cut off.
  graphics.fog = {true, view->background, fogStart, fogEnd};
}
