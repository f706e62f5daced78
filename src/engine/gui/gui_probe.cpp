/*
 * Writes down what a repaint draws, and lets tests search that record and act on what they find.
 * The Note methods store places as the painter's placement and clip stand at that moment. Press
 * turns a found item into a point in canvas units, and Tap, Drag and Type feed the engine's input
 * and run frames, so that the interface handles what they did before they return.
 */
#include "engine/gui/gui_probe.h"

#include <algorithm>
#include <ranges>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/gui/context.h"

// ---- What is kept of a repaint

void GuiContext::Note(GuiItem::Kind kind, const Rect& rect, std::string_view text, const LinearColor& color,
                      const Texture* texture) {
  const Rect pixels = painter.place.PixelsAround(rect);
  Rect onCanvas = rect;
  // What is drawn under another matrix goes to pixels and back through the canvas, so that it too
  // is kept in canvas units.
  if (matrix != record->canvas) {
    const Placement canvas(record->canvas);
    const Vec2 corner = canvas.ToUnits(painter.place.ToPixels({rect.x, rect.y}));
    const Vec2 opposite = canvas.ToUnits(painter.place.ToPixels({rect.Right(), rect.Bottom()}));
    onCanvas = {corner.x, corner.y, opposite.x - corner.x, opposite.y - corner.y};
  }
  record->items.push_back({kind, std::string(text), onCanvas, pixels, Common(pixels, painter.clip),
                           gui::enabled, color, texture});
}

void GuiContext::NoteButton(GuiItem::Kind kind, int id, const Rect& rect, std::string_view caption) {
  Note(kind, rect, caption);
  record->items.back().takesPress = Seen(id, rect);
}

void GuiContext::NoteText(const Rect& rect, std::string_view text, const LinearColor& color,
                          const Rect& covered, bool outlined) {
  Note(GuiItem::Kind::Text, rect, text, color);
  record->items.back().outlined = outlined;
  // Note took these from the whole rectangle; for a text, what its letters cover counts, and
  // `seen` is cut anew from that.
  record->items.back().pixels = covered;
  record->items.back().seen = Common(covered, painter.clip);
}

// ---- GuiProbe

namespace {

bool CanBeSeen(const GuiItem& item) { return item.seen.width > 0 && item.seen.height > 0; }

}  // namespace

GuiProbe::GuiProbe(Engine& engine) : engine(engine), record(engine.gui.Record()) {}

const std::vector<GuiItem>& GuiProbe::Items() const { return record.items; }

std::vector<std::string> GuiProbe::Texts() const {
  std::vector<std::string> texts;
  for (const GuiItem& item : record.items)
    if (item.kind == GuiItem::Kind::Text && CanBeSeen(item)) texts.push_back(item.text);
  return texts;
}

bool GuiProbe::Shows(std::string_view text) const { return FindText(text) != nullptr; }

const GuiItem* GuiProbe::FindText(std::string_view text) const {
  for (const GuiItem& item : record.items)
    if (item.kind == GuiItem::Kind::Text && item.text == text && CanBeSeen(item)) return &item;
  return nullptr;
}

const GuiItem* GuiProbe::FindControl(std::string_view text) const {
  for (const GuiItem& item : record.items)
    if (item.IsControl() && item.text == text && CanBeSeen(item)) return &item;
  // No visible control has this text itself, so take the one under a written text: the last drawn
  // that holds the middle of the text's visible part.
  const GuiItem* written = FindText(text);
  if (!written) return nullptr;
  for (const GuiItem& item : std::views::reverse(record.items))  // the topmost first
    if (item.IsControl() && item.seen.Contains(written->seen.Center())) return &item;
  return nullptr;
}

void GuiProbe::Press(std::string_view text) {
  const GuiItem* control = FindControl(text);
  if (!control) {
    std::string message =
        "There is nothing to press that says \"" + std::string(text) + "\". The screen says:";
    for (const std::string& shown : Texts()) message += "\n  " + shown;
    throw InvalidOperationError(message);
  }
  // The point is worked out before Tap runs frames, which may replace the items that `control`
  // points into.
  Tap(Placement(record.canvas).ToUnits(control->seen.Center()));
}

Vec2 GuiProbe::ToScreen(Vec2 point) const {
  const Vec2 pixel = Placement(record.canvas).ToPixels(point);
  // On a screen 1080 high, a pixel 100 from the top is 980 from the bottom.
  return {pixel.x, static_cast<float>(engine.input.ScreenSize().y) - pixel.y};
}

void GuiProbe::Tap(Vec2 point) {
  // Frames pass until the point is clear of items that don't take a press yet.
  const auto unseen = [&](const GuiItem& item) {
    return !item.takesPress && item.seen.Contains(Placement(record.canvas).ToPixels(point));
  };
  while (std::ranges::any_of(record.items, unseen)) engine.Frame();
  engine.input.TouchDown(0, ToScreen(point));
  engine.Frame();
  engine.input.TouchUp(0);
  engine.Frame();
}

void GuiProbe::Drag(Vec2 from, Vec2 to, int frames) {
  engine.input.TouchDown(0, ToScreen(from));
  engine.Frame();
  // From x 0 to 100 in 4 frames the finger is at 25, 50, 75 and 100, and 6 frames pass in all;
  // with 0 frames it is lifted where it went down.
  for (int i = 1; i <= frames; ++i) {
    engine.input.TouchMove(0,
                           ToScreen(glm::mix(from, to, static_cast<float>(i) / static_cast<float>(frames))));
    engine.Frame();
  }
  engine.input.TouchUp(0);
  engine.Frame();
}

void GuiProbe::Type(std::string_view text) {
  engine.input.Type(std::string(text));
  engine.Frame();
}
