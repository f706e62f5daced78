#pragma once
#include <array>
#include <memory>

#include "engine/gui/style.h"
#include "ui/palette.h"

// The colour design that the player has chosen, and what is drawn in it where no art is needed.

int PcUiDesign();
const QzPcRuntimePalette& PcUiPalette();
void SetPcUiDesign(int design);  // shown at once, and kept for the next run; an unknown one is ignored

void ApplyPcButtonStyle(Style& style);
void ApplyPcBarStyles(GuiSkin& skin);  // of what scrolls
enum class SurfaceRole { Shell, Title, Panel };
void PremiumSurface198(const Rect& rect, SurfaceRole role);  // a ground that is lighter at the top, framed
void PcThemeFrame(const Rect& rect, uint32_t color);
void PcThemeCell(const Rect& rect);  // of a list

// Pictures are made when they are first needed, for each design, and kept.
struct ColorDesignState {
  int pcUiDesign = -1;  // not read yet
  using Pictures = std::array<std::array<std::unique_ptr<Texture>, 3>, designCount>;
  Pictures pcButtonThemeV141;         // by ButtonState
  Pictures premiumSurfaces198;        // by SurfaceRole
  std::unique_ptr<Texture> barThumb;  // in the chosen design
};
