#pragma once
#include "assets/effect_records.h"
#include "content_folder.h"
#include "engine/device/image.h"

inline constexpr int shining = 2;  // a scale of colours with which they shine by themselves

// The animated meshes that skills are put together from. They play once. Those that shine are white;
// whoever shows them gives them their colour. Each stands at the caster's feet, who looks along z, m.
class SkillShapes {
 public:
  explicit SkillShapes(const ContentFolder& assets);

  QzItemFxMeshSpec cuts[3];    // the way of a blade: down, back, from above
  QzItemFxMeshSpec whirl;      // the same, twice round
  QzItemFxMeshSpec ring;       // spreads on the ground
  QzItemFxMeshSpec pool;       // of light on the ground
  QzItemFxMeshSpec column;     // of light
  QzItemFxMeshSpec spiral;     // two bands that rise around the body
  QzItemFxMeshSpec flames;     // in a circle
  QzItemFxMeshSpec lightning;  // out of the sky
  QzItemFxMeshSpec star;       // flashes at the chest
  QzItemFxMeshSpec rocks;      // burst out of the ground
  QzItemFxMeshSpec wave;       // a blade of light that flies ahead
  QzItemFxMeshSpec ball;       // the same, but round
  QzItemFxMeshSpec bubble;     // around the body
  QzItemFxMeshSpec serpent;    // flies ahead
  QzItemFxMeshSpec rain;       // of arrows
  QzItemFxMeshSpec charms;     // slips of paper that fly ahead
  QzItemFxMeshSpec orbits;     // three lights that circle around the body

  // A circle on the ground with a sign in it.
  QzItemFxMeshSpec Seal(const Image& picture) const;

 private:
  const ContentFolder& assets;
};
