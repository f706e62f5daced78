#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"

// The vertex stream of animated models, rewritten as a whole after every pose.
struct ModelVertex {
  Vec3 position;
  Vec3 normal;
  Vec2 uv;
};
static_assert(sizeof(ModelVertex) == 32);

struct IndexRange {
  int first = 0, count = 0;
};

// Triangles. Either separate streams, of which all but the positions may be empty, or `model`.
// (b - a) x (c - a) points to the visible side.
class Mesh : public Tracked {
 public:
  explicit Mesh(std::string name = {}) : name(std::move(name)) {}
  ~Mesh() override;

  std::string name;
  bool dynamic = false;  // rewritten often

  std::vector<Vec3> positions;
  std::vector<Vec3> normals;
  std::vector<Vec2> uvs;
  std::vector<Vec4> tangents;
  std::vector<Color32> colors;  // the shader gets these very numbers, 0..1
  std::vector<ModelVertex> model;
  std::vector<uint32_t> indices;
  std::vector<IndexRange> parts;  // one material each; empty: all indices are one part
  // Of a large mesh: what can't be seen isn't drawn. In the order of the indices, each inside of one part.
  struct Piece {
    IndexRange range;
    Bounds bounds;
  };
  std::vector<Piece> pieces;  // empty: it is drawn as a whole
  Bounds bounds;

  bool Readable() const { return VertexCount() > 0 && !releaseWanted; }
  size_t VertexCount() const { return model.empty() ? positions.size() : model.size(); }
  Vec3 PositionAt(size_t vertex) const { return model.empty() ? positions[vertex] : model[vertex].position; }
  IndexRange Part(size_t part) const;
  size_t PartCount() const { return parts.empty() ? 1 : parts.size(); }
  void AddPiece(size_t first);  // all indices from that one on
  void RecalculateBounds();
  void RecalculateNormals();

  void VerticesChanged() { ++vertexRevision; }  // after writing to the streams
  void IndicesChanged() { ++indexRevision; }
  // Frees the streams once the device has them; bounds and parts stay.
  void ReleaseCopy() { releaseWanted = true; }

  // For the graphics device.
  mutable std::shared_ptr<void> deviceSide;
  unsigned VertexRevision() const { return vertexRevision; }
  unsigned IndexRevision() const { return indexRevision; }
  bool ReleaseWanted() const { return releaseWanted; }
  void DropCopy();

 private:
  unsigned vertexRevision = 1, indexRevision = 1;
  bool releaseWanted = false;
};

// Meshes for one frame's bands and billboards. They keep their memory for later frames.
class MeshPool {
 public:
  Mesh& Take();  // empty
  void TakeAllBack() { taken = 0; }

 private:
  std::vector<std::unique_ptr<Mesh>> meshes;
  size_t taken = 0;
};

// Shapes around the origin, one unit large.
std::unique_ptr<Mesh> CubeMesh();
std::unique_ptr<Mesh> SphereMesh(int rings = 16, int segments = 32);
std::unique_ptr<Mesh> CylinderMesh(int segments = 32);  // two units high
std::unique_ptr<Mesh> QuadMesh();
