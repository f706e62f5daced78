#pragma once
#include <string_view>

struct QzUiFontStability {
  // The letters of the page with the colour designs, so that changing the design never waits for them.
  static void KeepThemeGlyphs(std::string_view language);
};
