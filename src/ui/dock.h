#pragma once
#include <string_view>

#include "engine/base/math.h"

// The look of the quick slots' dock and of the desk that fills them.

void Panel254(const Rect& rect, bool accent);

bool DeskButton256(const Rect& rect, std::string_view text, bool allowed = true);
bool DeskAction256(const Rect& rect, std::string_view text, bool allowed);  // the one that counts
bool DeskTab256(const Rect& rect, std::string_view text, bool selected);
