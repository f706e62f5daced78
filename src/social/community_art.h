#pragma once
#include "engine/base/math.h"
#include "social/circles.h"

void DrawCircleIcon(Circle circle, const Rect& rect);  // nothing while there is no picture of it
