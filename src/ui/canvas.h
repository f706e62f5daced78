#pragma once
#include <string_view>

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
    bool operator==(const Frame&) const = default;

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

  // Elements of the HUD are placed on the canvas and keep to the edges of the safe area.
  static Vec2 Offset(std::string_view element, const Rect& safe);
  static Rect Place(std::string_view element, const Rect& box, const Rect& safe);
  static Rect Bottom(const Rect& safe);  // the strip at its lower edge
};

const QzCanvasLayout::Frame& CurrentUICanvas();  // measured once a frame
Rect SafeCanvas();                               // of that, in canvas units
Rect FullCanvas();
float Hairline();  // about a unit, in whole pixels: lines of this width look alike on all sides
Rect InsideHairline(const Rect& rect);  // what a line of that width around it leaves
Vec2 ScreenToUI(Vec2 screenPoint);      // a touch in canvas units
bool CanvasInputBlocked();              // the screen has just changed, or something covers all
void PrepareUICanvas();                 // first in each interface pass: its units are the canvas's
void PollUICanvasGeometry();            // each frame
