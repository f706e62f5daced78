#pragma once
#include <string>
#include <vector>

#include "engine/gui/linear_color.h"

class Texture;

// One thing that a repaint drew, or a control that it went through.
struct GuiItem {
  enum class Kind { Text, Background, Picture, Fill, Disc, Button, Toggle, Slider, TextField };
  Kind kind = Kind::Text;
  std::string text;
  Rect rect;            // canvas units
  Rect pixels;          // on the screen, from the top left; of a text: what its letters cover
  Rect seen;            // what of that isn't cut off; empty: nothing can be seen
  bool enabled = true;  // of controls
  LinearColor color{};
  const Texture* texture = nullptr;  // only to compare: it may be gone
  bool outlined = false;             // of texts
  bool takesPress = true;            // of buttons: they have been there for long enough

  bool IsControl() const { return kind >= Kind::Button; }
  bool Clipped() const { return seen != pixels; }
};

struct GuiRecord {
  std::vector<GuiItem> items;  // in the order of drawing
  Mat4 canvas{1};              // canvas units to pixels (see gui::SetCanvas)
};
