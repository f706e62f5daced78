#include "models/mesh_stream.h"

#include <algorithm>
#include <cstring>

#include "engine/base/errors.h"

namespace {

// Half a vertex: the compiler makes one instruction of each step with it.
using Four = float __attribute__((vector_size(16)));

Four Least(Four a, Four b) { return a < b ? a : b; }
Four Most(Four a, Four b) { return a > b ? a : b; }
Vec3 FirstThree(Four four) { return {four[0], four[1], four[2]}; }

}  // namespace

void QzMeshStream::Initialize(Mesh& mesh, std::span<const ModelVertex> raw) {
  if (raw.empty()) throw ArgumentError("Original mesh stream");
  mesh.dynamic = true;
  mesh.model.resize(raw.size());
  Upload(mesh, raw);
}

float QzMeshStream::Upload(Mesh& mesh, std::span<const ModelVertex> raw) {
  if (raw.size() != mesh.model.size()) return 0;
  // Who stands still needs no upload. For others the comparison ends at the first vertex that has moved.
  if (std::memcmp(mesh.model.data(), raw.data(), mesh.model.size() * sizeof(ModelVertex)) == 0) return 0;
  Four low, high, farthest{};
  std::memcpy(&low, &raw[0], sizeof(Four));
  high = low;
  ModelVertex* to = mesh.model.data();
  for (size_t i = 0, count = mesh.model.size(); i < count; ++i) {
    Four halves[2], before;
    std::memcpy(halves, &raw[i], sizeof(halves));
    std::memcpy(&before, &to[i], sizeof(before));
    low = Least(low, halves[0]);
    high = Most(high, halves[0]);
    farthest = Most(farthest, Most(halves[0] - before, before - halves[0]));
    std::memcpy(static_cast<void*>(&to[i]), halves, sizeof(halves));
  }
  mesh.bounds = Bounds::Of(FirstThree(low), FirstThree(high));
  mesh.VerticesChanged();
  return std::max({farthest[0], farthest[1], farthest[2]});
}
