#include "boot_picture.h"

#include <algorithm>
#include <thread>

#include "noise.h"
#include "side_by_side.h"

// An evening at the harbour: the sun has just gone down behind the hills, a keep stands on the cape,
// and its lamps lie on the water. Places are in parts of the picture's height; y grows upwards.

namespace {

constexpr int width = 1920, height = 1080;
constexpr float shore = 0.30f;  // where the water ends
constexpr Vec2 sun{1.18f, 0.345f};

struct Ridge {
  float base, size, detail;  // height of its foot above the shore, of its peaks, and bumps across the picture
  Color color;
  uint32_t seed;
};
constexpr Ridge ridges[] = {
    // the nearest first
    {0.01f, 0.14f, 4.3f, {0.11f, 0.13f, 0.23f}, 37},
    {0.06f, 0.20f, 3.1f, {0.25f, 0.23f, 0.35f}, 23},
    {0.12f, 0.22f, 2.2f, {0.42f, 0.34f, 0.44f}, 11},
};

Color Sky(Vec2 at) {
  constexpr Color top{0.035f, 0.055f, 0.13f}, middle{0.20f, 0.19f, 0.34f}, low{0.93f, 0.56f, 0.34f};
  float up = at.y - shore;
  Color color = up < 0.32f ? Lerp(low, middle, SmoothStep(up / 0.32f))
                           : Lerp(middle, top, SmoothStep((up - 0.32f) / 0.4f));

  float glow = std::exp(-3.2f * glm::length((at - sun) * Vec2(0.8f, 1.5f)));
  color = Lerp(color, {1, 0.80f, 0.52f}, 0.85f * glow);

  // Thin bands of cloud, lit from below.
  float cloud = Smooth(0.52f, 0.78f, Layered(at.x * 1.6f + at.y, at.y * 9, 5, 5));
  color = Lerp(color, Lerp({0.30f, 0.22f, 0.36f}, {1, 0.66f, 0.45f}, std::min(1.0f, glow * 1.7f)),
               0.55f * cloud * Smooth(0.8f, 0.1f, up));

  // A few stars where it is dark enough.
  constexpr float cells = 70;
  int column = static_cast<int>(at.x * cells), row = static_cast<int>(at.y * cells);
  Vec2 star{(static_cast<float>(column) + 0.2f + 0.6f * Random(column, row, 71)) / cells,
            (static_cast<float>(row) + 0.2f + 0.6f * Random(column, row, 72)) / cells};
  if (Random(column, row, 73) > 0.86f) {
    float shine = Smooth(0.0016f, 0, glm::length(at - star)) * Smooth(0.35f, 0.62f, up) * (1 - cloud);
    color = Lerp(color, {0.95f, 0.95f, 1}, shine * (0.4f + 0.6f * Random(column, row, 74)));
  }
  return color;
}

float TopOf(const Ridge& ridge, float x) {
  return shore + ridge.base + ridge.size * Layered(x * ridge.detail, 0.5f, 6, ridge.seed) - ridge.size / 3;
}

// The cape with its keep, as a height above the shore.
struct Tower {
  float middle, half, top;
  bool pointed;
};
constexpr Tower towers[] = {{0.296f, 0.022f, 0.335f, false},
                            {0.250f, 0.013f, 0.265f, true},
                            {0.345f, 0.015f, 0.295f, true},
                            {0.395f, 0.010f, 0.205f, true},
                            {0.205f, 0.011f, 0.195f, true}};
constexpr float wallLeft = 0.20f, wallRight = 0.40f, wallTop = 0.160f, highestRock = 0.15f;

float CapeTop(float x) {
  float rock = 0.13f * Smooth(0.62f, 0.33f, x) + 0.035f * (Layered(x * 9, 0, 5, 91) - 0.5f);
  return shore + std::max(rock, -0.01f);
}

bool Battlement(float x, float step) { return std::fmod(x, step) < step / 2; }

bool InKeep(Vec2 at) {
  float up = at.y - shore;
  if (at.x > wallLeft && at.x < wallRight && up < wallTop + (Battlement(at.x, 0.008f) ? 0.008f : 0))
    return true;
  for (const Tower& tower : towers) {
    float aside = std::abs(at.x - tower.middle);
    if (aside < tower.half && up < tower.top) return true;
    if (!tower.pointed && aside < tower.half * 1.2f && up > tower.top - 0.012f &&
        up < tower.top + (Battlement(at.x - tower.middle + 1, 0.0104f) ? 0.011f : 0.002f))
      return true;
    float roof = tower.half * 3.4f;
    if (tower.pointed && up >= tower.top && aside < tower.half * 1.35f * (1 - (up - tower.top) / roof))
      return true;
  }
  return false;
}

constexpr Vec2 lamps[] = {{0.296f, 0.290f}, {0.288f, 0.235f}, {0.305f, 0.190f}, {0.250f, 0.230f},
                          {0.345f, 0.255f}, {0.345f, 0.205f}, {0.395f, 0.175f}, {0.205f, 0.165f},
                          {0.322f, 0.125f}, {0.262f, 0.130f}};

constexpr float lampReach = 0.08f;  // nothing can be seen of it farther away

// What is nearest hides the rest.
Color Unlit(Vec2 at) {
  if ((at.y < shore + highestRock && at.y < CapeTop(at.x)) || InKeep(at)) {
    float rim = Smooth(0.2f, 0.62f, at.x) * 0.05f;
    return {0.030f + rim, 0.036f + rim * 0.6f, 0.070f + rim * 0.6f};
  }
  for (const Ridge& ridge : ridges) {
    if (at.y > shore + ridge.base + ridge.size || at.y > TopOf(ridge, at.x)) continue;
    float mist = Smooth(0.11f, 0, at.y - shore), glow = std::exp(-2.4f * std::abs(at.x - sun.x));
    return Lerp(ridge.color, {0.95f, 0.60f, 0.42f}, 0.30f * mist * glow + 0.10f * mist);
  }
  return Sky(at);
}

Color Land(Vec2 at) {
  Color color = Unlit(at);
  for (Vec2 lamp : lamps) {
    Vec2 away = at - Vec2(lamp.x, shore + lamp.y);
    if (glm::dot(away, away) > lampReach * lampReach) continue;
    bool window = std::abs(away.x) < 0.0022f && std::abs(away.y) < 0.0042f;
    color = Lerp(color, {1, 0.78f, 0.42f}, window ? 1 : 0.34f * std::exp(-90 * glm::length(away)));
  }
  return color;
}

Color Water(Vec2 at) {
  float depth = (shore - at.y) / shore;  // 0 at the shore, 1 at the lower edge
  // Waves grow towards the eye and bend the picture of the land.
  float wave = Layered(at.x * 7 / (0.25f + depth), 26 * std::sqrt(depth) * 3, 4, 51) - 0.5f;
  Vec2 seen{at.x + wave * 0.05f * depth, 2 * shore - at.y + wave * 0.16f * (0.1f + depth)};
  Color color =
      Lerp(Land({seen.x, std::max(seen.y, shore + 0.002f)}), {0.02f, 0.045f, 0.10f}, 0.30f + 0.45f * depth);
  float path = std::exp(-7 * std::abs(at.x - sun.x) / (0.35f + depth)) * Smooth(0.08f, 0.3f, wave);
  return Lerp(color, {1, 0.74f, 0.46f}, 0.6f * path * (1 - 0.6f * depth));
}

}  // namespace

Color HarbourAt(Vec2 at) { return at.y > shore ? Land(at) : Water(at); }

namespace {

Color At(Vec2 at) {
  Color color = HarbourAt(at);
  // Darker towards the edges, so that panels and texts stand out.
  Vec2 aside{(at.x * height / width - 0.5f) * 1.5f, (at.y - 0.5f) * 1.3f};
  return Lerp(color, {0.01f, 0.015f, 0.04f}, 0.62f * SmoothStep(glm::dot(aside, aside) * 1.3f));
}

}  // namespace

Image BootPicture() {
  Image image{width, height, std::vector<Color32>(static_cast<size_t>(width) * height)};
  auto drawRow = [&](int row) {
    for (int column = 0; column < width; ++column) {
      Color sum{0, 0, 0, 1};
      for (Vec2 part :
           {Vec2(0.25f, 0.375f), Vec2(0.625f, 0.125f), Vec2(0.875f, 0.625f), Vec2(0.375f, 0.875f)}) {
        Color c = At({(static_cast<float>(column) + part.x) / height,
                      1 - (static_cast<float>(row) + part.y) / height});
        sum = {sum.r + c.r / 4, sum.g + c.g / 4, sum.b + c.b / 4, 1};
      }
      image.pixels[static_cast<size_t>(row) * width + static_cast<size_t>(column)] = ToColor32(sum);
    }
  };

  std::vector<std::function<void()>> painters;
  const int count = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
  for (int first = 0; first < count; ++first)
    painters.push_back([=] {
      for (int row = first; row < height; row += count) drawRow(row);
    });
  DoSideBySide(painters);
  return image;
}
