#include "actors/mesh_stream.h"

#include <cstring>

#include "engine/base/errors.h"

namespace {

// Half a vertex: the compiler makes one instruction of each step with it.
using Four = float __attribute__((vector_size(16)));

Vec3 FirstThree(Four four) { return {four[0], four[1], four[2]}; }

}  // namespace

void QzMeshStream::Initialize(Mesh& mesh, int vertices, const ModelVertex* raw) {
  if (vertices <= 0 || !raw) throw ArgumentError("Original mesh stream");
  mesh.dynamic = true;
  mesh.model.resize(static_cast<size_t>(vertices));
  Upload(mesh, raw);
}

void QzMeshStream::Upload(Mesh& mesh, const ModelVertex* raw) {
  // Who stands still needs no upload. For others the comparison ends at the first vertex that has moved.
  if (std::memcmp(mesh.model.data(), raw, mesh.model.size() * sizeof(ModelVertex)) == 0) return;
  Four low, high;
  std::memcpy(&low, &raw[0], sizeof(Four));
  high = low;
  ModelVertex* to = mesh.model.data();
  for (size_t i = 0, count = mesh.model.size(); i < count; ++i) {
    Four halves[2];
    std::memcpy(halves, &raw[i], sizeof(halves));
    low = halves[0] < low ? halves[0] : low;
    high = halves[0] > high ? halves[0] : high;
    std::memcpy(static_cast<void*>(&to[i]), halves, sizeof(halves));
  }
  mesh.bounds = Bounds::Of(FirstThree(low), FirstThree(high));
  mesh.VerticesChanged();
}
