#pragma once
#include <string>
#include <string_view>

// What the player calls an element of the HUD.
std::string HudCaption(std::string_view element);
