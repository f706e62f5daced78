/*
 * Runs an engine with one component whose `draw` a test can replace. `Show` stores the function
 * and runs a frame, in which `Update` polls the kit and `OnGui` draws. Later frames call the same
 * function again, so what it captures by reference must live until the next `Show` or the last
 * frame.
 */
#pragma once
#include <functional>

#include "engine/engine.h"
#include "engine/gui/gui_probe.h"
#include "engine/input/input.h"
#include "engine/modules/local_module.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "ui/english.h"
#include "ui/kit.h"
#include "ui/ui.h"

// A game that shows what the test draws, on a screen whose pixels are canvas units.
struct Screen {
  struct Game : Component {
    UiKit ui{*this};
    std::function<void()> draw = [] {};
    std::function<void()> afterPoll = [] {};  // what documents or features do in a frame

    void Update() override {
      ui.Poll();
      afterPoll();
    }
    void OnGui() override {
      ui.BeginPass();
      SuppressGestureGUIEvent();
      const DrawnOverlay here(Overlay::Panel);
      draw();
    }
  };

  // The order matters: the game is a node in the engine's scene, and `ui` refers into the game.
  Engine engine;
  Game& game = engine.scene.AddNode("Game").Add<Game>();
  UiKit& ui = game.ui;
  GuiProbe probe{engine};

  explicit Screen(bool draw = false) : engine({.draw = draw, .time = Clock::Mode::Steady}) {
    engine.input.mobile = true;
    auto texts = std::make_shared<LocalModule>();
    texts->On("setDisplayLanguage222", [](bool) {});
    engine.modules.Add("hu.skelna.mobile.MorvAssetsNative", texts);
    // Any text asked for is a table without rows; tests that need files of their own replace this.
    ui.questions.ContentText = [](const std::string&) { return R"({"schema":222,"rows":[]})"; };
  }
  ~Screen() { QzEnglish222::English = false; }  // the others read Hungarian

  void Show(std::function<void()> draw) {
    game.draw = std::move(draw);
    engine.Frame();
  }
  void Seconds(double seconds) {
    for (double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) engine.Frame();
  }
  // Touches count y from the bottom of a canvas 720 high, so 330 becomes 390.
  Vec2 At(float x, float y) const { return {x, 720 - y}; }  // for touches
};
