/*
 * Paints the flake and star pictures and turns two colour tables into particle effects, one file
 * for each row. Around builds the effects that fall or rise about a person, Along those that cling
 * to a weapon, and both take a Hue and return two layers, a soft glow and the moving particles.
 * MakeWinterEffects writes the pictures to the paths the layers name as textures, then numbers the
 * effect files by row, so the order of the tables is part of the output.
 */
#include "winter_effects.h"

#include "assets/content_path.h"
#include "assets/fixed_effects.h"
#include "brushes.h"
#include "catalogues.h"
#include "companions/asset_library/effect_file.h"
#include "companions/item_list.h"
#include "content_folder.h"
#include "effect_pictures.h"
#include "paint.h"
#include "tga.h"

namespace {

const std::string flake = "skills/effects/items/flake.tga", star = "skills/effects/items/star.tga",
                  glow = "skills/effects/items/glow.tga";
constexpr int shining = 2;  // an RGB scale that outshines the day

Image Flake() {
  return Paint(64, 64, [](Vec2 at) {
    const Vec2 from = at - 0.5f;
    const float haze = 0.25f * std::exp(-30 * glm::dot(from, from));
    // White throughout, so the layer's colours alone give the tint and only the opacity draws the
    // shape. The haze adds up to 0.25 in the middle, hence the cap at 1.
    return Color{1, 1, 1, std::min(1.f, Snowflake(from) + haze)};
  });
}

struct Hue {
  Color near, far;
  bool flakes;  // else sparks
  float falls;  // m/s; below 0 they rise
};
// The row decides the file number: the first becomes winterAura, the sixth winterAura + 5. A row
// put in between would renumber all that follow it.
constexpr Hue hues[]{
    {{0.92f, 0.96f, 1.00f}, {0.62f, 0.80f, 1.00f}, true, 0.55f},
    {{1.00f, 0.95f, 0.72f}, {0.56f, 0.70f, 1.00f}, false, 0.9f},
    {{0.55f, 1.00f, 0.52f}, {0.12f, 0.62f, 0.30f}, true, 0.30f},
    {{1.00f, 0.74f, 0.30f}, {1.00f, 0.28f, 0.08f}, false, -0.5f},
    {{1.00f, 0.90f, 0.42f}, {1.00f, 0.60f, 0.12f}, false, 0.8f},
    {{0.46f, 1.00f, 0.80f}, {0.66f, 0.36f, 1.00f}, true, -0.25f},
};
// Of weapons: what sparks, and in which colours
constexpr Hue shines[]{
    {{1.00f, 0.92f, 0.60f}, {1.00f, 0.60f, 0.16f}, false, 0},
    {{0.90f, 0.97f, 1.00f}, {0.44f, 0.74f, 1.00f}, true, 0},
    {{0.60f, 1.00f, 0.56f}, {0.10f, 0.60f, 0.28f}, true, 0},
    {{1.00f, 0.80f, 0.40f}, {1.00f, 0.40f, 0.10f}, false, 0},
    {{1.00f, 0.46f, 0.46f}, {0.95f, 0.10f, 0.14f}, true, 0},
    {{0.50f, 1.00f, 0.84f}, {0.70f, 0.40f, 1.00f}, false, 0},
};

EffectColor Faded(const Color& color, float opaque) { return {color.r, color.g, color.b, opaque}; }

EffectFile Around(const Hue& hue) {  // from over the head down to the ground, or the other way
  // At 24 a second and at most 2.9 seconds each, nearly 70 live at once, which is the capacity.
  // Change the three together.
  EffectLayer falls{.texture = hue.flakes ? flake : star,
                    .scale = shining,
                    .capacity = 70,
                    .rate = 24,
                    .life = {2.2f, 2.9f}};
  // Falling particles start above and rising ones below. At 0.55 m/s a flake sinks 1.2 to 1.6 m in
  // its life, from 0.85 to about -0.36 or -0.75, before spread and sway.
  falls.place = {0, hue.falls > 0 ? 0.85f : -0.95f, 0};
  falls.area = {0.62f, 0.15f, 0.62f};
  // A positive `falls` means downwards while y points up, hence the minus.
  falls.velocity = {0, -hue.falls, 0};
  falls.spread = {0.10f, 0.08f, 0.10f};
  falls.sway = 0.12f;
  falls.size = {0.05f, 0.12f};
  falls.turns = 90;
  falls.flicker = hue.flakes ? 0.1f : 0.5f;
  falls.colors = {Faded(hue.near, 0), Faded(hue.near, 0.95f), Faded(hue.far, 0.9f), Faded(hue.far, 0)};
  EffectLayer halo{.texture = glow, .scale = shining, .capacity = 4, .rate = 1.3f, .life = {2, 2.4f}};
  halo.size = {1.7f, 2.1f};
  halo.colors = {Faded(hue.far, 0), Faded(hue.far, 0.20f), Faded(hue.near, 0)};
  return {.duration = 1, .layers = {halo, falls}};
}

// A weapon is as long as `whole`, whatever its size.
EffectFile Along(const Hue& hue) {
  // All lengths below are multiples of this, such as 0.48 * 0.01 = 0.0048 for the sparks' area
  // along y. Growth, turns and flicker are no lengths and stay unscaled.
  constexpr float whole = 0.01f;
  EffectLayer sparks{.texture = hue.flakes ? flake : star,
                     .scale = shining,
                     .capacity = 48,
                     .rate = 42,
                     .life = {0.5f, 1.0f}};
  sparks.area = {0.35f * whole, 0.48f * whole, 0.35f * whole};
  sparks.size = {0.07f * whole, 0.15f * whole};
  sparks.growth = {0.3f, 1, 0.4f};
  sparks.turns = 120;
  sparks.flicker = 0.4f;
  sparks.colors = {Faded(hue.near, 0), Faded(hue.near, 1), Faded(hue.far, 0.9f), Faded(hue.far, 0)};
  EffectLayer shine{.texture = glow, .scale = shining, .capacity = 12, .rate = 14, .life = {0.7f, 0.9f}};
  shine.area = {0, 0.42f * whole, 0};
  shine.size = {0.26f * whole, 0.40f * whole};
  shine.colors = {Faded(hue.far, 0), Faded(hue.far, 0.34f), Faded(hue.far, 0)};
  return {.duration = 1, .layers = {shine, sparks}};
}

}  // namespace

void MakeWinterEffects(const ContentFolder& assets) {
  assets.Write(flake, WriteTga(Flake()));
  assets.Write(star, WriteTga(Spark()));
  const auto write = [&](int id, const EffectFile& effect) {
    assets.Write(HashName(std::string(seasonFolder) + "definitions/", id, fileDigits, ".qzs"),
                 WriteEffect(effect));
  };
  // The number rises after each use, so the first row gets the base number itself. The two bases
  // must lie at least six apart, or one table would overwrite files of the other.
  for (int id = practice_items::winterAura; const Hue& hue : hues) write(id++, Around(hue));
  for (int id = practice_items::winterGlow; const Hue& hue : shines) write(id++, Along(hue));
}
