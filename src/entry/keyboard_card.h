#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"

class ScreenKeyboard;

std::string ShownText(const ScreenKeyboard& keyboard);  // of a secret only dots

// Shows what is typed while the phone's keyboard covers the screen below. True: the player is done.
bool EntryKeyboardCardV139(const ScreenKeyboard& keyboard);

// What was typed on it, or a hint in its place. True: the player wants to type.
bool TypedField(const Rect& rect, std::string_view text, std::string_view hint);
