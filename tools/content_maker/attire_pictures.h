#pragma once
#include "engine/device/image.h"

// Of auras: tulips on a ring of light, which turns by one of them while `turn` grows to 1, and rays.
Image TulipRing(float turn);
Image Rays(int number);
// The right one of two, as clear as ice: in one colour near the body, and in another at its tip.
Image ClearWing(const Color& near, const Color& far);
