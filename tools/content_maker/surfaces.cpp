/*
 * Computes the textures of grounds, walls, roofs and plants from formulas and fixed seeds. Paint
 * asks a function for the color at each place; where single blades, stones or straws should show,
 * Draw then lays strokes over that picture, and later ones cover earlier ones. Tiled and Draw both
 * wrap around at the edges, so that a surface can repeat its texture. The functions at the end
 * only choose colors, sizes and seeds and combine these tools.
 */
#include "surfaces.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "noise.h"
#include "paint.h"
#include "shade.h"

// Places on a texture are 0..1 from the upper left.

namespace {

constexpr int side = 256, groundSide = 512;  // pixels

// Random values that repeat after each whole unit, with `bumps` across it, and ever finer detail.
float Tiled(Vec2 at, int bumps, int layers, uint32_t seed) {
  float sum = 0, weight = 0.5f;
  for (int layer = 0; layer < layers; ++layer, weight /= 2, bumps *= 2) {
    const Vec2 place = at * static_cast<float>(bumps), low = glm::floor(place);
    // The curve is flat at both ends, so cells meet without visible creases.
    const Vec2 part = place - low, t = part * part * (3.0f - 2.0f * part);
    const auto corner = [&](int x, int y) {
      // The remainder makes the last cell end at the first corner: with 4 bumps, corner 3 + 1
      // becomes 0. That is why the noise repeats.
      const int column = (static_cast<int>(low.x) + x + bumps) % bumps;
      const int row = (static_cast<int>(low.y) + y + bumps) % bumps;
      return Random(column, row, seed + static_cast<uint32_t>(layer));
    };
    sum += weight * glm::mix(glm::mix(corner(0, 0), corner(1, 0), t.x),
                             glm::mix(corner(0, 1), corner(1, 1), t.x), t.y);
  }
  // Divides by the sum of the weights, so that the range doesn't depend on `layers`. With three it
  // is 0.5 + 0.25 + 0.125 = 0.875, and `weight` is 0.0625 by now. There must be at least one
  // layer.
  return sum / (1 - 2 * weight);
}

Image Paint(const std::function<Color(Vec2)>& color, int size = side) { return Paint(size, size, color); }

struct Stroke {
  Vec2 from, along;  // pixels
  float width;
  Color color, tip;
};

// Over the picture's edge it goes on at the other side.
void Draw(Image& image, const Stroke& stroke) {
  const float length = glm::length(stroke.along);
  const Vec2 way = stroke.along / length, aside{-way.y, way.x};
  const auto wrapped = [](float x, int size) {
    // The remainder of a negative number is negative, hence the second one: -1.5 becomes -2 and
    // then 254 of 256. Without the floor, -0.5 would land on 0 instead of 255.
    return (static_cast<int>(std::floor(x)) % size + size) % size;
  };
  // Steps of 0.7 are shorter than a pixel, so that slanting strokes have no holes.
  for (float at = 0; at < length; at += 0.7f)
    for (float away = -stroke.width / 2; away <= stroke.width / 2; away += 0.7f) {
      const float part = at / length;
      // The width shrinks with `part`, so a stroke is full at its start and pointed at its end.
      const Vec2 pixel = stroke.from + at * way + (1 - part) * away * aside;
      image.pixels[wrapped(pixel.y, image.height) * image.width + wrapped(pixel.x, image.width)] =
          ToColor32(Lerp(stroke.color, stroke.tip, part));
    }
}

struct Strewn {  // strokes in all directions, with tones between two
  int count;
  float length, width;  // pixels
  Color dark, light;
  uint32_t seed;
};

void Strew(Image& image, const Strewn& strewn) {
  for (int i = 0; i < strewn.count; ++i) {
    // Each property has its own number, so changing one leaves the others as they were.
    const auto chance = [&](int what) { return Random(i, what, strewn.seed); };
    const Vec2 from = Vec2(chance(0), chance(1)) * Vec2(image.width, image.height);
    const float angle = 6.2832f * chance(2), length = strewn.length * (0.6f + 0.8f * chance(3));
    // What lies on top is lighter.
    const float tone = 0.55f * static_cast<float>(i) / static_cast<float>(strewn.count) + 0.45f * chance(4);
    const Color color = Lerp(strewn.dark, strewn.light, tone);
    Draw(image,
         {from, length * Vec2(std::cos(angle), std::sin(angle)), strewn.width, Shade(color, 0.8f), color});
  }
}

Image Grass() {
  Image image = Paint([](Vec2) { return Color{0.15f, 0.21f, 0.07f}; }, groundSide);
  // One stroke for about 19 pixels, so the dark ground shows only in small gaps. The meadow starts
  // from this grass too.
  Strew(image, {14'000, 17, 2.6f, {0.20f, 0.28f, 0.09f}, {0.43f, 0.50f, 0.20f}, 1});
  return image;
}

void AddFlowers(Image& image, Color petals, int count, uint32_t seed) {
  for (int i = 0; i < count; ++i) {
    const Vec2 middle = Vec2(Random(i, 0, seed), Random(i, 1, seed)) * Vec2(image.width, image.height);
    for (int petal = 0; petal < 5; ++petal) {
      // A fifth of a turn between petals; the random part is the same for all five and turns the
      // whole flower.
      const float angle = 1.2566f * static_cast<float>(petal) + Random(i, 2, seed);
      Draw(image, {middle, 5.0f * Vec2(std::cos(angle), std::sin(angle)), 4, petals, petals});
    }
    // Comes last, to cover the place where the petals meet.
    Draw(image, {middle - 1.0f, {2, 2}, 3, {0.85f, 0.62f, 0.15f}, {0.85f, 0.62f, 0.15f}});
  }
}

// Rows of stones, bricks or tiles, each row shifted by half of one. Gives the place in the stone and its
// number.
struct Stone {
  Vec2 part;
  int column, row;
  float Rim(float width) const {  // 0 at its edge, 1 inside
    // With a width of 0.14, a place 0.07 from the edge is halfway up the rim.
    const Vec2 in = glm::min(part, 1.0f - part) / width;
    return SmoothStep(std::min(in.x, in.y));
  }
  float Tone(uint32_t seed) const { return Random(column, row, seed); }
};
Stone StoneAt(Vec2 at, int columns, int rows) {
  const float y = at.y * static_cast<float>(rows);
  const int row = static_cast<int>(y);
  // Odd rows are shifted by half a stone. An even number of rows keeps that bond where the texture
  // repeats.
  const float x = at.x * static_cast<float>(columns) + (row % 2 ? 0.5f : 0);
  // The stone that crosses the right edge gets column 0 again: of 5 columns, at.x = 0.95 in an odd
  // row gives 5.25, so column 0. Its two halves thus share one tone.
  return {{x - std::floor(x), y - std::floor(y)}, static_cast<int>(x) % columns, row};
}

// Six planks, one above the other.
Image Planks(Color dark, Color light, uint32_t seed) {
  return Paint([=](Vec2 at) {
    constexpr float planks = 6;
    const float plank = at.y * planks, part = plank - std::floor(plank);
    const int number = static_cast<int>(plank);
    // The plank's number goes into the seed, so the grain doesn't run on from one plank to the
    // next.
    const float grain = Tiled({at.x, part}, 3, 4, seed + static_cast<uint32_t>(number));
    const float gap = SmoothStep(std::min(part, 1 - part) * 14);
    // The sine turns smooth noise into bands, about three and a half over its full range, like the
    // rings in cut wood.
    const Color color = Lerp(dark, light, 0.5f + 0.5f * std::sin(22 * grain));
    return Shade(color, (0.35f + 0.65f * gap) * (0.85f + 0.3f * Random(number, 0, seed + 1)));
  });
}

}  // namespace

Image GrassTexture() { return Grass(); }

Image MeadowTexture() {
  Image image = Grass();
  // Dry blades go over the green ones, and the flowers over both.
  Strew(image, {1500, 20, 2.6f, {0.46f, 0.47f, 0.22f}, {0.60f, 0.57f, 0.30f}, 70});
  AddFlowers(image, {0.93f, 0.92f, 0.88f}, 26, 71);
  AddFlowers(image, {0.90f, 0.76f, 0.22f}, 22, 72);
  AddFlowers(image, {0.55f, 0.42f, 0.72f}, 14, 73);
  return image;
}

Image WoodsTexture() {
  Image image = Paint(
      [](Vec2 at) {
        return Shade({0.23f, 0.20f, 0.12f}, 0.8f + 0.4f * Tiled(at, 6, 4, 74));
      },
      groundSide);
  Strew(image, {9000, 13, 1.6f, {0.26f, 0.23f, 0.13f}, {0.47f, 0.41f, 0.25f}, 75});
  // The green comes after the dead leaves, so it grows through them.
  Strew(image, {4500, 15, 2.4f, {0.23f, 0.30f, 0.11f}, {0.41f, 0.48f, 0.20f}, 76});
  return image;
}

Image EarthTexture() {
  Image image = Paint(
      [](Vec2 at) {
        // Broad patches of brown first; the 64 bumps below add the grain of the soil.
        const Color brown = Lerp({0.36f, 0.28f, 0.19f}, {0.48f, 0.39f, 0.27f}, Tiled(at, 5, 6, 3));
        return Shade(brown, 0.85f + 0.3f * Tiled(at, 64, 3, 5));
      },
      groundSide);
  for (int i = 0; i < 420; ++i) {  // pebbles, each with its shadow
    const Vec2 at = Vec2(Random(i, 0, 4), Random(i, 1, 4)) * float{groundSide};
    // The product of two chances is mostly small, so large pebbles are rare.
    const float size = 2 + 4 * Random(i, 2, 4) * Random(i, 3, 4);
    const Color grey = Shade({0.58f, 0.52f, 0.43f}, 0.75f + 0.4f * Random(i, 4, 4));
    // The shadow goes first and 1.5 pixels down and to the right; the pebble then covers all but
    // its rim.
    Draw(image, {at + 1.5f, {size, 0.3f}, size, {0.24f, 0.18f, 0.12f}, {0.24f, 0.18f, 0.12f}});
    Draw(image, {at, {size, 0.3f}, size, grey, Shade(grey, 0.9f)});
  }
  return image;
}

Image SandTexture() {
  return Paint([](Vec2 at) {
    // Eight whole waves fit the height, so the ripples meet at the edge; a fraction would break
    // them. The noise bends them by up to 1.2 waves.
    const float wave = 0.5f + 0.5f * std::sin(6.2832f * (8 * at.y + 1.2f * Tiled(at, 3, 3, 6)));
    return Shade({0.75f, 0.68f, 0.53f}, 0.86f + 0.08f * wave + 0.16f * Tiled(at, 64, 2, 7));
  });
}

Image RockTexture() {
  return Paint(
      [](Vec2 at) {
        // 0 where the noise passes through its middle value. Those places form thin winding lines,
        // which are darkened below.
        const float crack = std::abs(Tiled(at, 11, 6, 8) - 0.5f) * 2;
        const Color grey = Lerp({0.43f, 0.42f, 0.38f}, {0.60f, 0.57f, 0.51f}, Tiled(at, 7, 6, 9));
        return Shade(grey, 0.78f + 0.2f * SmoothStep(crack * 12) + 0.2f * (Tiled(at, 40, 4, 10) - 0.5f));
      },
      groundSide);
}

Image PavingTexture() {
  // Cobbles lie where a point of an uneven grid is the nearest.
  constexpr int across = 11;
  return Paint(
      [](Vec2 at) {
        const Vec2 place = at * float{across}, cell = glm::floor(place);
        float nearest = 9, next = 9, tone = 0;
        for (int i = 0; i < 9; ++i) {
          // `i` runs over the cell and its eight neighbours, from (-1, -1) to (1, 1), since the
          // nearest point may lie in any of them.
          const Vec2 other = cell + Vec2(i % 3 - 1, i / 3 - 1);
          // Cells beyond the edge take the points of the opposite side, so cobbles continue there.
          const int column = (static_cast<int>(other.x) + across) % across,
                    row = (static_cast<int>(other.y) + across) % across;
          const Vec2 jitter{Random(column, row, 34), Random(column, row, 35)};
          // The point keeps 0.2 away from its cell's borders, so two cobbles never have their
          // points closer than 0.4.
          const float away = glm::length(other + 0.2f + 0.6f * jitter - place);
          if (away < nearest) tone = Random(column, row, 36);
          // This must come before `nearest` changes, because the old nearest may become the next.
          // With 0.5 and 0.9 so far, a distance of 0.3 gives next = 0.5 and then nearest = 0.3.
          next = std::min(next, std::max(away, nearest));
          nearest = std::min(nearest, away);
        }
        const float inside = next - nearest;  // 0 in the joints
        const Color grey = Lerp({0.40f, 0.38f, 0.34f}, {0.58f, 0.55f, 0.48f}, tone);
        const Color joint = Lerp({0.27f, 0.25f, 0.18f}, {0.25f, 0.28f, 0.15f}, Tiled(at, 4, 3, 37));
        const float worn = 0.72f + 0.3f * SmoothStep(inside * 1.6f) + 0.3f * (Tiled(at, 40, 3, 38) - 0.5f);
        // Pure joint up to a difference of about 0.04, pure stone from about 0.19.
        return Lerp(joint, Shade(grey, worn), SmoothStep(inside * 7 - 0.3f));
      },
      groundSide);
}

Image PlasterTexture() {
  return Paint([](Vec2 at) {
    // One bay of a timbered wall: posts at the edge, beams above and below, and a brace.
    const float aside = std::min(at.x, 1 - at.x), up = std::min(at.y, 1 - at.y);
    // The distance from the diagonal that falls from the upper left to the lower right.
    const float brace = std::abs(at.x - at.y) / 1.414f;
    // Below 0 inside a timber, above 0 on the plaster, and the nearest timber decides. In the
    // middle only the brace is below 0, with -0.045, and that is enough for wood.
    const float timber = std::min({aside - 0.055f, up - 0.06f, brace - 0.045f});
    const float grain = Tiled(at * Vec2(1, 1), 32, 3, 11);
    const Color wood = Shade({0.34f, 0.22f, 0.13f}, 0.75f + 0.5f * grain);
    const Color plaster = Shade({0.90f, 0.84f, 0.70f}, 0.88f + 0.16f * Tiled(at, 6, 5, 12));
    return Shade(Lerp(wood, plaster, SmoothStep(timber * 90)),
                 1 - 0.2f * SmoothStep(1 - std::abs(timber) * 40));
  });
}

Image WhitewashTexture() {
  return Paint([](Vec2 at) {
    // Nothing above at.y = 0.56, then more and more down to the foot of the wall.
    const float stain = 0.35f * SmoothStep(at.y * 1.6f - 0.9f) * Tiled(at, 5, 4, 13);  // rises on each floor
    return Shade(Lerp({0.90f, 0.88f, 0.83f}, {0.66f, 0.62f, 0.52f}, stain),
                 0.9f + 0.14f * Tiled(at, 12, 5, 14));
  });
}

Image WoodTexture() { return Planks({0.38f, 0.26f, 0.16f}, {0.54f, 0.39f, 0.25f}, 20); }
Image WeatheredTexture() { return Planks({0.37f, 0.35f, 0.31f}, {0.58f, 0.55f, 0.49f}, 120); }

Image StoneTexture() {
  return Paint([](Vec2 at) {
    // Shifts the place by up to 0.012, about 3 pixels, so that the joints aren't ruled lines.
    const Stone stone = StoneAt(at + 0.012f * Vec2(Tiled(at, 9, 2, 30), Tiled(at, 9, 2, 31)), 5, 8);
    const Color grey = Lerp({0.50f, 0.48f, 0.44f}, {0.68f, 0.64f, 0.56f}, stone.Tone(32));
    return Shade(grey, (0.45f + 0.55f * stone.Rim(0.14f)) * (0.8f + 0.35f * Tiled(at, 24, 3, 33)));
  });
}

Image TileTexture() {
  return Paint([](Vec2 at) {
    const Stone tile = StoneAt(at, 8, 8);
    // The height of a half-round tile: 1 along its middle, 0.87 a quarter of the way in, 0 at its
    // sides.
    const float round = std::sqrt(std::max(0.f, 1 - 4 * (tile.part.x - 0.5f) * (tile.part.x - 0.5f)));
    const Color red = Lerp({0.42f, 0.21f, 0.15f}, {0.62f, 0.35f, 0.24f}, tile.Tone(40));
    // Moss grows only where the noise is above 0.575, which leaves most of its low and middle
    // values bare.
    const Color mossy = Lerp(red, {0.36f, 0.34f, 0.19f}, 0.8f * SmoothStep(4 * Tiled(at, 3, 4, 42) - 2.3f));
    const float shadow = 0.5f + 0.5f * SmoothStep(tile.part.y * 5);  // of the row above
    return Shade(mossy, shadow * (0.65f + 0.4f * round) * (0.85f + 0.25f * Tiled(at, 24, 3, 41)));
  });
}

Image ThatchTexture() {
  Image image = Paint([](Vec2) { return Color{0.34f, 0.27f, 0.15f}; });
  for (int i = 0; i < 5200; ++i) {  // each layer hangs over the one below
    // 1040 straws for each of five layers, from the bottom up. Layers are 51.2 pixels apart and
    // straws 58 long, so each hides the upper ends of the layer below.
    const float row = std::floor(5 * static_cast<float>(i) / 5200), down = row * side / 5;
    const Vec2 from{Random(i, 0, 44) * side, side - down + 10 * Random(i, 1, 44)};
    const Color straw = Lerp({0.44f, 0.36f, 0.21f}, {0.72f, 0.61f, 0.39f}, Random(i, 2, 44));
    Draw(image, {from, {5 * Random(i, 3, 44) - 2.5f, 58}, 2, straw, Shade(straw, 0.62f)});
  }
  return image;
}

Image ShingleTexture() {
  return Paint([](Vec2 at) {
    const Stone shingle = StoneAt(at, 9, 10);
    const Color slate = Lerp({0.27f, 0.31f, 0.34f}, {0.45f, 0.48f, 0.49f}, shingle.Tone(46));
    // Only the sides have a gap; the upper end lies in the shadow of the row above, which the next
    // line adds.
    const float gap = SmoothStep(std::min(shingle.part.x, 1 - shingle.part.x) * 12);
    return Shade(slate, (0.5f + 0.5f * SmoothStep(shingle.part.y * 4)) * (0.6f + 0.4f * gap) *
                            (0.85f + 0.3f * Tiled(at * Vec2(1, 1), 36, 3, 47)));
  });
}

Image WindowTexture() {
  return Paint([](Vec2 at) {
    // Panes of glass in a wooden frame, with the sky in them.
    const Vec2 pane = glm::abs(glm::fract(at * Vec2(2, 3)) - 0.5f) * Vec2(1.5f, 1);
    const float edge = std::min({at.x, 1 - at.x, at.y, 1 - at.y}) - 0.07f;
    // Below 0 on the outer frame, or where x is above 0.68 or y above 0.46, which are the bars
    // between panes.
    const float bar = std::min(edge, 0.68f - std::max(pane.x, pane.y + 0.22f));
    const Color glass =
        Lerp({0.52f, 0.66f, 0.74f}, {0.16f, 0.24f, 0.30f}, SmoothStep(at.y + 0.5f * (at.x - 0.5f)));
    return Lerp({0.30f, 0.19f, 0.11f}, glass, SmoothStep(bar * 60));
  });
}

Image CanvasTexture() {
  return Paint([](Vec2 at) {
    // Three red stripes, each as wide as the gap beside it. The whole number lets them go on
    // across the edge.
    const float stripe = SmoothStep(12 * (0.25f - std::abs(glm::fract(at.x * 3) - 0.5f)) + 0.5f);
    const float weave = 0.9f + 0.1f * std::sin(300 * at.x) * std::sin(300 * at.y);
    return Shade(Lerp({0.85f, 0.79f, 0.65f}, {0.55f, 0.20f, 0.16f}, stripe),
                 weave * (0.85f + 0.2f * Tiled(at, 4, 4, 48)));
  });
}

Image PaintTexture() {
  return Paint([](Vec2 at) {
    // Wood shows only where the noise is above 0.69, and it never covers more than half of the
    // paint's color.
    const float worn = 0.5f * SmoothStep(9 * Tiled(at, 32, 3, 49) - 6.2f);
    return Lerp(Shade({0.62f, 0.21f, 0.16f}, 0.85f + 0.25f * Tiled(at, 4, 4, 51)), {0.74f, 0.68f, 0.60f},
                worn);
  });
}

Image IronTexture() {
  return Paint([](Vec2 at) {
    const Color grey = Lerp({0.17f, 0.17f, 0.18f}, {0.30f, 0.29f, 0.28f}, Tiled(at, 5, 4, 45));
    return Shade(grey, 0.8f + 0.4f * Tiled(at, 40, 2, 46));
  });
}

Image BarkTexture() {
  return Paint([](Vec2 at) {
    // A quarter of at.y makes the furrows four times as long as they are wide.
    const float furrow = Tiled({at.x, at.y / 4}, 16, 4, 50);
    return Shade({0.43f, 0.36f, 0.28f}, 0.45f + 0.9f * furrow);
  });
}

Image LeafTexture() {
  struct Leaf {
    Vec2 middle, along;
    float length, tone;
  };
  std::vector<Leaf> leaves;
  for (int i = 0; i < 90; ++i) {
    // The root spreads the leaves evenly over the disc; without it they would crowd in the middle.
    // 0.40 and the longest leaf, 0.085, stay below 0.5, so none is cut off at the edge.
    const float angle = 6.2832f * Random(i, 0, 60), away = 0.40f * std::sqrt(Random(i, 1, 60));
    // A leaf points outwards, give or take 0.8 of a radian.
    const float turn = angle + 1.6f * (Random(i, 2, 60) - 0.5f);
    leaves.push_back({Vec2(0.5f) + away * Vec2(std::cos(angle), std::sin(angle)),
                      {std::cos(turn), std::sin(turn)},
                      0.055f + 0.03f * Random(i, 3, 60),
                      Random(i, 4, 60)});
  }
  return Paint([&](Vec2 at) {
    Color color{0.24f, 0.36f, 0.12f, 0};  // clear, but green: no dark rims
    for (const Leaf& leaf : leaves) {
      const Vec2 from = at - leaf.middle;
      const float x = glm::dot(from, leaf.along) / leaf.length;
      const float y = (from.y * leaf.along.x - from.x * leaf.along.y) / leaf.length;
      // In units of the leaf's length, it is 0.5 wide to each side at its middle, 0.375 halfway
      // out, and pointed at both ends.
      if (std::abs(x) > 1 || std::abs(y) > 0.5f * (1 - x * x)) continue;
      const float vein = 0.75f + 0.25f * SmoothStep(std::abs(y) * 14);
      color = Shade(Lerp({0.23f, 0.37f, 0.12f}, {0.47f, 0.57f, 0.25f}, leaf.tone), vein);
      color.a = 1;
    }
    return color;
  });
}

Image NeedleTexture() {  // branches that hang a little
  Image image = Paint([](Vec2) { return Color{0.13f, 0.20f, 0.11f, 0}; });
  for (int i = 0; i < 2600; ++i) {
    const float along = Random(i, 0, 61), branch = std::floor(5 * Random(i, 1, 61)) - 2;
    // The middle branch goes straight down from (128, 40) to (128, 205). The outer ones end 88
    // pixels aside at a height of 169.
    const Vec2 twig = Vec2(128, 40) + along * Vec2(44 * branch, 165 - 18 * std::abs(branch));
    const float angle = 0.4f + 2.34f * Random(i, 2, 61);  // downwards
    const Color green = Lerp({0.13f, 0.21f, 0.11f}, {0.30f, 0.42f, 0.22f}, Random(i, 3, 61));
    // Needles shorten from 30 to 16 pixels towards the ends, so the outermost stay within the
    // picture and don't come back in on the other side.
    Draw(image, {twig, (30 - 14 * along) * Vec2(std::cos(angle), std::sin(angle)), 2.4f, green, green});
  }
  return image;
}

Image ReedsTexture() {
  Image image = Paint([](Vec2) { return Color{0.36f, 0.40f, 0.20f, 0}; });
  for (int i = 0; i < 46; ++i) {
    const Vec2 foot{30 + 196 * Random(i, 0, 63), 255};
    // y grows downwards, so the minus sends the stem up, 130 to 240 pixels from the lowest row.
    // Lean and foot together stay clear of the sides.
    const Vec2 up{36 * (Random(i, 1, 63) - 0.5f), -(130 + 110 * Random(i, 2, 63))};
    const Color green = Lerp({0.33f, 0.39f, 0.17f}, {0.60f, 0.59f, 0.33f}, Random(i, 3, 63));
    Draw(image, {foot, up, 7, Shade(green, 0.6f), green});
    // Every fourth reed, 12 in all, bears a brown head from 0.8 to 0.96 of its stem.
    if (i % 4 == 0)
      Draw(image, {foot + 0.8f * up, 0.16f * up, 11, {0.34f, 0.21f, 0.12f}, {0.40f, 0.26f, 0.15f}});
  }
  return image;
}
