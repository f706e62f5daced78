#include "models/mesh_stream.h"

#include <algorithm>
#include <cstring>

#include "engine/base/errors.h"

namespace {

constexpr size_t floats = sizeof(ModelVertex) / sizeof(float);  // of a vertex
constexpr size_t neighbours = 8;
// Half a vertex: the compiler makes one instruction of each step with it.
using Four = float __attribute__((vector_size(16)));

Four Least(Four a, Four b) { return a < b ? a : b; }
Four Most(Four a, Four b) { return a > b ? a : b; }
Vec3 FirstThree(Four four) { return {four[0], four[1], four[2]}; }
Four Read(const float* from) {
  Four four;
  std::memcpy(&four, from, sizeof four);
  return four;
}
void Write(float* to, Four four) { std::memcpy(to, &four, sizeof four); }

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
  const float *from = &raw[0].position.x, *end = from + floats * raw.size();
  float* to = &mesh.model[0].position.x;
  Four low = Read(from), high = low, forward{}, backward{};
  while (from != end) {
    const Four change = Read(to) - Read(from);  // its neighbours move with it
    forward = Least(forward, change);
    backward = Most(backward, change);
    for (const float* last = std::min(end, from + floats * neighbours); from != last;
         from += floats, to += floats) {
      const Four place = Read(from);
      low = Least(low, place);
      high = Most(high, place);
      Write(to, place);
      Write(to + 4, Read(from + 4));
    }
  }
  mesh.bounds = Bounds::Of(FirstThree(low), FirstThree(high));
  mesh.VerticesChanged();
  const Four moved = Most(backward, -forward);
  return std::max({moved[0], moved[1], moved[2]});
}
