#pragma once
#include <span>
#include <vector>

#include "companions/asset_library/effect_file.h"
#include "engine/base/math.h"
#include "engine/base/random.h"

// How the viewer looks at the world.
struct EffectViewer {
  Vec3 forward, right, up;
};

struct EffectCorner {
  Vec3 position;  // in the world
  Vec2 uv;
  Vec4 color;
};

// One running effect. Its particles are born where the effect hangs at that moment, and then go their own
// way.
class EffectSimulation {
 public:
  EffectSimulation(const EffectFile& file, uint32_t seed);  // which has to last

  const EffectFile& File() const { return file; }
  void Loop(uint32_t mask) { loops = mask; }  // layers whose particles never stop being born
  void Step(float seconds, const Mat4& parent, const EffectViewer& viewer);
  std::span<const EffectCorner> Triangles(size_t layer) const { return layers[layer].corners; }
  bool Done() const;

 private:
  struct Particle {
    Vec3 position, velocity;
    float age, life;
    float size;
    float turn, turning;  // radians, and each second
    float phase;          // of its sway and flicker
    int picture;
  };
  struct Layer {
    float owed = 0;  // parts of particles not yet born
    std::vector<Particle> particles;
    std::vector<EffectCorner> corners;
  };

  void Move(const EffectLayer& look, Layer& layer, float seconds) const;
  void Emit(const EffectLayer& look, Layer& layer, bool endless, float seconds, const Mat4& parent);
  Particle Born(const EffectLayer& look, const Mat4& parent);
  struct Sides {
    Vec3 across, along;  // from edge to edge
  };
  static Sides SidesOf(const EffectLayer& look, const Particle& particle, float size,
                       const EffectViewer& viewer);
  static void Draw(const EffectLayer& look, Layer& layer, const EffectViewer& viewer);
  float Between(EffectRange range) { return range.least + (range.most - range.least) * random.Fraction(); }
  Vec3 Around(EffectVector middle, EffectVector reach);

  const EffectFile& file;
  std::vector<Layer> layers;
  uint32_t loops = 0;
  float age = 0;
  Random random;
};
