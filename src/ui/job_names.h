#pragma once
#include "ui/language_pick.h"

// What players can be. A race and the one four above it have the same.
inline constexpr Wording jobNames[]{
    {"Harcos", "Warrior"}, {"Nindzsa", "Ninja"}, {"Sura", "Sura"}, {"Sámán", "Shaman"}};
