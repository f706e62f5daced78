/*
 * Brings a mesh's vertices and indices to the device when they have changed since the last upload.
 * MeshOnDevice compares revisions, makes the GL objects on first use or for another context, and
 * fills the vertex buffer in one of two ways: interleaved from Mesh::model, or stream after
 * stream. The attribute pointers are recorded in the mesh's layout, so a draw needs to bind no
 * more than that.
 */
#include "engine/render/gl/gl_mesh.h"

#include <cstddef>

namespace {

const void* Offset(size_t bytes) { return reinterpret_cast<const void*>(bytes); }

// The layout keeps what it was told, so a posed model's next vertices need no more than the copy.
void UploadModel(const std::vector<ModelVertex>& vertices, GLenum usage, bool described) {
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(ModelVertex)),
               vertices.data(), usage);
  if (described) return;
  const auto describe = [](Attribute at, int components, size_t offset) {
    glEnableVertexAttribArray(at);
    glVertexAttribPointer(at, components, GL_FLOAT, GL_FALSE, sizeof(ModelVertex), Offset(offset));
  };
  describe(positionAt, 3, offsetof(ModelVertex, position));
  describe(normalAt, 3, offsetof(ModelVertex, normal));
  describe(uvAt, 2, offsetof(ModelVertex, uv));
  // Streams uploaded earlier may have left these on, with offsets that mean nothing in the new
  // buffer.
  for (const Attribute absent : {tangentAt, colorAt}) glDisableVertexAttribArray(absent);
}

// The streams stand one after the other in the buffer; a missing or short one reads as the default value.
class StreamUpload {
 public:
  StreamUpload(const Mesh& mesh, GLenum usage) : count(mesh.positions.size()) {
    // 100 vertices with positions, normals and uvs take 12 + 12 + 8 = 32 bytes each: normals begin
    // at byte 1200, uvs at 2400.
    const size_t eachVertex =
        sizeof(Vec3) + SizeIn(mesh.normals) + SizeIn(mesh.uvs) + SizeIn(mesh.tangents) + SizeIn(mesh.colors);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * eachVertex), nullptr, usage);
    Add(positionAt, mesh.positions, 3, GL_FLOAT);
    Add(normalAt, mesh.normals, 3, GL_FLOAT);
    Add(uvAt, mesh.uvs, 2, GL_FLOAT);
    Add(tangentAt, mesh.tangents, 4, GL_FLOAT);
    Add(colorAt, mesh.colors, 4, GL_UNSIGNED_BYTE);
  }

 private:
  template <class T>
  size_t SizeIn(const std::vector<T>& stream) const {
    // A short stream counts as absent, since copying count entries from it would read past its
    // end.
    return stream.size() >= count ? sizeof(T) : 0;
  }
  template <class T>
  void Add(Attribute at, const std::vector<T>& stream, int components, GLenum type) {
    if (SizeIn(stream) == 0) return glDisableVertexAttribArray(at);
    glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(used), static_cast<GLsizeiptr>(count * sizeof(T)),
                    stream.data());
    glEnableVertexAttribArray(at);
    glVertexAttribPointer(at, components, type, type != GL_FLOAT, sizeof(T), Offset(used));
    used += count * sizeof(T);
  }

  size_t count;
  size_t used = 0;
};

}  // namespace

GlMesh& MeshOnDevice(GlState& state, Mesh& mesh) {
  const auto& context = state.Context();
  auto* side = static_cast<GlMesh*>(mesh.deviceSide.get());
  if (!side || side->context.lock() != context) {
    auto made = std::make_shared<GlMesh>();
    made->context = context;
    made->layout = GlVertexArray(context);
    made->vertices = GlBuffer(context);
    made->indices = GlBuffer(context);
    side = made.get();
    mesh.deviceSide = std::move(made);
  }
  // A new side stands at revision 0, so a mesh with any other revision is uploaded in full.
  const bool newVertices = side->verticesShown != mesh.VertexRevision();
  const bool newIndices = side->indicesShown != mesh.IndexRevision();
  if (!newVertices && !newIndices) return *side;

  const GLenum usage = mesh.dynamic ? GL_STREAM_DRAW : GL_STATIC_DRAW;
  // Pointers and the index buffer are recorded in the layout that is bound; without this line they
  // could change another mesh's.
  state.BindLayout(side->layout.Name());
  if (newVertices) {
    glBindBuffer(GL_ARRAY_BUFFER, side->vertices.Name());
    if (mesh.model.empty())
      StreamUpload(mesh, usage);
    else
      UploadModel(mesh.model, usage, side->holdsModel);
    // Set after the upload, which needs to know what the layout held before.
    side->holdsModel = !mesh.model.empty();
    side->verticesShown = mesh.VertexRevision();
  }
  if (newIndices) {
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, side->indices.Name());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(mesh.indices.size() * sizeof(uint32_t)),
                 mesh.indices.data(), usage);
    // DrawPass clamps to this count rather than asking the mesh for its indices.
    side->indexCount = static_cast<int>(mesh.indices.size());
    side->indicesShown = mesh.IndexRevision();
  }
  if (mesh.ReleaseWanted()) mesh.DropCopy();
  return *side;
}
