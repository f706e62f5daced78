/*
 * Holds depth maps as layers of one texture array that shaders read by comparison; `Prepare` has
 * to come first, then `StartMap` and the drawing for each layer, then `BindForShaders`.
 */
#include "engine/render/gl/gl_shadow_maps.h"

#include "engine/render/gl/gl_program.h"

void GlShadowMaps::Prepare(int wantedResolution, int wantedLayers) {
  // Spare layers are kept: 4 at size 1024 serve a request for 2, while another size builds
  // everything anew.
  if (resolution == wantedResolution && layers >= wantedLayers) return;
  resolution = wantedResolution;
  layers = wantedLayers;
  // Storage from glTexStorage3D can't be resized, so growing takes a new texture.
  maps = GlTexture(state.Context());
  framebuffer = GlFramebuffer(state.Context());
  constexpr GLenum kind = GL_TEXTURE_2D_ARRAY;
  state.BindForUpload(kind, maps.Name());
  glTexStorage3D(kind, 1, GL_DEPTH_COMPONENT24, resolution, resolution, layers);
  for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(kind, filter, GL_LINEAR);  // of the four comparisons around a point
  for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(kind, wrap, GL_CLAMP_TO_EDGE);
  glTexParameteri(kind, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glTexParameteri(kind, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
}

void GlShadowMaps::StartMap(int layer) const {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Name());
  glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, maps.Name(), 0, layer);
  glViewport(0, 0, resolution, resolution);
  glDisable(GL_SCISSOR_TEST);
  // A clear obeys the depth mask, which the last drawing mode may have left off.
  state.AllowDepthWrite();
  glClear(GL_DEPTH_BUFFER_BIT);
}

void GlShadowMaps::BindForShaders() const {
  state.BindTexture(shadowMapUnit, GL_TEXTURE_2D_ARRAY, maps.Name());
}
