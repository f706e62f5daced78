/*
 * Turns meshes into the bytes of a static model or a tree. Both put a head and the number of parts
 * first, then for each part its texture, the two counts, all vertices and all triangles. The order
 * of the calls is the format itself: a value added, dropped or moved shifts everything behind it
 * for the reader.
 */
#pragma once
#include <span>
#include <string>

#include "assets/model_files.h"
#include "tools/content_maker/container_writer.h"

// Writes models as `assets/model_files.h` reads them.

inline void WriteSizes(ContainerWriter& writer, const Mesh& mesh) {
  writer.Int(static_cast<uint32_t>(mesh.positions.size()));
  writer.Int(static_cast<uint32_t>(mesh.indices.size()));
}

// Normals and uvs must be as many as the positions, since one index goes into all of them.
inline void WriteVertex(ContainerWriter& writer, const Mesh& mesh, size_t vertex) {
  writer.Position(mesh.positions[vertex]);
  writer.Normal(mesh.normals[vertex]);
  writer.Float(mesh.uvs[vertex].x);
  writer.Float(mesh.uvs[vertex].y);
}

inline void WriteTriangles(ContainerWriter& writer, const Mesh& mesh) {  // wound the other way round
  // Corners 0, 1, 2 go out as 0, 2, 1. The number of indices must be a multiple of three, or this
  // reads past the end.
  for (size_t i = 0; i < mesh.indices.size(); i += 3)
    for (size_t corner : {i, i + 2, i + 1}) writer.Int(mesh.indices[corner]);
}

inline std::string StaticModelFile(std::span<const QzStaticPart> parts) {
  ContainerWriter writer;
  for (int i = 0; i < 6; ++i) writer.Float(0);  // nobody reads them
  writer.Int(static_cast<uint32_t>(parts.size()));
  for (const QzStaticPart& part : parts) {
    writer.Name(part.texture);
    WriteSizes(writer, *part.mesh);
    for (size_t i = 0; i < part.mesh->positions.size(); ++i) WriteVertex(writer, *part.mesh, i);
    WriteTriangles(writer, *part.mesh);
  }
  return writer.File("QZMESH1");
}

// Unlike the static model, a tree also needs a tangent and a colour for each position.
inline std::string TreeModelFile(std::span<const QzTreePart> parts) {
  ContainerWriter writer;
  for (int i = 0; i < 8; ++i) writer.Float(0);  // nobody reads them
  writer.Int(0);
  writer.Int(0);
  writer.Int(static_cast<uint32_t>(parts.size()));
  for (const QzTreePart& part : parts) {
    const Mesh& mesh = *part.mesh;
    writer.Int(static_cast<uint32_t>(part.kind));
    writer.Int(part.hidden);
    writer.Name(part.texture);
    writer.Float(0);
    WriteSizes(writer, mesh);
    for (size_t i = 0; i < mesh.positions.size(); ++i) {
      WriteVertex(writer, mesh, i);
      for (int axis = 0; axis < 3; ++axis) writer.Float(mesh.tangents[i][axis] * 100);
      writer.Float(0);
      const Color32 c = mesh.colors[i];
      // Alpha is the top byte, then red, green and blue: 255, 16, 32, 48 become 0xFF102030.
      // Without the wider type first, a large alpha would be shifted into the sign of an int.
      writer.Int(uint32_t{c.a} << 24 | uint32_t{c.r} << 16 | uint32_t{c.g} << 8 | c.b);
    }
    WriteTriangles(writer, mesh);
  }
  return writer.File("QZTREE1");
}
