#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"

struct QzSettingsLayout246;

// What the settings desk is built of, in the colours of the design that the player has chosen. Buttons are
// true in the pass in which they are pressed. Where `gui::enabled` is off, texts are pale.

inline constexpr Color Bright246{0.953f, 0.961f, 0.957f}, Soft246{0.725f, 0.792f, 0.812f},
    Parchment246{0.976f, 0.914f, 0.765f};
void Text246(const Rect& rect, std::string_view text, float size, const Color& color = Bright246,
             bool bold = false, bool centred = false);

void Block246(const Rect& rect, uint32_t color);  // packed, as palettes hold them
void Line246(Vec2 from, Vec2 to, float width, uint32_t color);
void Cell246(const Rect& rect, bool selected);
void Card246(const Rect& rect);

// The first lines of a page.
void Intro246(const QzSettingsLayout246& at, std::string_view heading, std::string_view detail);

bool Choice246(const Rect& rect, std::string_view name, bool selected = false);
// A card that is one button; `action` says what it does.
bool Link246(const Rect& rect, std::string_view heading, std::string_view hint, std::string_view action);
bool Switch246(const Rect& rect, std::string_view heading, std::string_view hint, bool on);

struct Scale246 {
  float least, most, step;
};
// A slider between − and +. Gives the value as it is after the event.
float Level246(const Rect& rect, std::string_view name, std::string_view shown, float value,
               const Scale246& scale);
std::string Pc246(float part);  // as a percentage

void Glyph246(const Rect& rect, int category, uint32_t color);
