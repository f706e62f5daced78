/*
 * Dresses a body for a feast, builds its cap together with the hair, and turns a weapon's bare
 * metal to gold. Gala and GalaCap start from the looks of a race, hang surfaces on a Body and hand
 * its skeleton and surface to Finish. Braid, buttons and flowers are paint, not shape: a paint
 * takes a Spot and picks a colour from `at`, the place on the piece's own lattice, or from
 * `place`, the place in space.
 */
#include "people_gala.h"

#include <glm/gtc/constants.hpp>

#include "people_clothes.h"
#include "people_paint.h"

namespace {

constexpr Color red{0.62f, 0.06f, 0.10f}, blue{0.08f, 0.14f, 0.34f}, gold{0.90f, 0.68f, 0.30f},
    boots{0.12f, 0.09f, 0.09f}, fur{0.30f, 0.19f, 0.12f}, white{0.93f, 0.91f, 0.86f};

Color Fur(const Spot& s) {
  const float tuft = Noise(s.at.x * 34, s.at.y * 9, 131), hair = Noise(s.at.x * 140, s.at.y * 30, 132);
  return Shade(fur, 0.62f + 0.45f * tuft + 0.25f * hair);
}

// Cords across the breast, which end in loops, and buttons down the middle.
Color Braided(const Color& cloth, const Spot& s) {
  // Rows of cord are 34 mm apart. `part` runs from -0.5 to 0.5 within a row and is 0 at its
  // middle, so y = 1.139 gives row 33.5 and lies on a cord. `reach` grows with height, from 52 mm
  // at the waist to about 113 mm at y = 1.44.
  constexpr float apart = 0.034f;
  const float x = std::abs(s.place.x), y = s.place.y, row = y / apart, part = row - std::floor(row) - 0.5f;
  const float reach = 0.052f + 0.16f * std::max(0.f, y - 1.06f);
  if (s.place.z > 0 && y > 1.05f && y < 1.44f) {
    // Multiplying `part` by `apart` gives metres again, which keeps the buttons round. They are
    // tested before the cords, which would otherwise run over them.
    if (Spotted({x, part * apart}, Vec2(0.008f), 0.4f) > 0.5f) return Metal(gold, s);
    // Distance from a circle of 9 mm around the cord's end. The straight cord stops 9 mm short of
    // `reach`, just where this loop begins.
    const float loop = glm::length(Vec2(x - reach, part * apart)) - 0.009f;
    if ((x < reach - 0.009f && std::abs(part) < 0.13f) || std::abs(loop) < 0.0035f) return Metal(gold, s);
  }
  if (y > 1.455f) return Metal(gold, s);  // the collar
  return Cloth(cloth, s, 0.7f);
}

// A knot of cord, as it lies on sleeves and on thighs. `at`: from its middle, in its own height.
float Knot(Vec2 at) {
  // Both halves come from one, through the absolute x. Each stroke is a distance from a line; the
  // factor 1.7 squeezes the arch to a half width of 0.30 / 1.7, about 0.18.
  const float x = std::abs(at.x), arch = std::abs(glm::length(Vec2(x, at.y - 0.10f) * Vec2(1.7f, 1)) - 0.30f);
  // Outside heights 0.28 to 0.54 a whole 1 is added, far more than a stroke's 0.045, so the two
  // slanting lines end there.
  const float point =
      std::abs(x * 1.5f - (0.52f - at.y) * 0.42f) + (at.y < 0.28f || at.y > 0.54f ? 1.f : 0.f);
  const float loop = std::abs(glm::length(Vec2(x - 0.19f, at.y + 0.28f)) - 0.10f);
  // The nearest stroke wins. A distance of 0.045 gives 0, and 0.020 gives 1, which leaves a soft
  // edge between.
  return SmoothStep((0.045f - std::min({arch, point, loop})) * 40);
}

void DressUp(Body& body) {
  const bool woman = body.looks.woman;
  body.AddTrunk([](const Spot& s) { return s.place.y < 1.0f ? Cloth(red, s) : Braided(red, s); });
  body.AddArms([](const Spot& s) {
    // The knot's y grows against `at.y`, hence the subtraction. Its middle lies at 0.74 of the
    // sleeve, and one knot height is 1 / 2.6 of the lattice.
    const float knot = Knot({(s.at.x - 0.5f) * 2.4f, (0.74f - s.at.y) * 2.6f});
    return Lerp(Cloth(red, s, 0.8f), Metal(gold, s), knot);
  });
  AddCuffs(body, 0.72f, 0.98f, 0.008f, 0.004f,
           [](const Spot& s) { return std::abs(s.at.y - 0.5f) > 0.36f ? Metal(gold, s) : Cloth(blue, s); });
  body.AddHands(Glove(white));
  body.AddLegs([](const Spot& s) {
    const float side = std::abs(s.at.x - 0.25f);  // a cord down the outside
    if (side < 0.028f) return Metal(gold, s);
    const float knot = Tulip({(s.at.x - 0.5f) * 2.2f, (0.36f - s.at.y) * 3.0f});
    return Lerp(Cloth(blue, s, 0.5f), Metal(gold, s), knot);
  });
  body.AddFeet(
      [](const Spot& s) {
        // The boot's top edge rises from 0.425 at the back to 0.453 in front, and the gold trim
        // below follows it.
        const float edge = 0.425f + 0.028f * SmoothStep(s.place.z * 16);
        if (s.place.y > edge - 0.020f) return Metal(gold, s);
        return Shade(Leather(boots, s), 1.1f);
      },
      0.44f);
  const Paint skirt = [](const Spot& s) {
    if (s.at.y > 0.95f) return Metal(gold, s);
    if (s.at.y < 0.70f) return Cloth(red, s, 1.4f);
    // Twenty flowers stand around the hem, each centred in its twentieth: at.x = 0.125 gives 2.5,
    // the middle of the third one. The two tests above leave them the strip from 0.70 to 0.95.
    const float across = s.at.x * 20;
    return Lerp(Cloth(red, s, 0.8f), gold,
                Tulip({(across - std::floor(across) - 0.5f) * 0.9f, (0.82f - s.at.y) / 0.24f}));
  };
  // One paint serves both lengths. As it is measured on the lattice, trim and flowers keep their
  // share of the cloth whether it is long or short.
  if (woman)
    AddSkirt(body, 1.04f, 0.50f, 0.120f, skirt, {208, 112});
  else
    AddSkirt(body, 1.03f, 0.84f, 0.030f, skirt, {208, 64});
  AddBelt(body, 1.030f, 0.050f, [](const Spot& s) {
    const float cord = std::sin(s.at.y * 31);
    return std::fmod(s.at.x * 18, 1.f) < 0.24f ? Metal(gold, s) : Shade(Cloth(blue, s), 1 + 0.3f * cord);
  });
  AddScarf(body, 0.020f, Fur);
  // The second jacket hangs from the left shoulder.
  AddCape(body, -0.235f, 0.030f, 0.92f, [](const Spot& s) {
    if (s.at.x < 0.12f || s.at.x > 0.90f || s.at.y > 0.90f || s.at.y < 0.07f) return Fur(s);
    // Eleven rows of braid; a cord fills the middle fifth of its row and stays within 0.24 of the
    // cape's middle.
    const float row = s.at.y * 11, part = std::abs(row - std::floor(row) - 0.5f);
    if (part < 0.10f && std::abs(s.at.x - 0.5f) < 0.24f) return Metal(gold, s);
    return Cloth(blue, s, 0.8f);
  });
}

Vec3 OnHead(Vec3 from) { return headMiddle + from * headSize; }

void AddFurCap(Body& head) {
  const auto ring = [](float y, float size) {
    // The rings slide back as they rise, so the cap sits tilted. The first has size 0 and closes
    // the crown, and the last turns inwards under the fur.
    return Hoop{OnHead({0, y, -0.012f - 0.12f * (y - 0.07f)}), size * 0.95f, size * 1.05f, size * 1.07f};
  };
  head.surface.Add(
      {.cells = {18, 9},
       .shape = Tube({ring(0.172f, 0), ring(0.176f, 0.080f), ring(0.168f, 0.106f), ring(0.150f, 0.120f),
                      ring(0.090f, 0.126f), ring(0.060f, 0.124f), ring(0.050f, 0.104f)}),
       .paint = [](const Spot& s) { return s.at.y < 0.22f ? Cloth(red, s) : Fur(s); },
       .bones = head.Head(),
       .pixels = {128, 64},
       .shadow = 0.4f});
  // A feather, held by a jewel.
  const Vec3 root = OnHead({-0.040f, 0.095f, 0.118f});
  head.surface.Add(
      {.cells = {3, 7},
       .shape =
           [=](Vec2 at) {
             const float up = 1 - at.y, side = (at.x - 0.5f);
             // The sine's argument stays between 0.06 and 0.96 of a half turn, so the feather
             // keeps some width at both ends.
             const float wide = 0.050f * std::sqrt(std::max(0.f, std::sin((0.06f + 0.9f * up) * 3.1416f)));
             return root + Vec3(-0.02f * up + side * wide, 0.235f * up, -0.085f * up * up) * headSize;
           },
       .paint =
           [](const Spot& s) {
             const float quill = std::abs(s.at.x - 0.5f);
             return quill < 0.05f ? Shade(white, 0.7f)
                                  : Shade(white, 0.85f + 0.15f * std::sin(s.at.y * 90 + quill * 20));
           },
       .bones = head.Head(),
       .pixels = {24, 64},
       .shadow = 0.2f});
  // These rings are stacked forwards, along z, and the last has size 0, which closes the stone's
  // front. Up to 0.6 of the way is the gold setting.
  const auto jewel = [=](float z, float size) { return Hoop{root + Vec3(0, 0, z), size, size, size}; };
  head.surface.Add(
      {.cells = {8, 4},
       .shape = Tube({jewel(-0.012f, 0.018f), jewel(0.004f, 0.019f), jewel(0.010f, 0.010f), jewel(0.013f, 0)},
                     {0, 1, 0}),
       .paint = [](const Spot& s) { return s.at.y > 0.6f ? Shade(red, 1.6f) : Metal(gold, s); },
       .bones = head.Head(),
       .pixels = {24, 16}});
}

}  // namespace

// No hair is added here, since GalaCap brings it along with the cap.
Model Gala(int race, const std::string& texture) {
  Body body(LooksOf(race));
  body.AddHead();
  DressUp(body);
  return Finish(body.skeleton, body.surface, texture, 512);
}

Model GalaCap(int race, const std::string& texture) {
  Body head(LooksOf(race));
  AddHair(head, IsWoman(race) ? HairStyle::Ponytail : HairStyle::Cropped, gold);
  AddFurCap(head);
  return Finish(head.skeleton, head.surface, texture, 256);
}

// What is bare metal is gilded.
Model Gilded(Weapon weapon, const std::string& texture) {
  Model held = Held(weapon, texture);
  for (Color32& pixel : held.picture.pixels) {
    const Color color = ToColor(pixel);
    const float least = std::min({color.r, color.g, color.b}), most = std::max({color.r, color.g, color.b});
    // Greyish pixels count as metal: their channels differ by less than 16% of the brightest. So
    // 0.50, 0.48, 0.45 becomes 0.55, 0.41, 0.20, while brown wood stays as it was. Pure black
    // stays too, as 0 is not less than 0.
    if (most - least < 0.16f * most) pixel = ToColor32({most * 1.10f, most * 0.82f, most * 0.40f, 1});
  }
  return held;
}
