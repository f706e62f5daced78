#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

inline constexpr int largestImageSide = 16384;
inline constexpr int mostImagePixels = 8192 * 8192;

struct Image {
  int width = 0, height = 0;
  std::vector<Color32> pixels;  // the top row first
};

// JPEG, PNG, TGA, DDS or BMP, told apart by their content. An image that is damaged, cut off or
// larger than the limits above is an InvalidDataError.
Image ReadImage(std::string_view file);
std::string WritePng(const Image& image);
void FlipRows(Image& image);
