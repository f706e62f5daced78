#include "hit_effects.h"

#include "assets/fixed_effects.h"
#include "companions/asset_library/effect_file.h"
#include "content_folder.h"
#include "effect_meshes.h"
#include "effect_pictures.h"

namespace {

// Of a hit. The effect stands at the victim's feet and looks at the attacker.
constexpr EffectVector chest{0, 0.85f, 0.35f};

// What is there at once, all of it, and for a short while.
EffectLayer Burst(const std::string& picture, int count, EffectRange life, EffectRange size) {
  return {.texture = picture,
          .target = adds,
          .capacity = count,
          .emits = static_cast<float>(count) / 1000,
          .rate = 1000,
          .life = life,
          .size = size};
}

EffectFile Hit(const ContentFolder& assets) {
  const std::string glow = WriteEffectPicture(assets, Glow()), spark = WriteEffectPicture(assets, Spark());

  EffectLayer flash = Burst(spark, 1, {0.16f, 0.16f}, {1.5f, 1.5f});
  flash.place = chest;
  flash.growth = {0.5f, 1.15f, 1};
  flash.colors = {{1, 0.98f, 0.9f, 1}, {1, 0.9f, 0.6f, 0.9f}, {1, 0.6f, 0.25f, 0}};
  flash.turns = 1;
  return {.duration = 0.6f, .layers = {flash}};
}

}  // namespace

void MakeHitEffects(const ContentFolder& assets) {
  assets.Write(std::string(hitFlash), WriteEffect(Hit(assets)));
}
