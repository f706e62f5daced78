#pragma once
#include <cstdint>
#include <string_view>

#include "engine/gui/linear_color.h"

// The colour designs that the player can choose from. Packed colours are 0xAARRGGBB. Those bytes are what
// the screen shows, whatever is drawn in them.

struct ColorDesign {
  std::string_view key, hungarian, english;
  uint32_t base = 0, second = 0, accent = 0;  // what the palette is mixed from; the first design has its own
};
inline constexpr ColorDesign colorDesigns[] = {
    {"original", "Eredeti", "Original"},
    {"emerald", "Smaragd", "Emerald", 0xee10312d, 0xee10312d, 0xffa6ebcd},
    {"sapphire", "Zafír", "Sapphire", 0xee142b48, 0xee142b48, 0xffb3d7ff},
    {"ruby", "Rubin", "Ruby", 0xee381822, 0xee381822, 0xffffb6bb},
    {"violet", "Ibolya", "Violet", 0xee2e1e46, 0xee2e1e46, 0xffdcc3ff},
    {"aurora", "Auróra", "Aurora", 0xee133d39, 0xee342448, 0xffc4efd5},
    {"ocean", "Óceán", "Ocean", 0xee153844, 0xee162445, 0xffa7e3f2},
    {"sunset", "Naplemente", "Sunset", 0xee4b2c28, 0xee2d1b42, 0xffffd4b0},
    {"obsidian", "Obszidián", "Obsidian", 0xff101114, 0xff101114, 0xffd4c3a0},
    {"midnight", "Éjkék", "Midnight", 0xff0a1424, 0xff0a1424, 0xff8eb2d1},
    {"deepsea", "Mélység", "Deep sea", 0xff071e22, 0xff101225, 0xff80bfb8},
    {"blackberry", "Sötét szeder", "Blackberry", 0xff201022, 0xff090e19, 0xffb39ebf},
};
inline constexpr int designCount = std::size(colorDesigns);

struct QzPcRuntimePalette {
  uint32_t Ink;     // the darkest ground, pressed buttons
  uint32_t Panel;   // ground of panels and buttons
  uint32_t Edge;    // frames
  uint32_t Inner;   // lines inside of frames
  uint32_t Accent;  // what is chosen or under the pointer
  uint32_t Text, Muted;
  uint32_t Top, Bottom;     // of a window's gradient
  uint32_t Cell, CellEdge;  // of lists

  static const QzPcRuntimePalette& Get(int design);  // an unknown one gives the first

  static uint32_t Blend(uint32_t from, uint32_t to, double ratio);
  static Color RawColorOf(uint32_t packed);      // for texts and the pixels of pictures
  static LinearColor ColorOf(uint32_t packed) {  // for fills
    return LinearColor::OfBytes(
        {uint8_t(packed >> 16), uint8_t(packed >> 8), uint8_t(packed), uint8_t(packed >> 24)});
  }
};

// A colour that is given in bytes, such as (191, 157, 98).
inline LinearColor Paint247(int r, int g, int b, int a = 255) {
  return LinearColor::OfBytes({uint8_t(r), uint8_t(g), uint8_t(b), uint8_t(a)});
}

enum class ButtonState { Normal, Hover, Pressed };
struct QzPcButtonColorsV141 {
  static uint32_t Fill(const QzPcRuntimePalette& palette, ButtonState state);
  static uint32_t Edge(const QzPcRuntimePalette& palette, ButtonState state);
};
