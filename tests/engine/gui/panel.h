/*
 * Runs a single function as the whole interface of a 1280 x 720 engine that draws nothing, with a
 * clock set by hand.
 */
#pragma once
#include <gtest/gtest.h>

#include <functional>

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/gui/gui_probe.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"

// An engine without a picture, whose interface is one function.
struct Panel {
  struct Hook : Component {
    std::function<void()> draw;
    void OnGui() override { draw(); }
  };

  // Has to stay the first member: the probe and the hook are made from it.
  Engine engine{EngineOptions{.size = {1280, 720}, .draw = false, .time = Clock::Mode::Manual}};
  GuiProbe screen{engine};
  Hook& hook = engine.scene.AddNode("panel").Add<Hook>();

  explicit Panel(std::function<void()> draw) {
    hook.draw = std::move(draw);
    // The function runs already here, so whatever it captures must be declared before the panel.
    engine.Frame();
  }
  const GuiList& Picture() const {
    for (const FrameItem& item : engine.graphics.LastFrame().items)
      if (const GuiList* list = std::get_if<GuiList>(&item)) return *list;
    throw std::runtime_error("nothing was drawn");
  }
};
