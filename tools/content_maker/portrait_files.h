#pragma once
#include <string>

// The faces of the players' classes, by race.
inline constexpr int portraits = 8, portraitSide = 128;  // pixels
inline std::string PortraitPath(int race) { return "ui/classic/portrait-" + std::to_string(race) + ".png"; }
