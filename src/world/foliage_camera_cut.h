#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

// Keeps leaves from hiding what the camera looks at: it tells the shaders of plants where the line of sight
// runs, and they leave out what is near it. Only this camera's picture is cut.
class QzFoliageCameraCutV147 : public Component {
 public:
  static void Bind(Camera& camera, Vec3 target);  // each frame in which it is wanted

  void BeforeCull(Camera& camera) override;
  void AfterRender(Camera& camera) override;
  void OnDisable() override;

 private:
  Vec3 focus{0};
  int boundFrame = -10;
};
