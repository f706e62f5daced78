/*
 * Skips driver calls for programs, layouts, textures and drawing modes that match the remembered
 * ones, which works only while nothing else changes them after `Begin`.
 */
#include "engine/render/gl/gl_state.h"

namespace {

void Switch(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

}  // namespace

void GlState::Begin() {
  context->MakeCurrent();
  // No object is named 0, so the first real name asked for reaches the driver.
  program = layout = 0;
  textures.fill(0);
  activeUnit = -1;
  modeSet.reset();
}

void GlState::UseProgram(GLuint wanted) {
  if (program != wanted) glUseProgram(program = wanted);
}

void GlState::BindLayout(GLuint vertexArray) {
  if (layout != vertexArray) glBindVertexArray(layout = vertexArray);
}

void GlState::Activate(int unit) {
  if (activeUnit != unit) glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(activeUnit = unit));
}

void GlState::BindTexture(int unit, GLenum kind, GLuint texture) {
  GLuint& bound = textures[static_cast<size_t>(unit)];
  // The kind needn't be compared, since a texture keeps the kind that it was first bound as.
  if (bound == texture) return;
  Activate(unit);
  glBindTexture(kind, bound = texture);
}

void GlState::BindForUpload(GLenum kind, GLuint texture) {
  Activate(uploadUnit);
  // Not noted in `textures`: the units for shaders end just before this one.
  glBindTexture(kind, texture);
}

void GlState::Set(const DrawMode& mode) {
  if (modeSet == mode) return;
  modeSet = mode;
  Switch(GL_BLEND, mode.blend);
  glBlendFuncSeparate(mode.source, mode.target, mode.sourceAlpha, mode.targetAlpha);
  // Without the test nothing is written either.
  Switch(GL_DEPTH_TEST, mode.depthWrite || mode.depthTest != GL_ALWAYS);
  glDepthFunc(mode.depthTest);
  glDepthMask(mode.depthWrite);
  Switch(GL_CULL_FACE, mode.cull != GL_NONE);
  if (mode.cull != GL_NONE) glCullFace(mode.cull);
  glFrontFace(mode.front);
  Switch(GL_POLYGON_OFFSET_FILL, mode.depthSlope != 0 || mode.depthOffset != 0);
  glPolygonOffset(mode.depthSlope, mode.depthOffset);
}

void GlState::AllowDepthWrite() {
  glDepthMask(GL_TRUE);
  // Forgets the whole mode, so that the next `Set` writes the depth mask again even for an equal
  // mode.
  modeSet.reset();
}
