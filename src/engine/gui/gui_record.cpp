/*
 * Adds what a repaint draws to the record, in pixels, with the part of it that the painter's clip
 * leaves.
 */
#include "engine/gui/gui_record.h"

#include "engine/gui/context.h"

void GuiContext::Note(GuiItem::Kind kind, const Rect& rect, std::string_view text, const Color& color,
                      const Texture* texture) {
  const Rect pixels = painter.place.PixelsAround(rect);
  record->items.push_back(
      {kind, std::string(text), {}, pixels, Common(pixels, painter.clip), gui::enabled, color, texture});
}

void GuiContext::NoteText(const Rect& rect, std::string_view text, const Color& color, const Rect& covered) {
  Note(GuiItem::Kind::Text, rect, text, color);
  // The extent of the letters replaces what Note worked out from the rectangle.
  record->items.back().pixels = covered;
  record->items.back().seen = Common(covered, painter.clip);
}
