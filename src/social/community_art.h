#pragma once
#include "engine/base/math.h"
#include "social/circles.h"

inline constexpr Color communityText{0.94f, 0.91f, 0.84f}, communityHint{0.67f, 0.7f, 0.72f};

void DrawCircleIcon(Circle circle, const Rect& rect);  // nothing while there is no picture of it
