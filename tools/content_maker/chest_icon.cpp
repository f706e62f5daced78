/*
 * Renders the icon without any source picture: ChestIcon looks at 16 spots in each pixel, and At
 * gives the colour of each spot. At tests the parts from front to back, so the first that matches
 * hides the others.
 */
#include "chest_icon.h"

#include <cmath>

#include "engine/base/math.h"
#include "noise.h"
#include "shade.h"

// A wooden chest with a rounded lid, iron bands and a brass lock, seen from the front. Places are 0..1 from
// the upper left.

namespace {

constexpr int side = 64, samples = 4;  // pixels, and looks at each of them across and down
constexpr Color wood{0.50f, 0.29f, 0.13f}, iron{0.33f, 0.35f, 0.40f}, brass{0.95f, 0.74f, 0.28f};
constexpr Color dark{0.10f, 0.06f, 0.04f};
constexpr Color nothing{0, 0, 0, 0};

constexpr float left = 0.10f, right = 0.90f, foot = 0.86f, gap = 0.46f;
constexpr float edge = 0.03f;

// Almost flat in the middle and steep at the sides: 0.18 at x = 0.5, about 0.185 at 0.3, and 0.46,
// the gap, at either end. The max keeps rounding at the ends from giving a root of a negative
// number.
float LidTop(float x) {
  const float aside = (x - 0.5f) / (right - 0.5f);
  return gap - 0.28f * std::sqrt(std::sqrt(std::max(0.0f, 1 - aside * aside * aside * aside)));
}

Color At(Vec2 at) {
  if (at.x < left || at.x > right || at.y > foot || at.y < LidTop(at.x)) return nothing;
  // Worked out here but used after the lock, so that the dark seam doesn't run across the brass.
  const bool rim = at.x < left + edge || at.x > right - edge || at.y > foot - edge ||
                   at.y < LidTop(at.x) + edge || std::abs(at.y - gap) < edge / 2;
  const Vec2 fromLock = at - Vec2(0.5f, gap + 0.05f);
  if (glm::length(fromLock) < 0.022f) return dark;
  if (std::abs(fromLock.x) < 0.085f && std::abs(fromLock.y) < 0.1f)
    return Shade(brass, 1.05f - 1.6f * std::abs(fromLock.x + 0.03f));
  if (rim) return dark;

  // The lid darkens from 1.35 at its top; the body starts anew at 1.05 and falls to 0.81 at the
  // foot, which sets the two apart.
  const float light = at.y < gap ? 1.35f - 1.3f * (at.y - LidTop(at.x)) : 1.05f - 0.6f * (at.y - gap);
  const float fromBand = std::min(std::abs(at.x - 0.27f), std::abs(at.x - 0.73f));
  if (fromBand < 0.045f) return Shade(iron, light * (1.25f - 9 * fromBand));
  // The noise changes far faster downwards than across, which draws the grain along the planks.
  return Shade(wood, light * (0.8f + 0.4f * Layered(at.x * 5, at.y * 34, 3, 17)));
}

}  // namespace

Image ChestIcon() {
  Image image{side, side, {}};
  for (int pixel = 0; pixel < side * side; ++pixel) {
    Color sum = nothing;
    for (int i = 0; i < samples * samples; ++i) {
      const Vec2 part = Vec2(static_cast<float>(i % samples) + 0.5f, static_cast<float>(i / samples) + 0.5f) /
                        static_cast<float>(samples);
      const Color c = At((Vec2(static_cast<float>(pixel % side), static_cast<float>(pixel / side)) + part) /
                         static_cast<float>(side));
      sum = {sum.r + c.r, sum.g + c.g, sum.b + c.b, sum.a + c.a};
    }
    // Colour is divided by the alpha gathered, not by 16, so empty spots don't darken the outline:
    // a sum of 4 keeps full colour at alpha 0.25. The max avoids dividing by zero.
    const float solid = std::max(sum.a, 1.0f);
    image.pixels.push_back(
        ToColor32({sum.r / solid, sum.g / solid, sum.b / solid, sum.a / (samples * samples)}));
  }
  return image;
}
