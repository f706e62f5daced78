#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "ui/pictures.h"

// Pictures of the bar at the bottom of the screen and of its buttons, by key. Whoever draws one has a shape
// of its own for when there is none:
//
//   Texture* bar = ThemedTaskbarTexture("taskbar_base", PcTaskbarTexture("taskbar_base"));
//   if (bar) gui::Picture(band, bar);

Texture* PcTaskbarTexture(std::string_view key);  // none: there is no such picture, or it can't be read

// The same in the chosen colour design. In the first design, and where it can't be recoloured, it is the
// original.
Texture* ThemedTaskbarTexture(std::string_view key, Texture* original);
void ReleaseTaskbarTheme();  // those of another design aren't needed any more

struct QzTaskbarThemePolicy {
  // What is dark takes the colour of the ground, what is bright keeps its own. All three are sRGB.
  static Color Pixel(const Color& original, const Color& ground);
};

struct TaskbarArtState {
  bool taskbarRead = false;
  std::map<std::string, AtlasSprite, std::less<>> taskbarSprites;
  std::map<std::string, std::unique_ptr<Texture>, std::less<>> themedTaskbarImages;
  bool taskbarThemeFailed = false;  // until the next release
};
