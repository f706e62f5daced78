#pragma once
#include <string>

#include "assets/effect_records.h"
#include "content_folder.h"
#include "engine/device/image.h"

// What an effect does to what is behind it, as classic blend numbers.
inline constexpr int covers = 6, adds = 2;

// Small things that move by themselves, written down picture by picture. Each stands at a place on the ground
// and never ends.
class EffectMeshes {
 public:
  explicit EffectMeshes(const ContentFolder& assets) : assets(assets) {}

  struct Made {
    std::vector<QzItemFxMeshSpec> specs;
    int triangles;  // in the fullest picture
  };
  Made ChimneySmoke() const;
  Made Butterflies(uint32_t seed) const;
  Made Dragonflies() const;
  Made Gulls() const;
  Made Beacon() const;                     // of a lighthouse
  Made FallingLeaves(float height) const;  // from a crown, m
  Made WaterGlints() const;
  // Candles behind some of a house's windows. All places are from the house's foot.
  Made WindowLight(const std::vector<Vec3>& windows, Vec3 origin) const;
  Made LampLight(float height) const;  // and its light on the ground that many m below

 private:
  const ContentFolder& assets;
};

// Writes a picture for effects, and gives its content path.
std::string WriteEffectPicture(const ContentFolder& assets, const Image& picture);
