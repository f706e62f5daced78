#pragma once
#include <string_view>

#include "engine/base/math.h"

class QzMorvGame;
struct QzSeasonState259;

// What the panels of the winter's feast share.

const QzSeasonState259* SeasonState(const QzMorvGame& game);  // none: nobody has told of this world's feast

Rect SeasonBounds();
void DrawSeasonWindow(std::string_view caption);  // a snowy night, until the feast is known with a word on it
bool FeastButton(const Rect& rect, std::string_view text, bool allowed);
