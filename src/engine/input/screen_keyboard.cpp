#include "engine/input/screen_keyboard.h"

namespace {

bool ContinuesCharacter(char c) { return (c & 0xC0) == 0x80; }
int Utf16Units(char first) { return (first & 0xF8) == 0xF0 ? 2 : 1; }

}  // namespace

ScreenKeyboard::ScreenKeyboard(std::string text, KeyboardOptions options) : options(std::move(options)) {
  SetText(std::move(text));
}

void ScreenKeyboard::SetText(std::string newText) {
  text = std::move(newText);
  if (options.limit == 0) return;
  int units = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    if (ContinuesCharacter(text[i])) continue;
    units += Utf16Units(text[i]);
    if (units > options.limit) return text.resize(i);
  }
}

void ScreenKeyboard::Close(Status how) {
  if (Active()) status = how;
}

void ScreenKeyboard::Type(std::string_view typed) { SetText(text + std::string(typed)); }

void ScreenKeyboard::Press(Key key) {
  switch (key) {
    case Key::Escape:
      return Close(Status::Cancelled);
    case Key::Return:
    case Key::KeypadEnter:
      return options.multiline ? Type("\n") : Close(Status::Done);
    case Key::Backspace:
      while (!text.empty() && ContinuesCharacter(text.back())) text.pop_back();
      if (!text.empty()) text.pop_back();
      return;
    default:
      return;
  }
}
