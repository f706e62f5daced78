#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/gui/context.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr double blinkTime = 0.5;  // s that the caret is seen, and then isn't
constexpr float caretWidth = 1.5f;

// A text while an event changes it. The caret stands between bytes where a character begins.
struct EditedText {
  std::string text;
  TextEditing& editing;
  size_t longest;  // UTF-16 units

  size_t From() const { return std::min(editing.caret, editing.anchor); }
  size_t To() const { return std::max(editing.caret, editing.anchor); }

  void MoveTo(size_t place, bool selecting) {
    editing.caret = place;
    if (!selecting) editing.anchor = place;
  }
  // The caller may have put in another text since the last event.
  void Settle() {
    for (size_t* place : {&editing.caret, &editing.anchor}) {
      *place = std::min(*place, text.size());
      while (*place < text.size() && *place > 0 && (text[*place] & 0xC0) == 0x80) --*place;
    }
  }
  size_t Before(size_t place) const {
    while (place > 0 && (text[--place] & 0xC0) == 0x80) {
    }
    return place;
  }
  size_t After(size_t place) const {
    std::string_view rest = std::string_view(text).substr(place);
    if (!rest.empty()) TakeCharacter(rest);
    return text.size() - rest.size();
  }

  void Replace(size_t from, size_t to, std::string_view with) {
    text.replace(from, to - from, with);
    MoveTo(from + with.size(), false);
  }

  void Type(std::string_view typed) {
    std::string plain;
    while (!typed.empty())
      if (const char32_t character = TakeCharacter(typed); !IsControl(character))
        AppendCharacter(plain, character);
    const size_t kept = Utf16Length(text) - Utf16Length(std::string_view(text).substr(From(), To() - From()));
    Replace(From(), To(), Utf16Cut(plain, longest > kept ? longest - kept : 0));
  }

  void Press(Key key, bool shift, bool control) {
    const bool selected = From() != To();
    if (key == Key::Left) MoveTo(selected && !shift ? From() : Before(editing.caret), shift);
    if (key == Key::Right) MoveTo(selected && !shift ? To() : After(editing.caret), shift);
    if (key == Key::Home) MoveTo(0, shift);
    if (key == Key::End) MoveTo(text.size(), shift);
    if (key == Key::Backspace) Replace(selected ? From() : Before(From()), To(), {});
    if (key == Key::Delete) Replace(From(), selected ? To() : After(To()), {});
    if (key == Key::A && control) editing.anchor = 0, editing.caret = text.size();
  }
};

}  // namespace

void GuiContext::BeginEditing(int id, std::string name, std::string_view text, int longest) {
  EndEditing();
  editing.id = id;
  editing.name = std::move(name);
  editing.caret = editing.anchor = text.size();
  editing.since = engine.clock.Now();
  editing.seen = true;
  KeyboardOptions options;
  options.limit = longest;
  options.edits = false;
  editing.keyboard = engine.input.OpenKeyboard(std::string(text), std::move(options));
}

void GuiContext::EndEditing() { editing = {}; }

std::string GuiContext::EditText(const Rect& rect, std::string_view text, int longest, const Style& style) {
  const std::string name = std::exchange(nextName, {});
  if (event == gui::Event::Layout) return std::string(text);
  const int id = name.empty()
                     ? IdOf(Kind::TextField, rect)
                     : numbers.Next(Mix(path, static_cast<uint32_t>(std::hash<std::string>()(name))));
  if (!name.empty() && name == wantedFocus) {
    wantedFocus.clear();
    BeginEditing(id, name, text, longest);
  }
  EditedText edited{std::string(text), editing, static_cast<size_t>(std::max(longest, 0))};
  const bool isEdited = editing.id == id;
  if (isEdited) edited.Settle();
  if (event == gui::Event::Repaint) {
    editing.seen |= isEdited;
    DrawTextField(id, rect, text, style);
    return std::move(edited.text);
  }

  const gui::Event before = event;
  if (before == gui::Event::Key) {
    if (!isEdited || !gui::enabled) return std::move(edited.text);
    if (input->key == Key::Return || input->key == Key::KeypadEnter || input->key == Key::Escape) {
      EndEditing();  // others may want the key, too
      return std::move(edited.text);
    }
    if (input->kind == InputEvent::Kind::Text)
      edited.Type(input->text);
    else
      edited.Press(input->key, input->shift, input->control);
    editing.since = engine.clock.Now();
    gui::Use();
    return std::move(edited.text);
  }

  Press(id, rect);
  const bool holds = hot == id && event == gui::Event::Used;
  if (!holds || (before != gui::Event::MouseDown && before != gui::Event::MouseDrag))
    return std::move(edited.text);
  if (!isEdited) BeginEditing(id, name, text, longest);
  const size_t place =
      OffsetAt(text, style, PointerHere().x - TextStart(id, Inside(rect, style.padding), text, style));
  edited.MoveTo(place, before == gui::Event::MouseDrag || input->shift);
  editing.since = engine.clock.Now();
  return std::move(edited.text);
}

// Where the text begins: as its style says, or scrolled when it is longer than its place.
float GuiContext::TextStart(int id, const Rect& content, std::string_view text, const Style& style) const {
  const float spare = content.width - WidthOf(text, style) - caretWidth;
  if (spare >= 0) return content.x + spare * static_cast<float>(ColumnOf(style.anchor)) / 2;
  return content.x - (editing.id == id ? editing.scrolled : 0);
}

void GuiContext::DrawTextField(int id, const Rect& rect, std::string_view text, const Style& style) {
  if (record) Note(GuiItem::Kind::TextField, rect, text);
  const float strength = gui::enabled ? 1 : paleStrength;
  const Style::State& state = StateOf(style, id, rect);
  DrawLook(rect, {}, nullptr, style, state, strength);

  const Rect content = Inside(rect, style.padding);
  const bool isEdited = editing.id == id;
  auto widthUpTo = [&](size_t place) { return WidthOf(text.substr(0, place), style); };
  if (isEdited) {
    const float caret = widthUpTo(editing.caret);
    editing.scrolled =
        std::clamp(editing.scrolled, std::max(0.0f, caret + caretWidth - content.width), caret);
  }
  const float start = TextStart(id, content, text, style), height = gui::LineHeight(style);
  const float top = content.y + (content.height - height) * static_cast<float>(RowOf(style.anchor)) / 2;

  const Rect clipBefore = painter.clip;
  painter.clip =
      Common(clipBefore, painter.place.PixelsAround({content.x, rect.y, content.width, rect.height}));
  if (isEdited && editing.caret != editing.anchor) {
    const float from = widthUpTo(std::min(editing.caret, editing.anchor));
    const float to = widthUpTo(std::max(editing.caret, editing.anchor));
    painter.Fill({start + from, top, to - from, height}, skin.selection * gui::color);
  }
  const Color color = state.text * gui::color * gui::contentColor * Color{1, 1, 1, strength};
  const Rect line{start, content.y, WidthOf(text, style), content.height};
  const Rect covered = painter.Text(line, text, style, color, rect);
  if (record) NoteText(rect, text, color, covered);
  const double shownFor = engine.clock.Now() - editing.since;
  if (isEdited && std::fmod(shownFor, 2 * blinkTime) < blinkTime)
    painter.Fill({start + widthUpTo(editing.caret), top, caretWidth, height}, state.text * gui::color);
  painter.clip = clipBefore;
}

namespace gui {

std::string TextField(const Rect& rect, std::string_view text, int longest, const Style& style) {
  return CurrentEvent() == Event::None ? std::string(text) : guiNow->EditText(rect, text, longest, style);
}

void NameNext(std::string_view name) {
  if (guiNow) guiNow->nextName = name;
}

std::string FocusedName() { return guiNow ? guiNow->editing.name : std::string(); }

bool HasKeyboard() { return guiNow && guiNow->editing.id != 0; }

void Focus(std::string_view name) {
  if (guiNow) guiNow->wantedFocus = name;
}

void ClearFocus() {
  if (guiNow) guiNow->EndEditing();
}

}  // namespace gui
