#pragma once
#include <string_view>

#include "engine/sound/clip.h"

// A WAVE file of plain samples, 8 or 16 bits each. A file of another kind, or one whose parts don't fill
// it exactly, is an InvalidDataError.
Samples ReadWave(std::string_view file);
