// Controls that automatic layout finds a place for.
#include "engine/gui/context.h"

namespace {

// Gives an empty rectangle when no event runs, without touching the layout. A width or height of
// zero or less takes the style's fixed one. The height is asked for through a function, because
// wrapped text can only be measured once the layout knows the width.
Rect PlaceFor(std::string_view text, const Style& style, gui::Size size) {
  if (gui::CurrentEvent() == gui::Event::None) return {};
  if (size.width <= 0) size.width = style.fixedWidth;
  if (size.height <= 0) size.height = style.fixedHeight;
  return guiNow->layout.Place(size, style.margin,
                              [&](float width) { return gui::HeightOf(text, style, width); });
}

}  // namespace

namespace gui {

void Label(std::string_view text, const Style& style, Size size) {
  Label(PlaceFor(text, style, size), text, style);
}

void Label(const Content& content, const Style& style, Size size) {
  Label(PlaceFor(content.text, style, size), content, style);
}

bool Button(std::string_view text, const Style& style, Size size) {
  return Button(PlaceFor(text, style, size), text, style);
}

bool Button(const Content& content, const Style& style, Size size) {
  return Button(PlaceFor(content.text, style, size), content, style);
}

std::string TextField(std::string_view text, int longest, const Style& style, Size size) {
  // Measures with an empty text, so that the field's place doesn't change with what is typed into
  // it.
  return TextField(PlaceFor({}, style, size), text, longest, style);
}

void Picture(Texture* texture, Size size) { Picture(Place(size), texture, Fit::Inside); }

void Space(float length) {
  if (CurrentEvent() != Event::None) guiNow->layout.Space(length);
}

Rect Place(Size size) {
  // Has no style to ask, so the size goes to the layout as it is, with the usual margin.
  return CurrentEvent() == Event::None ? Rect{} : guiNow->layout.Place(size, Layout::usualMargin);
}

Rect LastPlaced() { return guiNow ? guiNow->layout.LastPlaced() : Rect{}; }

}  // namespace gui
