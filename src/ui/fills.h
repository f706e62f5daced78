#pragma once
#include <string>
#include <string_view>

#include "engine/gui/gui.h"

// Shapes. Plain numbers for a colour are amounts of light; `MallFillV155` takes them as people see them.

using gui::Fill;
inline void MallFillV155(const Rect& rect, const Color& color) { Fill(rect, LinearColor::Seen(color)); }
inline constexpr LinearColor navy238{0.011f, 0.022f, 0.033f, 0.99f};
void Tile238(const Rect& rect, const LinearColor& color);  // with a light upper edge
void GoldRule(float x, float y, float width);
inline void Round(const Rect& rect, const LinearColor& color) { gui::Disc(rect, color); }
void PremiumCardV194(const Rect& rect, bool chosen);

// Texts.

inline constexpr Color paper238{0.92f, 0.92f, 0.87f}, gold238{0.93f, 0.78f, 0.49f},
    faded238{0.6f, 0.68f, 0.73f};
inline constexpr Color mallMuted{0.55f, 0.62f, 0.68f, 1};

// Shortened with "…" to a width. Most needn't ask: a style that clips does so by itself. `gui::SizeOf` and
// `gui::HeightOf` measure.
inline std::string LoginEllipsis(std::string_view text, const Style& style, float width) {
  return gui::Shorten(text, style, width);
}
void MallLabelV155(const Rect& rect, std::string_view text, int size, bool muted = false,
                   Anchor anchor = Anchor::MiddleLeft);
void Txt238(const Rect& rect, std::string_view text, int size, const Color& color,
            Anchor anchor = Anchor::MiddleLeft);
// As it is written, never translated, and never longer than `clipWidth`.
void LiteralCaption258(std::string_view text, const Style& style, const Rect& rect, const Color& color,
                       float clipWidth);
