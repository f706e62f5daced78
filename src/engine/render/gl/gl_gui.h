#pragma once
#include "engine/gui/gui_list.h"
#include "engine/render/gl/gl_painter.h"

// Draws the interface's quads, one call for each batch, into the target that is bound.
class GlGui {
 public:
  GlGui(GlState& state, GlPainter& painter);
  void Draw(const GuiList& gui, IVec2 targetSize);

 private:
  void Upload(const std::vector<GuiQuad>& quads);

  GlState& state;
  GlPainter& painter;
  Shader shader;
  Material plain;
  GlVertexArray layout;
  GlBuffer vertices, indices;
  size_t quadsIndexed = 0;
};
