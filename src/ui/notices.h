#pragma once
#include <string_view>

#include "engine/base/math.h"

// What the game tells the player, in either language. It shows in a toast and stays in the history.
// `isNew`: also when it says the same as the last one.
void SetMessage(std::string_view text, bool isNew = false);

void NoticeGUI();  // the toast
bool NoticeShows();
bool NoticeHit(Vec2 point);  // it lies there while it shows
void NoticeHistoryGUI();     // the panel "Rendszerüzenetek"
