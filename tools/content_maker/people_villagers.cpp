/*
 * Dresses the villagers in festive clothes, women and men each by a function of their own.
 * Villager picks sex, age and colours from the number, then passes the Body to DressWoman or
 * DressMan, which add the clothes, hair and headwear before Finish closes the model. Much of the
 * clothing is no separate shape: the paint of the trunk tests the place in metres and answers with
 * skin, linen, bodice or vest. The order of those tests decides what lies on top.
 */
#include "people.h"
#include "people_clothes.h"
#include "people_paint.h"

// Those who live in the village, in what people wear on a holiday.

namespace {

constexpr Color linen{0.88f, 0.84f, 0.74f}, black{0.13f, 0.11f, 0.12f}, boots{0.20f, 0.13f, 0.10f};
constexpr Color red{0.70f, 0.12f, 0.12f}, green{0.18f, 0.38f, 0.20f};

// A row of tulips, in two colors by turns. `across`: in flowers; `up`: in their height, 0 in the middle.
Color Embroidered(const Color& cloth, float across, float up) {
  // Rounding down keeps the flowers equally wide below zero too. For 2.3 the number is 2, so the
  // thread is green, and the flower gets x (0.3 - 0.5) * 0.9 = -0.18.
  const float number = std::floor(across);
  const Color thread = static_cast<int>(number) % 2 ? red : green;
  return Lerp(cloth, thread, Tulip({(across - number - 0.5f) * 0.9f, up}));
}

void DressWoman(Body& body, const Color& skirt, const Color& kerchief) {
  const Color skin = body.looks.skin;
  body.AddTrunk([=](const Spot& s) {
    const float x = std::abs(s.place.x), y = s.place.y;
    // In front the neckline dips in a V to 1.389 m at the middle; behind it stays level at 1.455.
    const float neck = 1.455f - (s.place.z > 0 ? 1.1f * std::max(0.f, 0.06f - x) : 0);
    if (y > neck) return skin;
    // A laced bodice over the blouse.
    const float bodice = 1.335f + (s.place.z > 0 ? 0.9f : 0.5f) * std::max(0.f, x - 0.05f);
    if (y > bodice) return Cloth(linen, s, 1.3f);
    if (y > bodice - 0.010f) return Shade(red, 0.9f);
    const float lace =
        std::min(std::abs(x - std::abs(std::fmod(y, 0.048f) - 0.024f) * 1.4f), std::abs(x - 0.036f));
    if (s.place.z > 0 && lace < 0.0035f && x < 0.04f) return linen;
    return Cloth(Shade(skirt, 0.62f), s);
  });
  body.AddArms([=](const Spot& s) {
    if (s.at.y > 0.56f) return skin;
    return s.at.y > 0.53f ? red : Cloth(linen, s, 2.2f);
  });
  AddCuffs(body, -0.42f, 0.02f, 0.026f, -0.014f,
           [](const Spot& s) { return Shade(Cloth(linen, s, 2.4f), 1.03f); });
  body.AddHands(BareHand(skin));
  body.AddLegs([](const Spot& s) { return Cloth(linen, s); });
  body.AddFeet([](const Spot& s) { return s.place.y > 0.25f ? Leather(red, s) : Leather(boots, s); }, 0.27f);
  AddSkirt(body, 1.04f, 0.34f, 0.125f,
           [=](const Spot& s) {
             // A whole number of pleats, 36, lets the shading meet where x goes from 1 back to 0.
             // The 20 tulips below are an even number for the same reason: the last is red and the
             // first green.
             const float pleat = 0.86f + 0.14f * std::cos(s.at.x * 36 * 6.2832f);
             if (s.at.y > 0.78f && s.at.y < 0.94f)
               return Embroidered(Shade(linen, 0.96f), s.at.x * 20, (0.86f - s.at.y) / 0.13f);
             return Shade(Cloth(skirt, s), pleat * (1.04f - 0.12f * s.at.y));
           },
           {208, 112});
  AddPanels(body, {0.405f, 0.595f, 1.045f, 0.46f, 0.130f}, [](const Spot& s) {
    if (s.at.y > 0.95f) return red;
    return s.at.y > 0.62f ? Embroidered(linen, s.at.x * 5, (0.78f - s.at.y) / 0.22f) : Cloth(linen, s, 1.5f);
  });
  AddBelt(body, 1.045f, 0.036f, [](const Spot& s) { return Cloth(red, s); });
  AddHair(body, HairStyle::Ponytail, red);
  AddKerchief(body, [=](const Spot& s) {
    const Vec2 dot = glm::fract(Vec2(s.at.x * 22, s.at.y * 7)) - 0.5f;
    return Lerp(Cloth(kerchief, s), linen, Spotted(dot, Vec2(0.17f), 0.5f));
  });
}

void DressMan(Body& body, const Color& vest) {
  const Color skin = body.looks.skin;
  body.AddTrunk([=](const Spot& s) {
    const float x = std::abs(s.place.x), y = s.place.y;
    if (y < 1.01f) return Cloth(black, s, 1.3f);
    const bool front = s.place.z > 0;
    // Half the gap of the vest: 18 mm up to 1.20 m, then wider, to 82 mm at 1.40 m.
    const float open = 0.018f + 0.32f * std::max(0.f, y - 1.20f);
    if ((front && x < open) || y > 1.455f) return Cloth(linen, s, 1.3f);
    // Works only after the test for the gap: what is left within 8 mm of it is the metal edging.
    if (front && x < open + 0.008f) return Shade(Metal({0.82f, 0.61f, 0.27f}, s), 1);
    // The flowers are counted from the edging outwards, 75 mm each, so the row follows the opening
    // on both sides.
    if (front && y > 1.06f && y < 1.20f)
      return Embroidered(Cloth(vest, s), (x - open - 0.008f) / 0.075f, (y - 1.13f) / 0.13f);
    return Cloth(vest, s);
  });
  body.AddArms([=](const Spot& s) { return s.at.y > 0.90f ? Shade(linen, 0.8f) : Cloth(linen, s, 1.8f); });
  AddCuffs(body, 0.0f, 0.90f, 0.014f, 0.030f,
           [](const Spot& s) { return s.at.y > 0.90f ? red : Cloth(linen, s, 2); });
  body.AddHands(BareHand(skin));
  body.AddLegs([](const Spot& s) { return Cloth(black, s, 1.3f); });
  body.AddFeet([](const Spot& s) { return Leather(boots, s); }, 0.40f);
  AddBelt(body, 1.025f, 0.040f, [](const Spot& s) {
    // A narrow stretch around the middle of x takes the colour of brass and serves as the buckle.
    return Leather(std::abs(s.at.x - 0.5f) < 0.03f ? Color{0.82f, 0.61f, 0.27f} : boots, s);
  });
  AddHair(body, HairStyle::Cropped, {});
  AddMoustache(body);
  AddHat(body, [=](const Spot& s) {
    if (s.at.y > 0.42f && s.at.y < 0.50f) return Cloth(vest, s);
    // Lighter where the hat faces up and darker beneath, from 1.15 down to 0.75.
    return Shade(Cloth({0.20f, 0.18f, 0.17f}, s), 0.95f + 0.2f * s.normal.y);
  });
}

}  // namespace

bool IsVillageWoman(int number) { return number % 2 == 0; }

Model Villager(int number, const std::string& texture) {
  // 0 and 1 are the younger woman and man; from 2 on they have grey hair and darker or duller
  // clothes, still with women at even numbers.
  const bool woman = IsVillageWoman(number), old = number >= 2;
  Looks looks{.woman = woman, .stout = woman ? 1.05f : 1.08f};
  looks.hair = old     ? Color{0.66f, 0.64f, 0.62f}
               : woman ? Color{0.48f, 0.28f, 0.13f}
                       : Color{0.16f, 0.11f, 0.08f};
  looks.eyes = {0.34f, 0.30f, 0.20f};
  Body body(looks);
  body.AddHead();
  if (woman)
    DressWoman(body, old ? Color{0.15f, 0.20f, 0.38f} : red, old ? Color{0.15f, 0.20f, 0.38f} : red);
  else
    DressMan(body, old ? Color{0.22f, 0.30f, 0.18f} : Color{0.14f, 0.18f, 0.34f});
  return Finish(body.skeleton, body.surface, texture, 512);
}
