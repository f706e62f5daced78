/*
 * Paints a stack of flat shapes as if they were small, softly raised things under one light.
 * Glazed turns each place of the picture into the units of the shapes, and At goes through the
 * layers from the lowest to the topmost, blending each over what is there. For a covered place Lit
 * gets a slope from NormalAt, which reads it from how the distance changes nearby. Everything
 * hangs on shapes that return distances: they give the soft edges, the dark rims, the roundness
 * and, at the end, the opacity.
 */
#include "glaze.h"

#include <cmath>

#include "paint.h"
#include "shade.h"

namespace {

// In the units of the shapes, so the outline grows with the picture: at a width of 64 a pixel is
// 0.03125, and the outline a little over two pixels.
constexpr float outline = 0.07f;  // units
// Points toward the light: y runs downwards, so the negative y is above, and positive z comes out
// of the picture. Its length must be 1, for Lit uses the dot product as a cosine.
const Vec3 light = Normalized(Vec3(-0.5f, -0.65f, 0.6f));
constexpr Color dark{0.05f, 0.04f, 0.05f};

// The shape only tells distances, so two more samples a small step to the right and down show
// which way the edge lies. That direction is tilted by `slope`: steepest at the edge and flat once
// `round` deep. With round 0.16, a place 0.08 inside gets a slope of 0.5. `round` must not be 0,
// as it is a divisor.
Vec3 NormalAt(const Glaze& layer, Vec2 p, float distance) {
  constexpr float step = 0.01f;
  const Vec2 out(layer.shape(p + Vec2(step, 0)) - distance, layer.shape(p + Vec2(0, step)) - distance);
  // The cap of 0.95 keeps the rim from turning fully sideways, and the lower bound keeps
  // everything deeper than `round` flat instead of sloping the other way.
  const float slope = std::clamp(1 + distance / layer.round, 0.0f, 0.95f);
  return Normalized(Vec3(out / step * slope, std::sqrt(1 - slope * slope) + 0.05f));
}

// A flat middle has a `facing` of about 0.59, which makes the factor for Shade about 0.99. Slopes
// toward the light go above that, those turned away below.
Color Lit(const Glaze& layer, Vec2 p, float distance) {
  const Vec3 normal = NormalAt(layer, p, distance);
  const float facing = glm::dot(normal, light);
  // The high power keeps the glint to a small spot: at a `facing` of 0.59 less than a thousandth
  // is left. Negative values are cut first, since an even power would light the far side, too.
  const float glint = layer.shine * std::pow(std::max(facing, 0.0f), 14.0f);
  return Lerp(Shade(layer.color, 0.62f + 0.62f * facing), {1, 1, 1}, glint);
}

// Color of one place. `pixel` is the size of a pixel in units and sets how wide the soft edges
// are. Later layers cover earlier ones, so their order in the vector matters.
Color At(const std::vector<Glaze>& layers, Vec2 p, float pixel) {
  // Share of a pixel that lies inside an edge: half of it at distance 0, all of it half a pixel
  // inside, nothing half a pixel outside.
  const auto covered = [pixel](float distance) { return std::clamp(0.5f - distance / pixel, 0.0f, 1.0f); };
  Color color = dark;
  // Farther than the outline reaches, so that without any layer the place stays transparent.
  float nearest = 9;
  for (const Glaze& layer : layers) {
    const float distance = layer.shape(p);
    nearest = std::min(nearest, distance);
    // Darkens a little beyond the edge of the layer, and has to come before its color, which then
    // covers the inner part and leaves a thin rim.
    color = Lerp(color, dark, 0.75f * covered(distance - outline / 2));  // keeps it apart from what is below
    // Places the layer doesn't touch skip Lit, and with it two more calls of the shape.
    if (const float share = covered(distance); share > 0) color = Lerp(color, Lit(layer, p, distance), share);
  }
  // Set last, because opacity comes from all shapes together, widened by the outline, and replaces
  // what the blending left there. The band outside the shapes shows the dark start color.
  color.a = covered(nearest - outline);
  return color;
}

}  // namespace

// Both directions use the same scale, so shapes aren't stretched in a tall picture: with width 64
// and timesAsHigh 2, the place (0, 0) becomes (-1, -2). The height is a whole multiple of the
// width.
Image Glazed(const std::vector<Glaze>& layers, int width, int timesAsHigh) {
  const int height = width * timesAsHigh;
  const float pixel = 2.0f / static_cast<float>(width);
  const Vec2 middle = Vec2(width, height) / 2.0f;
  return Draw(width, height, [&](Vec2 at) { return At(layers, (at - middle) * pixel, pixel); });
}
