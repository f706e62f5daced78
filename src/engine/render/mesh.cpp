/*
 * Computes bounds and normals of triangle meshes, lends out reusable meshes for one frame, and
 * makes the basic shapes. Bounds and normals read vertices through PositionAt, so both vertex
 * layouts work alike. The shapes append vertices and indices with winding that agrees with their
 * normals, then pass through Finished for their bounds.
 */
#include "engine/render/mesh.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

Mesh::~Mesh() = default;

IndexRange Mesh::Part(size_t part) const {
  // Without parts, part 0 is all indices; any other number past the end gives an empty range.
  if (part < parts.size()) return parts[part];
  return parts.empty() && part == 0 ? IndexRange{0, static_cast<int>(indices.size())} : IndexRange{};
}

void Mesh::AddPiece(size_t first) {
  // Call it once the piece's indices and vertices are in: with 300 indices, first = 240 gives the
  // range {240, 60}. An empty piece would have no first position to start from.
  if (first == indices.size()) return;
  Vec3 low = PositionAt(indices[first]), high = low;
  for (size_t i = first; i < indices.size(); ++i) {
    low = glm::min(low, PositionAt(indices[i]));
    high = glm::max(high, PositionAt(indices[i]));
  }
  pieces.push_back(
      {{static_cast<int>(first), static_cast<int>(indices.size() - first)}, Bounds::Of(low, high)});
}

void Mesh::RecalculateBounds() {
  bounds = {};
  if (VertexCount() == 0) return;
  Vec3 low = PositionAt(0), high = low;
  for (size_t i = 1; i < VertexCount(); ++i) {
    low = glm::min(low, PositionAt(i));
    high = glm::max(high, PositionAt(i));
  }
  bounds = Bounds::Of(low, high);
}

void Mesh::RecalculateNormals() {
  std::vector<Vec3> sums(VertexCount(), Vec3(0));
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    const uint32_t a = indices[i], b = indices[i + 1], c = indices[i + 2];
    // Not normalised, so that large triangles count for more.
    const Vec3 normal = glm::cross(PositionAt(b) - PositionAt(a), PositionAt(c) - PositionAt(a));
    // Triangles that share a vertex are blended into one smooth normal; a hard edge needs a vertex
    // for each side.
    for (uint32_t corner : {a, b, c}) sums[corner] += normal;
  }
  // The threshold of Normalized is too coarse for the small triangles of fine meshes.
  for (Vec3& sum : sums)
    if (const float length = glm::length(sum); length > 0) sum /= length;

  if (model.empty())
    normals = std::move(sums);
  else
    for (size_t i = 0; i < model.size(); ++i) model[i].normal = sums[i];
  VerticesChanged();
}

void Mesh::DropCopy() {
  // Part(0) is worked out from the indices, so it must be stored before they go.
  if (parts.empty()) parts = {Part(0)};
  positions = {};
  normals = {};
  uvs = {};
  tangents = {};
  colors = {};
  model = {};
  indices = {};
  releaseWanted = false;
}

Mesh& MeshPool::Take() {
  if (taken == meshes.size()) {
    meshes.push_back(std::make_unique<Mesh>("band"));
    meshes.back()->dynamic = true;
  }
  Mesh& mesh = *meshes[taken++];
  // Only the streams that bands and particles fill are emptied; normals, parts or bounds would
  // still hold an earlier use's values.
  mesh.positions.clear();
  mesh.uvs.clear();
  mesh.colors.clear();
  mesh.indices.clear();
  mesh.VerticesChanged();
  mesh.IndicesChanged();
  return mesh;
}

namespace {

void AddVertex(Mesh& mesh, Vec3 position, Vec3 normal, Vec2 uv) {
  mesh.positions.push_back(position);
  mesh.normals.push_back(normal);
  mesh.uvs.push_back(uv);
}

// Seen from where `normal` points to, `right` x `up` spans the face.
void AddSquare(Mesh& mesh, Vec3 center, Vec3 right, Vec3 up, Vec3 normal) {
  const uint32_t first = static_cast<uint32_t>(mesh.positions.size());
  for (Vec2 corner : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}})
    AddVertex(mesh, center + right * (corner.x - 0.5f) + up * (corner.y - 0.5f), normal, corner);
  // Both triangles go up first and then right, so up x right has to equal `normal`.
  for (uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u}) mesh.indices.push_back(first + i);
}

// Two triangles for each cell of a lattice whose columns go around the y axis.
void AddLattice(Mesh& mesh, uint32_t first, int rows, int columns) {
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      // Each row has columns + 1 vertices, as the last repeats the first place with u = 1. With
      // first = 0 and 32 columns, row 1, column 2 gives low = 35 and high = 68. Rows must rise in
      // y, or the triangles face inward.
      const uint32_t low = first + static_cast<uint32_t>(row * (columns + 1) + column);
      const uint32_t high = low + static_cast<uint32_t>(columns + 1);
      for (uint32_t i : {low, high, high + 1, low, high + 1, low + 1}) mesh.indices.push_back(i);
    }
}

Vec3 Around(float turns) {
  const float angle = turns * glm::two_pi<float>();
  return {std::cos(angle), 0, std::sin(angle)};
}

std::unique_ptr<Mesh> Finished(std::unique_ptr<Mesh> mesh) {
  mesh->RecalculateBounds();
  return mesh;
}

}  // namespace

std::unique_ptr<Mesh> CubeMesh() {
  auto mesh = std::make_unique<Mesh>("cube");
  for (Vec3 normal : {Vec3{1, 0, 0}, Vec3{-1, 0, 0}, Vec3{0, 0, 1}, Vec3{0, 0, -1}}) {
    // This would be zero for normals along y, which is why top and bottom are written out below.
    const Vec3 right = glm::cross(normal, Vec3{0, 1, 0});
    AddSquare(*mesh, normal * 0.5f, right, {0, 1, 0}, normal);
  }
  AddSquare(*mesh, {0, 0.5f, 0}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0});
  AddSquare(*mesh, {0, -0.5f, 0}, {1, 0, 0}, {0, 0, -1}, {0, -1, 0});
  return Finished(std::move(mesh));
}

std::unique_ptr<Mesh> SphereMesh(int rings, int segments) {
  auto mesh = std::make_unique<Mesh>("sphere");
  for (int ring = 0; ring <= rings; ++ring) {
    // Latitude goes from -90 to 90 degrees: of 16 rings, ring 8 has v = 0.5 and lies on the
    // equator. `rings` and `segments` must be above 0.
    const float v = static_cast<float>(ring) / static_cast<float>(rings);
    const float latitude = (v - 0.5f) * glm::pi<float>();
    for (int segment = 0; segment <= segments; ++segment) {
      const float u = static_cast<float>(segment) / static_cast<float>(segments);
      const Vec3 out = Around(u) * std::cos(latitude) + Vec3{0, std::sin(latitude), 0};
      AddVertex(*mesh, out * 0.5f, out, {u, v});
    }
  }
  AddLattice(*mesh, 0, rings, segments);
  return Finished(std::move(mesh));
}

std::unique_ptr<Mesh> CylinderMesh(int segments) {
  auto mesh = std::make_unique<Mesh>("cylinder");
  for (float y : {-1.0f, 1.0f})
    for (int segment = 0; segment <= segments; ++segment) {
      const float u = static_cast<float>(segment) / static_cast<float>(segments);
      AddVertex(*mesh, Around(u) * 0.5f + Vec3{0, y, 0}, Around(u), {u, (y + 1) / 2});
    }
  AddLattice(*mesh, 0, 1, segments);

  for (float y : {-1.0f, 1.0f}) {
    // The caps need their own vertices, as their normals differ from the side's. With 32 segments
    // the side has 66, so the centers are 66 and 100.
    const uint32_t center = static_cast<uint32_t>(mesh->positions.size());
    AddVertex(*mesh, {0, y, 0}, {0, y, 0}, {0.5f, 0.5f});
    for (int segment = 0; segment <= segments; ++segment) {
      const Vec3 out = Around(static_cast<float>(segment) / static_cast<float>(segments)) * 0.5f;
      AddVertex(*mesh, out + Vec3{0, y, 0}, {0, y, 0}, {out.x + 0.5f, out.z + 0.5f});
    }
    for (uint32_t i = 1; i <= static_cast<uint32_t>(segments); ++i) {
      // Seen from below the rim runs the other way round, so the bottom cap swaps these two.
      const uint32_t near = center + i, next = near + 1;
      for (uint32_t corner : {center, y > 0 ? next : near, y > 0 ? near : next})
        mesh->indices.push_back(corner);
    }
  }
  return Finished(std::move(mesh));
}

std::unique_ptr<Mesh> QuadMesh() {
  auto mesh = std::make_unique<Mesh>("quad");
  AddSquare(*mesh, {0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {0, 0, -1});
  return Finished(std::move(mesh));
}
