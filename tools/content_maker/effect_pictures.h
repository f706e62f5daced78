#pragma once
#include "engine/device/image.h"

// What effects are drawn with: pictures side by side in one file, each with clear edges.
inline constexpr int smokeStages = 16;  // from thin through dense to gone
Image SmokeStages();
inline constexpr int puffs = 4;
Image Puffs();
inline constexpr int flames = 4;
Image Flames();
Image Panes();   // of a window with light behind it
Image Beam();    // of light, that comes from below
Image Glow();    // a soft round light
Image Spark();   // a star
Image Impact();  // spikes of uneven length
Image Ring();    // that runs outwards and fades behind
inline constexpr int splinters = 4;
Image Splinters();                                        // of dark stone that glows inside
inline constexpr int dragonfly = 5, gull = 6, wings = 7;  // the first ones are butterflies
Image Wings();
inline constexpr int leaves = 4;
Image Leaves();

// Of skills
Image Crescent();  // of a blow: its right end is where the blade is, its upper edge the point
Image Shock();     // the edge of a ring that spreads
Image Column();    // of light, that stands on the ground
Image Ribbon();    // that flies to the right
inline constexpr int lightnings = 4;
Image Lightnings();
Image Bubble();
Image Serpent();  // it looks to the right
Image Charm();    // a slip of paper with signs
Image Rock();
