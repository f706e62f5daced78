#pragma once
#include "engine/base/math.h"

// The interface is laid out on a canvas of 1280 x 720 units. It fills the screen's safe area along the
// tighter axis and stands in its middle.
struct QzCanvasLayout {
  struct Frame {
    Frame() : Frame({1280, 720}, {}) {}
    // Pixels; the safe area from the bottom left. What can't be a size stands for the whole screen.
    Frame(Vec2 screen, const Rect& safe);

    Vec2 ToUI(Vec2 screenPoint) const;
    Mat4 Matrix() const;  // canvas units to pixels from the top left

    float screenWidth, screenHeight;
    float safeX, safeY, safeWidth, safeHeight;
    float scale;  // pixels per unit
    float x, y;   // the canvas's corner, in pixels from the top left
  };
};

struct QzAndroidCanvas {
  // In canvas units, from the top left. Both usually reach beyond the canvas.
  static Rect Safe(const QzCanvasLayout::Frame& frame);
  static Rect Full(const QzCanvasLayout::Frame& frame);
};
