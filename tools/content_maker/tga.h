#pragma once
#include <string>

#include "engine/device/image.h"

// A picture that isn't packed. The world's textures are read while one plays, and this takes the least time.
inline std::string WriteTga(const Image& image) {
  std::string file(18, '\0');
  file[2] = 2;  // plain colours
  for (int byte = 0; byte < 2; ++byte) {
    file[12 + byte] = static_cast<char>(image.width >> (8 * byte));
    file[14 + byte] = static_cast<char>(image.height >> (8 * byte));
  }
  file[16] = 32;    // bits
  file[17] = 0x28;  // with alpha, the top row first
  for (Color32 color : image.pixels)
    for (uint8_t value : {color.b, color.g, color.r, color.a}) file += static_cast<char>(value);
  return file;
}
