/*
 * Draws the sign-in's text fields and turns presses on them into calls on LoginFields. EntryField
 * first cuts the eye's strip off a password field, then draws the text or a hint, the caret while
 * that field is edited, and last takes the press that opens the editor. A password is laid out as
 * dots unless the player has it shown.
 */
#include "entry/entry_field.h"

#include "engine/text/utf8.h"
#include "entry/login_fields.h"
#include "entry/password_eye.h"
#include "ui/harbor.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr float eyeWidth = 52, padding = 16;
// A longer password shows no more dots than this, so its full length can't be read off.
constexpr size_t mostDots = 24;
constexpr Color textColor{0.94f, 0.91f, 0.85f};
constexpr LinearColor caretColor{0.83f, 0.61f, 0.3f};
constexpr double blinkTime = 0.5;  // s

// Letter by letter: pictures of whole texts are kept for a while, and no password belongs there.
float DrawSecret(const Rect& r, std::string_view text, const Style& style) {
  float width = 0;
  while (!text.empty() && width < r.width) {
    std::string letter;
    AppendCharacter(letter, TakeCharacter(text));
    gui::Label({r.x + width, r.y, r.width - width, r.height}, letter, style);
    width += gui::SizeOf(letter, style).x;
  }
  // May exceed the field by part of a letter; DrawCaret limits it.
  return width;
}

std::string Shown(const LoginFields& fields, bool secret) {
  if (!secret) return fields.account;
  std::string dots;
  // Counted in UTF-16 units: a character beyond U+FFFF gives two dots.
  for (size_t i = std::min(mostDots, Utf16Length(fields.password.Reveal())); i > 0; --i) dots += "•";
  return dots;
}

void DrawCaret(const Rect& r, float textWidth) {
  // Lit for the first half of each second: at 3.2 s it shows, at 3.7 s it doesn't.
  if (std::fmod(UiKit::Now().Clock(), 2 * blinkTime) < blinkTime)
    gui::Fill({r.x + std::min(textWidth + 1, r.width), r.y + r.height * 0.25f, 2, r.height / 2}, caretColor);
}

}  // namespace

void EntryField(const Rect& whole, LoginFields& fields, bool secret, PasswordEye& eye) {
  gui::Picture(whole, EntryImage("input"));
  Rect box = whole;
  if (secret) {
    // The press area at the end uses the narrowed box, so a press on the eye doesn't open the
    // editor as well.
    box.width -= eyeWidth;
    if (eye.Press({box.Right(), box.y, eyeWidth, box.height}, fields.PasswordVisible()))
      fields.ShowPassword(!fields.PasswordVisible());
  }
  const Rect inside{box.x + padding, box.y, box.width - 2 * padding, box.height};
  Style style = Caption(19, Anchor::MiddleLeft);
  style.wrap = false;
  style.SetText(textColor);
  const std::string text = Shown(fields, secret);
  // Measured before the hint is chosen: in an empty field the caret stands at the beginning, not
  // behind the hint.
  float width = gui::SizeOf(text, style).x;
  if (text.empty()) {
    style.SetText(hintColor);
    gui::Label(inside,
               secret ? LL("Jelszó megadása…", "Enter password…") : LL("Felhasználónév…", "Username…"),
               style);
  } else if (secret && fields.PasswordVisible()) {
    width = DrawSecret(inside, fields.password.Reveal(), style);
  } else {
    gui::Label(inside, text, style);
  }
  if (fields.Editing(secret)) DrawCaret(inside, width);
  if (UiHitAreaV158(box)) fields.Open(secret);
}

void FieldLabel(const Rect& rect, std::string_view text) {
  HarborText248(rect, text, 15, Theme().label.normal.text, true, Anchor::UpperLeft, true);
}
