#include "surfaces.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "noise.h"

// Places on a texture are 0..1 from the upper left.

namespace {

constexpr int side = 256;  // pixels

// Random values that repeat after each whole unit, with `bumps` across it, and ever finer detail.
float Tiled(Vec2 at, int bumps, int layers, uint32_t seed) {
  float sum = 0, weight = 0.5f;
  for (int layer = 0; layer < layers; ++layer, weight /= 2, bumps *= 2) {
    const Vec2 place = at * static_cast<float>(bumps), low = glm::floor(place);
    const Vec2 part = place - low, t = part * part * (3.0f - 2.0f * part);
    const auto corner = [&](int x, int y) {
      const int column = (static_cast<int>(low.x) + x + bumps) % bumps;
      const int row = (static_cast<int>(low.y) + y + bumps) % bumps;
      return Random(column, row, seed + static_cast<uint32_t>(layer));
    };
    sum += weight * glm::mix(glm::mix(corner(0, 0), corner(1, 0), t.x),
                             glm::mix(corner(0, 1), corner(1, 1), t.x), t.y);
  }
  return sum / (1 - 2 * weight);
}

Image Paint(const std::function<Color(Vec2)>& color) {
  Image image{side, side, {}};
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x)
      image.pixels.push_back(
          ToColor32(color((Vec2(static_cast<float>(x), static_cast<float>(y)) + 0.5f) / float{side})));
  return image;
}

Color Shade(Color color, float light) { return {color.r * light, color.g * light, color.b * light, color.a}; }

// Rows of stones, bricks or tiles, each row shifted by half of one. Gives the place in the stone and its
// number.
struct Stone {
  Vec2 part;
  int column, row;
  float Rim(float width) const {  // 0 at its edge, 1 inside
    const Vec2 in = glm::min(part, 1.0f - part) / width;
    return SmoothStep(std::min(in.x, in.y));
  }
  float Tone(uint32_t seed) const { return Random(column, row, seed); }
};
Stone StoneAt(Vec2 at, int columns, int rows) {
  const float y = at.y * static_cast<float>(rows);
  const int row = static_cast<int>(y);
  const float x = at.x * static_cast<float>(columns) + (row % 2 ? 0.5f : 0);
  return {{x - std::floor(x), y - std::floor(y)}, static_cast<int>(x) % columns, row};
}

}  // namespace

Image GrassTexture() {
  return Paint([](Vec2 at) {
    const float blades = Tiled(at * Vec2(1, 1), 48, 2, 1), patches = Tiled(at, 4, 4, 2);
    const Color green = Lerp({0.27f, 0.40f, 0.14f}, {0.46f, 0.55f, 0.22f}, patches);
    return Shade(green, 0.72f + 0.5f * blades);
  });
}

Image EarthTexture() {
  return Paint([](Vec2 at) {
    const Color brown = Lerp({0.42f, 0.32f, 0.21f}, {0.58f, 0.46f, 0.31f}, Tiled(at, 5, 5, 3));
    const float pebble = SmoothStep((Tiled(at, 26, 2, 4) - 0.72f) * 9);
    return Lerp(Shade(brown, 0.85f + 0.3f * Tiled(at, 40, 2, 5)), {0.62f, 0.58f, 0.50f}, 0.7f * pebble);
  });
}

Image SandTexture() {
  return Paint([](Vec2 at) {
    const float wave = 0.5f + 0.5f * std::sin(6.2832f * (8 * at.y + 1.2f * Tiled(at, 3, 3, 6)));
    return Shade({0.76f, 0.67f, 0.47f}, 0.86f + 0.08f * wave + 0.16f * Tiled(at, 64, 2, 7));
  });
}

Image RockTexture() {
  return Paint([](Vec2 at) {
    const float crack = std::abs(Tiled(at, 5, 5, 8) - 0.5f) * 2;
    const Color grey = Lerp({0.44f, 0.43f, 0.40f}, {0.60f, 0.57f, 0.51f}, Tiled(at, 3, 5, 9));
    return Shade(grey, 0.55f + 0.5f * SmoothStep(crack * 6) + 0.12f * Tiled(at, 32, 2, 10));
  });
}

Image PlasterTexture() {
  return Paint([](Vec2 at) {
    // One bay of a timbered wall: posts at the edge, beams above and below, and a brace.
    const float aside = std::min(at.x, 1 - at.x), up = std::min(at.y, 1 - at.y);
    const float brace = std::abs(at.x - at.y) / 1.414f;
    const float timber = std::min({aside - 0.055f, up - 0.06f, brace - 0.045f});
    const float grain = Tiled(at * Vec2(1, 1), 32, 3, 11);
    const Color wood = Shade({0.34f, 0.22f, 0.13f}, 0.75f + 0.5f * grain);
    const Color plaster = Shade({0.90f, 0.84f, 0.70f}, 0.88f + 0.16f * Tiled(at, 6, 5, 12));
    return Shade(Lerp(wood, plaster, SmoothStep(timber * 90)),
                 1 - 0.2f * SmoothStep(1 - std::abs(timber) * 40));
  });
}

Image WoodTexture() {
  return Paint([](Vec2 at) {
    constexpr float planks = 6;
    const float plank = at.y * planks, part = plank - std::floor(plank);
    const auto seed = static_cast<uint32_t>(20 + static_cast<int>(plank));
    const float grain = Tiled({at.x, part}, 3, 4, seed);
    const float gap = SmoothStep(std::min(part, 1 - part) * 14);
    const Color brown =
        Lerp({0.42f, 0.27f, 0.15f}, {0.60f, 0.42f, 0.25f}, 0.5f + 0.5f * std::sin(22 * grain));
    return Shade(brown, (0.35f + 0.65f * gap) * (0.85f + 0.3f * Random(static_cast<int>(plank), 0, 21)));
  });
}

Image StoneTexture() {
  return Paint([](Vec2 at) {
    const Stone stone = StoneAt(at + 0.012f * Vec2(Tiled(at, 9, 2, 30), Tiled(at, 9, 2, 31)), 5, 8);
    const Color grey = Lerp({0.50f, 0.48f, 0.44f}, {0.68f, 0.64f, 0.56f}, stone.Tone(32));
    return Shade(grey, (0.45f + 0.55f * stone.Rim(0.14f)) * (0.8f + 0.35f * Tiled(at, 24, 3, 33)));
  });
}

Image TileTexture() {
  return Paint([](Vec2 at) {
    const Stone tile = StoneAt(at, 8, 8);
    const float round = std::sqrt(std::max(0.f, 1 - 4 * (tile.part.x - 0.5f) * (tile.part.x - 0.5f)));
    const Color red = Lerp({0.55f, 0.20f, 0.12f}, {0.76f, 0.36f, 0.21f}, tile.Tone(40));
    const float shadow = 0.45f + 0.55f * SmoothStep(tile.part.y * 5);  // of the row above
    return Shade(red, shadow * (0.6f + 0.45f * round) * (0.85f + 0.25f * Tiled(at, 24, 3, 41)));
  });
}

Image WindowTexture() {
  return Paint([](Vec2 at) {
    // Panes of glass in a wooden frame, with the sky in them.
    const Vec2 pane = glm::abs(glm::fract(at * Vec2(2, 3)) - 0.5f) * Vec2(1.5f, 1);
    const float edge = std::min({at.x, 1 - at.x, at.y, 1 - at.y}) - 0.07f;
    const float bar = std::min(edge, 0.68f - std::max(pane.x, pane.y + 0.22f));
    const Color glass =
        Lerp({0.52f, 0.66f, 0.74f}, {0.16f, 0.24f, 0.30f}, SmoothStep(at.y + 0.5f * (at.x - 0.5f)));
    return Lerp({0.30f, 0.19f, 0.11f}, glass, SmoothStep(bar * 60));
  });
}

Image BarkTexture() {
  return Paint([](Vec2 at) {
    const float furrow = Tiled({at.x, at.y / 4}, 16, 4, 50);
    return Shade({0.46f, 0.35f, 0.25f}, 0.45f + 0.9f * furrow);
  });
}

Image LeafTexture() {
  struct Leaf {
    Vec2 middle, along;
    float length, tone;
  };
  std::vector<Leaf> leaves;
  for (int i = 0; i < 90; ++i) {
    const float angle = 6.2832f * Random(i, 0, 60), away = 0.40f * std::sqrt(Random(i, 1, 60));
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
      if (std::abs(x) > 1 || std::abs(y) > 0.5f * (1 - x * x)) continue;
      const float vein = 0.75f + 0.25f * SmoothStep(std::abs(y) * 14);
      color = Shade(Lerp({0.23f, 0.37f, 0.12f}, {0.50f, 0.62f, 0.24f}, leaf.tone), vein);
      color.a = 1;
    }
    return color;
  });
}
