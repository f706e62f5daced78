/*
 * Keeps the text that is typed on an open keyboard, changing it only at its end, and how the
 * typing finished.
 */
#include "engine/input/screen_keyboard.h"

#include "engine/device/secret.h"
#include "engine/text/utf8.h"

ScreenKeyboard::ScreenKeyboard(std::string text, KeyboardOptions options) : options(std::move(options)) {
  SetText(std::move(text));
}

ScreenKeyboard::~ScreenKeyboard() {
  if (options.secure) Wipe(text);
}

void ScreenKeyboard::SetText(std::string newText) {
  // After the swap newText holds the old text, which is wiped if it is secret.
  text.swap(newText);
  if (options.secure) Wipe(newText);
  if (options.limit > 0) text.resize(Utf16Offset(text, size_t(options.limit)));
}

void ScreenKeyboard::Close(Status how) {
  // The first ending stays: Done isn't turned into LostFocus later.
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
      while (!text.empty() && !BeginsCharacter(text.back())) text.pop_back();
      // The loop took the character's later bytes; this takes its first.
      if (!text.empty()) text.pop_back();
      return;
    default:
      return;
  }
}
