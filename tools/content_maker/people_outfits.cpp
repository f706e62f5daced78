#include "people.h"
#include "people_clothes.h"
#include "people_hair.h"
#include "people_paint.h"

namespace {

constexpr Color steel{0.62f, 0.66f, 0.72f}, gold{0.86f, 0.64f, 0.28f}, brown{0.42f, 0.26f, 0.15f};

Model Finish(const Body& body, const std::string& texture, int side) {
  FigureSkin::Made made = body.surface.Make(texture, side);
  Model model{.texture = texture, .picture = std::move(made.picture)};
  model.figure.bones = body.skeleton.Bones();
  model.figure.parts.push_back(std::move(made.part));
  return model;
}

// Small plates in rows, each hanging over the next, tied with laces.
Color Plates(const Color& plate, const Color& lace, const Spot& spot, float columns) {
  const float row = spot.place.y / 0.040f, column = spot.at.x * columns;
  const Vec2 part{column - std::floor(column), 1 - (row - std::floor(row))};
  const float edge = std::min({part.x, 1 - part.x, 1 - part.y}) / 0.10f;
  Color color = Metal(plate, spot);
  color = Shade(color, (0.62f + 0.38f * SmoothStep(edge)) * (1.08f - 0.24f * part.y));
  color = Shade(color, 1 - 0.45f * SmoothStep(1 - part.y / 0.16f));  // under the plate above
  return Lerp(color, lace, Spotted(part - Vec2(0.5f, 0.36f), {0.13f, 0.24f}, 0.5f));
}

// Fingers are told apart by dark lines.
Paint Glove(const Color& color) {
  return [color](const Spot& spot) {
    const float finger = std::abs(std::sin(spot.at.x * 4 * 6.2832f));
    return Shade(Leather(color, spot), spot.at.y > 0.42f ? 0.62f + 0.38f * SmoothStep(finger / 0.45f) : 1);
  };
}

void DressWarrior(Body& body) {
  const Color red{0.64f, 0.13f, 0.11f};
  body.AddTrunk([=](const Spot& s) {
    if (s.place.y > 1.445f || s.place.y < 1.0f) return Cloth(red, s);
    const float rim = std::min(std::abs(s.place.y - 1.440f), std::abs(s.place.y - 1.005f));
    return rim < 0.012f ? Metal(gold, s) : Plates(steel, red, s, 26);
  });
  body.AddArms([=](const Spot& s) {
    if (s.at.y > 0.58f) return body.looks.skin;
    return s.at.y > 0.54f ? Metal(gold, s) : Cloth(red, s, 1.4f);
  });
  AddCuffs(body, 0.30f, 0.98f, 0.009f, 0.004f,
           [](const Spot& s) { return s.at.y < 0.14f || s.at.y > 0.86f ? Metal(gold, s) : Metal(steel, s); });
  body.AddHands(Glove(brown));
  body.AddLegs([](const Spot& s) { return Cloth({0.24f, 0.20f, 0.20f}, s); });
  body.AddFeet(
      [](const Spot& s) {
        if (s.place.z > 0.01f && s.place.y > 0.12f)
          return s.place.y > 0.345f ? Metal(gold, s) : Metal(steel, s);
        return Leather(brown, s);
      },
      0.37f);
  AddSkirt(body, 1.03f, 0.66f, 0.045f, [=](const Spot& s) {
    const float panel = s.at.x * 6 + 0.5f, part = std::abs(panel - std::floor(panel) - 0.5f);
    if (part > 0.46f) return Shade(Cloth(red, s), 0.5f);
    if (s.at.y > 0.93f || part > 0.42f) return Metal(gold, s);
    return s.at.y > 0.80f ? Cloth(red, s) : Plates(steel, red, s, 36);
  });
  AddBelt(body, 1.035f, 0.055f, [=](const Spot& s) {
    const bool buckle = std::abs(s.at.x - 0.5f) < 0.05f;
    return buckle ? Metal(gold, s) : Leather({0.30f, 0.18f, 0.11f}, s);
  });
  AddShoulders(body, 0.098f, 2, [=](const Spot& s) {
    return s.at.y > 0.84f || std::abs(s.at.x - 0.5f) > 0.45f ? Metal(gold, s) : Metal(steel, s);
  });
  AddScarf(body, 0.026f, [=](const Spot& s) { return Cloth(Shade(red, 1.15f), s, 2); });
}

}  // namespace

bool IsWoman(int race) { return race == 1 || race == 3 || race == 4 || race == 6; }

Model Player(int race) {
  Body body({.woman = IsWoman(race)});
  body.AddHead();
  DressWarrior(body);
  return Finish(body, std::string("models/") + classes[size_t(race)] + "/body.tga", 512);
}

Model PlayerHair(int race) {
  Body head({.woman = IsWoman(race)});
  AddHair(head, HairStyle(race % 6), {0.64f, 0.13f, 0.11f});
  return Finish(head, std::string("models/") + classes[size_t(race)] + "/hair.tga", 256);
}
