/*
 * Draws tufts of grass and flowers from formulas and writes them with a list of the grounds they
 * belong to. Stalks scatters the blades from a seed, Flowers sets blossoms on the tips of some of
 * them, and Clump asks at each pixel which blossom or blade covers it. All shapes share places
 * from 0 to 1 with y upwards.
 */
#include "meadow.h"

#include <cmath>

#include "noise.h"
#include "paint.h"
#include "shade.h"
#include "tga.h"

namespace {

constexpr int side = 128;  // pixels
const std::string folder = "world/grass-v106/";

// A blade that bends to one side and ends in a tip; places are 0..1 from the lower left.
struct Stalk {
  float foot, tall, bend, width, tone;

  // A parabola: the blade leaves the ground upright at `foot` and has moved by the whole `bend` at
  // its tip.
  float Middle(float y) const { return foot + bend * (y / tall) * (y / tall); }
  bool Covers(Vec2 at) const {
    // The first test also keeps the root from a negative number. At three quarters of the height
    // the blade is half as wide as at its foot.
    return at.y < tall && std::abs(at.x - Middle(at.y)) < width * std::sqrt(1 - at.y / tall);
  }
};

struct Blossom {
  Vec2 middle;
  float size;

  bool Covers(Vec2 at, int petals) const {
    const Vec2 from = at - middle;
    const float angle = std::atan2(from.y, from.x) * static_cast<float>(petals) / 2;
    // The cosine of half the multiplied angle, without its sign, swells once for each petal. An
    // odd number also closes without a seam where atan2 jumps from 180 to -180 degrees.
    return glm::length(from) < size * (0.55f + 0.45f * std::abs(std::cos(angle)));
  }
  bool Heart(Vec2 at) const { return glm::distance(at, middle) < 0.3f * size; }
};

std::vector<Stalk> Stalks(int count, float tall, uint32_t seed) {
  std::vector<Stalk> stalks;
  for (int i = 0; i < count; ++i) {
    const auto chance = [&](int what) { return Random(i, what, seed); };
    const float foot = 0.5f + 0.62f * (chance(0) - 0.5f);
    // The bend grows with the distance from the middle, so the tuft spreads: a foot at 0.7 adds
    // 0.18 to the right before chance has its say.
    stalks.push_back({foot, tall * (0.55f + 0.45f * chance(1)),
                      0.9f * (foot - 0.5f) + 0.3f * (chance(2) - 0.5f), 0.016f + 0.012f * chance(3),
                      chance(4)});
  }
  return stalks;
}

Image Clump(const std::vector<Stalk>& stalks, const std::vector<Blossom>& blossoms, Color petals,
            int leaves) {
  return Paint(side, side, [&](Vec2 pixel) {
    // Pictures count y from the top, blades from the ground.
    const Vec2 at{pixel.x, 1 - pixel.y};
    // Blossoms come first and return at once, so they hide the blades. Among blossoms the first in
    // the list wins.
    for (const Blossom& blossom : blossoms) {
      if (blossom.Heart(at)) return Color{0.90f, 0.68f, 0.18f};
      if (blossom.Covers(at, leaves)) return petals;
    }
    Color color{0.33f, 0.41f, 0.14f, 0};  // clear, but green: no dark rims
    // The loop goes on after a hit, so the last blade that covers the place is the one in front.
    for (const Stalk& stalk : stalks)
      if (stalk.Covers(at)) {
        color = Lerp({0.25f, 0.33f, 0.10f}, {0.47f, 0.56f, 0.21f}, 0.5f * stalk.tone + 0.5f * at.y);
        color.a = 1;
      }
    return color;
  });
}

Image Flowers(Color petals, int leaves, float size, uint32_t seed) {
  const std::vector<Stalk> stalks = Stalks(16, 0.8f, seed);
  std::vector<Blossom> blossoms;
  // Each third blade carries one: of 16 these are 0, 3, 6, 9, 12 and 15.
  for (size_t i = 0; i < stalks.size(); i += 3)
    blossoms.push_back({{stalks[i].Middle(stalks[i].tall), stalks[i].tall}, size});
  return Clump(stalks, blossoms, petals, leaves);
}

}  // namespace

void MakeMeadow(const ContentFolder& assets) {
  const std::pair<const char*, Image> pictures[] = {
      {"r29_forest_grass.dds", Clump(Stalks(46, 0.98f, 91), {}, {}, 0)},
      {"flower1.dds", Flowers({0.96f, 0.95f, 0.90f}, 8, 0.085f, 92)},
      {"flower2.dds", Flowers({0.62f, 0.42f, 0.78f}, 5, 0.075f, 93)}};
  for (const auto& [file, picture] : pictures) assets.Write(folder + file, WriteTga(picture));
  assets.Write(folder + "surfaces.tsv",
               "world/textures/grass.tga\t1\nworld/textures/meadow.tga\t1\nworld/textures/woods.tga\t1\n");
}
