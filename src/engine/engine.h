#pragma once
#include <memory>
#include <string>

#include "engine/base/clock.h"
#include "engine/base/math.h"
#include "engine/base/random.h"

class Device;
class Graphics;
class GraphicsDevice;
class Gui;
class Input;
class Modules;
class Physics;
class Preferences;
class Scene;
class Sound;

struct EngineOptions {
  IVec2 size{1280, 720};
  bool window = false;  // else off-screen
  bool draw = true;     // false: frame lists only, for tests that need no picture
  Clock::Mode time = Clock::Mode::Live;
  std::string dataFolder{};      // preferences and files; empty: kept in memory only
  std::string resourceFolder{};  // what is built into the application; empty: nothing is
  std::string title = "Halvanor";
  std::string version = "0.1.0";  // of the application, as players and reports read it
};

// The engine's services, and the order in which a frame calls them. It knows nothing of the game.
class Engine {
 public:
  explicit Engine(const EngineOptions& options);
  ~Engine();
  Engine(const Engine&) = delete;
  Engine& operator=(const Engine&) = delete;

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;

 public:
  Clock& clock;
  Input& input;
  Scene& scene;
  Physics& physics;
  Graphics& graphics;
  Gui& gui;
  Sound& sound;
  Preferences& preferences;
  Device& device;
  Modules& modules;  // what the phone brings along, by class name

  const std::string dataFolder, resourceFolder;
  Random random;  // only the live clock makes each run another one

  // One frame: input, updates, routines, late updates, cameras, interface, and what was destroyed goes.
  void Frame();
  void SetPaused(bool paused);
  void SetFocused(bool focused);
  bool Focused() const { return focused; }
  // Saves this frame's picture as a PNG in the data folder, once the frame is complete.
  void TakeScreenshot(const std::string& file);
  bool Running() const { return running; }  // false once the window was closed or Quit called
  void Quit() { running = false; }

 private:
  bool focused = true;
  bool running = true;
};
