/*
 * Paints a small flag pixel by pixel into a new texture that the caller owns: three stripes for
 * language 1, otherwise crosses on blue.
 */
#include "hud/language_flag.h"

#include <cmath>

namespace {

constexpr int width = 30, height = 18;
constexpr Color white{1, 1, 1};

Color Stripes(int row) {
  constexpr Color stripes[] = {{0.28f, 0.44f, 0.31f}, white, {0.81f, 0.16f, 0.22f}};  // from below
  // Rows 0 to 5 take the first colour, 6 to 11 the second, 12 to 17 the third.
  return stripes[row / 6];
}

Color Crosses(float x, float y) {
  constexpr Color blue{0.09f, 0.2f, 0.42f}, red{0.82f, 0.17f, 0.26f};
  const float slope = x * height / width;
  const float rising = std::abs(y - slope), falling = std::abs(slope - 17 + y);
  const float beside = std::abs(x - 14.5f), above = std::abs(y - 8.5f);
  // Red goes before the wider white around it: x = 14 is 0.5 from the middle and red, x = 11 is
  // 3.5 from it and, away from the other red arms, white.
  if (rising < 0.7f || falling < 0.7f || beside < 2 || above < 1.5f) return red;
  return rising < 2 || falling < 2 || beside < 4 || above < 3 ? white : blue;
}

}  // namespace

std::unique_ptr<Texture> LanguageFlag(int language) {
  auto flag = std::make_unique<Texture>(width, height, TextureOptions{.wrap = Wrap::Clamp});
  const auto pixels = flag->Write();
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      pixels[static_cast<size_t>(y * width + x)] =
          ToColor32(language == 1 ? Stripes(y) : Crosses(static_cast<float>(x), static_cast<float>(y)));
  return flag;
}
