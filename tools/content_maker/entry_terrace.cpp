#include "entry_terrace.h"

#include <algorithm>
#include <cmath>

#include "boot_picture.h"
#include "noise.h"
#include "paint.h"
#include "shade.h"

// Places are pixels from the upper left, but on the ground they are stones across and away.

namespace {

constexpr Vec2 size{1264, 842};
constexpr float horizon = 395, edge = 640;  // where the ground would end, and where it does
constexpr float eyeHeight = 2.1f;           // stones
constexpr float keep = 1130;                // the harbour's castle, seen from its other side
constexpr Vec2 person{630, 728}, mount{1000, 698};

constexpr Color stone{0.36f, 0.33f, 0.36f}, joint{0.13f, 0.12f, 0.16f}, lamp{1.0f, 0.74f, 0.42f},
    dusk{0.50f, 0.36f, 0.40f};

Vec2 OnGround(Vec2 pixel) {
  const float away = 400 / std::max(pixel.y - horizon, 1.0f);
  return {(pixel.x - size.x / 2) * away / 400 * eyeHeight, away * eyeHeight};
}

// Paved with large slabs, each a little different.
Color Pavement(Vec2 at) {
  const float row = std::floor(at.y * 2.2f), shift = 0.5f * std::fmod(std::abs(row), 2.0f);
  const Vec2 slab{at.x * 1.5f + shift, at.y * 2.2f};
  const Vec2 inside = slab - glm::floor(slab), toEdge = glm::min(inside, 1.0f - inside) / Vec2(1.5f, 2.2f);
  const float own = Random(int(std::floor(slab.x)), int(row), 31);
  const float rough = Layered(at.x * 9, at.y * 9, 4, 32);
  const Color color = Shade(stone, 0.78f + 0.22f * own + 0.35f * (rough - 0.5f));
  return Lerp(joint, color, Smooth(0.004f, 0.018f, std::min(toEdge.x, toEdge.y)));
}

// A low round stone: its top, and its rim towards us.
struct Podium {
  Vec2 center;
  float width, height, rim;  // of half the top, and of the rim

  float Top(Vec2 p) const { return glm::length((p - center) / Vec2(width, height)); }
};
constexpr Podium podiums[] = {{mount + Vec2(34, 0), 180, 29, 13}, {person, 118, 24, 14}};

Color Ground(Vec2 p) {
  const Vec2 at = OnGround(p);
  Color color = Pavement(at);
  float light = 0.42f;
  for (const Podium& podium : podiums) {
    const float away = glm::length((p - podium.center) / Vec2(1, 0.24f)) / 190;
    light += 0.62f * std::exp(-away * away);
    color = Shade(color, 1 - 0.5f * Smooth(1.35f, 1.0f, podium.Top(p - Vec2(0, podium.rim))));
  }
  color = Lerp(Shade(color, light), dusk, 0.25f * Smooth(horizon + 330, edge, p.y));
  for (const Podium& podium : podiums) {
    const float top = podium.Top(p), side = podium.Top(p - Vec2(0, podium.rim));
    const float grain = 0.86f + 0.28f * Layered(p.x / 22, p.y / 7, 4, 33);
    if (top < 1) {
      const bool groove = std::abs(top - 0.84f) < 0.018f;
      const Color face =
          groove ? Shade(lamp, 0.72f) : Shade({0.56f, 0.50f, 0.47f}, grain * (1.08f - 0.25f * top));
      color = Lerp(color, face, Smooth(1, 0.985f, top));
    } else if (side < 1 && p.y > podium.center.y) {
      color = Shade({0.30f, 0.26f, 0.27f},
                    grain * (1.1f - 0.5f * std::abs(p.x - podium.center.x) / podium.width));
    }
  }
  return color;
}

// A balustrade at the terrace's edge, dark before the evening sky.
bool OnBalustrade(Vec2 p) {
  constexpr float rail = 566, step = 46;
  if (p.y < rail || p.y > edge) return false;
  if (p.y < rail + 11 || p.y > edge - 9) return true;
  const float x = std::abs(std::fmod(p.x, step) - step / 2), t = (p.y - rail) / (edge - rail);
  const bool post = std::fmod(p.x, step * 7) < step;
  return post ? x < 17 : x < 5 + 6 * std::sin(t * 3.1f) * std::sin(t * 3.1f);
}

Color At(Vec2 p) {
  if (p.y > edge) return Ground(p);
  if (OnBalustrade(p)) {
    const float up = std::clamp((edge - p.y) / 74, 0.0f, 1.0f);
    return Shade(Lerp({0.16f, 0.14f, 0.18f}, {0.30f, 0.24f, 0.26f}, up),
                 0.85f + 0.3f * Noise(p.x / 9, p.y / 5, 34));
  }
  return HarbourAt({0.3f + (keep - p.x) * 1.05f / size.y, 1.02f - p.y / size.y * 0.95f});
}

}  // namespace

Image EntryTerrace() {
  constexpr float fine = 1.5f;  // pixels for each that the layout counts
  return Draw(int(size.x * fine), int(size.y * fine), [](Vec2 pixel) {
    Color sum{0, 0, 0, 1};
    for (const Vec2& part : {Vec2(-0.25f, -0.25f), {0.25f, 0.25f}}) {
      const Color color = At((pixel + part) / fine);
      sum = {sum.r + color.r / 2, sum.g + color.g / 2, sum.b + color.b / 2, 1};
    }
    return sum;
  });
}
