#pragma once
#include <memory>
#include <string>
#include <vector>

#include "assets/aura_file.h"
#include "engine/base/handle.h"
#include "engine/scene/component.h"

class Camera;
class Material;
class Mesh;
class QzMorvNativeAssets;

// The glow of an aura that somebody wears, at its node.
class QzMorvAura : public Component {
 public:
  explicit QzMorvAura(QzMorvNativeAssets& assets);
  ~QzMorvAura() override;

  void Load(const std::string& file);  // throws what keeps it from being shown
  void LateUpdate() override;

  Handle<Camera> preview;  // of the panel that shows it; none: it is in the world

 private:
  struct Particle {
    uint32_t seed;
    float age;  // s
  };
  struct Surface {  // of one texture
    std::unique_ptr<Mesh> mesh;
    std::unique_ptr<Material> material;
  };
  struct Emitter {
    QzAuraEmitter of;
    std::vector<Surface> surfaces;
    std::vector<Particle> particles;  // the oldest first
    float time = 0, credit = 0;       // s, and how much of the next picture has come
    uint32_t serial = 0;
  };

  void AddSurfaces(Emitter& emitter);
  static void Live(Emitter& emitter, float delta);
  static void Draw(Emitter& emitter, Vec3 right, Vec3 up);

  QzMorvNativeAssets& assets;
  std::vector<Emitter> emitters;
};
