#pragma once
#include <array>
#include <cstdint>
#include <memory>

#include "engine/render/texture.h"

// What clouds are cut from: bumps of four sizes, one in each channel, that repeat without a seam.
struct QzAtmosphereNoise {
  static constexpr int side = 128;  // texels

  static std::unique_ptr<Texture> Create();
  static void Fill(Texture& square, const std::array<int, 4>& periods);  // and lets go of its pixels
  // `period`: bumps across the picture.
  static uint8_t Sample(int x, int y, int period, int channel, int side = QzAtmosphereNoise::side);
  static float Value(int x, int y, int period, int channel);  // of a bump, 0..1
};
