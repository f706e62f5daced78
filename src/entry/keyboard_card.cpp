#include "entry/keyboard_card.h"

#include "engine/input/screen_keyboard.h"
#include "ui/ui.h"

bool EntryKeyboardCardV139(const ScreenKeyboard& keyboard) {
  const Rect card = QzEntryPresentationV139::KeyboardCard(SafeCanvas());
  gui::Fill(FullCanvas(), {0, 0, 0, 0.48f});
  EntryBoard(card, true);
  Text({card.x + 20, card.y + 12, card.width - 40, 27}, LL("Karakter neve", "Character name"), 15);
  gui::Picture({card.x + 20, card.y + 51, card.width - 160, 64}, EntryImage("input"));
  Text({card.x + 34, card.y + 58, card.width - 188, 50}, keyboard.Text(), 26);
  return EntryButton({card.Right() - 126, card.y + 51, 106, 64}, LL("Kész", "Done"), true);
}
