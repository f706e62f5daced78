#pragma once

class ScreenKeyboard;

// Shows what is typed while the phone's keyboard covers the screen below. True: the player is done.
bool EntryKeyboardCardV139(const ScreenKeyboard& keyboard);
