/*
 * Draws the emblem icons of the skills and writes the text rows that name them. One list, built by
 * MakeSigns, feeds both outputs: MakeSkillIcons draws a tile per skill and grade and returns
 * sprite rows, SkillTable returns a row per skill with its icon of grade 0. Emblems are functions
 * from a point to a distance, below 0 inside, so they are combined as shapes first and become
 * pixels at the end, in EmblemTile.
 */
#include "skill_icons.h"

#include <cmath>

#include "assets/fixed_effects.h"
#include "content_folder.h"
#include "emblems.h"
#include "icons.h"
#include "paint.h"
#include "shade.h"

namespace {

// `grades` sizes `rims` and sets how many pictures a skill gets, so a new grade needs a rim colour
// too.
constexpr int side = 128, grades = 3;
constexpr float outline = 0.06f;

constexpr Color white{1, 0.98f, 0.92f}, ink{0.05f, 0.04f, 0.06f};
constexpr Color rims[grades] = {{0.55f, 0.60f, 0.66f}, {0.98f, 0.76f, 0.30f}, {0.86f, 0.55f, 1.0f}};

// Grounds, by what a skill is about.
constexpr Color blood{0.78f, 0.12f, 0.12f}, fire{0.93f, 0.40f, 0.06f}, gold{0.86f, 0.62f, 0.08f},
    leaf{0.24f, 0.62f, 0.16f}, sea{0.04f, 0.56f, 0.56f}, sky{0.16f, 0.50f, 0.88f}, night{0.22f, 0.22f, 0.52f},
    violet{0.56f, 0.22f, 0.80f}, rose{0.86f, 0.22f, 0.50f}, earth{0.50f, 0.34f, 0.20f},
    steel{0.36f, 0.44f, 0.52f};

// The copies are turned against each other before they are moved. With `apart` 0 they cross in the
// middle, as the swords of skill 21 do at 45 degrees either way.
Shape Pair(const Shape& shape, float apart, float degrees) {
  return Together({Resized(Turned(shape, -degrees), 0.95f, {-apart, 0}),
                   Resized(Turned(shape, degrees), 0.95f, {apart, 0})});
}

Shape Three(const Shape& shape, float apart) {
  return Together({Resized(shape, 0.8f, {-apart, 0.12f}), Resized(shape, 0.95f, {0, -0.04f}),
                   Resized(shape, 0.8f, {apart, 0.12f})});
}

Shape InRing(const Shape& shape, float size = 0.72f) {
  return Together({Resized(shape, size), [](Vec2 p) { return Ring(p, 0.7f, 0.07f); }});
}

Shape On(const Shape& ground, const Shape& shape, float size, Vec2 center = {0, 0}) {
  return Without(ground, Resized(shape, size, center));
}

// Taking 0.1 off a distance grows the shape by that much, so `large` loses a margin around `small`
// and the two don't run together.
Shape Beside(const Shape& large, const Shape& small, Vec2 center, float size = 0.45f) {
  const Shape added = Resized(small, size, center);
  return Together({Without(large, [=](Vec2 p) { return added(p) - 0.1f; }), added});
}

// The order here is the order of the rows in both outputs. An emblem may return on another ground:
// Skull is on `fire` for 3 and on `night` for 64.
std::vector<SkillSign> MakeSigns() {
  const Shape slash = Turned([](Vec2 p) { return Moon(p * Vec2(1, 0.9f)); }, -20);
  const Shape star = Star(4, 0.24f), burst = Star(8, 0.4f), sun = Star(12, 0.5f);
  return {
      // Warriors
      {1, "Hármas vágás", blood, Claws},
      {2, "Kardörvény", gold, InRing(Turned(Sword, 45))},
      {3, "Vad düh", fire, Skull},
      {4, "Kardaura", sky, Beside(Turned(Sword, 0), star, {0.5f, -0.44f})},
      {5, "Roham", leaf, Turned(Chevrons, 90)},
      {6, "Életerő", rose, Heart},
      {16, "Szellemcsapás", sea, Comet},
      {17, "Zúzás", earth, burst},
      {18, "Földrengés", steel, Turned(Waves, 90)},
      {19, "Erős test", leaf, Shield},
      {20, "Kardcsapás", blood, Turned(Sword, 45)},
      {21, "Kardgömb", violet, Pair(Sword, 0, 45)},
      // Assassins
      {31, "Orvtámadás", night, Turned(Dagger, 180)},
      {32, "Gyors roham", gold, Pair(Resized(Dagger, 0.85f), 0.32f, 14)},
      {33, "Pörgő tőr", sea, InRing(Turned(Dagger, 45))},
      {34, "Láthatatlanság", steel,
       Together({On(Eye,
                    Turned(
                        [](Vec2 p) {
                          // Cuts a broad stroke out of the eye. The thinner one below has the same
                          // angle and lies in that cut, with a bare strip on both sides.
                          return Line(p, {0, -1}, {0, 1}, 0.16f);
                        },
                        45),
                    1),
                 Turned(
                     [](Vec2 p) {
                       return Line(p, {0, -0.72f}, {0, 0.72f}, 0.07f);
                     },
                     45)})},
      {35, "Méregfelhő", leaf, On(Cloud, Skull, 0.42f, {0.02f, 0.06f})},
      {36, "Alattomos méreg", violet, On(Drop, Skull, 0.4f, {0, 0.26f})},
      {46, "Sorozatlövés", earth, Three(Arrow, 0.46f)},
      {47, "Nyílzápor", sky, Resized(Turned(Three(Arrow, 0.46f), 205), 0.88f)},
      {48, "Tüzes nyíl", fire, Beside(Turned(Arrow, 45), Flame, {-0.34f, -0.3f}, 0.5f)},
      {49, "Tollpehely", sea, Turned(Feather, 30)},
      {50, "Mérgezett nyíl", leaf, Beside(Turned(Arrow, 45), Drop, {-0.36f, -0.3f}, 0.5f)},
      {51, "Szikra", gold, star},
      // Suras
      {61, "Karmolás", rose, Resized(Turned(Claws, 35), 0.85f)},
      {62, "Sárkányörvény", fire, Spiral},
      {63, "Bűvös penge", violet, Beside(Sword, Flame, {0.46f, -0.3f}, 0.5f)},
      {64, "Félelem", night, Skull},
      {65, "Bűvös páncél", sea, On(Shield, star, 0.55f, {0, -0.06f})},
      {66, "Varázstörés", steel, InRing(Turned(Plus, 45), 0.7f)},
      {76, "Sötét csapás", night, slash},
      {77, "Lángcsapás", blood, Turned(Comet, 90)},
      {78, "Lángszellem", fire, Flame},
      {79, "Sötét oltalom", violet, On(Shield, Moon, 0.55f, {0, -0.06f})},
      {80, "Szellemgömb", sky,
       Together({[](Vec2 p) {
                   return Disc(p, {0, 0}, 0.34f);
                 },
                 [](Vec2 p) { return Ring(p, 0.62f, 0.07f); }})},
      {81, "Sötét gömb", rose,
       On(
           [](Vec2 p) {
             return Disc(p, {0, 0}, 0.68f);
           },
           Spiral, 0.72f)},
      // Shamans
      {91, "Repülő talizmán", gold, Turned(Talisman, 12)},
      {92, "Sárkánylövés", blood, Comet},
      {93, "Sárkányüvöltés", fire, Waves},
      {94, "Áldás", sky, sun},
      {95, "Tükrözés", steel, On(Shield, Turned(Arrow, 225), 0.6f, {0, -0.06f})},
      {96, "Sárkánysegély", rose, Wings},
      {106, "Villámdobás", gold, Bolt},
      {107, "Villámhívás", night, Beside(Resized(Cloud, 0.95f, {0, -0.2f}), Bolt, {0, 0.36f}, 0.5f)},
      {108, "Villámkarom", violet, Three(Bolt, 0.44f)},
      {109, "Gyógyítás", leaf, Plus},
      {110, "Fürgeség", sea, Chevrons},
      {111, "Támadóerő", blood, Beside(Sword, Chevrons, {0.48f, 0.3f}, 0.42f)},
      // What everybody can learn
      {121, "Vezetés", gold, Star(5, 0.42f)},
      {122, "Kombó", blood, Pair(Sword, 0, 38)},
      {124, "Bányászat", earth,
       Together({Resized(Moon, 0.85f, {0, -0.3f}),
                 [](Vec2 p) {
                   return Line(p, {0, -0.5f}, {0, 0.74f}, 0.09f);
                 }})},
      {129, "Átváltozás", violet, Pair(Resized(Moon, 0.8f), 0.2f, 90)},
  };
}

// One for each, since the first look at an icon reads all of its file.
std::string IconFile(int skill, int grade) {
  return "ui/classic/skill-" + std::to_string(skill) + '-' + std::to_string(grade) + ".png";
}

}  // namespace

// Paints from back to front: lit ground, ink outline, emblem, dark line, rim. The rim comes after
// the emblem, so an emblem that reaches too far ends beneath it. `p` runs from -1 to 1 across the
// tile.
Color EmblemTile(Vec2 p, const Color& ground, const Shape& sign, const Color& rim, int side) {
  // Turns a distance into the covered share of a pixel. One unit is side / 2 pixels, so at side
  // 128 a distance of 0 gives 0.5, -1/128 gives 1 and 1/128 gives 0: edges blend over one pixel.
  const auto covered = [side](float distance) {
    return std::clamp(0.5f - distance * static_cast<float>(side) / 2, 0.0f, 1.0f);
  };
  const float tile = Box(p, {0, 0}, {0.98f, 0.98f}, 0.3f);
  const float light = 1.05f - 0.55f * glm::length(p - Vec2(0, -0.35f));
  Color color = Shade(ground, light);
  // Dividing the point shrinks the emblem to 0.9. Multiplying the result brings the distance back
  // to tile units, which `outline` and `covered` count in.
  const float emblem = sign(p / 0.9f) * 0.9f;
  color = Lerp(color, ink, covered(emblem - outline));
  color = Lerp(color, Shade(white, 1 - 0.16f * (p.y + 0.7f)), covered(emblem));
  color = Lerp(color, ink, covered(-(tile + 0.13f)));
  color = Lerp(color, Shade(rim, 1.05f - 0.3f * p.y), covered(-(tile + 0.1f)));
  color.a = covered(tile);
  return color;
}

const std::vector<SkillSign>& SkillSigns() {
  // Made on the first call and kept, so the reference can be held on to.
  static const std::vector signs = MakeSigns();
  return signs;
}

std::string MakeSkillIcons(const ContentFolder& assets) {
  std::string rows;
  for (const SkillSign& skill : SkillSigns())
    for (int grade = 0; grade < grades; ++grade) {
      const std::string file = IconFile(skill.id, grade);
      assets.Write(file, WritePng(Draw(side, side, [&](Vec2 pixel) {
                     // Its rim tells how well the skill is mastered.
                     return EmblemTile(pixel * (2.0f / side) - 1.0f, skill.ground, skill.emblem, rims[grade],
                                       side);
                   })));
      rows += SpriteRow("skill:" + std::to_string(skill.id) + ':' + std::to_string(grade), file, {0, 0},
                        IVec2(side));
    }
  return rows;
}

std::string SkillTable() {
  std::string rows;
  const auto add = [&](const auto& field) { rows += '\t' + std::to_string(field); };
  for (const SkillSign& skill : SkillSigns()) {
    // Finds the class whose range holds the skill. If none does, the row ends after the four
    // edges, two fields shorter than the others.
    const auto learners =
        std::ranges::find_if(classSkills, [&](const IdRange& ids) { return ids.Contains(skill.id); });
    rows += std::to_string(skill.id) + '\t' + skill.name + "\t0\t" + IconFile(skill.id, 0);
    for (const int edge : {0, 0, side, side}) add(edge);
    if (learners != classSkills.end()) {
      add(learners - classSkills.begin());
      // Counts from 1 within the class: the third id of a range gets 3.
      add(skill.id - learners->first + 1);  // by which others are told what somebody performs
    }
    rows += '\n';
  }
  return rows;
}
