/*
 * Paints one tile for each sign of a fixed table into a single sheet and returns the sprite rows
 * that locate the tiles in it. A table of names is written beside the sheet, with the signs first
 * and the skills after them. A sign's position in the table decides its place in the sheet, so
 * picture and sprite rows are made in the same loop and can't drift apart.
 */
#include "affect_icons.h"

#include "content_folder.h"
#include "emblems.h"
#include "icons.h"
#include "skill_icons.h"

namespace {

struct AffectSign {
  int type;
  const char *key, *hungarian, *english;
  Color ground;
  Shape emblem;
};

float RoundFlask(Vec2 p) {
  const float neck = Box(p, {0, -0.34f}, {0.15f, 0.3f}, 0.02f),
              lip = Box(p, {0, -0.64f}, {0.26f, 0.09f}, 0.06f);
  const float glass = std::min({Disc(p, {0, 0.24f}, 0.5f), neck, lip});
  // Distances are below zero inside a shape, so the larger of the glass and the negated disc cuts
  // a round hole out of the glass.
  return std::max(glass, -Disc(p, {-0.18f, 0.12f}, 0.12f));
}

float TallBottle(Vec2 p) {
  const float body = Box(p, {0, 0.26f}, {0.32f, 0.48f}, 0.14f),
              neck = Box(p, {0, -0.38f}, {0.12f, 0.3f}, 0.02f);
  const float label = Box(p, {0, 0.3f}, {0.34f, 0.13f}, 0.01f);
  return std::max(std::min({body, neck, Box(p, {0, -0.68f}, {0.2f, 0.08f}, 0.05f)}), -label);
}

const std::vector<AffectSign>& AffectSigns() {
  static const std::vector<AffectSign> signs{
      {500, "active", "Aktív hatás", "Active effect", {0.36f, 0.44f, 0.52f}, Spiral},
      {510, "premium", "Prémium bónusz", "Premium bonus", {0.86f, 0.62f, 0.08f}, Star(5, 0.45f)},
      {516, "potion", "Italbónusz", "Potion bonus", {0.24f, 0.62f, 0.16f}, RoundFlask},
      {520,
       "learning",
       "A tanulás áldása",
       "Blessing of learning",
       {0.16f, 0.50f, 0.88f},
       Turned(Feather, 30)},
      {531, "elixir", "Italbónusz", "Potion bonus", {0.56f, 0.22f, 0.80f}, TallBottle},
  };
  return signs;
}

// Those of skills have the skills' names and icons.
std::string NameRow(int type, const std::string& key, const std::string& hungarian,
                    const std::string& english) {
  const std::string number = std::to_string(type);
  return number + '\t' + key + '\t' + hungarian + '\t' + english + "\taffect:" + number + '\n';
}

}  // namespace

std::string MakeAffectIcons(const ContentFolder& assets) {
  const std::string file = "ui/classic/affects.png";
  const std::vector<AffectSign>& signs = AffectSigns();
  Image sheet = IconSheet(static_cast<int>(signs.size()));
  std::string sprites, names;
  for (int i = 0; const AffectSign& sign : signs) {
    Put(sheet, i, [&](Vec2 p) {
      return EmblemTile(p, sign.ground, sign.emblem, {0.84f, 0.88f, 0.80f}, iconSide);
    });
    // `i` moves on only here, after Put has used it for the tile; the third sign, 516, starts at x
    // = 2 * iconSide.
    sprites += SpriteRow("affect:" + std::to_string(sign.type), file, {iconSide * i++, 0}, IVec2(iconSide));
    names += NameRow(sign.type, sign.key, sign.hungarian, sign.english);
  }
  // Skills add rows to the names only: the sheet and the returned sprite rows cover just the signs
  // above.
  for (const SkillSign& skill : SkillSigns()) names += NameRow(skill.id, "skill", "", "");
  assets.Write(file, WritePng(sheet));
  assets.Write("ui/classic/affects.tsv", names);
  return sprites;
}
