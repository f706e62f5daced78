/*
 * Moves panels up while the phone's keyboard is open. Drawing notes the lower edge of the field
 * typed into, and the next poll turns it into the height by which AboveKeyboard shifts the matrix.
 */
#include "ui/above_keyboard.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/canvas.h"
#include "ui/kit.h"

namespace {
constexpr float usualPart = 300.0f / 720;  // of the screen; many phones don't tell how high their keyboard is
constexpr float margin = 12;
}  // namespace

void PollKeyboardPlace() {
  UiKit& kit = UiKit::Now();
  const Input& input = kit.GetEngine().input;
  if (input.mobile && input.VisibleKeyboard()) {
    const Rect screen = FullCanvas();
    const float covered = input.KeyboardHeight() / CurrentUICanvas().scale;
    kit.keyboard.top = screen.Bottom() - (covered > 0 ? covered : usualPart * screen.height);
    // With the edge at 600 and the keyboard's at 420, the panel rises 600 + 12 - 420 = 192 units.
    kit.keyboard.raised = std::max(0.0f, kit.keyboard.typed + margin - kit.keyboard.top);
  } else {
    kit.keyboard = {};
  }
}

float KeyboardTop() {
  const float top = UiKit::Now().keyboard.top;
  return top > 0 ? top : FullCanvas().Bottom();
}

void KeepTypedInView(float lowerEdge) { UiKit::Now().keyboard.typed = lowerEdge; }

AboveKeyboard::AboveKeyboard() : typedElsewhere(gui::TypedTo() > 0) {
  gui::SetMatrix(glm::translate(gui::Matrix(), {0, -UiKit::Now().keyboard.raised, 0}));
}

AboveKeyboard::~AboveKeyboard() {
  // A field that was there before this object isn't its own to report.
  if (const float typed = gui::TypedTo(); typed > 0 && !typedElsewhere) KeepTypedInView(typed);
}
