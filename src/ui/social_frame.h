#pragma once
#include "engine/base/math.h"

// The ground of windows and plates about other players.
void SocialFrameV166(const Rect& rect);
