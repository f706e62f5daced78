/*
 * Draws panels, buttons and tabs from flat fills and the theme's button style. The buttons each
 * adjust a copy of that style and pass through `Press`, which decides whether they can be used; a
 * tab is such a button with a mark drawn over it.
 */
#include "ui/dock.h"

#include <algorithm>

#include "ui/buttons.h"
#include "ui/canvas.h"
#include "ui/fills.h"
#include "ui/palette.h"
#include "ui/theme.h"

namespace {

const LinearColor border = Paint247(78, 104, 112), face = Paint247(13, 25, 36, 252),
                  soft = Paint247(25, 42, 56), goldEdge = Paint247(209, 179, 121);
constexpr LinearColor selectedMark{0.94f, 0.8f, 0.55f};
constexpr Color gold{0.94f, 0.8f, 0.55f};

bool Press(const Rect& rect, std::string_view text, bool allowed, const Style& style) {
  const gui::Keep keep;
  // What is already disabled around the button stays so, whatever `allowed` says. `keep` puts the
  // former value back on return.
  gui::enabled = gui::enabled && allowed;
  return BrowseButton245(rect, text, style);
}

}  // namespace

void Panel254(const Rect& r, bool accent) {
  const float hair = Hairline();
  Fill(r, border);
  Fill(InsideHairline(r), face);
  Fill({r.x + hair, r.y + hair, r.width - 2 * hair, 2}, soft);
  if (!accent) return;
  // On a narrow panel the mark ends 8 before the right edge: at a width of 40 it is 24 long, and
  // from 50 on it stays at 34.
  Fill({r.x + 8, r.y, std::min(r.width - 16, 34.0f), 2}, goldEdge);
  Fill({r.Right() - 19, r.Bottom() - 2, 11, hair}, goldEdge);
}

bool DeskButton256(const Rect& rect, std::string_view text, bool allowed) {
  Style style = Theme().button;
  style.size = 16;
  return Press(rect, text, allowed, style);
}

bool DeskAction256(const Rect& rect, std::string_view text, bool allowed) {
  Style style = Theme().button;
  style.size = 18;
  style.bold = true;
  style.normal = {style.active.background, gold};
  return Press(rect, text, allowed, style);
}

bool DeskTab256(const Rect& r, std::string_view text, bool selected) {
  const bool pressed = DeskButton256(r, text);
  if (selected) Fill({r.x + 7, r.Bottom() - 4, r.width - 14, 2}, selectedMark);
  return pressed;
}
