/*
 * Draws the interface's basic controls and pictures and answers whether they were pressed or
 * moved. Nothing happens in the layout pass; the repaint draws, and in the input events buttons,
 * toggles and sliders only judge the pointer. The number from IdOf ties these passes together, so
 * it is taken before they part ways. Toggles and sliders keep no value of their own: the caller
 * has to store what comes back.
 */
#include <algorithm>

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/gui/context.h"

namespace {

constexpr float imageGap = 6;     // between a content's image and its text
constexpr float toggleMark = 22;  // the side of a toggle's mark

// The smaller of the two scales wins, so the picture keeps its proportions. A 32 x 96 texture in a
// 64 x 64 rect is scaled by 2/3 to about 21 x 64 and centred.
Rect Fitted(const Rect& rect, const Texture& texture) {
  const Vec2 size{texture.Width(), texture.Height()};
  const Vec2 fitted = size * std::min(rect.width / size.x, rect.height / size.y);
  return {rect.x + (rect.width - fitted.x) / 2, rect.y + (rect.height - fitted.y) / 2, fitted.x, fitted.y};
}

LinearColor Paler(const LinearColor& color, float strength) { return color * LinearColor{1, 1, 1, strength}; }

}  // namespace

// ---- How controls look

const Style::State& GuiContext::StateOf(const Style& style, int id, const Rect& rect, bool on) const {
  // While another control has the pointer, this one shows no hover.
  const bool pointed = gui::enabled && PointerIn(rect) && (hot == 0 || hot == id);
  const Style::State& plain = on && style.onNormal.background ? style.onNormal : style.normal;
  const Style::State* state = &plain;
  if (pointed && hot == id)
    state = on ? &style.onActive : &style.active;
  else if (pointed)
    state = on ? &style.onHover : &style.hover;
  else if (editing.id == id)
    state = on ? &style.onFocused : &style.focused;
  // A state without a background counts as undefined; its text colour is dropped too, and the
  // plain state is used whole.
  return state->background ? *state : plain;
}

void GuiContext::DrawLook(const Rect& rect, std::string_view text, Texture* image, const Style& style,
                          const Style::State& state, float strength) {
  const LinearColor tint = Paler(gui::color, strength);
  if (Texture* background = state.background.Get()) {
    painter.Background(rect, *background, style.border, tint * gui::backgroundColor);
    if (record) Note(GuiItem::Kind::Background, rect, {}, tint, background);
  }
  Rect content = Inside(rect, style.padding);
  if (image) {
    // Beside text the image gets at most a square at the left. With content 200 wide and 30 high,
    // starting at x 10, a square image covers 10 to 40 and the text begins at 46.
    const float room = text.empty() ? content.width : std::min(content.width, content.height);
    const Rect place = Fitted({content.x, content.y, room, content.height}, *image);
    painter.Picture(place, *image, tint * gui::contentColor);
    if (record) Note(GuiItem::Kind::Picture, place, {}, tint, image);
    content = Inside(content, {place.Right() + imageGap - content.x, 0, 0, 0});
  }
  if (text.empty()) return;
  const LinearColor color = LinearColor::Seen(state.text) * tint * gui::contentColor;
  const Rect covered = painter.Text(content, text, style, color);
  if (record) NoteText(rect, text, color, covered, style.outline.a > 0);
}

void GuiContext::DrawControl(int id, const Rect& rect, std::string_view text, Texture* image,
                             const Style& style, bool on) {
  DrawLook(rect, text, image, style, StateOf(style, id, rect, on), gui::enabled ? 1 : paleStrength);
}

// ---- Labels, buttons, toggles and sliders

namespace {

bool ButtonWith(const Rect& rect, std::string_view text, Texture* image, std::string_view tooltip,
                const Style& style) {
  GuiContext& now = *guiNow;
  // A button without text is told apart and recorded by its tooltip.
  const std::string_view caption = text.empty() ? tooltip : text;
  const int id = now.IdOf(rect, caption);
  if (now.event != gui::Event::Repaint) return now.PressButton(id, rect);
  // PressButton takes no press on a button that wasn't seen, so each repaint has to report it
  // here.
  now.buttons.Show(id, now.engine.clock.Now());
  if (now.record) now.NoteButton(GuiItem::Kind::Button, id, rect, caption);
  now.DrawControl(id, rect, text, image, style);
  return false;
}

void DrawToggle(int id, const Rect& rect, bool on, std::string_view text, const Style& style) {
  GuiContext& now = *guiNow;
  now.buttons.Show(id, now.engine.clock.Now());
  if (now.record) now.NoteButton(GuiItem::Kind::Toggle, id, rect, text);
  const Style::State& state = now.StateOf(style, id, rect, on);
  const float strength = gui::enabled ? 1 : paleStrength, side = std::min(toggleMark, rect.height);
  now.DrawLook({rect.x, rect.y + (rect.height - side) / 2, side, side}, {}, nullptr, style, state, strength);
  // The text is laid out in the whole rect, so the style's padding has to leave room for the mark.
  now.DrawLook(rect, text, nullptr, style, {{}, state.text}, strength);
}

// As thick as its style says, in the middle of the slider.
Rect InSlider(const Rect& rect, float x, float width, const Style& style) {
  const float height = style.fixedHeight > 0 ? style.fixedHeight : rect.height;
  return {x, rect.y + (rect.height - height) / 2, width, height};
}

}  // namespace

namespace gui {

void Label(const Rect& rect, std::string_view text, const Style& style) {
  if (Repainting()) guiNow->DrawLook(rect, text, nullptr, style, style.normal);
}

void Label(const Rect& rect, const Content& content, const Style& style) {
  if (Repainting()) guiNow->DrawLook(rect, content.text, content.image.Get(), style, style.normal);
}

void Box(const Rect& rect, std::string_view text, const Style& style) { Label(rect, text, style); }

bool Button(const Rect& rect, std::string_view text, const Style& style) {
  // TakesInput is asked first, so that no number is taken in the layout pass.
  return TakesInput() && ButtonWith(rect, text, nullptr, {}, style);
}

bool Button(const Rect& rect, const Content& content, const Style& style) {
  return TakesInput() && ButtonWith(rect, content.text, content.image.Get(), content.tooltip, style);
}

// The caption is never drawn; it only serves for the number and the record.
bool HitArea(const Rect& rect, std::string_view caption) {
  static const Style nothing;
  return TakesInput() && ButtonWith(rect, {}, nullptr, caption, nothing);
}

bool Toggle(const Rect& rect, bool on, std::string_view text, const Style& style) {
  if (!TakesInput()) return on;
  const int id = guiNow->IdOf(rect, text);
  // The flipped value comes back in one event only, the one that ends the press.
  if (!Repainting()) return guiNow->PressButton(id, rect) ? !on : on;
  DrawToggle(id, rect, on, text, style);
  return on;
}

float Slider(const Rect& rect, float value, float low, float high, const Style& track, const Style& thumb) {
  if (!TakesInput()) return value;
  GuiContext& now = *guiNow;
  const int id = now.IdOf(GuiContext::Kind::Slider, rect);
  const float start = rect.x + track.padding.left;
  // At least 1, since the pointer's way along the track is divided by it.
  const float length = std::max(1.0f, rect.width - track.padding.Across());
  const float part = high > low ? std::clamp((value - low) / (high - low), 0.0f, 1.0f) : 0;
  const float middle = start + part * length;
  const float thumbWidth = thumb.fixedWidth > 0 ? thumb.fixedWidth : rect.height;

  if (Repainting()) {
    if (now.record) now.Note(GuiItem::Kind::Slider, rect);
    now.DrawLook(InSlider(rect, rect.x, rect.width, track), {}, nullptr, track, track.normal,
                 enabled ? 1 : paleStrength);
    now.DrawControl(id, InSlider(rect, middle - thumbWidth / 2, thumbWidth, thumb), {}, nullptr, thumb);
    return value;
  }
  const float x = now.PointerHere().x;
  // Remembers how far from its middle the thumb was caught, so that it doesn't jump; a press
  // beside it gives 0 and brings the middle to the pointer. Once a control has the pointer, other
  // sliders leave this alone.
  if (now.event == Event::MouseDown && now.hot == 0)
    now.grabbedAt = std::abs(x - middle) <= thumbWidth / 2 ? x - middle : 0;
  // Pull is asked even when the range is empty, so the press is still followed while the value
  // stays.
  if (!now.Pull(id, rect) || high <= low) return value;
  // With a track from 110 to 310 and values from 0 to 10, value 5 puts the thumb's middle at 210.
  // Caught at 214 and moved to 254, it gives (254 - 4 - 110) / 200 * 10 = 7.
  return low + std::clamp((x - now.grabbedAt - start) / length, 0.0f, 1.0f) * (high - low);
}

}  // namespace gui

// ---- Pictures

namespace {

template <class Draw>
void Paint(GuiItem::Kind kind, const Rect& rect, const LinearColor& color, const Texture* texture,
           Draw draw) {
  if (!gui::Repainting()) return;
  draw(guiNow->painter);
  if (guiNow->record) guiNow->Note(kind, rect, {}, color, texture);
}

}  // namespace

namespace gui {

void Fill(const Rect& rect, const LinearColor& plain) {
  // Only the opacity of gui::color counts for plain shapes; pictures take all of it.
  const LinearColor shown = Paler(plain, color.a);
  Paint(GuiItem::Kind::Fill, rect, shown, nullptr, [&](Painter& painter) { painter.Fill(rect, shown); });
}

void Disc(const Rect& rect, const LinearColor& plain) {
  const LinearColor shown = Paler(plain, color.a);
  Paint(GuiItem::Kind::Disc, rect, shown, nullptr, [&](Painter& painter) { painter.Disc(rect, shown); });
}

void Border(const Rect& r, float width, const LinearColor& plain) {
  if (!Repainting()) return;
  // The four strips lie inside the rect, and the record gets them as separate fills.
  const Rect sides[] = {{r.x, r.y, r.width, width},
                        {r.x, r.Bottom() - width, r.width, width},
                        {r.x, r.y, width, r.height},
                        {r.Right() - width, r.y, width, r.height}};
  const LinearColor shown = Paler(plain, color.a);
  guiNow->painter.Fill(sides, shown);
  if (guiNow->record)
    for (const Rect& side : sides) guiNow->Note(GuiItem::Kind::Fill, side, {}, shown);
}

void Picture(const Rect& rect, Texture* texture, Fit fit) {
  // Any fit but Inside stretches the whole texture over the rect.
  if (texture) PicturePart(fit == Fit::Inside ? Fitted(rect, *texture) : rect, texture, {0, 0, 1, 1});
}

void PicturePart(const Rect& rect, Texture* texture, const Rect& part) {
  if (!texture) return;
  Paint(GuiItem::Kind::Picture, rect, color, texture,
        [&](Painter& painter) { painter.Picture(rect, *texture, color, part); });
}

void OpaquePicture(const Rect& rect, Texture* texture) {
  if (!texture) return;
  Paint(GuiItem::Kind::Picture, rect, color, texture,
        [&](Painter& painter) { painter.OpaquePicture(rect, *texture, color); });
}

// The record shows an ordinary picture, without the material or the pass.
void ShadedPicture(const Rect& rect, Texture* texture, Material& material, int pass) {
  if (!texture) return;
  Paint(GuiItem::Kind::Picture, rect, color, texture,
        [&](Painter& painter) { painter.ShadedPicture(rect, *texture, material, pass, color); });
}

}  // namespace gui
