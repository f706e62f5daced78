/*
 * Runs a one-line text field in an interface that is called again for each event: the caller
 * passes the text in and gets it back, changed if a key or typing changed it. Caret, anchor,
 * scroll and keyboard outlive the call in the context's single editing state, which belongs to the
 * field whose id it holds. A press or a wanted focus hands that state to a field, and key events
 * then go through EditedText. A repaint draws the caret first, which settles the scroll, and then
 * the text.
 */
#include <algorithm>
#include <cmath>

#include "engine/base/at_exit.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/gui/context.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr double blinkTime = 0.5;  // s that the caret is seen, and then isn't
constexpr float caretWidth = 1.5f;

// A text while an event changes it. The caret stands between bytes where a character begins.
class EditedText {
 public:
  std::string text;

  // Both places are cut to the text's length, then moved back to where a character begins: a caret
  // at 7 in a text that is now 4 bytes long lands at 4.
  EditedText(std::string_view before, TextEditing& editing) : text(before), editing(editing) {
    // The caller may have put in another text since the last event.
    for (size_t* place : {&editing.caret, &editing.anchor}) {
      *place = std::min(*place, text.size());
      while (*place < text.size() && !BeginsCharacter(text[*place])) --*place;
    }
  }

  // The selection is what lies between anchor and caret. Leaving the anchor behind stretches it,
  // taking it along empties it.
  void MoveTo(size_t place, bool selecting) {
    editing.caret = place;
    if (!selecting) editing.anchor = place;
  }

  void Type(std::string_view typed, size_t longest) {
    // Control characters are dropped, so a typed or pasted line break doesn't get into the single
    // line.
    std::string plain;
    while (!typed.empty())
      if (const char32_t character = TakeCharacter(typed); !IsControl(character))
        AppendCharacter(plain, character);
    const std::string_view selected = std::string_view(text).substr(From(), To() - From());
    // What is selected gives its room to what is typed. With a limit of 10 and 8 units of which 3
    // are selected, 5 are kept and 5 more fit.
    const size_t kept = Utf16Length(text) - Utf16Length(selected);
    // The inner min keeps the unsigned difference from wrapping when the text is already longer
    // than the limit; nothing is put in then, but the selection still goes.
    Replace(From(), To(), Utf16Cut(plain, longest - std::min(longest, kept)));
  }

  void Press(Key key, bool shift, bool control) {
    const bool selected = From() != To();
    // Without shift, a selection collapses to its left or right end instead of the caret taking a
    // step.
    if (key == Key::Left) MoveTo(selected && !shift ? From() : Before(editing.caret), shift);
    if (key == Key::Right) MoveTo(selected && !shift ? To() : After(editing.caret), shift);
    if (key == Key::Home) MoveTo(0, shift);
    if (key == Key::End) MoveTo(text.size(), shift);
    // With nothing selected From() equals To(), so the range is widened by one character. At the
    // start of the text it stays empty and nothing changes.
    if (key == Key::Backspace) Replace(selected ? From() : Before(From()), To(), {});
    if (key == Key::Delete) Replace(From(), selected ? To() : After(To()), {});
    if (key == Key::A && control) editing.anchor = 0, editing.caret = text.size();
  }

 private:
  size_t From() const { return std::min(editing.caret, editing.anchor); }
  size_t To() const { return std::max(editing.caret, editing.anchor); }
  // Steps over all bytes of one character: in "aé", 3 bytes long, it goes from 3 to 1 and then to
  // 0, where it stays.
  size_t Before(size_t place) const {
    if (place > 0) --place;
    while (place > 0 && !BeginsCharacter(text[place])) --place;
    return place;
  }
  size_t After(size_t place) const {
    if (place < text.size()) ++place;
    while (place < text.size() && !BeginsCharacter(text[place])) ++place;
    return place;
  }
  void Replace(size_t from, size_t to, std::string_view with) {
    text.replace(from, to - from, with);
    MoveTo(from + with.size(), false);
  }

  TextEditing& editing;
};

// One text field in one event.
struct TextField {
  int id;
  const Rect& rect;
  std::string_view text;
  int longest;
  const Style& style;
  // The defaults below depend on the order of the members: editing needs now, and content needs
  // rect and style. The references and the view above must outlive the struct, so it lives for one
  // call only.
  GuiContext& now = *guiNow;
  TextEditing& editing = now.editing;
  Rect content = Inside(rect, style.padding);

  bool IsEdited() const { return editing.id == id; }

  // The former field is finished before this one's id, name and caret go into the same state. The
  // keyboard is opened with edits off, so typing arrives as input events and EditedText applies it
  // at the caret.
  void BeginEditing(std::string name) const {
    now.EndEditing();
    editing.id = id;
    editing.name = std::move(name);
    editing.caret = editing.anchor = text.size();
    editing.since = now.engine.clock.Now();
    editing.keyboard = now.engine.input.OpenKeyboard(std::string(text), {.limit = longest, .edits = false});
  }

  // Serves typed text as well as keys. Return and Escape give the text back as it is, for each
  // change was already returned in the event that made it.
  std::string TakeKey() const {
    const InputEvent& event = *now.input;
    if (event.key == Key::Return || event.key == Key::KeypadEnter || event.key == Key::Escape) {
      now.EndEditing();  // others may want the key, too
      return std::string(text);
    }
    EditedText edited(text, editing);
    if (event.kind == InputEvent::Kind::Text)
      edited.Type(event.text, static_cast<size_t>(std::max(longest, 0)));
    else
      edited.Press(event.key, event.shift, event.control);
    // The blinking starts over, so the caret is visible right after each change.
    editing.since = now.engine.clock.Now();
    gui::Use();
    return std::move(edited.text);
  }

  void TakePointer(const std::string& name) const {
    const bool dragged = now.event == gui::Event::MouseDrag;
    // A finger that may scroll the field away has to be lifted first.
    const bool waits = !IsEdited() && now.fingerScroll.phase == FingerScroll::Phase::Waits;
    if (waits ? !now.Press(id, rect) : !now.Pull(id, rect)) return;
    if (!IsEdited()) BeginEditing(name);
    // This copy of the text is thrown away; what stays is the caret in the editing state. It has
    // to follow BeginEditing, which puts the caret at the end.
    EditedText(text, editing)
        .MoveTo(OffsetAt(text, style, now.PointerHere().x - Start()), dragged || now.input->shift);
    editing.since = now.engine.clock.Now();
  }

  // Where the text begins: as its style says, or scrolled when it is longer than its place.
  float Start() const {
    // Room for the caret is set aside, so that it still fits behind a text that stands at the
    // right.
    const float spare = content.width - WidthOf(text, style) - caretWidth;
    // Columns 0, 1 and 2 take none, half or all of the spare room: with 40 to spare the text
    // begins 0, 20 or 40 further right.
    if (spare >= 0) return content.x + spare * static_cast<float>(ColumnOf(style.anchor)) / 2;
    return content.x - (IsEdited() ? editing.scrolled : 0);
  }
  float WidthUpTo(size_t place) const { return WidthOf(text.substr(0, place), style); }

  void Draw() const {
    if (now.record) now.Note(GuiItem::Kind::TextField, rect, text);
    const Style::State& state = now.StateOf(style, id, rect);
    const float strength = gui::enabled ? 1 : paleStrength;
    now.DrawLook(rect, {}, nullptr, style, state, strength);

    Painter& painter = now.painter;
    // The old clip is copied before the next statement narrows it, and comes back at the end of
    // Draw. The look above is drawn outside of this clip.
    const AtExit clipped([&, before = painter.clip] { painter.clip = before; });
    painter.clip =
        Common(painter.clip, painter.place.PixelsAround({content.x, rect.y, content.width, rect.height}));
    const LinearColor color =
        LinearColor::Seen(state.text) * gui::color * gui::contentColor * LinearColor{1, 1, 1, strength};
    if (IsEdited()) {
      editing.seen = true;
      editing.bottom = painter.place.ToPixels({rect.x, rect.Bottom()}).y;
      DrawCaret(color);
    }
    // Start() is asked only after DrawCaret, which may just have changed the scroll; otherwise
    // text and caret would be drawn apart.
    const Rect line{Start(), content.y, WidthOf(text, style), content.height};
    const Rect covered = painter.Text(line, text, style, color);
    if (now.record) now.NoteText(rect, text, color, covered);
  }

  void DrawCaret(const LinearColor& color) const {
    EditedText(text, editing);  // puts the caret where there is text
    const float caret = WidthUpTo(editing.caret), anchor = WidthUpTo(editing.anchor);
    // Scrolls no further than the caret needs. In a width of 100, a caret at 130 gives 31.5; back
    // at 50 it leaves that alone, and at 20 it pulls it down to 20.
    editing.scrolled = std::min(std::max(editing.scrolled, caret + caretWidth - content.width), caret);
    const float height = gui::LineHeight(style), start = Start();
    const float top = content.y + (content.height - height) * static_cast<float>(RowOf(style.anchor)) / 2;
    if (caret != anchor)
      now.painter.Fill({start + std::min(caret, anchor), top, std::abs(caret - anchor), height},
                       now.skin.selection * gui::color);
    // Counted from the last change: seen from 0 to 0.5 s, hidden until 1 s, and so on.
    if (std::fmod(now.engine.clock.Now() - editing.since, 2 * blinkTime) < blinkTime)
      now.painter.Fill({start + caret, top, caretWidth, height}, color);
  }
};

}  // namespace

namespace gui {

std::string TextField(const Rect& rect, std::string_view text, int longest, const Style& style) {
  if (!guiNow) return std::string(text);
  GuiContext& now = *guiNow;
  // Taken before any return below, so that a name never passes on to a later field.
  const std::string name = std::exchange(now.nextName, {});
  if (!TakesInput()) return std::string(text);
  const int id = name.empty() ? now.IdOf(GuiContext::Kind::TextField, rect) : now.IdOf(name);
  // The leading :: picks the struct, since in this namespace the plain name is this function.
  const ::TextField field{id, rect, text, longest, style};
  // The wish stays until a field of that name comes by, in whatever event that is.
  if (!name.empty() && name == now.wantedFocus) {
    now.wantedFocus.clear();
    field.BeginEditing(name);
  }
  if (Repainting()) {
    field.Draw();
  } else if (now.event == Event::Key) {
    if (field.IsEdited() && enabled) return field.TakeKey();
  } else {
    field.TakePointer(name);
  }
  return std::string(text);
}

void NameNext(std::string_view name) {
  if (guiNow) guiNow->nextName = name;
}

std::string FocusedName() { return guiNow ? guiNow->editing.name : std::string(); }

bool HasKeyboard() { return guiNow && guiNow->editing.id != 0; }

// The edge is kept in pixels and converted here, so it comes out in the units that hold where this
// is asked.
float TypedTo() {
  if (!guiNow || !guiNow->editing.seen) return 0;
  return guiNow->painter.place.ToUnits({0, guiNow->editing.bottom}).y;
}

void Focus(std::string_view name) {
  if (guiNow) guiNow->wantedFocus = name;
}

void ClearFocus() {
  if (guiNow) guiNow->EndEditing();
}

}  // namespace gui
