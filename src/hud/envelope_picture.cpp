/*
 * Paints an opened envelope into a new texture by computing each pixel's colour from simple shapes
 * laid over one another in design units.
 */
#include "hud/envelope_picture.h"

#include <cmath>

namespace {

constexpr int width = 96, height = 78;
constexpr float pixelsForUnit = 3;  // of the design, which has its y upwards
constexpr Color32 outline{72, 99, 113, 255}, flap{159, 190, 201, 255}, paper{213, 231, 235, 255},
    line{119, 148, 159, 255}, light{241, 248, 244, 255};

// Inside means on the same side of all three edges. Either sign will do, so the corners may go
// round in both directions, and points on an edge count.
bool InTriangle(Vec2 p, Vec2 a, Vec2 b, Vec2 c) {
  const auto side = [p](Vec2 from, Vec2 to) {
    return (to.x - from.x) * (p.y - from.y) - (to.y - from.y) * (p.x - from.x);
  };
  const float first = side(a, b), second = side(b, c), third = side(c, a);
  return (first >= 0 && second >= 0 && third >= 0) || (first <= 0 && second <= 0 && third <= 0);
}

// Later shapes overwrite earlier ones, so the order has to be back to front: flap, letter, front.
Color32 OpenPixel238(Vec2 p) {
  Color32 color{0, 0, 0, 0};
  if (InTriangle(p, {2, 13}, {16, 25}, {30, 13})) color = outline;
  if (InTriangle(p, {3.5f, 13}, {16, 23.6f}, {28.5f, 13})) color = flap;
  if (p.x >= 5 && p.x <= 27 && p.y >= 7 && p.y <= 18.3f) {  // the letter
    const bool written = p.x > 8 && p.x < 23 && p.y > 15 && p.y < 15.7f;
    color = written ? line : p.x > 5.8f && p.x < 26.2f && p.y < 17.5f ? paper : outline;
  }
  if (p.x >= 2 && p.x <= 30 && p.y >= 2 && p.y <= 13.5f) {  // the front
    // A V with its lowest point at 5 in the middle, x 16; at x 6 it has risen to 11.1.
    const float fold = 0.61f * std::abs(p.x - 16) + 5;
    color = p.x > 3 && p.x < 29 && p.y > 3 && p.y < 12.6f ? paper : outline;
    if (std::abs(p.y - fold) < 0.5f) color = line;
    if (p.y > 8.5f && p.y > fold + 0.5f) color = light;
  }
  return color;
}

}  // namespace

std::unique_ptr<Texture> OpenEnvelopePicture() {
  auto picture = std::make_unique<Texture>(width, height, TextureOptions{.wrap = Wrap::Clamp},
                                           "PC messenger – opened envelope");
  std::span<Color32> pixels = picture->Write();
  // Row 0 is the bottom of the design. Half a pixel is added to sample the middles, so the first
  // lies at about 0.17 units.
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      pixels[static_cast<size_t>(y * width + x)] = OpenPixel238((Vec2(x, y) + 0.5f) / pixelsForUnit);
  return picture;
}
