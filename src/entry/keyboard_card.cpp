/*
 * Draws a card over a dimmed canvas with the text of the phone's keyboard, and reports a press of
 * its button to the caller, who has to act on it. Secret text passes through ShownText first.
 */
#include "entry/keyboard_card.h"

#include "engine/input/screen_keyboard.h"
#include "engine/text/utf8.h"
#include "entry/entry_field.h"
#include "ui/ui.h"

std::string ShownText(const ScreenKeyboard& keyboard) {
  if (!keyboard.options.secure) return keyboard.Text();
  std::string dots;
  // One dot for each UTF-16 unit, so a character outside the basic plane, such as an emoji, shows
  // two.
  for (size_t i = Utf16Length(keyboard.Text()); i > 0; --i) dots += "•";
  return dots;
}

bool EntryKeyboardCardV139(const ScreenKeyboard& keyboard) {
  const Rect card = QzEntryPresentationV139::KeyboardCard(SafeCanvas());
  gui::Fill(FullCanvas(), {0, 0, 0, 0.48f});
  EntryBoard(card, true);
  FieldLabel({card.x + 20, card.y + 12, card.width - 40, 27}, keyboard.options.placeholder);
  gui::Picture({card.x + 20, card.y + 51, card.width - 160, 64}, EntryImage("input"));
  Text({card.x + 34, card.y + 58, card.width - 188, 50}, ShownText(keyboard), 26);
  return EntryButton({card.Right() - 126, card.y + 51, 106, 64}, LL("Kész", "Done"), true);
}
