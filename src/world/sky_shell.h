#pragma once
#include <memory>

#include "engine/scene/component.h"

class Camera;
class Material;
class Mesh;

inline constexpr int skyLayer = 27;

// The sky of a map: a box that always stands around the world's camera, behind everything.
class QzMorvSkyShell : public Component {
 public:
  QzMorvSkyShell();
  ~QzMorvSkyShell() override;

  void Build(Camera* camera, Material* sky);
  void Follow();
  void LateUpdate() override { Follow(); }

 private:
  std::unique_ptr<Mesh> mesh;
  Handle<Camera> owner;
};
