#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/gui/gui.h"
#include "engine/text/text_hash.h"
#include "ui/palette.h"

// The look of what lies over the world: dark ink with brass accents, bold labels, and tracks that tell how
// full something is.

inline constexpr Color mist247{0.8117647f, 0.8627451f, 0.8784314f},
    amber247{0.972549f, 0.827451f, 0.54509807f};
inline constexpr Color readableOutline247{0, 0, 0, 0.95f};  // of letters over the world
extern const LinearColor inset247;                          // of fields on a surface

void Surface247(const Rect& rect);

enum class Meter { Health, Mana, Stamina };
LinearColor Hue247(Meter meter);
void Track247(const Rect& rect, Meter meter, bool known, float fraction);
void MeterMarks249(const Rect& track);  // at its quarters, where there is room

bool Action247(const Rect& rect, std::string_view title, int size, bool primary = false,
               bool selected = false);

// Labels. What they say is drawn as it stands, in one line.
void MeterLabel236(const Rect& rect, std::string_view text, int size, Anchor anchor, const Color& tint = {});
// White with a dark edge, to be read on any picture; smaller where there is no room. It is never faint.
void ReadableVitalText(const Rect& rect, std::string_view text, int size,
                       Anchor anchor = Anchor::MiddleCenter);

int FittingSize(std::string_view text, float width,
                int size);  // the largest up to `size` in which it has room

struct ClarityState {
  std::unordered_map<int, Style> readableVitalStyles;
  std::unordered_map<std::string, float, TextHash, std::equal_to<>>
      widths;  // of texts that were measured, in em
};
