/*
 * Turns a table of skills into what is seen when they are used. Each `Recipe` joins a movement to
 * shapes, specks and, for some, a hit on the target. `SkillArtist` first paints a seal and a sign
 * for each skill in the table; `EventsOf` then combines recipe, colour and timing into two or
 * three events, while `LastingOf` makes the effect that goes with a skill for as long as it works.
 * Effects are written as files named by their content, and events refer to them by path.
 */
#include "skill_arts.h"

#include <algorithm>
#include <cmath>

#include "assets/fixed_effects.h"
#include "companions/asset_library/effect_file.h"
#include "effect_meshes.h"
#include "effect_pictures.h"
#include "emblems.h"
#include "engine/device/hash.h"
#include "paint.h"
#include "shade.h"
#include "skill_icons.h"
#include "skill_shapes.h"

namespace {

using enum Performance;
using Form = QzItemFxMeshSpec SkillShapes::*;

struct Recipe {
  SkillArt art;
  // Members of `SkillShapes`, not meshes, so the table can exist before any artist has built its
  // shapes.
  std::vector<Form> forms;  // around the caster, when it has its effect
  Specks specks = Specks::Sparks;
  // If this is empty, `EventsOf` makes no event for the target.
  std::vector<Form> hits{};  // the same on the target
};

// Built at the first call and never changed, so references into it stay valid.
const std::vector<Recipe>& Recipes() {
  using S = SkillShapes;
  // In a row: skill, movement and weapon; shapes around the caster; specks; shapes on the target.
  // Skill 5 lunges with a sword, sends a wave with dust and puts a star on whom it hits. An id
  // must occur once, as a search ends at the first.
  static const std::vector<Recipe> recipes{
      // Warriors
      {{1, Cuts, Weapon::Sword}, {}, Specks::Sparks},
      {{2, Whirl, Weapon::Sword}, {&S::whirl}, Specks::Dust},
      {{3, Roar, Weapon::Sword}, {&S::flames, &S::ring}, Specks::Fire},
      {{4, Charm, Weapon::Sword}, {&S::spiral}, Specks::Signs},
      {{5, Lunge, Weapon::Sword}, {&S::wave}, Specks::Dust, {&S::star}},
      {{6, Bless, Weapon::Sword}, {&S::column}, Specks::Signs},
      {{16, Call, Weapon::Sword}, {&S::wave}, Specks::Sparks, {&S::column, &S::star}},
      {{17, Slam, Weapon::Sword}, {&S::rocks, &S::ring}, Specks::Dust, {&S::star}},
      {{18, Touch, Weapon::Sword}, {&S::rocks, &S::ring}, Specks::Dust},
      {{19, Brace, Weapon::Sword}, {&S::bubble}, Specks::Signs},
      {{20, Slam, Weapon::Sword}, {&S::wave, &S::ring}, Specks::Sparks, {&S::star}},
      {{21, Hurl, Weapon::Sword}, {&S::ball}, Specks::Sparks, {&S::star, &S::ring}},
      // Assassins
      {{31, Lunge, Weapon::Daggers}, {}, Specks::Sparks, {&S::star}},
      {{32, Cuts, Weapon::Daggers}, {}, Specks::Sparks},
      {{33, Whirl, Weapon::Daggers}, {&S::whirl}, Specks::Sparks},
      {{34, Vanish, Weapon::Daggers}, {&S::spiral}, Specks::Cloud},
      {{35, Hurl, Weapon::Daggers}, {&S::ball}, Specks::Sparks, {&S::ring}},
      {{36, Lunge, Weapon::Daggers}, {&S::wave}, Specks::Cloud, {&S::star}},
      {{46, Shoot, Weapon::Bow}, {&S::wave}, Specks::Sparks, {&S::star}},
      {{47, ShootUp, Weapon::Bow}, {&S::column}, Specks::Sparks, {&S::rain}},
      {{48, Shoot, Weapon::Bow}, {&S::ball}, Specks::Fire, {&S::flames, &S::star}},
      {{49, Bless, Weapon::Bow}, {&S::spiral}, Specks::Signs},
      {{50, Shoot, Weapon::Bow}, {&S::ball}, Specks::Cloud, {&S::star}},
      {{51, Shoot, Weapon::Bow}, {&S::ball}, Specks::Sparks, {&S::lightning}},
      // Suras
      {{61, Lunge, Weapon::Sword}, {&S::wave}, Specks::Sparks, {&S::star}},
      {{62, Whirl, Weapon::Sword}, {&S::whirl, &S::flames}, Specks::Fire},
      {{63, Charm, Weapon::Sword}, {&S::spiral}, Specks::Signs},
      {{64, Roar, Weapon::Sword}, {&S::ring, &S::orbits}, Specks::Signs},
      {{65, Brace, Weapon::Sword}, {&S::bubble}, Specks::Signs},
      {{66, Call, Weapon::Sword}, {&S::ring}, Specks::Sparks, {&S::ring, &S::star}},
      {{76, Call, Weapon::Sword}, {&S::wave}, Specks::Sparks, {&S::star}},
      {{77, Hurl, Weapon::Sword}, {&S::ball}, Specks::Fire, {&S::flames, &S::star}},
      {{78, Bless, Weapon::Sword}, {&S::orbits}, Specks::Fire},
      {{79, Brace, Weapon::Sword}, {&S::bubble, &S::orbits}, Specks::Signs},
      {{80, Hurl, Weapon::Sword}, {&S::ball}, Specks::Sparks, {&S::star}},
      {{81, Call, Weapon::Sword}, {&S::ball, &S::ring}, Specks::Sparks, {&S::column, &S::ring}},
      // Shamans
      {{91, Hurl, Weapon::Fan}, {&S::charms}, Specks::Sparks, {&S::star}},
      {{92, Call, Weapon::Fan}, {&S::serpent}, Specks::Fire, {&S::star, &S::flames}},
      {{93, Roar, Weapon::Fan}, {&S::serpent, &S::ring}, Specks::Fire},
      {{94, Bless, Weapon::Fan}, {&S::column}, Specks::Signs},
      {{95, Brace, Weapon::Fan}, {&S::bubble}, Specks::Signs},
      {{96, Bless, Weapon::Fan}, {&S::spiral}, Specks::Signs},
      {{106, Hurl, Weapon::Fan}, {&S::ball}, Specks::Sparks, {&S::lightning, &S::star}},
      {{107, Call, Weapon::Fan}, {&S::column}, Specks::Sparks, {&S::lightning, &S::ring}},
      {{108, Hurl, Weapon::Fan}, {&S::wave, &S::ball}, Specks::Sparks, {&S::lightning}},
      {{109, Bless, Weapon::Fan}, {&S::column}, Specks::Signs},
      {{110, Charm, Weapon::Fan}, {&S::spiral}, Specks::Signs},
      {{111, Charm, Weapon::Fan}, {&S::orbits}, Specks::Signs},
  };
  return recipes;
}
constexpr float toTarget = 0.25f;  // s until it is there
constexpr int onCaster = 1, onTarget = 10;

// The skill must have a sign; the result of the search is used unchecked.
const SkillSign& SignOf(int skill) { return *std::ranges::find(SkillSigns(), skill, &SkillSign::id); }

// The colour of its icon, as bright as it gets.
Color ColorOf(int skill) {
  const Color ground = SignOf(skill).ground;
  // Divides by the largest channel, so hue stays and that one becomes 1: {0.4, 0.2, 0.1} becomes
  // {1, 0.5, 0.25}. The ground must not be black.
  return Shade(ground, 1 / std::max({ground.r, ground.g, ground.b}));
}

Image Sign(const Shape& shape, int side) {
  // The picture spans -1 to 1, so a pixel is 2 / `side` wide. The edge, where the distance is 0,
  // is half opaque and fades within one pixel. The sign itself is white and gets its colour later,
  // from the layer or mesh that shows it.
  const float pixel = 2 / static_cast<float>(side);
  return Paint(side, side, [&](Vec2 at) {
    return Color{1, 1, 1, std::clamp(0.5f - shape(2.f * at - 1.f) / pixel, 0.f, 1.f)};
  });
}

// Each class has a star of its own around the signs of its skills.
Image SealOf(int skill) {
  // In the order of `classSkills`: the position of the range that holds the skill picks the number
  // of points. A skill outside all the ranges would have none.
  constexpr int points[] = {4, 3, 5, 8};
  const auto learners =
      std::ranges::find_if(classSkills, [&](const IdRange& ids) { return ids.Contains(skill); });
  const int count = points[learners - classSkills.begin()];
  const Shape star = Star(count, count == 8 ? 0.8f : 0.5f);
  // A larger star without a slightly smaller one leaves only a thin outline.
  const Shape rays = Without(Resized(star, 1.12f), Resized(star, 1.04f));
  // The lesser of two distances belongs to the nearer ring, which unites both into one shape.
  const auto rings = [](Vec2 p) { return std::min(Ring(p, 0.95f, 0.022f), Ring(p, 0.84f, 0.010f)); };
  return Sign(Together({rings, rays, Resized(SignOf(skill).emblem, 0.5f)}), 256);
}

// Moves the colour 55 % of the way to a default `Color`; used where something should look hotter
// or brighter than the skill's own colour.
Color Pale(const Color& color) { return Lerp(color, Color(), 0.55f); }
EffectColor Faded(const Color& color, float opaque) { return {color.r, color.g, color.b, opaque}; }

// What shines gets a colour, and a bright core.
QzItemFxMeshSpec Painted(QzItemFxMeshSpec mesh, const Color& color, float opaque) {
  // The first element decides for the whole mesh. What doesn't shine keeps its own colours, and
  // `opaque` has no effect on it. The mesh is a copy, so the shared shapes stay unpainted.
  if (mesh.elements[0].rgbScale != shining) return mesh;
  constexpr float dimmed = 0.72f;  // what shines by itself is as bright again
  const Color core = Lerp(color, Color(), 0.7f);
  // The last element is the core and the first the coloured part. With a single element they are
  // the same one, and the colour wins because it is set last.
  mesh.elements.back().color = {core.r, core.g, core.b, opaque};
  mesh.elements.front().color = {dimmed * color.r, dimmed * color.g, dimmed * color.b, opaque};
  return mesh;
}

// What is there at once, all of it.
EffectLayer Burst(const std::string& picture, int count, EffectRange life, EffectRange size) {
  EffectLayer layer{.texture = picture, .scale = shining, .capacity = count, .emits = 0.04f};
  // Just fast enough for all to appear while it emits: 26 in 0.04 s make 650 a second.
  layer.rate = static_cast<float>(count) / layer.emits;
  layer.life = life;
  layer.size = size;
  return layer;
}

// The skill must be in the table. The reference points into it, so it outlives the call.
const Recipe& RecipeOf(int skill) {
  return *std::ranges::find(Recipes(), skill, [](const Recipe& each) { return each.art.id; });
}

}  // namespace

float SecondsOf(int skill) {
  // The skill must be in `skillTimes`; 1500 ms there give 1.5 s.
  return static_cast<float>(std::ranges::find(skillTimes, skill, &SkillTime::skill)->milliseconds) / 1000;
}

std::string SkillClip(int race, int skill) {
  // Races 0 to 3 share one folder, the others have one each: race 5 finds skill 31 at
  // "skills/races/5/31.gr2".
  const std::string folder = race < 4 ? "skills/" : "skills/races/" + std::to_string(race) + '/';
  return folder + std::to_string(skill) + ".gr2";
}

Specks SpecksOf(int skill) { return RecipeOf(skill).specks; }

std::span<const SkillArt> SkillArts() {
  // Copied out of the recipes once. The list lives until the program ends, so callers may keep the
  // span.
  static const std::vector<SkillArt> arts = [] {
    std::vector<SkillArt> all;
    for (const Recipe& recipe : Recipes()) all.push_back(recipe.art);
    return all;
  }();
  return arts;
}

SkillArtist::SkillArtist(const ContentFolder& assets)
    : assets(assets), shapes(std::make_unique<SkillShapes>(assets)) {
  const auto write = [&](const Image& picture) { return WriteEffectPicture(assets, picture); };
  // Filled by position: glow, puffs, flames. Another order would put the wrong picture on every
  // layer that uses them.
  pictures = {write(Glow()), write(Puffs()), write(Flames())};
  // Prepared once for each skill, since `EventsOf` and `LastingOf` only look them up and fail for
  // a skill that isn't here. The seal is a mesh with a picture of 256 pixels, the sign a picture
  // of 64 for small specks.
  for (const SkillArt& art : SkillArts()) {
    seals[art.id] = shapes->Seal(SealOf(art.id));
    signs[art.id] = write(Sign(SignOf(art.id).emblem, 64));
  }
}
// Stands here, where `SkillShapes` is complete, because the pointer to it has to delete it.
SkillArtist::~SkillArtist() = default;

// `sign` is read for `Specks::Signs` only; other kinds may be given an empty one.
EffectLayer SkillArtist::SpecksOf(Specks specks, const Color& color, const std::string& sign) const {
  const Color pale = Pale(color);
  switch (specks) {
    case Specks::Sparks: {
      EffectLayer sparks = Burst(pictures.glow, 26, {0.3f, 0.7f}, {0.07f, 0.15f});
      sparks.place = {0, 1, 0.5f};
      sparks.velocity = {0, 0.8f, 1.5f};
      sparks.spread = {3.4f, 2.6f, 3.4f};
      sparks.pull = {0, -4, 0};
      sparks.drag = 1.5f;
      sparks.stretch = 0.05f;
      // The colours are passed through over a speck's life: pale at first, then the skill's own,
      // then clear.
      sparks.colors = {Faded(pale, 1), Faded(color, 1), Faded(color, 0)};
      return sparks;
    }
    case Specks::Signs: {
      EffectLayer signs{
          .texture = sign, .scale = shining, .capacity = 16, .emits = 0.8f, .rate = 18, .life = {0.9f, 1.4f}};
      signs.place = {0, 0.5f, 0};
      signs.area = {0.85f, 0.4f, 0.85f};
      signs.velocity = {0, 1.1f, 0};
      signs.spread = {0.1f, 0.3f, 0.1f};
      signs.sway = 0.2f;
      signs.size = {0.22f, 0.34f};
      signs.growth = {0.4f, 1, 1, 0.8f};
      // Starts clear as well as ending so, because signs come one after another and would
      // otherwise pop up.
      signs.colors = {Faded(pale, 0), Faded(color, 1), Faded(color, 0.9f), Faded(color, 0)};
      return signs;
    }
    case Specks::Dust: {
      EffectLayer dust = Burst(pictures.puffs, 22, {0.6f, 1.2f}, {0.5f, 0.9f});
      dust.pictures = puffs;
      // `Burst` sets a shining scale; 1 takes it back, so that dust doesn't glow. Its colours are
      // those of earth, whatever the skill's colour is.
      dust.scale = 1;
      dust.place = {0, 0.2f, 0};
      dust.area = {0.6f, 0.05f, 0.6f};
      dust.velocity = {0, 0.5f, 0};
      dust.spread = {3.2f, 0.4f, 3.2f};
      dust.drag = 2.5f;
      dust.growth = {0.6f, 1.5f, 2};
      dust.colors = {{0.72f, 0.66f, 0.56f, 0}, {0.72f, 0.66f, 0.56f, 0.55f}, {0.78f, 0.72f, 0.62f, 0}};
      dust.turns = 40;
      return dust;
    }
    case Specks::Cloud: {
      EffectLayer cloud = Burst(pictures.puffs, 18, {1.2f, 2.2f}, {0.8f, 1.4f});
      cloud.pictures = puffs;
      // Doesn't glow either, but unlike dust it takes the skill's colour.
      cloud.scale = 1;
      cloud.place = {0, 0.8f, 0};
      cloud.area = {0.7f, 0.5f, 0.7f};
      cloud.velocity = {0, 0.25f, 0};
      cloud.spread = {0.9f, 0.3f, 0.9f};
      cloud.drag = 1;
      cloud.growth = {0.6f, 1.3f, 1.7f};
      cloud.colors = {Faded(color, 0), Faded(color, 0.6f), Faded(color, 0.4f), Faded(color, 0)};
      cloud.turns = 30;
      return cloud;
    }
    case Specks::Fire:
      // Goes on below the switch, so that the function returns a layer on every path.
      break;
  }
  // 40 a second for 0.6 s make 24, within the capacity of 26.
  EffectLayer burning{.texture = pictures.flames,
                      .pictures = flames,
                      .scale = shining,
                      .capacity = 26,
                      .emits = 0.6f,
                      .rate = 40,
                      .life = {0.4f, 0.8f}};
  burning.place = {0, 0.3f, 0};
  burning.area = {0.9f, 0.2f, 0.9f};
  burning.velocity = {0, 1.7f, 0};
  burning.spread = {0.3f, 0.5f, 0.3f};
  burning.size = {0.4f, 0.75f};
  burning.growth = {0.5f, 1, 0.3f};
  burning.colors = {Faded(pale, 0), Faded(pale, 0.9f), Faded(color, 0.8f), Faded(color, 0)};
  return burning;
}

// What stays as long as the skill works: its signs rise from the body, or sparks run along the weapon.
EffectFile SkillArtist::LastingOf(int skill, bool onWeapon) const {
  const Color color = ColorOf(skill), pale = Pale(color);
  if (onWeapon) {
    // Rate times longest life must fit the capacity, or sparks would be missing: 45 x 0.8 = 36 of
    // 40. The same holds for the layers below, with about 5 of 6 signs and 2 of 3 halos.
    EffectLayer sparks{
        .texture = pictures.glow, .scale = shining, .capacity = 40, .rate = 45, .life = {0.4f, 0.8f}};
    sparks.place = {0, 0.5f, 0};
    // Thin across and 0.42 along y, so that the sparks follow a blade instead of surrounding it.
    sparks.area = {0.04f, 0.42f, 0.04f};
    sparks.spread = {0.12f, 0.2f, 0.12f};
    sparks.size = {0.08f, 0.16f};
    sparks.growth = {0.4f, 1, 0.2f};
    sparks.colors = {Faded(color, 0), Faded(pale, 0.9f), Faded(color, 0)};
    return {.duration = 1, .layers = {sparks}};
  }
  EffectLayer rising{
      .texture = signs.at(skill), .scale = shining, .capacity = 6, .rate = 2.2f, .life = {1.6f, 2.2f}};
  rising.area = {0.5f, 0.4f, 0.5f};
  rising.velocity = {0, 0.4f, 0};
  rising.sway = 0.15f;
  rising.size = {0.13f, 0.20f};
  rising.growth = {0.5f, 1, 1, 0.7f};
  rising.colors = {Faded(color, 0), Faded(color, 0.85f), Faded(pale, 0.6f), Faded(color, 0)};
  EffectLayer halo{
      .texture = pictures.glow, .scale = shining, .capacity = 3, .rate = 1.2f, .life = {1.8f, 1.8f}};
  halo.size = {1.9f, 2.2f};
  // Barely opaque, since up to three halos overlap around the body.
  halo.colors = {Faded(color, 0), Faded(color, 0.22f), Faded(color, 0)};
  return {.duration = 2, .layers = {halo, rising}};
}

std::string SkillArtist::Write(const EffectLayer& layer) const {
  // Lasts until the last speck, sent at the very end, has lived its longest: for fire 0.6 + 0.8 =
  // 1.4 s.
  const std::string text = WriteEffect({.duration = layer.emits + layer.life.most, .layers = {layer}});
  // Named by the hash of its text, so skills with the same effect share one file, and a changed
  // effect gets a new path.
  const std::string path = std::string(castFolder) + "definitions/" + Sha256(text) + ".qzs";
  assets.Write(path, text);
  return path;
}

// Gives one event at the start, one at the moment of the effect and, if the recipe has hits, one
// on the target. `race` is only noted in them; shapes and times don't depend on it.
std::vector<QzSkillFxEvent> SkillArtist::EventsOf(int race, int skill, int grade) const {
  // Bound by position, so these names must follow the order of the fields in `Recipe`.
  const auto& [art, around, specks, hits] = RecipeOf(skill);
  const Color color = ColorOf(skill);
  // `MomentOf` gives a share of the skill's time: 0.4 of 1.5 s is 0.6 s.
  const float seconds = SecondsOf(skill), moment = MomentOf(art.performance) * seconds;
  const auto event = [&](float time) {
    return QzSkillFxEvent{
        .skill = skill, .race = race, .eventType = onCaster, .time = time, .independent = true};
  };

  QzSkillFxEvent begins = event(0);
  // Pool and seal appear at once, before anything else happens.
  begins.meshes = {Painted(shapes->pool, color, 0.6f), Painted(seals.at(skill), color, 0.8f)};

  QzSkillFxEvent happens = event(moment);
  happens.file = Write(SpecksOf(specks, color, signs.at(skill)));
  // `start` is set after painting, on the copy in the event, so the shared shape keeps its own.
  const auto add = [&](const QzItemFxMeshSpec& mesh, const Color& tint, float opaque, float start = 0) {
    happens.meshes.push_back(Painted(mesh, tint, opaque));
    happens.meshes.back().start = start;
  };
  // Three cuts spread evenly over the skill: in 1.5 s they start at 0, 0.5 and 1 s.
  if (art.performance == Cuts)
    for (int cut = 0; cut < 3; ++cut) add(shapes->cuts[cut], color, 1, static_cast<float>(cut) * seconds / 3);
  for (Form form : around) add(shapes.get()->*form, color, 0.9f);
  // Grades add up: grade 4 has the ring, the star and the column, besides what the recipe asks
  // for.
  if (grade >= 2) add(shapes->ring, color, 0.8f);
  if (grade >= 3) add(shapes->star, Pale(color), 0.9f);
  if (grade >= 4) add(shapes->column, Pale(color), 0.7f);
  if (hits.empty()) return {begins, happens};

  // Follows the effect by 0.25 s: one at 0.6 s hits at 0.85 s.
  QzSkillFxEvent hit = event(moment + toTarget);
  // Sparks for every hit, whatever specks the caster has; they need no sign.
  hit.file = Write(SpecksOf(Specks::Sparks, color, {}));
  hit.eventType = onTarget;
  hit.position = {0, -1, 0};  // it is meant for the feet
  for (Form form : hits) hit.meshes.push_back(Painted(shapes.get()->*form, color, 0.95f));
  return {begins, happens, hit};
}
