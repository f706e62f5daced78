#pragma once
#include <vector>

#include "assets/model_files.h"
#include "tools/content_maker/model_writer.h"

// One upright triangle, 1 m wide and 2 m high, as small models of each kind.

inline std::unique_ptr<Mesh> TriangleMesh(std::vector<uint32_t> indices = {0, 1, 2}) {
  auto mesh = std::make_unique<Mesh>();
  mesh->positions = {{0, 0, 0}, {1, 0, 0}, {0, 2, 0}};
  mesh->normals.assign(3, {0, 0, -1});
  mesh->uvs.assign(3, {0.25f, 0.75f});
  mesh->tangents.assign(3, {1, 2, 3, 0});
  mesh->colors.assign(3, {30, 20, 10, 40});
  mesh->indices = std::move(indices);
  return mesh;
}

inline std::string TriangleModel(const std::string& texture, std::vector<uint32_t> indices = {0, 1, 2}) {
  std::vector<QzStaticPart> parts;
  parts.push_back({texture, TriangleMesh(std::move(indices))});
  return StaticModelFile(parts);
}

// A trunk, a part that isn't to be seen, and leaves.
inline std::string TriangleTree(std::vector<uint32_t> indices = {0, 1, 2}) {
  std::vector<QzTreePart> parts;
  parts.push_back({0, false, "bark", TriangleMesh(indices)});
  parts.push_back({1, true, "fruit", TriangleMesh(indices)});
  parts.push_back({2, false, "leaf.png", TriangleMesh(indices)});
  return TreeModelFile(parts);
}
