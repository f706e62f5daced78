#include "ui/above_keyboard.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "ui/kit.h"

namespace {
constexpr float usualKeyboard = 300;  // many phones don't tell how high theirs is
constexpr float canvasHeight = 720, margin = 12;
}  // namespace

float KeyboardHeight() {
  const Input& input = UiKit::Now().GetEngine().input;
  if (!input.mobile || !input.VisibleKeyboard()) return 0;
  const float covered = input.KeyboardHeight();
  return covered > 0 ? covered * canvasHeight / static_cast<float>(input.ScreenSize().y) : usualKeyboard;
}

Rect AboveKeyboard(const Rect& field) {
  const float lowest = canvasHeight - margin - KeyboardHeight() - field.height;
  return {field.x, std::min(field.y, lowest), field.width, field.height};
}
