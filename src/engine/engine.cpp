/*
 * Builds the engine's services, runs them through each frame in a fixed order and tears them down.
 * Parts owns them, and the engine's public references point into it, so it has to be built before
 * those are bound. In a frame the scene's updates come before the cameras and the interface, and
 * screenshots are written last, from the ended frame.
 */
#include "engine/engine.h"

#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/device/screenshot.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"
#include "engine/modules/modules.h"
#include "engine/physics/physics.h"
#include "engine/render/graphics.h"
#include "engine/render/graphics_device.h"
#include "engine/scene/scene.h"
#include "engine/sound/sound.h"

// Seeds the random numbers in each clock mode but Live, so that such runs start alike.
constexpr uint32_t steadySeed = 1;

// The scene goes first on the way down, while everything that its components release is still there.
struct Engine::Parts {
  Clock clock;
  Modules modules;
  Preferences preferences;
  Device device;
  Input input;
  Graphics graphics;
  Physics physics;
  Sound sound;
  Gui gui;
  Scene scene;
  std::vector<std::string> screenshots;  // wanted of this frame

  // Members are built in the order of their declaration. The engine's own references aren't bound
  // yet while this runs, so a part may keep the engine but must not reach another service through
  // it here.
  Parts(Engine& engine, const EngineOptions& options)
      : clock(options.time),
        preferences(options.dataFolder.empty() ? "" : options.dataFolder + "/preferences.json"),
        device(options.window, options.version),
        input(engine, options.size),
        graphics(engine, options.draw ? MakeGraphicsDevice(options) : nullptr),
        sound(engine, options.window),
        gui(engine),
        scene(engine) {}
};

Engine::Engine(const EngineOptions& options)
    : parts(std::make_unique<Parts>(*this, options)),
      clock(parts->clock),
      input(parts->input),
      scene(parts->scene),
      physics(parts->physics),
      graphics(parts->graphics),
      gui(parts->gui),
      sound(parts->sound),
      preferences(parts->preferences),
      device(parts->device),
      modules(parts->modules),
      dataFolder(options.dataFolder),
      resourceFolder(options.resourceFolder),
      random(options.time == Clock::Mode::Live ? std::random_device()() : steadySeed) {}

// By hand, because what the scene releases may still ask for the data folder.
Engine::~Engine() { parts.reset(); }

void Engine::Frame() {
  clock.BeginFrame();
  input.BeginFrame();
  graphics.BeginFrame();
  sound.BeginFrame();

  scene.CallStartAndUpdate();
  scene.StepRoutines();
  scene.CallLateUpdate();
  physics.SyncTransforms();

  graphics.DrawCameras();
  gui.RunFrame();

  scene.EndFrame();
  graphics.EndFrame();

  for (const std::string& file : std::exchange(parts->screenshots, {})) SaveScreenshot(graphics, file);
}

void Engine::TakeScreenshot(const std::string& file) {
  if (!dataFolder.empty()) parts->screenshots.push_back(dataFolder + "/" + file);
}

void Engine::SetPaused(bool paused) { scene.CallPause(paused); }

void Engine::SetFocused(bool nowFocused) {
  // A repeated report calls nothing. The field changes before the callbacks, so Focused already
  // gives them the new state.
  if (focused == nowFocused) return;
  focused = nowFocused;
  scene.CallFocus(focused);
}
