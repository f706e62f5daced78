#pragma once
#include <optional>
#include <string_view>

#include "engine/base/math.h"

// Where the HUD's elements stand before the player moves them, on the canvas.
struct QzPcHudLayout {
  // None: its place depends on something else, and whoever draws it knows it.
  static std::optional<Rect> TryGet(std::string_view element);
};

// The names of those that there are several of.
inline constexpr std::string_view skillElements[] = {"skill0", "skill1", "skill2",
                                                     "skill3", "skill4", "skill5"};
inline constexpr std::string_view quickElements[] = {"quick0", "quick1", "quick2", "quick3",
                                                     "quick4", "quick5", "quick6", "quick7"};
inline constexpr std::string_view systemElements[] = {"system0", "system1", "system2", "system3", "system4",
                                                      "system5", "system6", "system7", "system8"};

// The minimap, its neighbours, and what else needs room beside it.
struct QzHudV121Layout {
  static Rect Minimap(const Rect& map, const Rect& safe);               // leaves room at its left and below
  static Rect Vitals(Rect vitals, float usualWidth, const Rect& safe);  // end before what stands beside them
  static Rect Label(const Rect& map, const Rect& safe);
  static Rect Clamp(const Rect& rect, const Rect& safe);  // moved inside, and no larger
};
