/*
 * Computes the richest tier's repeating textures on the CPU. PlacesOf maps texels to lattice
 * corners, and Bumps blends hashed corner values into smooth noise. The volume and detail textures
 * pack several such lists, each with its own period and seed, into their channels, while
 * QzAtmosphereNoise fills the flat cloud noise. The last lattice cell blends back to corner 0,
 * which makes opposite edges meet.
 */
#include "world/ultra_textures.h"

#include "world/atmosphere_noise.h"
#include "world/sky_hash.h"

namespace {

constexpr int flatSide = 256, volumeSide = 64;  // texels

// Where a texel lies between two corners of a lattice.
struct Place {
  int from, to;
  float share;
};

std::vector<Place> PlacesOf(int texels, int side, int period) {
  std::vector<Place> places;
  for (int texel = 0; texel < texels; ++texel) {
    // With side 64 and period 9, texel 10 lies at 1.40625, between corners 1 and 2; texel 63 lies
    // at 8.86, between corners 8 and 0.
    const float at = static_cast<float>(texel * period) / static_cast<float>(side);
    const int corner = static_cast<int>(at);
    places.push_back({corner, (corner + 1) % period, SmoothStep(at - static_cast<float>(corner))});
  }
  return places;
}

// Chance at `period` corners along each axis, smooth between them: texels across first, then up, then deep.
// `steps`: how finely chance is told.
std::vector<float> Bumps(int side, int depth, int period, uint32_t seed, uint32_t steps) {
  const auto corner = [&](int x, int y, int z) {
    // Each axis has its own factor, so that (1, 0, 0) and (0, 1, 0) don't give the same number;
    // unsigned overflow just wraps.
    const uint32_t number = seed ^ static_cast<uint32_t>(x) * 0x9E3779B9 ^
                            static_cast<uint32_t>(y) * 0x85EBCA6B ^ static_cast<uint32_t>(z) * 0xC2B2AE35;
    // `steps` is both bit mask and divisor, so it must be an unbroken run of low one bits; results
    // go from 0 to 1, both included.
    return static_cast<float>(SkyHash(number) & steps) / static_cast<float>(steps);
  };
  const std::vector<Place> across = PlacesOf(side, side, period), deep = PlacesOf(depth, side, period);
  std::vector<float> bumps, line(static_cast<size_t>(period));
  bumps.reserve(across.size() * across.size() * deep.size());
  for (const Place& z : deep)
    for (const Place& y : across) {
      // Corners are blended in y and z once for the row, which leaves one mix in x for each texel:
      // with period 4 and side 64, 16 hashes instead of 512.
      for (int x = 0; x < period; ++x)
        line[x] = glm::mix(glm::mix(corner(x, y.from, z.from), corner(x, y.to, z.from), y.share),
                           glm::mix(corner(x, y.from, z.to), corner(x, y.to, z.to), y.share), z.share);
      for (const Place& x : across) bumps.push_back(glm::mix(line[x.from], line[x.to], x.share));
    }
  return bumps;
}

// A depth of 1 gives a single place at 0 with share 0, so only the lattice plane z = 0 shows.
std::vector<float> FlatBumps(int period, uint32_t seed) { return Bumps(flatSide, 1, period, seed, 0xFFFFFF); }

}  // namespace

std::unique_ptr<Texture> QzUltraCloudNoiseV130::Create() {
  auto texture = std::make_unique<Texture>(
      flatSide, flatSide,
      TextureOptions{
          .space = ColorSpace::Linear, .mipmaps = true, .filter = Filter::Trilinear, .ignoreMipLimit = true},
      "Qz Ultra · bounded packed cloud octaves");
  QzAtmosphereNoise::Fill(*texture, {4, 12, 36, 72});
  return texture;
}

std::unique_ptr<Texture> QzUltraCloudVolumeV131::Create() {
  auto texture = std::make_unique<Texture>(
      volumeSide, volumeSide, volumeSide,
      TextureOptions{.space = ColorSpace::Linear, .mipmaps = true, .filter = Filter::Trilinear},
      "Ultra true 3D cloud density");
  const auto bumps = [](int period, uint32_t seed) {
    return Bumps(volumeSide, volumeSide, period, seed, 0xFFFF);
  };
  // Over 64 texels these periods make bumps about 16, 7, 3.4 and 2 texels wide.
  const std::vector<float> red = bumps(4, 131), green = bumps(9, 271), blue = bumps(19, 541),
                           alpha = bumps(31, 1091);
  const std::span<Color32> pixels = texture->Write();
  for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = ToColor32({red[i], green[i], blue[i], alpha[i]});
  texture->ReleasePixels();
  return texture;
}

std::unique_ptr<Texture> QzUltraCloudVolumeV131::Placeholder() {
  auto texture = std::make_unique<Texture>(
      1, 1, 1, TextureOptions{.space = ColorSpace::Linear, .wrap = Wrap::Clamp, .filter = Filter::Point},
      "Ultra inactive 3D sampler");
  texture->Write()[0] = {128, 128, 128, 128};
  texture->ReleasePixels();
  return texture;
}

std::unique_ptr<Texture> QzUltraDetailV131::Create() {
  auto texture = std::make_unique<Texture>(
      flatSide, flatSide,
      TextureOptions{
          .space = ColorSpace::Linear, .mipmaps = true, .filter = Filter::Trilinear, .ignoreMipLimit = true},
      "Ultra micro-normal / grain / variation");
  const std::vector<float> wide = FlatBumps(8, 131), middle = FlatBumps(19, 271), small = FlatBumps(53, 541),
                           finest = FlatBumps(111, 1091), grain = FlatBumps(4, 2179);
  const auto height = [&](int x, int y) {
    // The mask wraps neighbours across the edge, -1 to 255 and 256 to 0, which needs flatSide to
    // be a power of two.
    const auto i = static_cast<size_t>((y & (flatSide - 1)) * flatSide + (x & (flatSide - 1)));
    // The weights add up to 1, so the height stays within 0 to 1.
    return 0.12f * wide[i] + 0.23f * middle[i] + 0.36f * small[i] + 0.29f * finest[i];
  };
  // Level ground gives 0.5; a rise of 0.1 between the two neighbours gives 0.68, a fall of 0.1
  // gives 0.32.
  const auto slope = [](float rise) { return rise * 1.8f + 0.5f; };
  const std::span<Color32> pixels = texture->Write();
  for (int y = 0; y < flatSide; ++y)
    for (int x = 0; x < flatSide; ++x)
      pixels[y * flatSide + x] =
          ToColor32({slope(height(x + 1, y) - height(x - 1, y)), slope(height(x, y + 1) - height(x, y - 1)),
                     height(x, y), grain[y * flatSide + x]});
  texture->ReleasePixels();
  return texture;
}
