#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/math.h"

// Where the HUD's elements stand before the player moves them, on the canvas.
struct QzPcHudLayout {
  static constexpr int skills = 6, quickSlots = 8;

  // None: its place depends on something else, and whoever draws it knows it.
  static std::optional<Rect> TryGet(std::string_view element);
};

std::string Numbered(std::string_view element, int index);  // "skill", 2: "skill2"

// The minimap and its neighbours.
struct QzHudV121Layout {
  static Rect Minimap(const Rect& map, const Rect& safe);  // leaves room at its left and below
  static Rect Label(const Rect& map, const Rect& safe);
  static Rect Clamp(const Rect& rect, const Rect& safe);  // moved inside, and no larger
};
