#pragma once
#include <span>
#include <vector>

#include "companions/asset_library/figure_file.h"
#include "engine/render/mesh.h"

// What a vertex hangs on.
struct Hold {
  int count = 0;
  std::array<uint16_t, 4> bones{};
  std::array<float, 4> weights{};
  auto operator<=>(const Hold&) const = default;
};

// One part of a figure, laid out to be posed quickly: vertices that hang on the same bones with the same
// weights stand together and share one mixed matrix.
class Shape {
 public:
  explicit Shape(FigurePart part);

  size_t VertexCount() const { return rest.size(); }
  // All `bones` lead from the figure at rest to the figure in its pose.
  void Pose(std::span<const Mat4> bones, std::span<ModelVertex> into) const;
  // Whether one could see that these poses differ. Who only breathes seldom needs new vertices.
  bool Differ(std::span<const Mat4> bones, std::span<const Mat4> others) const;

  std::vector<uint32_t> indices;
  std::vector<FigureRange> ranges;
  Bounds bounds;  // at rest

 private:
  // The ball around all that hangs on a bone.
  struct Reach {
    uint16_t bone;
    Vec3 center;
    float radius;
  };
  std::vector<Reach> reaches;
  struct Group {
    Hold hold;
    size_t end;  // of its vertices; they begin where those of the last group end
  };
  std::vector<Group> groups;
  std::vector<ModelVertex> rest;
};
