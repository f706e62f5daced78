#pragma once
#include "engine/scene/component.h"

// On the world's camera: tells all shaders which way its picture lies in the world, as `_QzViewRight`,
// `_QzViewUp` and `_QzViewForward`, which leads towards the viewer.
class QzMorvRenderCameraState : public Component {
 public:
  void BeforeCull(Camera& camera) override;
};
