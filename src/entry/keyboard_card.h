#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"

class ScreenKeyboard;

std::string ShownText(const ScreenKeyboard& keyboard);  // of a secret only dots

// Shows what is typed while the phone's keyboard covers the screen below. True: the player is done.
bool EntryKeyboardCardV139(const ScreenKeyboard& keyboard);
