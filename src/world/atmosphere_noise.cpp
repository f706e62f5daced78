/*
 * Makes a four-channel noise texture that can be tiled. Fill asks Sample for each texel and
 * channel; Sample finds the lattice square around the texel and blends its four corner values,
 * which Value hashes from the lattice position. The same arguments give the same picture each
 * time, as there is no random state.
 */
#include "world/atmosphere_noise.h"

#include <algorithm>
#include <cmath>

#include "world/sky_hash.h"

namespace {

// Level at both ends, so that neighbouring squares join without a crease; 0.5 stays 0.5. The clamp
// takes off rounding errors.
float Fade(float t) { return std::clamp(t * t * t * (t * (6 * t - 15) + 10), 0.f, 1.f); }

}  // namespace

std::unique_ptr<Texture> QzAtmosphereNoise::Create() {
  auto texture = std::make_unique<Texture>(
      side, side, TextureOptions{.space = ColorSpace::Linear, .mipmaps = true, .filter = Filter::Trilinear},
      "Qz közös, szűrt légkörzaj");
  Fill(*texture, {4, 8, 16, 32});
  return texture;
}

void QzAtmosphereNoise::Fill(Texture& square, const std::array<int, 4>& periods) {
  const int side = square.Width();
  const std::span<Color32> pixels = square.Write();
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      const auto sample = [&](int channel) { return Sample(x, y, periods[channel], channel, side); };
      pixels[y * side + x] = {sample(0), sample(1), sample(2), sample(3)};
    }
  square.ReleasePixels();
}

uint8_t QzAtmosphereNoise::Sample(int x, int y, int period, int channel, int side) {
  // In lattice units: with a side of 128 and a period of 4, x = 48 lies at 1.5, halfway between
  // columns 1 and 2.
  const Vec2 at = Vec2(x, y) * static_cast<float>(period) / static_cast<float>(side);
  const int column = static_cast<int>(std::floor(at.x)), row = static_cast<int>(std::floor(at.y));
  const float across = Fade(at.x - std::floor(at.x)), up = Fade(at.y - std::floor(at.y));
  const auto value = [&](int i, int j) { return Value(column + i, row + j, period, channel); };
  const float bump =
      glm::mix(glm::mix(value(0, 0), value(1, 0), across), glm::mix(value(0, 1), value(1, 1), across), up);
  return static_cast<uint8_t>(std::nearbyint(bump * 255));
}

float QzAtmosphereNoise::Value(int x, int y, int period, int channel) {
  // This closes the seam: with a period of 4, column 4 is column 0 again, and -1 is 3.
  const auto wrapped = [period](int a) { return (a % period + period) % period; };
  // The step of 7919 is more than the 32 * 32 points of the finest lattice Create uses, so no two
  // channels share a number.
  const int number = wrapped(x) + period * wrapped(y) + 7919 * channel + 871;
  return static_cast<float>(SkyHash(static_cast<uint32_t>(number)) & 0xFFFF) / 65535;
}
