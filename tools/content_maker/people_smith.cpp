/*
 * Assembles the village smith: a Body in shirt and trousers, with a leather apron, beard and
 * hammer. The apron is a sheet of its own, bent to follow the trunk and painted point by point,
 * and its paint hands the area of the name plate over to Sign. Sign draws the letters from line
 * strokes, so they need no font or image. Finish comes last, once everything has been added to the
 * body's surface.
 */
#include "flat_shapes.h"
#include "people.h"
#include "people_clothes.h"
#include "people_hair.h"
#include "people_paint.h"
#include "people_weapons.h"

namespace {

constexpr Color linen{0.80f, 0.74f, 0.62f}, apronBrown{0.44f, 0.27f, 0.15f}, darkBrown{0.24f, 0.15f, 0.10f};
// The plate is 0.236 m wide and 0.060 m high, centred 1.255 m above the ground. AddApron uses
// these to find it and Sign to draw its frame, so both stay in step.
constexpr float signMiddle = 1.255f, signHalfWidth = 0.118f, signHalfHeight = 0.030f;  // m

// KOVÁCS, in strokes: each letter is 1 wide and 1.6 high, from its lower left.
struct Stroke {
  Vec2 from, to;
};
// One list for each letter, in reading order. The accent of the fourth reaches 2.05, above the
// usual 1.6.
const std::vector<std::vector<Stroke>> letters{
    {{{0, 0}, {0, 1.6f}}, {{0, 0.7f}, {0.9f, 1.6f}}, {{0.25f, 0.95f}, {0.95f, 0}}},
    {{{0.25f, 0}, {0.75f, 0}},
     {{0.75f, 0}, {1, 0.4f}},
     {{1, 0.4f}, {1, 1.2f}},
     {{1, 1.2f}, {0.75f, 1.6f}},
     {{0.75f, 1.6f}, {0.25f, 1.6f}},
     {{0.25f, 1.6f}, {0, 1.2f}},
     {{0, 1.2f}, {0, 0.4f}},
     {{0, 0.4f}, {0.25f, 0}}},
    {{{0, 1.6f}, {0.5f, 0}}, {{0.5f, 0}, {1, 1.6f}}},
    {{{0, 0}, {0.5f, 1.45f}},
     {{0.5f, 1.45f}, {1, 0}},
     {{0.2f, 0.5f}, {0.8f, 0.5f}},
     {{0.45f, 1.75f}, {0.75f, 2.05f}}},
    {{{0.95f, 1.3f}, {0.65f, 1.6f}},
     {{0.65f, 1.6f}, {0.25f, 1.6f}},
     {{0.25f, 1.6f}, {0, 1.2f}},
     {{0, 1.2f}, {0, 0.4f}},
     {{0, 0.4f}, {0.25f, 0}},
     {{0.25f, 0}, {0.65f, 0}},
     {{0.65f, 0}, {0.95f, 0.3f}}},
    {{{0.95f, 1.35f}, {0.7f, 1.6f}},
     {{0.7f, 1.6f}, {0.25f, 1.6f}},
     {{0.25f, 1.6f}, {0.02f, 1.25f}},
     {{0.02f, 1.25f}, {0.25f, 0.9f}},
     {{0.25f, 0.9f}, {0.75f, 0.7f}},
     {{0.75f, 0.7f}, {0.98f, 0.35f}},
     {{0.98f, 0.35f}, {0.7f, 0}},
     {{0.7f, 0}, {0.25f, 0}},
     {{0.25f, 0}, {0, 0.25f}}}};

// `at`: from the sign's middle, m, rightwards as one reads it, and up.
Color Sign(Vec2 at, const Spot& spot) {
  constexpr float unit = 0.0225f, pace = 1.55f;  // of a letter, m; to the next, letters
  // Six letters take 5 * 1.55 + 1 = 8.75 units, or 0.197 m, which fits between the frame's sides.
  const float all = pace * static_cast<float>(letters.size() - 1) + 1;
  float nearest = 1;
  for (size_t i = 0; i < letters.size(); ++i) {
    // Moves the point into the letter's own units, with its lower left at zero. Taking 0.85 as the
    // middle leaves room for the accent: its top lies (2.05 - 0.85) * 0.0225 = 0.027 m up, inside
    // the half height of 0.030.
    const Vec2 in = at / unit + Vec2(all / 2 - pace * static_cast<float>(i), 0.85f);
    // Strokes keep to x from 0 to 1, so a letter this far off can't put ink here.
    if (in.x < -0.5f || in.x > 1.5f) continue;
    for (const Stroke& stroke : letters[i])
      nearest = std::min(nearest, Line(in, stroke.from, stroke.to, 0.13f));
  }
  // Distance to the nearer pair of sides; the outer 5 mm become the metal frame.
  const Vec2 edge = Vec2(signHalfWidth, signHalfHeight) - glm::abs(at);
  const Color plate =
      std::min(edge.x, edge.y) < 0.005f ? Metal({0.80f, 0.60f, 0.27f}, spot) : Color{0.93f, 0.86f, 0.68f};
  // Ink is half strong where `nearest` is 0 and fades over a narrow band around it, which softens
  // the edges of the strokes. The starting value of 1 leaves bare plate.
  return Lerp(plate, {0.20f, 0.09f, 0.06f}, SmoothStep(0.5f - nearest * 9));
}

void AddApron(Body& body) {
  const auto shape = [&body](Vec2 at) {
    // The sheet runs from the chest at 1.375 m down to 0.56 m. Its half width is 0.125 at the bib,
    // grows to 0.205 by 1.16 m, and flares below 0.9 m to about 0.229 at the hem.
    const float y = glm::mix(1.375f, 0.56f, at.y);
    const float wide =
        glm::mix(0.125f, 0.205f, SmoothStep((1.33f - y) / 0.17f)) * (y < 0.9f ? 1 + 0.35f * (0.9f - y) : 1);
    const float x = (1 - 2 * at.x) * wide;
    // Below 0.93 m the hoop of that height serves on, but the gap to the body keeps growing from
    // 1.02 m down, to 0.060 m at the hem.
    Hoop ring = body.Around(std::max(y, 0.93f), 0.014f + 0.10f * std::max(0.f, 1.02f - y));
    // The cap keeps the base of the power below above zero; past 1 it would be negative and the
    // depth not a number.
    const float across = std::min(std::abs(x) / ring.width, 0.98f);
    return Vec3(x, y, ring.center.z + ring.front * std::pow(1 - std::pow(across, 2.25f), 1 / 2.25f));
  };
  const Binding trunk = body.Trunk(), skirt = body.Skirt();
  body.surface.Add(
      {.cells = {10, 11},
       .shape = shape,
       .paint =
           [](const Spot& s) {
             // x is negated because the onlooker faces him, and the letters would otherwise read
             // backwards.
             const Vec2 at{-s.place.x, s.place.y - signMiddle};
             if (std::abs(at.x) < signHalfWidth && std::abs(at.y) < signHalfHeight) return Sign(at, s);
             const float rim = std::min({s.at.x, 1 - s.at.x, (1 - s.at.y) * 1.6f, s.at.y * 1.6f});
             const Color leather = Leather(apronBrown, s);
             if (rim < 0.035f) return Shade(leather, 0.66f);
             // A pocket, and what the fire left.
             const float pocket = std::max(std::abs(at.x) - 0.095f, std::abs(s.place.y - 0.90f) - 0.06f);
             const float soot = Layered(s.place.x * 9 + 20, s.place.y * 9, 3, 92);
             // `pocket` is negative inside its outline and positive outside, so testing its size
             // darkens only a seam, not the whole patch.
             return Shade(leather, (std::abs(pocket) < 0.004f ? 0.6f : 1) *
                                       (1 - 0.35f * SmoothStep((soot - 0.55f) * 6)));
           },
       .bones = [=](Vec3 place) { return place.y > 1.0f ? trunk(place) : skirt(place); },
       .pixels = {200, 190}});
}

}  // namespace

Model Smith(const std::string& texture) {
  Body body({.stout = 1.16f,
             .skin = {0.86f, 0.62f, 0.46f},
             .hair = {0.24f, 0.15f, 0.10f},
             .eyes = {0.36f, 0.26f, 0.16f}});
  const Color skin = body.looks.skin;
  body.AddHead();
  constexpr Color trousers{0.26f, 0.25f, 0.27f};
  body.AddTrunk(
      [=](const Spot& s) { return s.place.y > 1.03f ? Cloth(linen, s, 1.4f) : Cloth(trousers, s, 1.3f); });
  body.AddArms([=](const Spot& s) {
    // Along the arm come the sleeve, a darker roll from 0.40 to 0.46, and then bare skin.
    if (s.at.y > 0.46f) return Shade(skin, 0.96f + 0.08f * Noise(s.at.x * 5, s.at.y * 9, 93));
    return Shade(Cloth(linen, s, 1.6f), s.at.y > 0.40f ? 0.82f : 1);  // rolled up
  });
  AddCuffs(body, 0.62f, 0.98f, 0.008f, 0, [](const Spot& s) { return Leather(darkBrown, s); });
  body.AddHands(BareHand(skin));
  body.AddLegs([=](const Spot& s) { return Cloth(trousers, s, 1.3f); });
  body.AddFeet(
      [](const Spot& s) { return Leather(s.place.y < 0.02f ? Shade(darkBrown, 0.5f) : darkBrown, s); },
      0.30f);
  AddApron(body);
  AddBelt(body, 1.06f, 0.030f, [](const Spot& s) { return Leather(darkBrown, s); });
  AddHair(body, HairStyle::Short, {});
  AddBeard(body);
  HoldInHand(body, Weapon::Hammer);
  return Finish(body.skeleton, body.surface, texture, 512);
}
