#pragma once
#include "engine/render/mesh.h"

// The vertices of a posed model's part, which are rewritten as a whole after each pose.
struct QzMeshStream {
  static void Initialize(Mesh& mesh, int vertices, const ModelVertex* raw);
  // As many as the mesh has; its bounds come along. Tells how far one of them has moved at most, in m along
  // an axis.
  static float Upload(Mesh& mesh, const ModelVertex* raw);
};
