#pragma once
#include "engine/device/image.h"

// Of auras: tulips on a ring of light, which turns by one of them while `turn` grows to 1, and rays.
Image TulipRing(float turn);
Image Rays(int number);
Image IceWing();  // the right one of two
