/*
 * Builds players and their hair as separate models. The race chooses the looks, a Body gathers
 * patches on its skeleton, and Finish turns both into a figure with its painted picture. Player
 * and PlayerHair take their colours from the same LooksOf, so the two models of a race agree.
 */
#include "people.h"

#include <algorithm>

#include "people_clothes.h"
#include "people_outfits.h"

Looks LooksOf(int race) {
  Looks looks{.woman = IsWoman(race)};
  constexpr Color hair[]{{0.19f, 0.11f, 0.07f}, {0.10f, 0.08f, 0.09f}, {0.74f, 0.72f, 0.78f},
                         {0.36f, 0.20f, 0.10f}, {0.52f, 0.22f, 0.09f}, {0.30f, 0.18f, 0.10f},
                         {0.62f, 0.58f, 0.70f}, {0.12f, 0.09f, 0.08f}};
  constexpr Color eyes[]{
      {0.28f, 0.42f, 0.52f}, {0.22f, 0.45f, 0.32f}, {0.58f, 0.28f, 0.56f}, {0.40f, 0.28f, 0.16f}};
  // The race is the index itself, so it must be 0 to 7. Eyes repeat after four: races 1 and 5
  // share theirs.
  looks.hair = hair[race];
  looks.eyes = eyes[race % 4];
  if (race % 4 == 2) looks.skin = {0.86f, 0.70f, 0.62f};
  // Comes after the skin of races 2 and 6 is set, so race 6 gets both: its red is 0.86 * 1.03,
  // about 0.89.
  if (looks.woman) looks.skin = looks.skin * Color{1.03f, 1.04f, 1.06f};
  return looks;
}

bool IsWoman(int race) { return race == 1 || race == 3 || race == 4 || race == 6; }

Model Finish(const Skeleton& bones, const FigureSkin& skin, const std::string& texture, int side) {
  FigureSkin::Made made = skin.Make(texture, side);
  Model model{.texture = texture, .picture = std::move(made.picture)};
  model.figure.bones = bones.Bones();
  model.figure.parts.push_back(std::move(made.part));
  const std::string breast = "Bip01 Spine2";
  // The point refers to its bone by name, so it is left out for a skeleton that has no such bone.
  if (std::ranges::find(model.figure.bones, breast, &FigureBone::name) != model.figure.bones.end())
    model.figure.points = {{"fly target", breast}};
  return model;
}

Model Player(int race, int dye, const std::string& texture) {
  Body body(LooksOf(race));
  body.AddHead();
  // Races 0 and 4 pass the same number here; what tells them apart is the looks inside the body.
  Dress(body, race % 4, dye);
  return Finish(body.skeleton, body.surface, texture, 512);
}

Model PlayerHair(int race, const std::string& texture) {
  constexpr std::array styles{HairStyle::Topknot,  HairStyle::Ponytail, HairStyle::Spikes, HairStyle::Long,
                              HairStyle::Ponytail, HairStyle::Short,    HairStyle::Long,   HairStyle::Bun};
  return Hair(IsWoman(race), styles[size_t(race)], LooksOf(race).hair, texture);
}

Model Hair(bool woman, HairStyle style, const Color& color, const std::string& texture) {
  Body head({.woman = woman, .hair = color});
  AddHair(head, style, {0.60f, 0.11f, 0.09f});
  return Finish(head.skeleton, head.surface, texture, 256);
}
