/*
 * Draws models into a small square picture without a graphics card. Take makes a Film with 4 by 4
 * samples for each pixel, has Expose project and light the triangles of every model onto it, and
 * then averages the samples into an image with soft, transparent edges. All models share one Film,
 * so its depths decide which of them is in front, whatever their order.
 */
#include "portraits.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int samples = 4;                                                      // of a pixel, across and down
constexpr Vec3 keyLight{-0.45f, 0.55f, 0.70f}, fillLight{0.80f, 0.15f, 0.45f};  // where they come from

Color At(const Image& picture, Vec2 uv) {
  const auto wrap = [](float at, int size) {
    // Coordinates outside 0..1 repeat: -0.25 reads at 0.75. The clamp catches a fraction that
    // rounds up to 1.
    return std::clamp(static_cast<int>((at - std::floor(at)) * static_cast<float>(size)), 0, size - 1);
  };
  const int x = wrap(uv.x, picture.width), y = wrap(uv.y, picture.height);
  return ToColor(picture.pixels[static_cast<size_t>(y * picture.width + x)]);
}

// Every surface gets 0.42 of light, and the two lamps add to it only where it faces them. The sum
// may pass 1.
float LightOn(Vec3 normal) {
  const auto from = [&](Vec3 way) { return std::max(glm::dot(normal, Normalized(way)), 0.0f); };
  return 0.42f + 0.72f * from(keyLight) + 0.22f * from(fillLight);
}

// What is nearest, and what it looks like there.
struct Film {
  int side;
  std::vector<float> nearest;
  std::vector<Color> colors;

  // Any real depth beats minus infinity, so the first triangle on a sample is drawn. An alpha of 0
  // marks samples that nothing has covered. `nearest` must stay declared before `colors`, which
  // takes its size from it.
  explicit Film(int side)
      : side(side),
        nearest(static_cast<size_t>(side * side), -INFINITY),
        colors(nearest.size(), {0, 0, 0, 0}) {}

  template <class Paint>
  void Triangle(const std::array<Vec3, 3>& p, const Paint& paint) {  // x and y in pixels; larger z is nearer
    const auto cross = [](Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; };
    const Vec2 a(p[0]), b(p[1]), c(p[2]);
    const float area = cross(b - a, c - a);
    // A triangle seen edge-on covers nothing and would divide by zero below.
    if (area == 0) return;
    const Vec2 low = glm::min(glm::min(a, b), c), high = glm::max(glm::max(a, b), c);
    for (int y = std::max(0, int(low.y)); y <= std::min(side - 1, int(high.y)); ++y)
      for (int x = std::max(0, int(low.x)); x <= std::min(side - 1, int(high.x)); ++x) {
        const Vec2 at(float(x) + 0.5f, float(y) + 0.5f);
        // The share of each corner at the middle of the sample; together they make 1. Dividing by
        // the signed area makes them positive inside for either winding, so triangles show from
        // both sides.
        const Vec3 part{cross(b - at, c - at) / area, cross(c - at, a - at) / area,
                        cross(a - at, b - at) / area};
        if (part.x < 0 || part.y < 0 || part.z < 0) continue;
        // Plain mixing of the depths is exact because the projection is parallel, with no
        // perspective.
        const float near = glm::dot(part, Vec3(p[0].z, p[1].z, p[2].z));
        const auto i = static_cast<size_t>(y * side + x);
        // At equal depth the triangle drawn first stays.
        if (near <= nearest[i]) continue;
        nearest[i] = near;
        colors[i] = paint(part);
      }
  }
};

void Expose(Film& film, const Photograph& picture, const Model& model) {
  // Samples per metre: a side of 64 gives 256 samples, and over a height of 0.58 m that is about
  // 441.
  const float scale = static_cast<float>(film.side) / picture.height;
  for (const FigurePart& part : model.figure.parts)
    for (size_t i = 0; i + 2 < part.indices.size(); i += 3) {
      const std::array corners{&part.vertices[part.indices[i]], &part.vertices[part.indices[i + 1]],
                               &part.vertices[part.indices[i + 2]]};
      std::array<Vec3, 3> places;
      for (size_t k = 0; k < 3; ++k) {  // who looks at us has the right hand at our left
        const Vec3 from = (corners[k]->position - picture.middle) * scale;
        // y is turned over because rows count downwards. The shift puts the photograph's middle at
        // the middle of the film.
        places[k] = Vec3(-from.x, -from.y, from.z) + Vec3(Vec2(film.side) / 2.0f, 0);
      }
      film.Triangle(places, [&](Vec3 share) {
        const auto mix = [&](auto FigureVertex::*of) {
          return corners[0]->*of * share.x + corners[1]->*of * share.y + corners[2]->*of * share.z;
        };
        const Color color = At(model.picture, mix(&FigureVertex::uv));
        const float light = LightOn(Normalized(mix(&FigureVertex::normal)));
        return Color{color.r * light, color.g * light, color.b * light, 1};
      });
    }
}

}  // namespace

Image Take(const Photograph& picture, const std::vector<const Model*>& models) {
  Film film(picture.side * samples);
  for (const Model* model : models) Expose(film, picture, *model);
  Image image{picture.side, picture.side, {}};
  for (int y = 0; y < picture.side; ++y)
    for (int x = 0; x < picture.side; ++x) {
      Vec4 sum(0);
      for (int i = 0; i < samples * samples; ++i) {
        const int column = x * samples + i % samples, row = y * samples + i / samples;
        const Color& color = film.colors[static_cast<size_t>(row * film.side + column)];
        sum += Vec4(color.r, color.g, color.b, 1) * color.a;
      }
      // sum.a counts the covered samples. With 4 of 16 covered, the colour is the average of those
      // 4 and alpha is 0.25, so outlines do not darken. The minimum of 1 keeps empty pixels from
      // dividing by zero.
      const float covered = std::max(sum.a, 1.0f);
      image.pixels.push_back(
          ToColor32({sum.r / covered, sum.g / covered, sum.b / covered, sum.a / (samples * samples)}));
    }
  return image;
}
