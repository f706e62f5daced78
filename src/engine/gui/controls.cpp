#include <algorithm>

#include "engine/gui/context.h"
#include "engine/render/graphics.h"

namespace {

constexpr float imageGap = 6;     // between a content's image and its text
constexpr float toggleMark = 22;  // the side of a toggle's mark

Rect Fitted(const Rect& rect, const Texture& texture) {
  const float width = static_cast<float>(texture.Width()), height = static_cast<float>(texture.Height());
  const float scale = std::min(rect.width / width, rect.height / height);
  return {rect.x + (rect.width - width * scale) / 2, rect.y + (rect.height - height * scale) / 2,
          width * scale, height * scale};
}

Color Paler(const Color& color, float strength) { return {color.r, color.g, color.b, color.a * strength}; }

}  // namespace

// ---- How controls look

const Style::State& GuiContext::StateOf(const Style& style, int id, const Rect& rect, bool on) const {
  const bool pointed = gui::enabled && PointerIn(rect) && (hot == 0 || hot == id);
  const Style::State& plain = on && style.onNormal.background ? style.onNormal : style.normal;
  const Style::State* state = &plain;
  if (pointed && hot == id && id != 0)
    state = on ? &style.onActive : &style.active;
  else if (pointed)
    state = on ? &style.onHover : &style.hover;
  else if (editing.id == id && id != 0)
    state = on ? &style.onFocused : &style.focused;
  return state->background ? *state : plain;
}

void GuiContext::DrawLook(const Rect& rect, std::string_view text, Texture* image, const Style& style,
                          const Style::State& state, float strength) {
  const Color tint = Paler(gui::color, strength);
  painter.depth = gui::depth;
  if (Texture* background = state.background.Get()) {
    painter.Background(rect, *background, style.border, tint * gui::backgroundColor);
    if (record) Note(GuiItem::Kind::Background, rect, {}, tint, background);
  }
  Rect content = Inside(rect, style.padding);
  if (image) {
    Rect place = content;
    if (!text.empty()) place.width = std::min(content.width, content.height);
    place = Fitted(place, *image);
    painter.Picture(place, *image, tint * gui::contentColor);
    if (record) Note(GuiItem::Kind::Picture, place, {}, tint, image);
    const float used = std::min(place.Right() + imageGap - content.x, content.width);
    content.x += used;
    content.width -= used;
  }
  if (text.empty()) return;
  const Color color = state.text * tint * gui::contentColor;
  const Rect covered = painter.Text(content, text, style, color, rect);
  if (record) NoteText(rect, text, color, covered);
}

void GuiContext::DrawControl(int id, const Rect& rect, std::string_view text, Texture* image,
                             const Style& style, bool on) {
  DrawLook(rect, text, image, style, StateOf(style, id, rect, on), gui::enabled ? 1 : paleStrength);
}

// ---- Labels and buttons

namespace gui {

void Label(const Rect& rect, std::string_view text, const Style& style) {
  if (Repainting()) guiNow->DrawLook(rect, text, nullptr, style, style.normal);
}

void Label(const Rect& rect, const Content& content, const Style& style) {
  if (Repainting()) guiNow->DrawLook(rect, content.text, content.image.Get(), style, style.normal);
}

void Box(const Rect& rect, std::string_view text, const Style& style) { Label(rect, text, style); }

}  // namespace gui

bool GuiContext::ButtonIn(const Rect& rect, std::string_view text, Texture* image, const Style& style) {
  if (event == gui::Event::Layout) return false;
  const int id = IdOf(Kind::Button, rect);
  if (event != gui::Event::Repaint) return Press(id, rect);
  if (record) Note(GuiItem::Kind::Button, rect, text);
  DrawControl(id, rect, text, image, style, false);
  return false;
}

namespace gui {

bool Button(const Rect& rect, std::string_view text, const Style& style) {
  return CurrentEvent() != Event::None && guiNow->ButtonIn(rect, text, nullptr, style);
}

bool Button(const Rect& rect, const Content& content, const Style& style) {
  return CurrentEvent() != Event::None && guiNow->ButtonIn(rect, content.text, content.image.Get(), style);
}

bool HitArea(const Rect& rect) {
  static const Style nothing;
  return Button(rect, std::string_view(), nothing);
}

bool Toggle(const Rect& rect, bool on, std::string_view text, const Style& style) {
  const Event event = CurrentEvent();
  if (event == Event::None || event == Event::Layout) return on;
  const int id = guiNow->IdOf(GuiContext::Kind::Button, rect);
  if (event != Event::Repaint) return guiNow->Press(id, rect) ? !on : on;
  guiNow->DrawToggle(id, rect, on, text, style);
  return on;
}

float Slider(const Rect& rect, float value, float low, float high, const Style& track, const Style& thumb) {
  const Event event = CurrentEvent();
  if (event == Event::None || event == Event::Layout) return value;
  return guiNow->SliderIn(rect, value, low, high, track, thumb);
}

int ControlId(const Rect& rect) {
  return CurrentEvent() == Event::None ? 0 : guiNow->IdOf(GuiContext::Kind::Other, rect);
}

void DrawControl(int id, const Rect& rect, const Content& content, const Style& style, bool on) {
  if (Repainting()) guiNow->DrawControl(id, rect, content.text, content.image.Get(), style, on);
}

// ---- Pictures

void Fill(const Rect& rect, const Color& color) {
  if (!Repainting()) return;
  const Color shown = Paler(color, gui::color.a);
  guiNow->painter.depth = depth;
  guiNow->painter.Fill(rect, shown);
  if (guiNow->record) guiNow->Note(GuiItem::Kind::Fill, rect, {}, shown);
}

void Disc(const Rect& rect, const Color& color) {
  if (!Repainting()) return;
  const Color shown = Paler(color, gui::color.a);
  guiNow->painter.depth = depth;
  guiNow->painter.Disc(rect, shown);
  if (guiNow->record) guiNow->Note(GuiItem::Kind::Disc, rect, {}, shown);
}

void Picture(const Rect& rect, Texture* texture, Fit fit) {
  if (!texture) return;
  PicturePart(fit == Fit::Inside ? Fitted(rect, *texture) : rect, texture, {0, 0, 1, 1});
}

void PicturePart(const Rect& rect, Texture* texture, const Rect& part) {
  if (!Repainting() || !texture) return;
  guiNow->painter.depth = depth;
  guiNow->painter.Picture(rect, *texture, color, part);
  if (guiNow->record) guiNow->Note(GuiItem::Kind::Picture, rect, {}, color, texture);
}

void OpaquePicture(const Rect& rect, Texture* texture) {
  if (!Repainting() || !texture) return;
  guiNow->painter.depth = depth;
  guiNow->painter.OpaquePicture(rect, *texture, color);
  if (guiNow->record) guiNow->Note(GuiItem::Kind::Picture, rect, {}, color, texture);
}

void ShadedPicture(const Rect& rect, Texture* texture, Material& material, int pass) {
  if (!Repainting() || !texture) return;
  guiNow->painter.depth = depth;
  guiNow->painter.ShadedPicture(rect, *texture, material, pass);
  if (guiNow->record) guiNow->Note(GuiItem::Kind::Picture, rect, {}, {}, texture);
}

}  // namespace gui

void GuiContext::DrawToggle(int id, const Rect& rect, bool on, std::string_view text, const Style& style) {
  if (record) Note(GuiItem::Kind::Toggle, rect, text);
  const Style::State& state = StateOf(style, id, rect, on);
  const float strength = gui::enabled ? 1 : paleStrength, side = std::min(toggleMark, rect.height);
  const Rect mark{rect.x, rect.y + (rect.height - side) / 2, side, side};
  DrawLook(mark, {}, nullptr, style, state, strength);
  DrawLook(rect, text, nullptr, style, {{}, state.text}, strength);
}

float GuiContext::SliderIn(const Rect& rect, float value, float low, float high, const Style& track,
                           const Style& thumb) {
  const int id = IdOf(Kind::Slider, rect);
  const float start = rect.x + track.padding.left,
              length = std::max(1.0f, rect.width - track.padding.Across());
  const float part = high > low ? std::clamp((value - low) / (high - low), 0.0f, 1.0f) : 0;
  const float middle = start + part * length;
  const float thumbWidth = thumb.fixedWidth > 0 ? thumb.fixedWidth : rect.height;

  if (event == gui::Event::Repaint) {
    if (record) Note(GuiItem::Kind::Slider, rect);
    auto centred = [&](float x, float width, float height) {
      return Rect{x, rect.y + (rect.height - height) / 2, width, height};
    };
    DrawControl(0, centred(rect.x, rect.width, track.fixedHeight > 0 ? track.fixedHeight : rect.height), {},
                nullptr, track, false);
    DrawControl(
        id,
        centred(middle - thumbWidth / 2, thumbWidth, thumb.fixedHeight > 0 ? thumb.fixedHeight : rect.height),
        {}, nullptr, thumb, false);
    return value;
  }
  const float x = PointerHere().x;
  if (event == gui::Event::MouseDown && hot == 0 && gui::enabled && PointerIn(rect))
    grabbedAt = std::abs(x - middle) <= thumbWidth / 2 ? x - middle : 0;
  const bool moves = event == gui::Event::MouseDown || event == gui::Event::MouseDrag;
  Press(id, rect);
  if (!moves || event != gui::Event::Used || hot != id || high <= low) return value;
  return low + std::clamp((x - grabbedAt - start) / length, 0.0f, 1.0f) * (high - low);
}
