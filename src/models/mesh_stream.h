#pragma once
#include <span>

#include "engine/render/mesh.h"

// The vertices of a posed model's part, which are rewritten as a whole after each pose.
struct QzMeshStream {
  static void Initialize(Mesh& mesh, std::span<const ModelVertex> raw);
  // The mesh's bounds come along. Tells how far a vertex has moved at most, in m along an axis. Of another
  // count than the mesh has, none is taken.
  static float Upload(Mesh& mesh, std::span<const ModelVertex> raw);
};
