/*
 * Turns the binary files of buildings and trees into meshes, one for each part. Both readers pass
 * over a preamble, read a counted list of parts and finish with Complete. The reader only moves
 * forward, so values that aren't needed must still be read, or everything after them would be
 * taken from the wrong bytes.
 */
#include "assets/model_files.h"

#include "assets/asset_reader.h"

namespace {

constexpr int mostStaticParts = 2048, mostTreeParts = 4096;
constexpr int mostVertices = 1'000'000, mostIndices = 3'000'000;  // of one part
constexpr int mostSkippedRecords = 100'000;
// These must match what is read: 3 + 3 + 2 floats make 32 bytes, a tree's leaf data adds 5 x 4 for
// 52, and a skipped record is an int and six floats, 28.
constexpr size_t staticVertexSize = 32, treeVertexSize = 52, indexSize = 4, skippedRecordSize = 28;  // bytes
// Besides the name, a static part has two counts, 8 bytes. A tree part also has its kind, the
// hidden flag and an unused float, 20 in all.
constexpr size_t smallestStaticPart = smallestName + 8, smallestTreePart = smallestName + 20;
constexpr int cameraFacingLeaves = 2;

struct Sizes {
  int vertices, indices;
};

Sizes ReadSizes(QzAssetReader& reader, size_t vertexSize) {
  const int vertices = reader.Count(1, mostVertices, vertexSize);
  const int indices = reader.Count(1, mostIndices, indexSize);
  if (indices % 3 != 0) throw InvalidDataError("Csonka háromszög.");
  return {vertices, indices};
}

// Adds one entry to each list, so that the same index fits all three.
void ReadVertex(QzAssetReader& reader, Mesh& mesh) {
  mesh.positions.push_back(reader.Position());
  mesh.normals.push_back(reader.Normal());
  mesh.uvs.push_back(reader.Pair());
}

// The files wind their triangles the other way round.
void ReadTriangles(QzAssetReader& reader, Mesh& mesh, int count, const char* failure) {
  // Sized beforehand, because the slots aren't filled in order.
  mesh.indices.resize(count);
  for (int i = 0; i < count; ++i) {
    // A negative number becomes a huge unsigned one, so the one comparison below refuses it too.
    // The vertices must have been read by then.
    const auto index = static_cast<uint32_t>(reader.Int());
    if (index >= mesh.positions.size()) throw InvalidDataError(failure);
    const int corner = i % 3;
    // Keeps the first corner and swaps the other two: at i = 1 the slot is 1 - 1 + 3 - 1 = 2, at i
    // = 2 it is 1. The corners 3, 4, 5 are stored as 3, 5, 4.
    mesh.indices[corner == 0 ? i : i - corner + 3 - corner] = index;
  }
  mesh.RecalculateBounds();
}

QzStaticPart ReadStaticPart(QzAssetReader& reader) {
  QzStaticPart part{reader.Name(), std::make_unique<Mesh>()};
  const Sizes sizes = ReadSizes(reader, staticVertexSize);
  for (int i = 0; i < sizes.vertices; ++i) ReadVertex(reader, *part.mesh);
  ReadTriangles(reader, *part.mesh, sizes.indices, "Hibás objektum-háromszög.");
  return part;
}

// How a leaf lies around its twig, in metres, and the vertex colour.
void ReadLeafData(QzAssetReader& reader, Mesh& mesh, float facing) {
  const float a = reader.Float(), b = reader.Float(), c = reader.Float();
  // The tangent carries no tangent here but the leaf's offset, scaled from centimetres; its fourth
  // value is 1 for leaves that face the camera, otherwise 0.
  mesh.tangents.push_back({a * 0.01f, b * 0.01f, c * 0.01f, facing});
  reader.Float();  // nobody uses it
  const auto color = static_cast<uint32_t>(reader.Int());
  // The highest byte goes last: 0xFF204060 is stored as 0x20, 0x40, 0x60, 0xFF.
  mesh.colors.push_back({uint8_t(color >> 16), uint8_t(color >> 8), uint8_t(color), uint8_t(color >> 24)});
}

QzTreePart ReadTreePart(QzAssetReader& reader) {
  QzTreePart part;
  part.kind = reader.Int();
  part.hidden = reader.Int() != 0;
  part.texture = reader.Name();
  part.mesh = std::make_unique<Mesh>();
  reader.Float();  // nobody uses it
  const Sizes sizes = ReadSizes(reader, treeVertexSize);
  for (int i = 0; i < sizes.vertices; ++i) {
    ReadVertex(reader, *part.mesh);
    ReadLeafData(reader, *part.mesh, part.kind == cameraFacingLeaves ? 1 : 0);
  }
  ReadTriangles(reader, *part.mesh, sizes.indices, "Hibás növényzet-háromszög.");
  return part;
}

void SkipFloats(QzAssetReader& reader, int count) {
  while (count-- > 0) reader.Float();
}

}  // namespace

std::vector<QzStaticPart> ReadStaticModel(std::string_view file) {
  QzAssetReader reader(file, "QZMESH1");
  SkipFloats(reader, 6);
  std::vector<QzStaticPart> parts;
  for (int count = reader.Count(1, mostStaticParts, smallestStaticPart); count > 0; --count)
    parts.push_back(ReadStaticPart(reader));
  reader.Complete();
  return parts;
}

std::vector<QzTreePart> ReadTreeModel(std::string_view file) {
  QzAssetReader reader(file, "QZTREE1");
  SkipFloats(reader, 8);
  reader.Int();
  // There may be no such records, while the list of parts below needs at least one.
  for (int count = reader.Count(0, mostSkippedRecords, skippedRecordSize); count > 0; --count) {
    reader.Int();
    SkipFloats(reader, 6);
  }
  std::vector<QzTreePart> parts;
  for (int count = reader.Count(1, mostTreeParts, smallestTreePart); count > 0; --count)
    parts.push_back(ReadTreePart(reader));
  reader.Complete();
  return parts;
}
