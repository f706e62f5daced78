#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

// What glows around somebody who wears an aura: pictures that face the camera, come, change and go, all at
// one place of each emitter. Times are seconds, lengths metres.
struct QzAuraEmitter {
  struct Key {
    float time, value;
  };
  using Curve = std::vector<Key>;  // over the life of a picture, which lasts from 0 to 1

  float start = 0, life = 1,
        rate = 0;  // when pictures begin to come, how long each stays, how many each second
  Vec3 position{0};
  Vec2 size{0};           // half of a picture's
  int max = 1;            // at once
  int src = 0, dest = 0;  // classic blend numbers
  int mode = 0;           // how their textures follow: 1 forward, 2 backward, 3 by chance, else they stay
  bool random = false;    // each picture begins with another one
  float delay = 0;        // for each texture
  std::vector<std::string> textures;
  enum { Width, Height, Red, Green, Blue, Alpha };
  std::array<Curve, 6> curves;

  // The texture that a picture shows; `seed` is its own number.
  size_t TextureAt(uint32_t seed, float age) const;
};

float ValueAt(const QzAuraEmitter::Curve& curve, float time);  // what is outside has the value of its end

std::vector<QzAuraEmitter> ReadAura(std::string_view file);
