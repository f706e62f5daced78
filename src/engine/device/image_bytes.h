#pragma once
#include <cstdint>
#include <string_view>

#include "engine/device/image.h"

// What the readers of the image formats share.

[[noreturn]] void RefuseImage(const std::string& why);
void CheckImageSize(int64_t width, int64_t height);  // refuses one beyond the limits
Image ImageOf(int64_t width, int64_t height);        // the same, before it makes room
// A little-endian number of 1 to 4 bytes, which must lie inside the file.
uint32_t NumberAt(std::string_view file, size_t at, int bytes);
