#pragma once
#include "engine/render/gl/gl_state.h"
#include "engine/render/mesh.h"

// Vertex inputs, as the prelude declares them.
enum Attribute : GLuint { positionAt, normalAt, uvAt, tangentAt, colorAt };

// The device's side of a mesh.
struct GlMesh {
  std::weak_ptr<GlContext> context;
  GlVertexArray layout;
  GlBuffer vertices, indices;
  int indexCount = 0;
  bool holdsModel = false;                       // the layout is that of `Mesh::model`
  unsigned verticesShown = 0, indicesShown = 0;  // revisions
};

GlMesh& MeshOnDevice(GlState& state, Mesh& mesh);  // with what was written since the last time
