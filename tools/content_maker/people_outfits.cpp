/*
 * Dresses a body in the clothes of its job, coloured by a dye. Dress picks one of four functions
 * by job, and that function adds the garments piece by piece, giving each a paint: a function that
 * returns the colour of a single spot. Paints go by `place`, in metres on the body, or by `at`,
 * the share of the way across and down a piece. They test from the topmost detail to the plain
 * material, so the order of their returns decides what covers what.
 */
#include "people_outfits.h"

#include "people_clothes.h"
#include "people_paint.h"

namespace {

constexpr Color steel{0.60f, 0.63f, 0.68f}, gold{0.82f, 0.61f, 0.27f}, copper{0.72f, 0.42f, 0.24f},
    silver{0.70f, 0.72f, 0.78f};
constexpr Color brown{0.40f, 0.25f, 0.15f}, darkBrown{0.25f, 0.16f, 0.11f};

// One for each job, in the order of `clothes` in Dress. The three colours are the cloth, the base
// and the trim.
constexpr Dye ownDyes[]{
    {"Hagyományos viselet", "Traditional outfit", {0.60f, 0.11f, 0.09f}, steel, gold},
    {"Hagyományos viselet", "Traditional outfit", {0.09f, 0.27f, 0.29f}, {0.16f, 0.16f, 0.18f}, copper},
    {"Hagyományos viselet", "Traditional outfit", {0.34f, 0.16f, 0.46f}, {0.24f, 0.22f, 0.30f}, silver},
    {"Hagyományos viselet", "Traditional outfit", {0.13f, 0.34f, 0.56f}, {0.88f, 0.82f, 0.70f}, gold},
};
constexpr Dye commonDyes[]{
    {"Éjfél viselet", "Midnight outfit", {0.10f, 0.20f, 0.42f}, {0.22f, 0.25f, 0.33f}, silver},
    {"Smaragd viselet", "Emerald outfit", {0.05f, 0.42f, 0.25f}, {0.60f, 0.46f, 0.26f}, gold},
    {"Parázs viselet", "Ember outfit", {0.88f, 0.36f, 0.06f}, {0.16f, 0.13f, 0.13f}, {0.95f, 0.62f, 0.20f}},
    {"Havas viselet", "Snowy outfit", {0.86f, 0.90f, 0.95f}, {0.66f, 0.73f, 0.82f}, {0.28f, 0.48f, 0.76f}},
    {"Ibolya viselet", "Violet outfit", {0.46f, 0.20f, 0.64f}, {0.74f, 0.68f, 0.80f}, gold},
    {"Árnyék viselet", "Shadow outfit", {0.10f, 0.10f, 0.12f}, {0.17f, 0.17f, 0.20f}, {0.78f, 0.10f, 0.10f}},
    {"Napfény viselet",
     "Sunlight outfit",
     {0.94f, 0.74f, 0.16f},
     {0.92f, 0.89f, 0.82f},
     {0.62f, 0.28f, 0.10f}},
    {"Tenger viselet", "Seaside outfit", {0.08f, 0.56f, 0.60f}, {0.84f, 0.85f, 0.80f}, silver},
    {"Rubin viselet", "Ruby outfit", {0.58f, 0.03f, 0.12f}, {0.20f, 0.16f, 0.20f}, gold},
    {"Erdei viselet", "Forest outfit", {0.26f, 0.36f, 0.12f}, {0.38f, 0.25f, 0.14f}, copper},
    {"Hajnal viselet", "Dawn outfit", {0.88f, 0.46f, 0.50f}, {0.94f, 0.86f, 0.80f}, gold},
    {"Jeges viselet", "Frosty outfit", {0.52f, 0.78f, 0.94f}, {0.30f, 0.40f, 0.56f}, {0.90f, 0.94f, 0.98f}},
    {"Sivatagi viselet",
     "Desert outfit",
     {0.80f, 0.62f, 0.36f},
     {0.52f, 0.22f, 0.13f},
     {0.92f, 0.84f, 0.66f}},
    {"Bíbor viselet", "Magenta outfit", {0.72f, 0.08f, 0.42f}, {0.17f, 0.12f, 0.21f}, {0.92f, 0.72f, 0.82f}},
    {"Viharos viselet", "Stormy outfit", {0.42f, 0.47f, 0.52f}, {0.25f, 0.28f, 0.33f}, {0.95f, 0.84f, 0.22f}},
};
// The one added is the job's own dye, number 0, which comes before the common ones.
static_assert(std::size(commonDyes) + 1 == dyes);

// Bands of metal that lie over each other, `high` m each.
Color Bands(const Color& color, const Spot& spot, float high) {
  // `part` grows from 0 at the top of a band to 1 at its lower edge. The top is dark, as if under
  // the band above, and the last tenth darkens again. With bands of 0.052 m, a height of 1.066 m
  // is row 20.5, so `part` is 0.5 and the metal gets its full 1.06.
  const float row = spot.place.y / high, part = 1 - (row - std::floor(row));
  return Shade(Metal(color, spot),
               (0.70f + 0.36f * SmoothStep(part * 3)) * (1 - 0.45f * SmoothStep((part - 0.90f) * 12)));
}

// How high a breastplate reaches: it leaves the throat free.
float Neckline(float x) { return 1.435f - 2.2f * std::max(0.f, 0.07f - std::abs(x)); }

bool Near(float value, float line, float width) { return std::abs(value - line) < width; }

// A breastplate over bands, with gilded rims.
Color Cuirass(const Color& plate, const Color& rim, const Spot& spot) {
  const float x = std::abs(spot.place.x), y = spot.place.y;
  // The plate ends at 1.205 m in the middle and higher towards the sides: 1.247 m at 0.15 m from
  // the middle.
  const float neck = Neckline(x), lower = 1.205f + 0.28f * x;
  // The rims are tested before the bands and the plate, which would otherwise cover half of each.
  if (Near(y, neck, 0.009f) || Near(y, lower, 0.008f)) return Metal(rim, spot);
  if (y < lower) return Bands(plate, spot, 0.052f);
  // A bright ridge down the middle, with a dark groove 2 cm to either side; `x` has no sign here,
  // so one term draws both grooves.
  const float ridge =
      1 + 0.20f * std::exp(-x * x * 3000) - 0.16f * std::exp(-(x - 0.02f) * (x - 0.02f) * 5000);
  return Shade(Metal(plate, spot), ridge);
}

// Cloth with a hem of metal thread along its lower edge.
Color Hemmed(const Color& cloth, const Color& hem, const Spot& spot, float folds = 1) {
  // From the lower edge up: a dark fold, the metal thread, then a thin shadow on the cloth just
  // above it.
  if (spot.at.y > 0.965f) return Shade(hem, 0.7f);
  if (spot.at.y > 0.90f) return Metal(hem, spot);
  return Shade(Cloth(cloth, spot, folds), spot.at.y > 0.87f ? 0.72f : 1.04f - 0.16f * spot.at.y);
}

// Tells the rims of a plate from its middle.
bool OnRim(const Spot& spot, float across, float down) {
  // The upper edge has no rim. With 0.05 and 0.15, the rim is the outer twentieth on both sides
  // and everything below 0.85.
  return std::abs(spot.at.x - 0.5f) > 0.5f - across || spot.at.y > 1 - down;
}

Paint Plate(const Color& color, const Color& rim, float across, float down) {
  // Copies the colours, so the paint stays valid after the arguments are gone. The other paints
  // made here do the same.
  return [=](const Spot& s) { return OnRim(s, across, down) ? Metal(rim, s) : Metal(color, s); };
}

// `shaft` is the height of the boot in m and has to match the one given to AddFeet, or the rim
// isn't at the top edge.
Paint Boots(const Color& leather, const Color& shin, const Color& rim, float shaft) {
  return [=](const Spot& s) {
    if (s.place.y > shaft - 0.022f) return Metal(rim, s);
    // The shin plate is at the front alone, and starts above the ankle.
    if (s.place.z > 0.012f && s.place.y > 0.13f) return Metal(shin, s);
    if (s.place.y < 0.016f) return Shade(darkBrown, 0.6f);
    return Leather(leather, s);
  };
}

Paint Belt(const Color& leather, const Color& buckle) {
  return [=](const Spot& s) {
    const float x = std::abs(s.at.x - 0.5f);
    // The middle of the buckle is darker, which makes the rest look like a frame.
    if (x < 0.042f) return Shade(Metal(buckle, s), x < 0.024f && std::abs(s.at.y - 0.5f) < 0.2f ? 0.55f : 1);
    // Two lines of stitches, at 0.18 and 0.82 of the width of the belt; the sine breaks each into
    // about 64 dashes.
    const bool stitch = std::abs(std::abs(s.at.y - 0.5f) - 0.32f) < 0.06f && std::sin(s.at.x * 400) > 0;
    return Shade(Leather(leather, s), stitch ? 1.5f : 1);
  };
}

void DressWarrior(Body& body, const Dye& dye) {
  // These names hide the constants of the file, so steel and gold follow the dye here, while brown
  // and darkBrown stay the same for all dyes.
  const Color red = dye.cloth, steel = dye.base, gold = dye.trim, skin = body.looks.skin;
  body.AddTrunk([=](const Spot& s) {
    // The extra 0.009 m is half the width of the rim that Cuirass draws along the neckline;
    // without it the upper half would be cloth.
    const bool plated = s.place.y < Neckline(s.place.x) + 0.009f && s.place.y > 1.0f;
    return plated ? Cuirass(steel, gold, s) : Cloth(red, s);
  });
  body.AddArms([=](const Spot& s) {
    // Cloth down to 0.495, a gold band to 0.53, and bare skin from there to the hand.
    if (s.at.y > 0.53f) return skin;
    return s.at.y > 0.495f ? Metal(gold, s) : Cloth(red, s, 1.4f);
  });
  AddCuffs(body, 0.28f, 0.98f, 0.009f, 0.004f, [=](const Spot& s) {
    return s.at.y < 0.15f || s.at.y > 0.85f ? Metal(gold, s) : Metal(steel, s);
  });
  body.AddHands(Glove(brown));
  body.AddLegs([=](const Spot& s) { return Cloth({0.22f, 0.18f, 0.18f}, s); });
  body.AddFeet(Boots(brown, steel, gold, 0.40f), 0.40f);
  AddSkirt(body, 1.03f, 0.66f, 0.050f, [=](const Spot& s) { return Hemmed(red, gold, s, 1.6f); });
  const auto tasset = [=](const Spot& s) {
    return OnRim(s, 0.07f, 0.06f) ? Metal(gold, s) : Bands(steel, s, 0.062f);
  };
  AddPanels(body, {0.335f, 0.465f, 1.01f, 0.745f, 0.048f}, tasset);
  AddPanels(body, {0.175f, 0.310f, 1.01f, 0.745f, 0.048f}, tasset);
  AddBelt(body, 1.030f, 0.056f, Belt(darkBrown, gold));
  AddShoulders(body, 0.098f, 2, Plate(steel, gold, 0.05f, 0.15f));
  AddScarf(body, 0.025f, [=](const Spot& s) { return Cloth(Shade(red, 1.15f), s, 2); });
  AddCape(body, -0.150f, 0.150f, 0.62f, [=](const Spot& s) {
    // Centres the emblem at a height of 1.10 m and scales it so that 0.34 m is one unit: a spot at
    // 1.27 m gets 0.5.
    const Vec2 emblem = Vec2(s.place.x, s.place.y - 1.10f) / 0.34f;
    if (s.at.x < 0.05f || s.at.x > 0.95f) return Metal(gold, s);
    return Lerp(Hemmed(red, gold, s, 0.6f), Shade(gold, 0.95f), Tulip(emblem));
  });
}

// Leather with seams, and a strap from the right shoulder to the left hip.
Paint Jerkin(const Color& leather, const Color& skin) {
  return [=](const Spot& s) {
    const float x = s.place.x, y = s.place.y;
    const bool front = s.place.z > 0;
    // The front opens in a V down to 1.34 m, and closes 0.075 m from the middle. The back is
    // straight at 1.46 m.
    const float neck = 1.46f - (front ? 1.6f * std::max(0.f, 0.075f - std::abs(x)) : 0);
    if (y > neck) return skin;
    // This is the constant of the file, so the edge stays copper whatever the dye.
    if (y > neck - 0.012f) return Leather(copper, s);
    const float strap = std::abs((front ? x : -x) * 0.80f - (y - 1.24f) * 0.60f);
    // 0.80 and 0.60 form a unit vector, so `strap` is a distance in m: the strap is 34 mm wide,
    // with 4 mm of darker edge on each side.
    if (strap < 0.017f) return Shade(Leather(brown, s), strap > 0.013f ? 0.6f : 1.1f);
    // Two seams, nearest to each other at 1.12 m, where they are 0.062 m from the middle; 0.20 m
    // higher they are at 0.082 m.
    const float seam = std::abs(std::abs(x) - 0.062f - 0.10f * std::abs(y - 1.12f));
    if (seam < 0.0035f) return Shade(leather, 0.55f);
    return Leather(y < 1.205f ? Shade(leather, 0.8f) : leather, s);
  };
}

void DressAssassin(Body& body, const Dye& dye) {
  // The scarf and the cape take a pale tone that keeps 28% of the trim, so they change a little
  // with the dye.
  const Color teal = dye.cloth, coal = dye.base, copper = dye.trim, skin = body.looks.skin,
              sand = Lerp(dye.trim, {0.86f, 0.80f, 0.68f}, 0.72f);
  const bool woman = body.looks.woman;
  body.AddTrunk(Jerkin(teal, skin));
  body.AddArms([=](const Spot& s) {
    if (s.at.y > 0.60f) return Leather(coal, s);
    if (s.at.y > 0.575f) return Metal(copper, s);
    return woman ? skin : Cloth(Shade(teal, 0.75f), s);
  });
  AddCuffs(body, 0.38f, 0.95f, 0.007f, 0, [=](const Spot& s) {
    // The factor is close to three times pi, so the sine is near zero at 0, 1/3, 2/3 and 1: copper
    // at both ends and twice between.
    return std::abs(std::sin(s.at.y * 9.42f)) < 0.35f ? Leather(copper, s) : Leather(brown, s);
  });
  body.AddHands(Glove(coal));
  body.AddLegs([=](const Spot& s) {
    if (Near(s.place.y, 0.700f, 0.014f)) return Leather(brown, s);  // a strap around the thigh
    return Cloth(coal, s, 0.8f);
  });
  body.AddFeet(
      [=](const Spot& s) {
        if (s.place.y > 0.425f) return Leather(copper, s);
        // Straps about 14 mm wide, one every 66 mm up the boot.
        if (s.place.y > 0.14f && std::sin(s.place.y * 95) > 0.80f) return Leather(copper, s);
        return Leather(brown, s);
      },
      0.45f);
  AddSkirt(body, 1.03f, woman ? 0.80f : 0.76f, 0.040f,
           [=](const Spot& s) { return Hemmed(teal, copper, s); });
  AddPanels(body, {0.03f, 0.17f, 1.02f, 0.56f, 0.070f}, [=](const Spot& s) {
    return OnRim(s, 0.07f, 0.04f) ? Leather(copper, s) : Cloth(Shade(teal, 1.2f), s);
  });
  AddBelt(body, 1.035f, 0.048f, Belt(brown, copper));
  AddShoulders(body, 0.078f, 1,
               [=](const Spot& s) { return OnRim(s, 0.06f, 0.14f) ? Metal(copper, s) : Leather(coal, s); });
  AddScarf(body, 0.030f, [=](const Spot& s) { return Cloth(sand, s, 2.2f); });
  AddCape(
      body, 0.015f, 0.070f, 0.80f,
      [=](const Spot& s) { return Cloth(Shade(sand, s.at.y > 0.93f ? 0.6f : 1), s, 1.4f); }, true);
}

// A line of runes that burn in the cloth: `down` of them.
Color Runes(const Color& cloth, const Color& glow, const Spot& s, float down) {
  // `part` and `x` are distances from the middle of a rune, so one formula draws all four of its
  // quarters alike.
  const float y = s.at.y * down, part = std::abs(y - std::floor(y) - 0.5f), x = std::abs(s.at.x - 0.5f);
  const float stroke = std::abs(x * 1.6f + part * 0.9f - 0.33f);
  // The brighter of two shapes: the outline of a diamond, and a small core inside it.
  const float lit = std::max(SmoothStep((0.055f - stroke) * 26), SmoothStep((0.05f - x - part * 0.4f) * 30));
  // A faint glow, strongest along the middle and gone at a third of the width to either side, lies
  // under the lit strokes.
  return Lerp(Lerp(cloth, glow, 0.22f * SmoothStep(1 - x * 3)), glow, 0.9f * lit);
}

void DressSura(Body& body, const Dye& dye) {
  // `glow` is the cloth colour made much brighter and a little whiter, so the runes burn in the
  // tone of the dye.
  const Color dark = dye.base, night = Shade(dark, 0.56f), violet = dye.cloth, silver = dye.trim,
              glow = Lerp(Shade(violet, 2.6f), {1, 1, 1}, 0.15f);
  body.AddTrunk([=](const Spot& s) {
    // Cuirass paints plate above its neck rim too. Here it is kept up to 1.45 m, so this armour
    // covers more of the neck than the warrior's.
    if (s.place.y > 1.45f || s.place.y < 1.0f) return Cloth(night, s);
    return Cuirass(dark, silver, s);
  });
  body.AddArms([=](const Spot& s) {
    return s.at.y > 0.48f && s.at.y < 0.52f ? Metal(silver, s) : Cloth(violet, s, 1.3f);
  });
  AddCuffs(body, 0.10f, 0.98f, 0.010f, 0.010f, [=](const Spot& s) {
    return s.at.y < 0.12f || s.at.y > 0.88f ? Metal(silver, s) : Metal(dark, s);
  });
  body.AddHands(Glove(night));
  body.AddLegs([=](const Spot& s) { return Cloth(night, s); });
  body.AddFeet(Boots(night, dark, silver, 0.42f), 0.42f);
  AddSkirt(body, 1.03f, 0.48f, 0.085f, [=](const Spot& s) {
    // The edge waves between 0.85 and 0.95 of the length, about twelve times around the skirt.
    const float teeth = 0.90f + 0.05f * std::sin(s.at.x * 75);
    if (s.at.y > teeth) return Cloth(Shade(violet, 1.4f), s);
    return Shade(Cloth(night, s, 1.8f), 1.25f - 0.3f * s.at.y);
  });
  AddPanels(body, {0.405f, 0.498f, 1.02f, 0.52f, 0.085f}, [=](const Spot& s) {
    return OnRim(s, 0.08f, 0.04f) ? Metal(silver, s) : Runes(Cloth(Shade(violet, 0.8f), s), glow, s, 5);
  });
  AddBelt(body, 1.035f, 0.060f, Belt(night, silver));
  AddShoulders(body, 0.106f, 3, Plate(dark, silver, 0.05f, 0.13f));
  AddScarf(body, 0.034f, [=](const Spot& s) { return Cloth(violet, s, 1.5f); });
}

// A robe whose left side lies over the right one.
Paint Wrapped(const Color& cloth, const Color& hem, const Color& skin) {
  return [=](const Spot& s) {
    const float x = s.place.x, y = s.place.y;
    const auto band = [](float across, float down) {
      return std::abs(across * 0.92f + (down - 1.36f) * 0.39f) < 0.017f;
    };
    // The first band runs the whole way down, the edge of the side that lies on top. The mirrored
    // one stops at 1.36 m, where it goes under the other.
    if (s.place.z > 0 && (band(x, y) || (y > 1.36f && band(-x, y)))) return Cloth(hem, s);
    // The skin shows between the two bands. 0.43 is about 0.39 / 0.92, the slope of the bands, so
    // the opening closes where they cross; at 1.46 m it is 0.043 m to each side.
    if (s.place.z > 0 && std::abs(x) < (y - 1.36f) * 0.43f) return skin;
    if (y > 1.475f) return Cloth(hem, s);
    return Cloth(cloth, s, 1.3f);
  };
}

void DressShaman(Body& body, const Dye& dye) {
  // The robe takes the base colour here and the cloth colour goes to the hems, the legs and the
  // cape, unlike with the other jobs.
  const Color ivory = dye.base, azure = dye.cloth, gold = dye.trim, skin = body.looks.skin;
  body.AddTrunk(Wrapped(ivory, azure, skin));
  body.AddArms([=](const Spot& s) { return s.at.y > 0.74f ? skin : Cloth(ivory, s, 1.4f); });
  AddCuffs(body, -0.10f, 0.92f, 0.012f, 0.058f, [=](const Spot& s) {
    return s.at.y > 0.90f ? Metal(gold, s) : Cloth(s.at.y > 0.62f ? azure : ivory, s, 1.6f);
  });
  body.AddHands(BareHand(skin));
  body.AddLegs([=](const Spot& s) { return Cloth(Shade(azure, 0.7f), s); });
  body.AddFeet(
      [=](const Spot& s) { return s.place.y > 0.25f ? Metal(gold, s) : Leather(Shade(ivory, 0.72f), s); },
      0.27f);
  AddSkirt(body, 1.04f, 0.36f, 0.105f,
           [=](const Spot& s) {
             // A gold line above a broad hem; the rest of the skirt gets slightly darker on its
             // way down.
             if (s.at.y > 0.80f && s.at.y < 0.86f) return Metal(gold, s);
             return s.at.y >= 0.86f ? Cloth(azure, s) : Shade(Cloth(ivory, s, 1.8f), 1.05f - 0.12f * s.at.y);
           },
           {176, 112});
  AddPanels(body, {0.425f, 0.499f, 1.06f, 0.44f, 0.100f},
            [=](const Spot& s) { return OnRim(s, 0.10f, 0.05f) ? Metal(gold, s) : Cloth(azure, s); });
  AddWrap(
      body, {{1.135f, 0.002f}, {1.125f, 0.014f}, {1.06f, 0.024f}, {1.000f, 0.036f}, {0.985f, 0.018f}},
      {16, 4},
      [=](const Spot& s) { return s.at.y < 0.2f || s.at.y > 0.8f ? Metal(gold, s) : Cloth(azure, s, 1.5f); },
      {160, 48});
  AddCape(
      body, 0.02f, 0.075f, 0.70f,
      [=](const Spot& s) { return s.at.y > 0.90f ? Metal(gold, s) : Cloth(azure, s); }, true);
}

}  // namespace

// Neither number is checked: `job` must be 0 to 3 and `dye` from 0 to `dyes` - 1. Dye 1 is the
// first of the common ones. The reference points into a constant table, so it stays valid.
const Dye& DyeOf(int job, int dye) { return dye == 0 ? ownDyes[job] : commonDyes[dye - 1]; }

void Dress(Body& body, int job, int dye) {
  // The job is the index, so this order must stay that of `ownDyes`; a swap in one alone would
  // give a job the colours of another.
  constexpr std::array clothes{DressWarrior, DressAssassin, DressSura, DressShaman};
  clothes[static_cast<size_t>(job)](body, DyeOf(job, dye));
}
