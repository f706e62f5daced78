#pragma once
#include <memory>

#include "engine/render/texture.h"

// What the richest tier's shaders are fed with. Everything repeats without a seam.

// Clouds as seen from below: bumps of four sizes, one in each channel.
struct QzUltraCloudNoiseV130 {
  static std::unique_ptr<Texture> Create();
};

// How dense clouds are inside: the same in three dimensions.
struct QzUltraCloudVolumeV131 {
  static std::unique_ptr<Texture> Create();
  static std::unique_ptr<Texture> Placeholder();  // in its place while there is none
};

// What stone and soil look like from close by: slopes (red and green, level at one half), height and grain.
struct QzUltraDetailV131 {
  static std::unique_ptr<Texture> Create();
};
