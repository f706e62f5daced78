#pragma once
#include <string>
#include <string_view>

#include "engine/gui/gui.h"

struct QzJournalTask;

// Small pieces of the journals' panels.

void JournalBar(const Rect& rect, double value, const LinearColor& tint);  // value: 0..1
std::string JournalProgress(const QzJournalTask& task, bool timed);        // timed: it counts seconds
std::string_view JournalError(std::string_view code);                      // of the server, for the player
