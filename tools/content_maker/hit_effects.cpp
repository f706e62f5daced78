/*
 * Builds the particle effects of a fight from numbers and writes them, with two catalogues, into
 * the content folder. MakeHitEffects makes the Pictures first, because the layers take their
 * texture names from them. Burst, Sparks and Dust give half-finished layers, which functions such
 * as Hit, StoneBursts and Ascent adjust and gather into an EffectFile. MakePresentation and
 * MakeGrades write such files, note each in a catalogue as they go and write the catalogue last,
 * when its entries are complete.
 */
#include "hit_effects.h"

#include <array>

#include "assets/fixed_effects.h"
#include "combat/gain_effects.h"
#include "combat/presentation_catalogue.h"
#include "companions/asset_library/effect_file.h"
#include "content_folder.h"
#include "effect_meshes.h"
#include "effect_pictures.h"
#include "engine/json/record.h"

namespace {

// Constructing it runs WriteEffectPicture for each picture and keeps the returned names for the
// layers, so it is built once and passed by reference. Members initialize in the order of their
// declaration; keep both lists in the same order.
struct Pictures {
  explicit Pictures(const ContentFolder& assets)
      : glow(WriteEffectPicture(assets, Glow())),
        spark(WriteEffectPicture(assets, Spark())),
        impact(WriteEffectPicture(assets, Impact())),
        ring(WriteEffectPicture(assets, Ring())),
        beam(WriteEffectPicture(assets, Beam())),
        puff(WriteEffectPicture(assets, Puffs())),
        splinter(WriteEffectPicture(assets, Splinters())) {}
  std::string glow, spark, impact, ring, beam, puff, splinter;
};

using Colors = std::vector<EffectColor>;
// The last alpha of 0 lets a flash fade out instead of stopping dead.
const Colors whiteHot{{1, 0.98f, 0.9f, 1}, {1, 0.9f, 0.6f, 0.9f}, {1, 0.6f, 0.25f, 0}};

// So many at once; most effects of a fight are over in a moment.
EffectLayer Burst(const std::string& picture, int count, EffectRange life, EffectRange size) {
  // Emission time times rate gives the count: 14 sparks are 0.014 at a rate of 1000. Capacity is
  // the same number, so change `count` rather than one of the three alone.
  return {.texture = picture,
          .target = adds,
          .capacity = count,
          .emits = static_cast<float>(count) / 1000,
          .rate = 1000,
          .life = life,
          .size = size};
}

// Sparks that fly and fall.
EffectLayer Sparks(const Pictures& pictures, int count, float speed) {
  EffectLayer sparks = Burst(pictures.glow, count, {0.22f, 0.5f}, {0.08f, 0.14f});
  sparks.velocity = {0, 0.4f * speed, 0};
  sparks.spread = {speed, 0.6f * speed, speed};
  // Bends the sparks down. OrbArrives overwrites it with 0.6 so that its sparks drift upwards
  // instead.
  sparks.pull = {0, -9, 0};
  sparks.drag = 2;
  sparks.stretch = 0.07f;
  sparks.colors = {{1, 0.95f, 0.75f, 1}, {1, 0.75f, 0.3f, 1}, {1, 0.35f, 0.08f, 0}};
  return sparks;
}

EffectLayer Dust(const Pictures& pictures, int count, EffectRange size, EffectColor color) {
  // The life is only a start: StoneBursts sets a longer one, but keeps the drag, growth and turns
  // given here.
  EffectLayer dust = Burst(pictures.puff, count, {0.5f, 0.9f}, size);
  dust.pictures = puffs;
  dust.target = covers;
  dust.drag = 3;
  dust.growth = {0.4f, 1, 1.3f};
  // Only the alpha goes to 0, so the dust thins out in its own color and does not darken.
  EffectColor gone = color;
  gone.a = 0;
  dust.colors = {color, color, gone};
  dust.turns = 40;
  return dust;
}

// ---- Hits

// The effect stands at the victim's feet and looks at the attacker.
EffectFile Hit(const Pictures& pictures, EffectVector place, float size) {
  // Equal ends of a range leave nothing to chance: the flash lives exactly 0.18 and the ring below
  // exactly 0.22.
  EffectLayer flash = Burst(pictures.impact, 1, {0.18f, 0.18f}, {1.2f * size, 1.2f * size});
  flash.growth = {0.5f, 1, 1.1f, 1};
  flash.colors = whiteHot;
  flash.turns = 1;
  EffectLayer wave = Burst(pictures.ring, 1, {0.22f, 0.22f}, {1.0f * size, 1.0f * size});
  wave.growth = {0.25f, 0.8f, 1};
  wave.colors = {{1, 0.9f, 0.7f, 0}, {1, 0.8f, 0.5f, 0.35f}, {1, 0.7f, 0.4f, 0}};
  EffectLayer sparks = Sparks(pictures, 14, 3.4f * size);
  // Against the z of 0.3 at which MakeHitEffects puts the blow, so the sparks as a whole fly back
  // past the victim.
  sparks.velocity.z = -2.4f * size;
  EffectFile effect{.duration = 0.5f, .layers = {wave, flash, sparks}};
  // Done last over the finished list, so the layers share one center; a place set on a layer
  // further up would be lost here.
  for (EffectLayer& layer : effect.layers) layer.place = place;
  return effect;
}

// ---- Stones

// The worse the stone fares, the thicker and the hotter; `phase` is 0 to 3.
EffectFile StoneSmoke(const Pictures& pictures, int phase) {
  // `worse` runs from 0 to 1. Phase 0 gives a smoke rate of 5, tone 1 and a peak alpha of 0.35;
  // phase 3 gives 12, 0.35 and 0.8. Far beyond 3 the tone would drop below 0.
  const float worse = static_cast<float>(phase) / 3;
  // The capacity has to hold rate times longest life: at the worst 12 * 2.6 = 31.2, just under 32.
  // Raise it along with either of them.
  EffectLayer smoke{.texture = pictures.puff, .pictures = puffs, .target = covers, .capacity = 32};
  smoke.rate = 5 + 7 * worse;
  smoke.life = {1.8f, 2.6f};
  smoke.place = {0, 1.2f, 0};
  smoke.area = {0.65f, 0.7f, 0.65f};
  smoke.velocity = {0, 0.6f + 0.5f * worse, 0};
  smoke.spread = {0.15f, 0.1f, 0.15f};
  smoke.sway = 0.15f;
  smoke.size = {0.6f, 0.9f};
  smoke.growth = {0.5f, 1.2f, 1.8f};
  const float tone = 1 - 0.65f * worse;
  smoke.colors = {{0.62f * tone, 0.46f * tone, 0.78f * tone, 0},
                  {0.62f * tone, 0.46f * tone, 0.78f * tone, 0.35f + 0.45f * worse},
                  {0.6f * tone, 0.5f * tone, 0.72f * tone, 0}};
  smoke.turns = 30;

  // The same reckoning as for the smoke: at phase 3 it is 20 * 1.5 = 30, the whole capacity.
  EffectLayer motes{.texture = pictures.glow, .target = adds, .capacity = 30};
  motes.rate = 5 + 15 * worse;
  motes.life = {0.9f, 1.5f};
  motes.place = {0, 0.9f, 0};
  motes.area = {0.7f, 0.8f, 0.7f};
  motes.velocity = {0, 0.9f + worse, 0};
  motes.spread = {0.25f, 0.3f, 0.25f};
  motes.sway = 0.35f;
  motes.size = {0.12f, 0.2f};
  motes.growth = {1, 0.8f, 0.3f};
  motes.colors = {{1, 0.7f, 0.4f, 1}, {1, 0.55f, 0.2f, 1}, {1, 0.25f, 0.2f, 0}};

  // At most 2 * 1.4 = 2.8 of these live at once. Each fades in from alpha 0 and out again, so the
  // overlap hides where one ends.
  EffectLayer heart{.texture = pictures.glow, .target = adds, .capacity = 3, .rate = 2, .life = {1, 1.4f}};
  heart.place = {0, 0.9f, 0};
  heart.size = {2.6f, 3.4f};
  heart.colors = {{1, 0.35f, 0.15f, 0}, {1, 0.35f, 0.15f, 0.25f + 0.55f * worse}, {1, 0.3f, 0.2f, 0}};
  return {.duration = 3, .layers = {smoke, heart, motes}};
}

EffectFile StoneStrikes(const Pictures& pictures) {
  EffectLayer wave = Burst(pictures.ring, 1, {0.45f, 0.45f}, {6, 6});
  wave.place = {0, 0.3f, 0};
  wave.growth = {0.1f, 0.75f, 1};
  wave.colors = {{1, 0.55f, 0.2f, 1}, {1, 0.3f, 0.15f, 0}};
  wave.flat = true;
  EffectLayer flash = Burst(pictures.glow, 1, {0.3f, 0.3f}, {3, 3});
  flash.place = {0, 1, 0};
  flash.colors = whiteHot;
  EffectLayer sparks = Sparks(pictures, 24, 5);
  sparks.place = {0, 1, 0};
  // Replaces the shorter life from Sparks. The duration of 1 still covers it: 0.024 of emission
  // and 0.8 of life.
  sparks.life = {0.4f, 0.8f};
  return {.duration = 1, .layers = {wave, flash, sparks}};
}

// Light breaks out of it.
EffectFile StoneCracks(const Pictures& pictures) {
  EffectLayer light = Burst(pictures.glow, 16, {0.35f, 0.55f}, {0.3f, 0.5f});
  light.place = {0, 1, 0};
  light.area = {0.3f, 0.5f, 0.3f};
  light.spread = {6, 4, 6};
  light.drag = 2;
  // Far more than the 0.07 of ordinary sparks, so the fast glows are drawn out into rays.
  light.stretch = 0.4f;
  light.colors = {{1, 0.95f, 0.8f, 1}, {1, 0.8f, 0.4f, 1}, {1, 0.45f, 0.2f, 0}};
  EffectLayer heart = Burst(pictures.glow, 1, {0.5f, 0.5f}, {3.4f, 3.4f});
  heart.place = {0, 0.9f, 0};
  heart.growth = {0.4f, 1, 1.3f};
  heart.colors = {{1, 0.6f, 0.3f, 0.5f}, {1, 0.85f, 0.6f, 1}, {1, 0.5f, 0.2f, 0}};
  return {.duration = 0.8f, .layers = {heart, light}};
}

// Splinters, dust and embers.
EffectFile StoneBursts(const Pictures& pictures) {
  EffectLayer flash = Burst(pictures.spark, 1, {0.22f, 0.22f}, {5, 5});
  flash.place = {0, 0.9f, 0};
  flash.colors = whiteHot;
  EffectLayer wave = Burst(pictures.ring, 1, {0.5f, 0.5f}, {8, 8});
  wave.place = {0, 0.3f, 0};
  wave.growth = {0.1f, 0.8f, 1};
  wave.colors = {{1, 0.75f, 0.45f, 1}, {1, 0.35f, 0.15f, 0}};
  wave.flat = true;
  EffectLayer dust = Dust(pictures, 20, {1.4f, 2.2f}, {0.5f, 0.45f, 0.52f, 0.75f});
  dust.life = {1, 1.9f};
  dust.place = {0, 0.7f, 0};
  dust.area = {0.4f, 0.4f, 0.4f};
  dust.velocity = {0, 0.9f, 0};
  dust.spread = {3.4f, 0.9f, 3.4f};
  EffectLayer shards = Burst(pictures.splinter, 26, {0.7f, 1.2f}, {0.14f, 0.4f});
  shards.pictures = splinters;
  shards.target = covers;
  shards.place = {0, 1, 0};
  shards.area = {0.3f, 0.6f, 0.3f};
  shards.velocity = {0, 4.2f, 0};
  shards.spread = {4, 2.2f, 4};
  shards.pull = {0, -9.8f, 0};
  // The shards get no colors here, so they do not fade by them; the final 0 makes them shrink away
  // instead.
  shards.growth = {1, 1, 0.9f, 0};
  shards.turns = 600;
  EffectLayer embers = Sparks(pictures, 40, 6);
  embers.place = {0, 1, 0};
  embers.life = {0.6f, 1.4f};
  embers.size = {0.05f, 0.09f};
  embers.colors = {{1, 0.8f, 0.4f, 1}, {1, 0.5f, 0.15f, 1}, {1, 0.25f, 0.05f, 0}};
  // The dust lasts longest, 0.02 of emission and up to 1.9 of life, and the duration has to cover
  // that.
  return {.duration = 2, .layers = {dust, wave, flash, shards, embers}};
}

// ---- Experience

EffectFile Orb(const Pictures& pictures) {
  // Very short lives, renewed at a rate of 30, keep about two particles alive, so the light stays
  // with a moving orb and leaves hardly a trail.
  EffectLayer halo{
      .texture = pictures.glow, .target = adds, .capacity = 2, .rate = 30, .life = {0.06f, 0.08f}};
  halo.size = {0.5f, 0.6f};
  halo.colors = {{1, 0.8f, 0.35f, 0.8f}};
  // Copied once the halo is finished, so the star shares its rate, life and capacity, and a change
  // to those above reaches both.
  EffectLayer star = halo;
  star.texture = pictures.spark;
  star.size = {0.3f, 0.4f};
  star.colors = {{1, 0.97f, 0.8f, 1}};
  star.turns = 1;
  return {.duration = 1, .layers = {halo, star}};
}

EffectFile OrbArrives(const Pictures& pictures) {
  EffectLayer flash = Burst(pictures.glow, 1, {0.25f, 0.25f}, {0.9f, 0.9f});
  flash.colors = {{1, 0.9f, 0.55f, 0.9f}, {1, 0.7f, 0.3f, 0}};
  EffectLayer sparks = Sparks(pictures, 8, 1.4f);
  sparks.pull = {0, 0.6f, 0};
  return {.duration = 0.5f, .layers = {flash, sparks}};
}

// ---- What is gained

// A ring runs out from the feet, light rises, and sparks with it. `rich`: 0..1.
EffectFile Ascent(const Pictures& pictures, EffectColor color, float rich) {
  // The alpha of `color` is never read, as each layer brings its own; that is why callers can give
  // three values.
  const auto faded = [&](float alpha) { return EffectColor{color.r, color.g, color.b, alpha}; };
  // Halfway to white: a channel of 0.4 becomes 0.7, and 1 stays 1.
  const EffectColor bright{0.5f + 0.5f * color.r, 0.5f + 0.5f * color.g, 0.5f + 0.5f * color.b, 1};
  EffectLayer wave = Burst(pictures.ring, 1, {0.7f, 0.7f}, {2.6f + 2 * rich, 2.6f + 2 * rich});
  wave.place = {0, 0.07f, 0};
  wave.growth = {0.2f, 0.85f, 1};
  wave.colors = {faded(1), faded(0.8f), faded(0)};
  wave.flat = true;
  EffectLayer pool = Burst(pictures.glow, 1, {1.3f, 1.3f}, {2.4f, 2.4f});
  pool.place = {0, 0.06f, 0};
  pool.colors = {faded(0), faded(0.6f), faded(0.4f), faded(0)};
  pool.flat = true;
  // The cast cuts the fraction off: `rich` 0 gives 3 beams, 0.5 gives 4 and 1 gives 6.
  EffectLayer light = Burst(pictures.beam, 3 + static_cast<int>(3 * rich), {0.9f, 1.4f}, {3, 3.4f + rich});
  light.place = {0, 1.5f, 0};
  light.area = {0.2f, 0.1f, 0.2f};
  light.colors = {faded(0), faded(0.4f), faded(0.35f), faded(0)};
  EffectLayer sparks{.texture = pictures.spark, .target = adds, .capacity = 20 + static_cast<int>(30 * rich)};
  sparks.emits = 0.9f;
  // Over the 0.9 of emission this makes about 20 sparks when `rich` is 0 and about 50 when it is
  // 1, and the capacity grows in step.
  sparks.rate = 22 + 34 * rich;
  sparks.life = {0.6f, 1.1f};
  sparks.place = {0, 0.3f, 0};
  sparks.area = {0.6f, 0.3f, 0.6f};
  sparks.velocity = {0, 1.9f, 0};
  sparks.spread = {0.15f, 0.6f, 0.15f};
  sparks.sway = 0.5f;
  sparks.size = {0.16f, 0.32f};
  sparks.growth = {0.4f, 1, 0.2f};
  sparks.colors = {faded(0), bright, faded(0)};
  sparks.flicker = 0.4f;
  return {.duration = 2, .layers = {wave, pool, light, sparks}};
}

// With more than five tiers the later ones would silently get a default color; with fewer this
// does not compile.
constexpr std::array<EffectColor, gradeTiers> tierColors{
    {{0.85f, 0.9f, 1}, {0.4f, 1, 0.5f}, {0.35f, 0.65f, 1}, {0.75f, 0.45f, 1}, {1, 0.78f, 0.3f}}};

void MakeGrades(const ContentFolder& assets, const Pictures& pictures) {
  QzGradeEffectCatalogue267 grades{gradeSchema, {}};
  // Files and ids count from 1, colors from 0: tier 1 takes the first color and `rich` 0. Because
  // i is divided by the number of tiers, `rich` stays below 1; the last of five gets 0.8.
  for (size_t i = 0; i < gradeTiers; ++i) {
    const int tier = static_cast<int>(i) + 1;
    const std::string file = std::string(gradeFolder) + std::to_string(tier) + ".qzs";
    assets.Write(file, WriteEffect(Ascent(pictures, tierColors[i], static_cast<float>(i) / gradeTiers)));
    grades.entries.push_back({.kind = "grade", .id = tier, .particles = file});
  }
  assets.Write(std::string(gradeCatalogue), WriteRecord(grades));
}

void MakePresentation(const ContentFolder& assets, const Pictures& pictures) {
  QzCombatCatalog222 catalogue{.schema = presentationSchema};
  // Writes one effect, lists it under its name and gives the name back, so a catalogue entry can
  // refer to it in the same expression.
  const auto define = [&](const std::string& source, const EffectFile& effect) {
    const std::string file = std::string(presentationFolder) + source + ".qzs";
    assets.Write(file, WriteEffect(effect));
    catalogue.definitions.push_back({source, file, std::vector<int>(effect.layers.size(), 1)});
    // The deduced return type is a string by value, so the result outlives a temporary name passed
    // in.
    return source;
  };
  QzStoneFx222 stone{.race = 8001, .bone = "Bip01"};
  // The files are pushed in the order of the phases, so the index in `files` is the phase.
  for (int phase = 0; phase < static_cast<int>(smokePhases); ++phase)
    stone.files.push_back(define("smoke-" + std::to_string(phase), StoneSmoke(pictures, phase)));
  catalogue.stones = {stone};
  catalogue.stoneAttack = {define("stone-strikes", StoneStrikes(pictures)), stoneAttackTime};
  // The burst is set 0.3 after the cracks, whose effect lasts 0.8, so the two overlap.
  catalogue.stoneDeath = {{define("stone-cracks", StoneCracks(pictures)), 0},
                          {define("stone-bursts", StoneBursts(pictures)), 0.3f}};
  catalogue.exp = {.file = define("orb", Orb(pictures)),
                   .bomb = define("orb-arrives", OrbArrives(pictures)),
                   .spreading = true,
                   .velocity = 120,
                   .cone = 60,
                   .homingStart = expHomingStart,
                   .homingAngle = 12,
                   .acceleration = -450,
                   .bombRange = expBombRange,
                   .range = 6000,
                   .tailLength = 0.35f,
                   .tailSize = 6,
                   .tailColor = 0xc0ffc860};
  assets.Write(std::string(presentationCatalogue), WriteRecord(catalogue));
}

}  // namespace

void MakeHitEffects(const ContentFolder& assets) {
  const Pictures pictures(assets);
  assets.Write(std::string(hitFlash), WriteEffect(Hit(pictures, {0, 0.95f, 0.3f}, 1)));
  // No offset here: this flash sits at the effect's own origin, not at chest height like the one
  // above, and at 0.7 of its size.
  assets.Write(std::string(arrowFlash), WriteEffect(Hit(pictures, {0, 0, 0}, 0.7f)));
  assets.Write(PointEffect(1), WriteEffect(Ascent(pictures, {1, 0.78f, 0.32f}, 1)));
  assets.Write(PointEffect(2), WriteEffect(Ascent(pictures, {0.4f, 0.7f, 1}, 0.5f)));
  MakePresentation(assets, pictures);
  MakeGrades(assets, pictures);
}

std::string PointEffect(int point) {
  // Point 2 gives a path ending in "definitions/point-2.qzs". MakeHitEffects writes by this same
  // function, so the path is put together in one place.
  return std::string(castFolder) + "definitions/point-" + std::to_string(point) + ".qzs";
}
