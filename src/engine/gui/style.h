#pragma once
#include "engine/gui/linear_color.h"
#include "engine/render/texture.h"

// Where a text stands in its rectangle. Style caches use the numbers in their keys.
enum class Anchor {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight
};

struct Edges {
  float left = 0, right = 0, top = 0, bottom = 0;
  static constexpr Edges All(float width) { return {width, width, width, width}; }
  float Across() const { return left + right; }
  float Down() const { return top + bottom; }
  bool operator==(const Edges&) const = default;
};

// How a control looks: a plain value, cheap to copy and to change. Lengths are in the units of the
// rectangles.
struct Style {
  struct State {
    Handle<Texture> background{};  // none: the state looks as `normal`, its text too
    Color text{};
  };

  float size = 16;  // of the letters' em
  bool bold = false;
  Anchor anchor = Anchor::UpperLeft;
  bool wrap = false;                      // lines end between words at the rectangle's width
  bool clip = false;                      // text that has no room in the rectangle ends in "…"
  Edges padding;                          // between the rectangle and its text
  Edges margin;                           // to the neighbours in automatic layout
  Color outline{0, 0, 0, 0};              // around letters that lie on a picture, a unit wide
  Edges border;                           // what of the background keeps its size when it is stretched
  float fixedWidth = 0, fixedHeight = 0;  // 0: not fixed

  State normal, hover, active, focused;
  State onNormal, onHover, onActive, onFocused;  // of what is switched on

  void SetText(const Color& color);  // in all states
};

// What controls look like when nothing else is said. It can be changed.
struct GuiSkin {
  Style label, box, button, toggle, textField;
  Style slider, sliderThumb;
  Style scrollBar, scrollThumb;
  LinearColor selection{0.1f, 0.3f, 0.6f, 0.8f};
};
