/*
 * Dresses bodies for the winter feast and turns weapons into sweets. A suit is a row of colours;
 * DressUp spreads them over the body through paint functions that choose by position, and
 * AddPointedCap builds the cap from rings measured in head sizes. WinterCoat and WinterCap make
 * the suit and its headgear as separate models, while Santa puts both on one body and adds beards.
 * Candied works differently: it takes a finished weapon and repaints only its picture.
 */
#include "people_winter.h"

#include <glm/gtc/constants.hpp>

#include "people_clothes.h"
#include "people_paint.h"

namespace {

constexpr Color leather{0.11f, 0.08f, 0.08f};

struct Fabric {
  Color cloth, fur, metal, trousers, boots;
};
// Of uses the suit's value as the index, so the rows keep the order of WinterSuit. A new suit
// needs a row here and a higher winterSuits.
constexpr Fabric fabrics[winterSuits]{
    {{0.70f, 0.05f, 0.07f}, {0.97f, 0.96f, 0.93f}, {0.92f, 0.70f, 0.30f}, {0.58f, 0.04f, 0.06f}, leather},
    {{0.42f, 0.66f, 0.90f},
     {0.97f, 0.98f, 1.00f},
     {0.84f, 0.88f, 0.94f},
     {0.90f, 0.94f, 0.98f},
     {0.80f, 0.84f, 0.90f}},
    {{0.10f, 0.42f, 0.16f},
     {0.93f, 0.22f, 0.20f},
     {0.94f, 0.74f, 0.32f},
     {0.94f, 0.92f, 0.88f},
     {0.46f, 0.24f, 0.10f}}};
const Fabric& Of(WinterSuit suit) { return fabrics[static_cast<size_t>(suit)]; }

// Coarse tufts with fine hairs over them. Both noises change faster across than along, which draws
// them out into strands.
Paint Fur(const Color& color) {
  return [color](const Spot& s) {
    const float tuft = Noise(s.at.x * 34, s.at.y * 9, 151), hair = Noise(s.at.x * 140, s.at.y * 30, 152);
    return Shade(color, 0.78f + 0.22f * tuft + 0.14f * hair);
  };
}

// `across` counts flakes and repeats at every whole number: 2.3 becomes -0.2, just left of a
// flake's middle. `up` does not repeat, so there is a single row, with its middle at 0.
Color Flaked(const Color& cloth, const Color& thread, const Spot& s, float across, float up) {
  const float place = across - std::floor(across) - 0.5f;
  return Lerp(Cloth(cloth, s, 0.8f), Metal(thread, s), Snowflake({place, up}));
}

void DressUp(Body& body, WinterSuit suit) {
  const Fabric fabric = Of(suit);
  const Paint fur = Fur(fabric.fur);
  const bool woman = body.looks.woman, elf = suit == WinterSuit::Elf;
  body.AddTrunk([=](const Spot& s) {
    const float x = std::abs(s.place.x), y = s.place.y;
    // The order of these tests matters: the collar wins over the front strip, and the strip over
    // the snowflakes.
    if (y < 1.0f) return Cloth(fabric.trousers, s);
    if (y > 1.44f) return fur(s);
    if (s.place.z > 0 && x < 0.030f) {  // down the front, with buttons
      // One button every 75 mm, with `part` as the distance from its middle in rows. Row 16 spans
      // 1.2 to 1.275 m, so its button sits at 1.2375 m.
      const float row = y / 0.075f, part = row - std::floor(row) - 0.5f;
      return Spotted({x, part * 0.075f}, Vec2(0.012f), 0.4f) > 0.5f ? Metal(fabric.metal, s) : fur(s);
    }
    // x has lost its sign, so the flakes are mirrored on both sides of the strip. The first is
    // centred 0.085 m from the middle, at a height of 1.27 m.
    return s.place.z > 0 && y > 1.10f
               ? Flaked(fabric.cloth, fabric.metal, s, (x - 0.03f) / 0.11f, (y - 1.27f) / 0.12f)
               : Cloth(fabric.cloth, s, 0.8f);
  });
  body.AddArms([=](const Spot& s) { return Cloth(fabric.cloth, s, 0.9f); });
  AddCuffs(body, 0.80f, 1.0f, 0.020f, 0.006f, fur);
  body.AddHands(Glove(elf ? fabric.cloth : fabric.fur));
  body.AddLegs([=](const Spot& s) {
    // Bands of 65 mm in turn: at 0.15 m the remainder is 0.02 and the leg is striped, at 0.20 m it
    // is 0.07 and shows the trousers.
    const bool stripe = elf && std::fmod(s.place.y, 0.13f) < 0.065f;
    return Cloth(stripe ? fabric.fur : fabric.trousers, s, 0.6f);
  });
  body.AddFeet(
      [=](const Spot& s) { return s.place.y > 0.36f ? fur(s) : Shade(Leather(fabric.boots, s), 1.1f); },
      0.42f);
  // The two choices test in a different order: a woman dressed as an elf gets the elf's short
  // skirt but the woman's flare.
  const float end = elf ? 0.80f : woman ? 0.50f : 0.60f, flare = woman ? 0.125f : elf ? 0.075f : 0.085f;
  AddSkirt(body, 1.04f, end, flare,
           [=](const Spot& s) {
             // Fur along the hem and down the front, where at.x is 0.5.
             if (s.at.y > 0.83f || std::abs(s.at.x - 0.5f) < 0.022f) return fur(s);
             if (elf) return Cloth(fabric.cloth, s, 1.3f);
             // 14 is a whole number, so the flakes close at the seam. They are centred at 0.66 and
             // end at 0.79, clear of the fur that starts at 0.83.
             return Flaked(fabric.cloth, fabric.metal, s, s.at.x * 14, (0.66f - s.at.y) / 0.26f);
           },
           {208, 96});
  AddBelt(body, 1.035f, 0.058f, [=](const Spot& s) {
    const Vec2 at{std::abs(s.at.x - 0.5f) / 0.050f, std::abs(s.at.y - 0.5f) / 0.46f};
    // The larger of the two distances gives a rectangular outline: metal between 0.55 and 1 makes
    // the buckle's frame, and the belt shows through inside it.
    const float rim = std::max(at.x, at.y);
    if (rim < 1 && rim > 0.55f) return Metal(fabric.metal, s);
    return Leather(leather, s);
  });
  AddScarf(body, 0.026f, fur);
}

// Turns a place given in head sizes from the middle of the head into a place on the body. The caps
// and the long beard are written in these units, so they follow the head.
Vec3 OnHead(Vec3 from) { return headMiddle + from * headSize; }

// Its tip falls over to one side, with a ball of fur at its end.
void AddPointedCap(Body& head, WinterSuit suit) {
  const Fabric fabric = Of(suit);
  const auto ring = [](Vec3 at, float size) {
    return Hoop{OnHead(at), size * headSize, size * 1.06f * headSize, size * 1.06f * headSize};
  };
  constexpr Vec3 end{-0.165f, 0.125f, -0.125f};
  // The rings run from the tip to the opening. They climb to 0.236 and come down to 0.125 at
  // `end`, which is what makes the cap flop over.
  head.surface.Add(
      {.cells = {16, 14},
       .shape = Tube({ring(end + Vec3(0, -0.01f, 0), 0), ring(end, 0.014f),
                      ring({-0.158f, 0.178f, -0.115f}, 0.026f), ring({-0.125f, 0.226f, -0.090f}, 0.040f),
                      ring({-0.070f, 0.236f, -0.058f}, 0.060f), ring({-0.025f, 0.205f, -0.034f}, 0.084f),
                      ring({-0.006f, 0.155f, -0.024f}, 0.106f), ring({0, 0.095f, -0.018f}, 0.119f),
                      ring({0, 0.055f, -0.012f}, 0.118f)}),
       .paint =
           [=](const Spot& s) {
             const bool stripe = suit == WinterSuit::Elf && std::fmod(s.at.y * 5, 1.f) < 0.3f;
             return Cloth(stripe ? fabric.metal : fabric.cloth, s, 1.4f);
           },
       .bones = head.Head(),
       .pixels = {104, 72},
       .shadow = 0.4f});
  // Higher rings sit further back, so the brim leans with the cap. It swells from 0.112 to 0.139
  // and returns to 0.108, closing round the cap's open edge.
  const auto brim = [&](float y, float size) { return ring({0, y, -0.012f - 0.12f * (y - 0.07f)}, size); };
  head.surface.Add({.cells = {20, 6},
                    .shape = Tube({brim(0.108f, 0.112f), brim(0.104f, 0.130f), brim(0.084f, 0.139f),
                                   brim(0.058f, 0.138f), brim(0.042f, 0.127f), brim(0.042f, 0.108f)}),
                    .paint = Fur(fabric.fur),
                    .bones = head.Head(),
                    .pixels = {112, 32},
                    .shadow = 0.4f});
  // The rings lie on a sphere of radius 0.036, as with 0.020 up and 0.030 wide. Its middle is 0.02
  // below `end`, so the ball swallows the tip.
  const auto ball = [&](float up, float size) { return ring(end + Vec3(0, up - 0.02f, 0), size); };
  head.surface.Add(
      {.cells = {10, 8},
       .shape = Tube({ball(0.036f, 0), ball(0.032f, 0.016f), ball(0.020f, 0.030f), ball(0, 0.036f),
                      ball(-0.020f, 0.030f), ball(-0.032f, 0.016f), ball(-0.036f, 0)}),
       .paint = Fur(suit == WinterSuit::Elf ? fabric.metal : fabric.fur),
       .bones = head.Head(),
       .pixels = {32, 28}});
}

// It lies on the chest.
void AddLongBeard(Body& body) {
  body.surface.Add({.cells = {12, 10},
                    .shape =
                        [](Vec2 at) {
                          const float side = 1 - 2 * at.x, down = at.y;
                          // Half the beard's width: 0.082 at the top, about 0.075 halfway down and
                          // 0 at the end, where it closes to a point. The maximum keeps rounding
                          // from giving the root a negative number.
                          const float wide = 0.082f * std::sqrt(std::max(0.f, 1 - std::pow(down, 2.6f)));
                          const float curl = 0.006f * std::sin(side * 14 + down * 5);
                          // The sine pushes the beard forward most at a little over half its
                          // length, and the square of `side` bends its edges back round the chest.
                          return OnHead({side * wide, -0.088f - 0.190f * down,
                                         0.076f + 0.050f * std::sin(0.3f + 2.2f * down) -
                                             0.055f * side * side * (1 - 0.5f * down) + curl});
                        },
                    .paint =
                        [white = body.looks.hair](const Spot& s) {
                          const float lock = Noise(s.at.x * 13 + std::sin(s.at.y * 7), s.at.y * 3, 153);
                          return Shade(white,
                                       0.72f + 0.30f * lock + 0.10f * Noise(s.at.x * 50, s.at.y * 7, 154));
                        },
                    .bones = body.Head(),
                    .pixels = {64, 96},
                    .shadow = 0.4f});
}

}  // namespace

Model WinterCoat(WinterSuit suit, int race, const std::string& texture) {
  Body body(LooksOf(race));
  body.AddHead();
  DressUp(body, suit);
  return Finish(body.skeleton, body.surface, texture, 512);
}

// No head is added, so the model holds just the hair and the cap. The body is there to give them
// their place and their skeleton.
Model WinterCap(WinterSuit suit, int race, const std::string& texture) {
  Body head(LooksOf(race));
  AddHair(head, IsWoman(race) ? HairStyle::Ponytail : HairStyle::Cropped, Of(suit).cloth);
  AddPointedCap(head, suit);
  return Finish(head.skeleton, head.surface, texture, 256);
}

Model Candied(Weapon weapon, const std::string& texture) {
  Model held = Held(weapon, texture);
  Image& picture = held.picture;
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      Color32& pixel = picture.pixels[static_cast<size_t>(y * picture.width + x)];
      const Color color = ToColor(pixel);
      const float least = std::min({color.r, color.g, color.b}), most = std::max({color.r, color.g, color.b});
      // Nearly grey counts as metal. Steel of 0.74, 0.78, 0.84 spreads by 0.10, under 0.16 * 0.84
      // = 0.134, and is striped; gold spreads far more and stays. Pure black stays too, as 0 >= 0.
      // Only colour is tested, so other greyish pixels are striped as well.
      if (most - least >= 0.16f * most) continue;
      // Slanted stripes, repeating every 26 pixels down and about 43 across, with red for nearly
      // half of each.
      const float stripe = Between(std::fmod(float(x) * 0.6f + float(y), 26.f), 0, 12, 1.5f);
      // The old brightness carries over, so the painted light and shade still show through the
      // stripes.
      const float light = 0.55f + 0.5f * most;
      pixel = ToColor32(Shade(Lerp({0.98f, 0.96f, 0.93f}, {0.86f, 0.06f, 0.10f}, stripe), light));
    }
  return held;
}

Model Santa(const std::string& texture) {
  Looks looks{.stout = 1.28f};
  // Set before the body is made, because AddLongBeard takes its colour from body.looks.
  looks.hair = {0.95f, 0.94f, 0.92f};
  looks.skin = {0.95f, 0.70f, 0.56f};
  Body body(looks);
  body.AddHead();
  DressUp(body, WinterSuit::Santa);
  AddHair(body, HairStyle::Cropped, {});
  AddBeard(body);
  AddLongBeard(body);
  AddPointedCap(body, WinterSuit::Santa);
  return Finish(body.skeleton, body.surface, texture, 512);
}
