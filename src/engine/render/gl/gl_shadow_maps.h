#pragma once
#include "engine/render/gl/gl_state.h"

// The depth maps of a view's first light, one layer for each cascade.
class GlShadowMaps {
 public:
  explicit GlShadowMaps(GlState& state) : state(state) {}

  void Prepare(int resolution, int layers);
  void StartMap(int layer) const;  // drawing goes there, and it is empty
  void BindForShaders() const;

 private:
  GlState& state;
  int resolution = 0, layers = 0;
  GlTexture maps;
  GlFramebuffer framebuffer;
};
