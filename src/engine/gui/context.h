#pragma once
#include <optional>
#include <vector>

#include "engine/gui/gui.h"
#include "engine/gui/gui_list.h"
#include "engine/input/input.h"

// What the interface's own files share: the pass in progress, and what lasts from pass to pass.
struct GuiContext {
  explicit GuiContext(Engine& engine) : engine(engine) {}

  Engine& engine;
  GuiSkin skin;

  gui::Event event = gui::Event::None;
  const InputEvent* input = nullptr;  // none: layout and repaint
  Vec2 pointer{0};                    // pixels from the top left
  Vec2 motion{0};
  bool pointerHeld = false;

  int hot = 0;  // the control that has the pointer

  Mat4 matrix{1};
  Rect clip;  // pixels

  void RunFrame();
  void RunPass(gui::Event passEvent, const InputEvent* cause);
};
