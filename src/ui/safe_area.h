#pragma once
#include <cstdint>

#include "engine/gui/style.h"

// What the phone tells about the edges of its screen, in pixels of its own surface.
struct QzAndroidInsets {
  int32_t left = 0, top = 0, right = 0, bottom = 0;
  int32_t imeBottom = 0;  // height of the on-screen keyboard
  int32_t width = 0, height = 0;
  bool ready = false;
  bool imeVisible = false;
};

bool IsLength(float pixels);  // finite and above 0

// All rectangles are pixels of the screen, from its bottom left.

bool IsArea(const Rect& rect);  // finite and not empty

struct QzMobileSafeArea {
  // The engine's safe area without the insets, inside the screen. What would leave nothing doesn't count.
  static Rect Merge(Edges insets, const Rect& engineSafe, Vec2 screen);
};

struct QzHudEdges249 {
  // Where touches reach the game: as the phone says, where that is plausible for this screen.
  static Rect Touch(Vec2 screen, const QzAndroidInsets& edges, const Rect& engineSafe);
};
