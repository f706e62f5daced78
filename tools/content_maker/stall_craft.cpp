/*
 * Builds a model out of bent patches of cloth, wood and metal. Board, Round, Pole, Canvas, Tent
 * and Rug each describe a surface as a function from a place 0..1 to a point in metres, and Add
 * puts it into the skin, bound to the one bone. Finish then turns bones and skin into a model. The
 * paints below only make functions; these get their color from the spot that they are asked about.
 */
#include "stall_craft.h"

#include <glm/gtc/constants.hpp>

#include "people_paint.h"

namespace {

constexpr int picture = 1024;     // pixels
constexpr float density = 120;    // pixels in a metre
constexpr float border = 0.84f;   // where a roof ends and its border hangs down
constexpr float scallop = 0.05f;  // m

// A metre gets 120 pixels, within bounds: 5 cm would be 6 and becomes 10, 4 m would be 480 and
// becomes 420.
IVec2 Pixels(Vec2 size) { return glm::clamp(IVec2(size * density), IVec2(10), IVec2(420)); }

}  // namespace

void StallCraft::Add(IVec2 cells, std::function<Vec3(Vec2)> shape, const Paint& paint, Vec2 size) {
  skin.Add({.cells = cells, .shape = std::move(shape), .paint = paint, .bones = all, .pixels = Pixels(size)});
}

void StallCraft::Board(Vec3 low, Vec3 high, const Paint& paint) {
  const Vec3 middle = (low + high) / 2.f, half = (high - low) / 2.f;
  for (const Vec3& out : {Vec3(0, 0, 1), Vec3(0, 0, -1), Vec3(1, 0, 0), Vec3(-1, 0, 0), Vec3(0, 1, 0)}) {
    // On the front, `right` comes out as (-1, 0, 0), so at.x runs from +x to -x, as in Canvas and
    // Rug.
    const Vec3 down = out.y > 0 ? Vec3(0, 0, 1) : Vec3(0, -1, 0), right = glm::cross(down, out);
    const Vec2 size = 2.f * Vec2(std::abs(glm::dot(right, half)), std::abs(glm::dot(down, half)));
    const IVec2 cells = glm::clamp(IVec2(size * 3.f), IVec2(1), IVec2(5, 3));
    Add(
        cells,
        [=](Vec2 at) { return middle + half * (out + right * (2 * at.x - 1) + down * (2 * at.y - 1)); },
        paint, size);
  }
}

void StallCraft::Round(Vec3 foot, Vec3 way, std::initializer_list<Vec2> profile, const Paint& paint,
                       int sides) {
  std::vector<Hoop> rings;
  float widest = 0;
  for (const Vec2& ring : profile) {
    // Each ring goes in before the earlier ones, so Tube gets them from the far end back to the
    // foot, as Tent gives its own from the top down.
    rings.insert(rings.begin(), {foot + way * ring.x, ring.y, ring.y, ring.y});
    widest = std::max(widest, ring.y);
  }
  const Vec3 front = std::abs(way.z) > 0.7f ? Vec3(0, 1, 0) : Vec3(0, 0, 1);
  const IVec2 cells{sides, static_cast<int>(rings.size()) - 1};
  Add(cells, Tube(std::move(rings), front), paint, {glm::two_pi<float>() * widest, glm::length(way)});
}

void StallCraft::Pole(Vec3 foot, float height, float radius, const Paint& paint) {
  // Two rings at place 1 make a flat lid on the top. The foot stays open.
  Round(foot, {0, height, 0}, {{0, radius}, {1, radius * 0.85f}, {1, 0}}, paint, 6);
}

void StallCraft::Canvas(const Roof& r, const Paint& paint) {
  Add({16, 12},
      [r](Vec2 at) {
        // `t` reaches the front at `border` and stays there, while `hangs` goes from 0 to 1 over
        // the rest.
        const float x = (1 - 2 * at.x) * r.width / 2, t = std::min(at.y / border, 1.f);
        // The cloth sinks 5 cm at mid-depth and not at all along its back, front and sides.
        const float sag = 0.05f * std::sin(t * glm::pi<float>()) * (1 - std::pow(1 - 2 * at.x, 6.f));
        const float y = glm::mix(r.back, r.front, t) + r.ridge * (1 - std::abs(2 * t - 1)) - sag;
        const float hangs = std::max(0.f, (at.y - border) / (1 - border));
        const float scallops = scallop * std::abs(std::sin(at.x * 8 * glm::pi<float>()));
        return Vec3(x, y - hangs * (0.17f + scallops), (t - 0.5f) * r.depth + 0.03f * hangs);
      },
      paint, {r.width, r.depth * 1.25f});
}

void StallCraft::Tent(const Top& t, const Paint& paint) {
  std::vector<Hoop> rings;
  constexpr int steps = 6;
  for (int i = 0; i <= steps; ++i) {
    const float down = static_cast<float>(i) / steps;
    // Halfway down, a belly of 0 gives 0.42 of the full width, so the flanks curve inwards, and a
    // belly of 1 gives 0.71, a dome.
    const float wide = glm::mix(std::pow(down, 1.25f), std::sin(down * glm::half_pi<float>()), t.belly);
    const Vec2 half = t.half * wide;
    rings.push_back({{0, glm::mix(t.eaves + t.height, t.eaves, down), 0}, half.x, half.y, half.y, t.square});
  }
  rings.push_back({{0, t.eaves - 0.20f, 0}, t.half.x + 0.02f, t.half.y + 0.02f, t.half.y + 0.02f, t.square});
  Add({24, 14}, Tube(std::move(rings)), paint, {4 * (t.half.x + t.half.y) * 0.8f, t.height + t.half.x});
}

void StallCraft::Rug(Vec2 half, float height, const Paint& paint) {
  Add(
      {8, 6},
      [=](Vec2 at) {
        const float wave = 0.012f * std::sin(at.x * 17) * std::sin(at.y * 13);
        return Vec3((1 - 2 * at.x) * half.x, height + wave, (2 * at.y - 1) * half.y);
      },
      paint, half * 2.f);
}

Model StallCraft::Finish(const std::string& texture) const { return ::Finish(bones, skin, texture, picture); }

// ---- Paints

// Planks with their grain along the longer way, and worn edges.
Paint Timber(const Color& color) {
  return [color](const Spot& s) {
    const Vec3 p = s.place + 9.f;
    const float across = std::abs(s.normal.y) > 0.5f ? p.z : p.y;
    const float grain = Layered(p.x * 1.6f, across * 22 + p.z * 3, 3, 121);
    // 0 in the middle of a plank and 1 at its edges. Above 0.93 lies 7% of 19 cm, a dark joint of
    // 13 mm.
    const float joint = std::abs(std::fmod(across, 0.19f) / 0.19f - 0.5f) * 2;
    return Shade(color, (0.74f + 0.46f * grain) * (joint > 0.93f ? 0.62f : 1));
  };
}

Paint Dyed(const Color& color) {
  return [color](const Spot& s) { return Cloth(color, s, 0.8f); };
}

Paint Striped(const Color& color, const Color& other, int stripes) {
  return [=](const Spot& s) {
    const int stripe = static_cast<int>(s.at.x * static_cast<float>(stripes));
    const Color dye = s.at.y > 0.985f ? Shade(color, 0.7f) : stripe % 2 ? other : color;
    return Cloth(dye, s, 0.6f);
  };
}

Paint Polished(const Color& color) {
  return [color](const Spot& s) { return Metal(color, s); };
}

Paint Dull(const Color& color) {
  return [color](const Spot& s) {
    // place.x is mixed in because s.at alone would give the same spots to equal things side by
    // side.
    const float spots = Noise(s.at.x * 9 + 5, s.at.y * 9 + s.place.x * 31 + 60, 122);
    return Shade(color, 0.86f + 0.22f * spots + 0.10f * s.normal.y);
  };
}
