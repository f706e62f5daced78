/*
 * Builds the palettes of the colour designs and picks the fill and edge of buttons from them. The
 * first design has fixed values; the others are mixed from their three colours when a palette is
 * first asked for, and then kept. Mixing works on the packed bytes, alpha included.
 */
#include "ui/palette.h"

#include <array>

namespace {

// The same bits in two roles: a mask that fills the alpha byte, and a colour to darken with.
constexpr uint32_t opaque = 0xff000000, black = 0xff000000;

constexpr QzPcRuntimePalette original{.Ink = 0xff071720,
                                      .Panel = 0xff102731,
                                      .Edge = 0xff3d5d68,
                                      .Inner = 0xff183642,
                                      .Accent = 0xff59a7b5,
                                      .Text = 0xffd8e5e8,
                                      .Muted = 0xff98afb7,
                                      .Top = 0xff071720,
                                      .Bottom = 0xff071720,
                                      .Cell = 0xff0c1c29,
                                      .CellEdge = 0xff2c4651};

QzPcRuntimePalette Mix(const ColorDesign& design) {
  constexpr auto Blend = QzPcRuntimePalette::Blend;
  // Many designs have 0xee as alpha here, which would go on into the mixed colours: 0xee10312d
  // becomes 0xff10312d. The accents are opaque already.
  const uint32_t base = design.base | opaque, second = design.second | opaque, accent = design.accent;
  const uint32_t ink = Blend(base, black, 0.34), panel = Blend(base, second, 0.18);
  return {.Ink = ink,
          .Panel = panel,
          .Edge = Blend(panel, accent, 0.40),
          .Inner = Blend(panel, accent, 0.14),
          .Accent = accent,
          .Text = 0xffe6eef0,
          .Muted = 0xffb7c8ce,
          .Top = ink,
          .Bottom = Blend(second, black, 0.34),
          .Cell = Blend(ink, black, 0.20),
          .CellEdge = Blend(panel, accent, 0.28)};
}

}  // namespace

const QzPcRuntimePalette& QzPcRuntimePalette::Get(int design) {
  static const auto palettes = [] {
    // Sets only the first palette, so the loop begins at 1.
    std::array<QzPcRuntimePalette, designCount> made{original};
    for (size_t i = 1; i < made.size(); ++i) made[i] = Mix(colorDesigns[i]);
    return made;
  }();
  return palettes[design < 0 || design >= designCount ? 0 : static_cast<size_t>(design)];
}

uint32_t QzPcRuntimePalette::Blend(uint32_t from, uint32_t to, double ratio) {
  uint32_t blend = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const double a = from >> shift & 0xff, b = to >> shift & 0xff;
    // From 0x40 to 0x80 at 0.25 gives 64 + 16 = 80, or 0x50; fractions are cut off. `ratio` must
    // lie between 0 and 1, or a result could spill into the neighbouring byte.
    blend |= static_cast<uint32_t>(a + (b - a) * ratio) << shift;
  }
  return blend;
}

Color QzPcRuntimePalette::RawColorOf(uint32_t packed) {
  const auto channel = [packed](int shift) { return static_cast<float>(packed >> shift & 0xff) / 255; };
  // Red comes first in Color, while alpha is the top byte of the packed one.
  return {channel(16), channel(8), channel(0), channel(24)};
}

// A pressed button is mixed from Ink, not Panel, so it sinks into the ground instead of lighting
// up as under the pointer.
uint32_t QzPcButtonColorsV141::Fill(const QzPcRuntimePalette& palette, ButtonState state) {
  switch (state) {
    case ButtonState::Hover:
      return QzPcRuntimePalette::Blend(palette.Panel, palette.Accent, 0.16);
    case ButtonState::Pressed:
      return QzPcRuntimePalette::Blend(palette.Ink, palette.Accent, 0.10);
    default:
      return QzPcRuntimePalette::Blend(palette.Panel, palette.Accent, 0.03);
  }
}

uint32_t QzPcButtonColorsV141::Edge(const QzPcRuntimePalette& palette, ButtonState state) {
  return state == ButtonState::Hover ? palette.Accent : palette.Edge;
}
