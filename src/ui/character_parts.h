#pragma once
#include <string_view>

#include "engine/base/math.h"

// Parts of the character's window.

void PcPanelValueV135(const Rect& rect, std::string_view text);
// Only drawn, its press counts for somebody else.
bool PcPanelPlusV135(const Rect& rect, bool enabled, bool drawOnly = false);

// Tabs that lead to the character's panels, as far as they are built: those of its own window, and those of
// the standard one.
void PcCharacterTabsV135();
void CharacterTabsGUI();
