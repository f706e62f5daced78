/*
 * Turns effects into JSON and back, and lets through only those whose layers keep to the limits
 * below. Writing stamps the format number, and reading demands it before it checks the contents,
 * so a caller gets either a playable effect or a FormatError.
 */
#include "companions/asset_library/effect_file.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/json/record.h"

namespace {

constexpr int effectFormat = 1;
constexpr size_t mostLayers = 32;  // each has a bit in the mask of those that loop
constexpr int mostParticles = 128, mostPictures = 64, blendNumbers = 8;
constexpr float longest = 60;       // s
constexpr float mostBirths = 1000;  // each second

// A NaN in a time, the rate or the drag fails too, since comparisons with it are false. The least
// life must be above 0, so no particle is born with none.
bool IsSound(const EffectLayer& layer) {
  const auto isBlend = [](int number) { return number >= 1 && number <= blendNumbers; };
  const auto isTime = [](float seconds) { return seconds >= 0 && seconds <= longest; };
  return !layer.texture.empty() && layer.pictures >= 1 && layer.pictures <= mostPictures &&
         isBlend(layer.source) && isBlend(layer.target) && layer.capacity >= 1 &&
         layer.capacity <= mostParticles && isTime(layer.start) && isTime(layer.emits) && layer.rate >= 0 &&
         layer.rate <= mostBirths && layer.life.least > 0 && isTime(layer.life.most) &&
         layer.life.least <= layer.life.most && layer.drag >= 0 && !layer.growth.empty() &&
         !layer.colors.empty();
}

}  // namespace

// Works on its own copy, so the caller's effect keeps its number.
std::string WriteEffect(EffectFile effect) {
  effect.effect = effectFormat;
  return WriteRecord(effect);
}

EffectFile ReadEffect(const std::string& text) {
  auto effect = ReadRecord<EffectFile>(text);
  if (!effect || effect->effect != effectFormat) throw FormatError("not an effect");
  // Written as a negated range so that a NaN duration is refused; `duration <= 0` would let it
  // pass.
  if (!(effect->duration > 0 && effect->duration <= longest) || effect->layers.empty() ||
      effect->layers.size() > mostLayers || !std::ranges::all_of(effect->layers, IsSound))
    throw FormatError("an effect that can't be played");
  return std::move(*effect);
}
