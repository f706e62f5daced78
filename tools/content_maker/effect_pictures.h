#pragma once
#include "engine/device/image.h"

// What effects are drawn with: pictures side by side in one file, each with clear edges.
inline constexpr int smokeStages = 16;  // from thin through dense to gone
Image SmokeStages();
inline constexpr int puffs = 4;
Image Puffs();
inline constexpr int flames = 4;
Image Flames();
Image Panes();                   // of a window with light behind it
Image Glow();                    // a soft round light
Image Spark();                   // a star
inline constexpr int wings = 6;  // butterflies, and at last a dragonfly
Image Wings();
inline constexpr int leaves = 4;
Image Leaves();
