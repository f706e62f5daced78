#pragma once
#include <string_view>

#include "engine/device/image.h"

// DDS files: a header, then the picture as blocks of 4 x 4 pixels or as plain numbers, then smaller
// copies of it, which aren't read. For ReadImage.
Image ReadDds(std::string_view file);
