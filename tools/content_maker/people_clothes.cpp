/*
 * Puts clothes around a Body as further patches on its skin. Wraps, belts and skirts take rings
 * from Body::Around, so they follow the trunk of a man, a woman or a stout person; shoulder pieces
 * and cuffs start from joints of the skeleton, and capes and scarves have formulas of their own.
 * Each function adds to body.surface with a binding that fits: the spine for what lies close, the
 * skirt's corners or the cape's bones for what swings.
 */
#include "people_clothes.h"

#include <glm/gtc/constants.hpp>

// Each hem becomes one ring, in the order given, so hems should be listed from one end of the
// cloth to the other.
void AddWrap(Body& body, const std::vector<Hem>& hems, IVec2 cells, const Paint& paint, IVec2 pixels) {
  std::vector<Hoop> rings;
  for (const Hem& hem : hems) rings.push_back(body.Around(hem.y, hem.out));
  body.surface.Add(
      {.cells = cells, .shape = Tube(rings), .paint = paint, .bones = body.Trunk(), .pixels = pixels});
}

namespace {

std::function<Vec3(Vec2)> SkirtShape(const Body& body, float top, float bottom, float flare) {
  std::vector<Hoop> rings;
  for (int i = 0; i <= 4; ++i) {
    const float t = static_cast<float>(i) / 4, y = glm::mix(top, bottom, t);
    // Below 0.90 m the trunk narrows to its end, so the hips' ring is used there and only the
    // flare widens it. From 1.0 to 0.5 m, the middle ring is measured at 0.90 with half the flare
    // and then placed at 0.75.
    Hoop ring = body.Around(std::max(y, 0.90f), 0.016f + flare * t);
    ring.center.y = y;
    ring.square = 2.2f;
    rings.push_back(ring);
  }
  return Tube(rings);
}

}  // namespace

void AddSkirt(Body& body, float top, float bottom, float flare, const Paint& paint, IVec2 pixels) {
  body.surface.Add({.cells = {18, 5},
                    .shape = SkirtShape(body, top, bottom, flare),
                    .paint = paint,
                    .bones = body.Skirt(),
                    .pixels = pixels});
}

void AddPanels(Body& body, const Hanging& panel, const Paint& paint) {
  const bool both = panel.to <= 0.5f;  // else it hangs in the middle
  // The same shape that AddSkirt uses: a panel with the skirt's own top, bottom and flare runs
  // parallel to it.
  const auto skirt = SkirtShape(body, panel.top, panel.bottom, panel.flare);
  const auto shape = [=](Vec2 at) {
    // The panel has 88 % of its width at the top and all of it at the bottom, measured from its
    // middle.
    const float narrow = 1 - 0.12f * (1 - at.y), middle = (panel.from + panel.to) / 2;
    const Vec3 place = skirt({middle + (at.x - 0.5f) * (panel.to - panel.from) * narrow, at.y});
    // Its rims lean on what is under it.
    const float rim = 1 - std::pow(std::abs(2 * at.x - 1), 4.f);
    // Moves the place straight away from the body's axis, by 4 mm at the rims and 16 mm in the
    // middle, so the panel doesn't coincide with the skirt.
    return place + Normalized(Vec3(place.x, 0, place.z)) * (0.004f + 0.012f * rim);
  };
  body.surface.Add({.cells = {both ? 4 : 8, 4},
                    .shape = shape,
                    .paint = paint,
                    .bones = body.Skirt(),
                    .pixels = {both ? 48 : 96, 80},
                    .both = both});
}

void AddCape(Body& body, float from, float to, float bottom, const Paint& paint, bool both) {
  const float wide = body.looks.woman ? 0.86f : 1;
  const auto shape = [=](Vec2 at) {
    const float y = glm::mix(1.455f, bottom, at.y), spread = 1 + 0.38f * at.y;
    const float x = glm::mix(to, from, at.x) * wide * spread;  // seen from behind
    // Folds grow from nothing at the neck to 1.6 cm at the hem. Dividing by `spread` cancels the
    // widening in x, so a fold stays on the same strip of cloth all the way down.
    const float fold = 0.016f * std::sin(x * 42 / spread) * at.y;
    // Brings the sides forward around the back: 20 cm from the middle that is 10 cm at the top,
    // but a quarter of it at the hem.
    const float around = 2.6f * x * x * (1 - 0.75f * at.y);
    // The distance behind the axis grows in the upper quarter, and again between 1.12 and 0.82 m
    // to pass over the seat.
    const float back = 0.118f + 0.034f * SmoothStep(at.y * 4) + 0.075f * SmoothStep((1.12f - y) / 0.30f);
    return Vec3(x, y - 0.8f * x * x * (1 - at.y), -back + around + fold);
  };
  body.surface.Add({.cells = {both ? 3 : 8, 9},
                    .shape = shape,
                    .paint = paint,
                    .bones = Along(body.skeleton, {"Spine2", "Cape1", "Cape2", "Cape3"}, 0.09f),
                    .pixels = {both ? 32 : 112, 128},
                    .both = both});
}

void AddBelt(Body& body, float y, float width, const Paint& paint) {
  const Hoop middle = body.Around(y, 0.020f);
  std::vector<Hoop> rings(5, middle);
  // Bevels the belt: its outermost rings lie only 8 mm off the trunk, while those just inside them
  // are 20 mm off.
  const float offsets[] = {0.5f, 0.46f, 0, -0.46f, -0.5f}, out[] = {-0.012f, 0, 0.002f, 0, -0.012f};
  for (size_t i = 0; i < rings.size(); ++i) {
    rings[i] = body.Around(y + offsets[i] * width, 0.020f + out[i]);
    rings[i].square = 2.2f;
  }
  body.surface.Add(
      {.cells = {16, 4}, .shape = Tube(rings), .paint = paint, .bones = body.Trunk(), .pixels = {176, 24}});
}

void AddShoulders(Body& body, float size, int shells, const Paint& paint, bool both) {
  const int collar = body.skeleton.Find("Bip01 R Clavicle"), arm = body.skeleton.Find("Bip01 R UpperArm");
  const Vec3 joint = body.skeleton.At(arm);
  const Binding bones = [=](Vec3 place) {
    // The arm pulls with 0.35 from 3 cm above the joint and with 0.90 from 9 cm below it; the
    // collar has the rest, so lower parts follow a raised arm more.
    const float down = 0.35f + 0.55f * SmoothStep((joint.y + 0.03f - place.y) / 0.12f);
    return std::vector<BoneWeight>{{arm, down}, {collar, 1 - down}};
  };
  for (int shell = 0; shell < shells; ++shell) {
    const float lower = static_cast<float>(shell);
    // Each further shell sits 5.2 cm lower, 2.2 cm further out and is 7 % of `size` smaller, so
    // the shells overlap like scales.
    const Vec3 middle = joint + Vec3(0.012f + 0.022f * lower, 0.008f - 0.052f * lower, 0);
    const float radius = size * (1 - 0.07f * lower);
    // A bowl over the shoulder: from its top outwards and down.
    const auto bowl = [=](Vec2 at) {
      // Goes 104 degrees to either side of straight outwards, which leaves the bowl open towards
      // the neck, and from the top down to 108 degrees, a little under the middle.
      const float around = (0.5f - at.x) * 1.16f * glm::pi<float>(), down = (0.60f * at.y) * glm::pi<float>();
      // The cube keeps the flare near the edge: 2.5 % halfway down, 20 % at the rim.
      const float rim = 1 + 0.20f * at.y * at.y * at.y;
      const Vec3 out{std::sin(down) * std::cos(around), std::cos(down), -std::sin(down) * std::sin(around)};
      // It leans outwards with the slope of the shoulder.
      return middle + Euler(0, 0, -24) * (out * Vec3(1.00f, 0.74f, 1.06f) * radius * rim);
    };
    body.surface.Add(
        {.cells = {8, 4}, .shape = bowl, .paint = paint, .bones = bones, .pixels = {72, 48}, .both = both});
  }
}

void AddCuffs(Body& body, float from, float to, float out, float flare, const Paint& paint) {
  const Vec3 elbow = body.skeleton.At(body.skeleton.Find("Bip01 R Forearm"));
  const Vec3 wrist = body.skeleton.At(body.skeleton.Find("Bip01 R Hand"));
  const float thick = body.looks.stout * (body.looks.woman ? 0.82f : 1);
  std::vector<Hoop> rings;
  for (int i = 0; i <= 3; ++i) {
    const float t = static_cast<float>(i) / 3, along = glm::mix(from, to, t);
    // `along` is a part of the forearm, 0 at the elbow and 1 at the wrist, and sets the arm's
    // thickness; `t` is a part of the cuff, so the flare is complete at its end wherever that
    // lies.
    const float radius = glm::mix(0.048f, 0.030f, along) * thick + out + flare * t * t;
    rings.push_back({glm::mix(elbow, wrist, along), radius, radius, radius});
  }
  body.surface.Add({.cells = {8, 3},
                    .shape = Tube(rings),
                    .paint = paint,
                    .bones = body.Arm(),
                    .pixels = {64, 40},
                    .both = true});
}

void AddScarf(Body& body, float thick, const Paint& paint) {
  const float wide = (body.looks.woman ? 0.074f : 0.088f) * body.looks.stout;
  const auto ring = [=](Vec2 at) {
    // A ring with a round section: `around` starts at the nape and `turn` at the side that touches
    // the neck. The folds use whole multiples of both angles, so they meet without a step where
    // the patch closes.
    const float around = at.x * glm::two_pi<float>(), turn = at.y * glm::two_pi<float>();
    // 0 at the nape and 1 before the chest, where the scarf hangs 5 cm lower and its section is
    // taller, 1.4 instead of 0.9.
    const float front = 0.5f - 0.5f * std::cos(around);
    // It is wound, so its folds go around with it, and it hangs lower before the chest.
    const float fold = 1 + 0.20f * std::sin(turn * 2 + around * 3) + 0.10f * std::sin(around * 7 + 1);
    const Vec3 out{std::sin(around), 0, -std::cos(around)};
    const Vec3 middle =
        Vec3(0, 1.500f - 0.050f * front * front, -0.010f) + out * wide * Vec3(1.12f, 1, 1 + 0.18f * front);
    return middle + (out * -std::cos(turn) * 1.05f + Vec3(0, std::sin(turn) * (0.9f + 0.5f * front), 0)) *
                        thick * fold;
  };
  body.surface.Add(
      {.cells = {14, 6}, .shape = ring, .paint = paint, .bones = body.Trunk(), .pixels = {128, 48}});
}
