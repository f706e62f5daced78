#pragma once
#include <string>
#include <string_view>

#include "engine/gui/gui.h"
#include "ui/palette.h"

// The look of the entry screens and of the update room: dark blue panels with gold edges.

inline constexpr Color pearl248{0.945f, 0.937f, 0.882f, 1};
inline constexpr Color sand248{0.937f, 0.780f, 0.502f, 1};
inline constexpr Color hint248{0.733f, 0.8f, 0.812f, 1};
inline constexpr Color sea248{0.463f, 0.827f, 0.753f, 1};
inline const LinearColor night248 = Paint247(13, 28, 38, 250), gold248 = Paint247(202, 162, 93),
                         line248 = Paint247(49, 75, 85);

void HarborPanel248(const Rect& rect, bool main);
void HarborText248(const Rect& rect, std::string_view text, float size, const Color& color, bool bold = false,
                   Anchor anchor = Anchor::MiddleLeft, bool wrap = false);
// A character's name, shortened to the rectangle. `portrait`: small, below a picture.
void CharacterName258(const Rect& rect, std::string_view name, bool portrait, bool selected = false);
bool HarborButton248(const Rect& rect, std::string_view text, bool on = true, bool primary = false,
                     bool selected = false);

struct QzHarbor248 {
  static bool Offered(std::string_view updateState);  // a program update waits for the player's answer

  // The update room: its panel in the safe area, and the buttons in the panel.
  static Rect Recovery(const Rect& safe);
  static Rect Primary(const Rect& panel);
  static Rect Secondary(const Rect& panel, int index, bool both);  // `both`: two share the row
  static std::string_view Problem(std::string_view error, bool english);
};
