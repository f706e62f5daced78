/*
 * Paints a map plan as a square picture from back to front: the ground, then plants with trunks,
 * then larger things, and writes it as PNG. The passes share one image, and the later two blend
 * over what is there, so PaintGround, which overwrites every pixel, has to come first. Shapes are
 * measured in metres, and a single scale turns their distances into coverage, which keeps edges
 * one pixel soft whatever the map's size.
 */
#include "atlas.h"

#include <cmath>

#include "content_folder.h"
#include "engine/device/image.h"
#include "flat_shapes.h"
#include "map_writer.h"
#include "noise.h"
#include "shade.h"
#include "side_by_side.h"

namespace {

constexpr int strip = 64;                          // rows that are painted at once
constexpr float contour = 6;                       // m between two lines of the same height
constexpr float deep = 3;                          // m; water isn't darker further down
constexpr float leastHouse = 30, leastThing = 12;  // square metres

constexpr Color shallowWater{0.55f, 0.74f, 0.78f}, deepWater{0.24f, 0.45f, 0.58f}, shore{0.95f, 0.90f, 0.74f};
constexpr Color ink{0.21f, 0.15f, 0.10f}, roof{0.74f, 0.31f, 0.20f}, planks{0.62f, 0.45f, 0.28f},
    stone{0.62f, 0.60f, 0.55f};
constexpr Color leaves{0.30f, 0.46f, 0.22f}, needles{0.20f, 0.38f, 0.26f};

Color ColorOf(Ground ground) {
  switch (ground) {
    case Ground::Paving:
      return {0.80f, 0.75f, 0.66f};
    case Ground::Grass:
      return {0.60f, 0.70f, 0.40f};
    case Ground::Meadow:
      return {0.68f, 0.74f, 0.43f};
    case Ground::Woods:
      return {0.47f, 0.59f, 0.34f};
    case Ground::Earth:
      return {0.88f, 0.76f, 0.54f};
    case Ground::Sand:
      return {0.91f, 0.83f, 0.62f};
    case Ground::Rock:
      break;
  }
  return {0.66f, 0.61f, 0.54f};
}

class Atlas {
 public:
  explicit Atlas(const MapPlan& plan)
      : plan(plan), metre(atlasSide / (static_cast<float>(plan.columns) * chunkLength)) {}

  void PaintGround() {
    std::vector<std::function<void()>> strips;
    // Each job writes only its own rows, so the strips need no lock. A strip is painted in full
    // without a check at the bottom, so atlasSide has to be a multiple of `strip`: 1024 / 64 gives
    // 16 jobs.
    for (int top = 0; top < atlasSide; top += strip)
      strips.push_back([this, top] {
        for (int y = top; y < top + strip; ++y)
          for (int x = 0; x < atlasSide; ++x) At(x, y) = ToColor32(GroundColor(Place(x, y)));
      });
    DoSideBySide(strips);
  }

  void AddPlants() {
    for (const Plant& plant : plan.plants) {
      if (!plant.HasTrunk()) continue;
      const bool pine = plant.species.starts_with("pine");
      const float radius = (pine ? 2.1f : 2.7f) * plant.size;
      const Color crown =
          Shade(pine ? needles : leaves, 0.85f + 0.3f * Random(int(plant.at.x), int(plant.at.y), 3));
      Stamp(plant.at, radius + 2, [&](Vec2 at) -> Color {
        const Vec2 away = at - plant.at;
        const float edge = glm::length(away) - radius;
        Color color = Shade(crown, 1.12f - 0.16f * (away.x + away.y) / radius);
        // Ink goes where `edge` is above -0.7, the outermost 0.7 m of the crown; with a radius of
        // 2.7 m it begins about 2 m from the trunk.
        color = Lerp(color, ink, 0.55f * Covers(-edge - 0.7f));
        color.a = Covers(edge);
        return color;
      });
    }
  }

  void AddThings() {
    for (const Thing& thing : plan.things) {
      const float area = thing.size.x * thing.size.y;
      if (area < leastThing) continue;
      const Vec2 middle = thing.Place(thing.middle);
      // Subtracting two placed points cancels the thing's position and leaves its own axes, turned
      // as it is.
      const Vec2 across = thing.Place({1, 0}) - thing.Place({0, 0}), ahead{-across.y, across.x};
      const bool house = area >= leastHouse && !thing.walkway, longer = thing.size.x > thing.size.y;
      Stamp(middle, glm::length(thing.size) / 2 + 4, [&](Vec2 at) -> Color {
        const float edge = thing.Distance(at), shadow = thing.Distance(at - Vec2(1.3f, 1.3f));
        // The ridge follows the longer side. A house of 10 by 6 has it along its x axis, so the
        // distance from it is taken along `ahead`.
        const float side = glm::dot(at - middle, longer ? ahead : across);  // of the ridge
        const Vec2 slope = (side > 0 ? 1.f : -1.f) * (longer ? ahead : across);
        Color color = house ? Shade(roof, 1 - 0.2f * (slope.x + slope.y)) : thing.walkway ? planks : stone;
        if (house) color = Lerp(color, ink, 0.5f * Covers(std::abs(side) - 0.25f));
        color = Lerp(color, ink, Covers(-edge - 0.6f));
        // Outside the thing only its shadow is left, the same outline moved by 1.3 m, so the
        // colour there has to be plain ink, laid on at 0.35.
        if (edge > 0.4f) color = ink;
        color.a = std::max(Covers(edge - 0.2f), 0.35f * Covers(shadow));
        return color;
      });
    }
  }

  const Image& Picture() const { return image; }

 private:
  Vec2 Place(int x, int y) const { return (Vec2(x, y) + 0.5f) / metre; }
  Color32& At(int x, int y) { return image.pixels[static_cast<size_t>(y * atlasSide + x)]; }
  // Gives 0.5 on an edge, 1 from half a pixel inside and 0 from half a pixel outside. At 2 pixels
  // to the metre, -0.1 m gives 0.5 + 0.2 = 0.7.
  float Covers(float metres) const { return std::clamp(0.5f - metres * metre, 0.0f, 1.0f); }

  Color GroundColor(Vec2 at) const {
    const float here = plan.land.HeightAt(at);
    const Vec2 slope{(plan.land.HeightAt(at + Vec2(3, 0)) - here) / 3,
                     (plan.land.HeightAt(at + Vec2(0, 3)) - here) / 3};
    const float depth = plan.land.WaterHeight() - here;
    // Returns before the light and the contours, which therefore show on land only.
    if (depth > 0)
      return Lerp(Lerp(shore, shallowWater, Smooth(0, 0.25f, depth)), deepWater, Smooth(0.2f, deep, depth));
    const float lit = std::clamp(0.5f * (slope.x + slope.y), -0.45f, 0.35f);  // from the upper left
    const Color color = Shade(ColorOf(plan.land.GroundOn(at, {here, slope})), 1 + 0.6f * lit);
    // The height left to the nearest line, divided by the slope, is the distance to it on the
    // ground: at 13 m the line of 12 m is 1 m lower, and with a slope of 0.5 it is 2 m away. The
    // floor of 0.02 prevents a division by zero on flat land.
    const float toLine = std::abs(std::remainder(here, contour)) / std::max(glm::length(slope), 0.02f);
    return Lerp(color, ink, 0.16f * Covers(toLine - 0.3f));
  }

  // Lays what `color` gives over the places around one.
  template <class ColorAt>
  void Stamp(Vec2 middle, float reach, ColorAt color) {
    const IVec2 low = glm::max(IVec2((middle - reach) * metre), IVec2(0)),
                high = glm::min(IVec2((middle + reach) * metre) + 1, IVec2(atlasSide - 1));
    for (int y = low.y; y <= high.y; ++y)
      for (int x = low.x; x <= high.x; ++x) {
        const Color over = color(Place(x, y));
        Color32& pixel = At(x, y);
        pixel = ToColor32(Lerp(ToColor(pixel), {over.r, over.g, over.b}, over.a));
      }
  }

  const MapPlan& plan;
  const float metre;  // in pixels
  Image image{atlasSide, atlasSide, std::vector<Color32>(size_t{atlasSide} * atlasSide)};
};

}  // namespace

void PaintAtlas(const ContentFolder& assets, const MapPlan& plan) {
  Atlas atlas(plan);
  atlas.PaintGround();
  atlas.AddPlants();
  atlas.AddThings();
  assets.Write(AtlasPath(plan.key), WritePng(atlas.Picture()));
}
