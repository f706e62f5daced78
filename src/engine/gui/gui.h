#pragma once

class Engine;

// The immediate-mode interface. Every interface event is one pass of all OnGui hooks.
class Gui {
 public:
  explicit Gui(Engine& engine);
  ~Gui();

  // All passes of this frame: for each input event a layout and the event, then a layout and
  // the repaint, whose picture goes to the graphics.
  void RunFrame();
};
