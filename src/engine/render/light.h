#pragma once
#include <optional>

#include "engine/base/math.h"
#include "engine/render/quality.h"
#include "engine/scene/component.h"

// Colours here are as a person picks them (sRGB); the frame list has them linear.

// Light from far away; it shines along its node's forward direction.
class DirectionalLight : public Component {
 public:
  Color color{1, 1, 1};
  float intensity = 1;    // multiplies the linear colour
  uint32_t layers = ~0u;  // which layers it lights
  ShadowMode shadows = ShadowMode::Off;
  int shadowResolution = 0;  // 0: as the quality setting says
  float shadowStrength = 1;
  float shadowBias = 0.05f;       // m along the light
  float shadowNormalBias = 0.4f;  // in shadow map texels along the surface's normal

 protected:
  void Added() override;
};

struct Ambient {
  Color sky{0.2f, 0.2f, 0.2f}, equator{0.2f, 0.2f, 0.2f}, ground{0.2f, 0.2f, 0.2f};
};

struct Fog {
  bool on = false;
  Color color{0.5f, 0.5f, 0.5f};
  float start = 0, end = 300;  // m, linear
  std::optional<Color> above;  // what it looks like high up, as the sky there does; none: the same
};
