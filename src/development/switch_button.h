#pragma once
#include <string_view>

#include "engine/base/math.h"

// Buttons of the bonus switcher's panels, in the art that the content has for them; without it they have a
// thin frame.

void SwitchArt160();  // reads which art there is; a failure is logged

// `art` is a whole button, such as "btn_big", or a sign that stands before the text. `down`: what it stands
// for is chosen.
bool SwitchButton160(const Rect& rect, std::string_view text, std::string_view art, bool allowed = true,
                     bool down = false);
bool SwitchIcon160(const Rect& rect, std::string_view art, std::string_view meaning, bool allowed = true);
