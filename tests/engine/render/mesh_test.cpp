/*
 * Checks the ready-made shapes, the calculation of bounds and normals, and what stays of a mesh
 * after its vertex copy is dropped. The shapes are judged by the winding of their triangles, the
 * two vertex layouts by giving both the same four points.
 */
#include "engine/render/mesh.h"

#include <gtest/gtest.h>

TEST(Mesh, ShapesShowTheirOutsides) {
  struct {
    std::unique_ptr<Mesh> mesh;
    Vec3 size;
    bool solid;
  } shapes[] = {
      {CubeMesh(), {1, 1, 1}, true},
      {SphereMesh(), {1, 1, 1}, true},
      {CylinderMesh(), {1, 2, 1}, true},
      {QuadMesh(), {1, 1, 0}, false},
  };
  for (const auto& [mesh, size, solid] : shapes) {
    EXPECT_LT(glm::distance(mesh->bounds.Size(), size), 1e-5) << mesh->name;
    for (size_t i = 0; i < mesh->indices.size(); i += 3) {
      const auto corner = [&](size_t j) { return mesh->positions[mesh->indices[i + j]]; };
      // The cross product follows the order of the corners, and the solids stand around the
      // origin, so it must point the same way as the triangle's middle.
      const Vec3 face = glm::cross(corner(1) - corner(0), corner(2) - corner(0));
      if (glm::length(face) < 1e-7f) continue;  // at a sphere's poles
      const Vec3 middle = (corner(0) + corner(1) + corner(2)) / 3.0f;
      if (solid) {
        ASSERT_GT(glm::dot(face, middle), 0) << mesh->name << i;
      }
      for (size_t j = 0; j < 3; ++j)
        ASSERT_GT(glm::dot(face, mesh->normals[mesh->indices[i + j]]), 0) << mesh->name << i;
    }
  }
}

TEST(Mesh, CalculatesBoundsAndNormalsOfBothLayouts) {
  Mesh streams, model;
  streams.positions = {{0, 1, 0}, {0, 1, 2}, {4, 1, 0}, {4, 1, 2}};
  for (Vec3 position : streams.positions) model.model.push_back({position, {}, {}});
  for (Mesh* mesh : {&streams, &model}) {
    // Both triangles lie in the plane y = 1 and wind so that (0, 0, 2) x (4, 0, 0) gives (0, 8,
    // 0), an upward normal.
    mesh->indices = {0, 1, 2, 2, 1, 3};
    const unsigned before = mesh->VertexRevision();
    mesh->RecalculateBounds();
    mesh->RecalculateNormals();
    EXPECT_NE(mesh->VertexRevision(), before);
    EXPECT_EQ(mesh->bounds.center, Vec3(2, 1, 1));
    EXPECT_EQ(mesh->bounds.extents, Vec3(2, 0, 1));
  }
  EXPECT_EQ(streams.normals[3], Vec3(0, 1, 0));
  EXPECT_EQ(model.model[3].normal, Vec3(0, 1, 0));
}

TEST(Mesh, KeepsItsPartsWithoutTheStreams) {
  const auto cube = CubeMesh();
  const Bounds bounds = cube->bounds;
  cube->DropCopy();
  EXPECT_EQ(cube->VertexCount(), 0u);
  // Six sides of two triangles each: 6 * 2 * 3 = 36 indices.
  EXPECT_EQ(cube->Part(0).count, 36);
  EXPECT_EQ(cube->bounds.extents, bounds.extents);
}
