#include "engine/gui/gui.h"

#include "engine/engine.h"
#include "engine/gui/context.h"
#include "engine/scene/scene.h"

namespace {

gui::Event EventFor(const InputEvent& input, bool held) {
  switch (input.kind) {
    case InputEvent::Kind::Down:
      return gui::Event::MouseDown;
    case InputEvent::Kind::Up:
      return gui::Event::MouseUp;
    case InputEvent::Kind::Move:
      return held ? gui::Event::MouseDrag : gui::Event::MouseMove;
    case InputEvent::Kind::Wheel:
      return gui::Event::Scroll;
    case InputEvent::Kind::Key:
    case InputEvent::Kind::Text:
      return gui::Event::Key;
    case InputEvent::Kind::Lost:
      break;
  }
  return gui::Event::None;
}

}  // namespace

Gui::Gui(Engine& engine) : context(std::make_unique<GuiContext>(engine)) {}

Gui::~Gui() = default;

void Gui::RunFrame() { context->RunFrame(); }

void GuiContext::RunFrame() {
  for (const InputEvent& happened : engine.input.Events()) {
    if (happened.button != MouseButton::Left) continue;
    const gui::Event next = EventFor(happened, pointerHeld);
    if (next == gui::Event::None) {
      hot = 0;
      continue;
    }
    RunPass(gui::Event::Layout, &happened);
    RunPass(next, &happened);
  }
  RunPass(gui::Event::Layout, nullptr);
  RunPass(gui::Event::Repaint, nullptr);
}

void GuiContext::RunPass(gui::Event passEvent, const InputEvent* cause) {
  event = passEvent;
  input = cause;
  engine.scene.CallGui();
  event = gui::Event::None;
}
