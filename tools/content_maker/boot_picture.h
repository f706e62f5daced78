#pragma once
#include "engine/device/image.h"

Image BootPicture();
Color HarbourAt(Vec2 at);  // in it, in parts of its height from the lower left
