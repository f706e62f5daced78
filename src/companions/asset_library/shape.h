#pragma once
#include <span>
#include <vector>

#include "companions/asset_library/figure_file.h"
#include "engine/render/mesh.h"

// What a vertex hangs on.
struct Hold {
  std::array<uint16_t, 4> bones;
  std::array<float, 4> weights;
  auto operator<=>(const Hold&) const = default;
};

// One part of a figure, laid out to be posed quickly. Vertices that hang on the same bones with the same
// weights share one mixed matrix, of which a pose needs far fewer than it has vertices.
class Shape {
 public:
  explicit Shape(FigurePart part);

  size_t VertexCount() const { return rest.size(); }
  std::span<const ModelVertex> AtRest() const { return rest; }
  // `bones` lead from the figure at rest to the figure in its pose.
  void Pose(std::span<const Mat4> bones, std::span<ModelVertex> into) const;

  std::vector<uint32_t> indices;
  std::vector<FigureRange> ranges;

 private:
  std::vector<Hold> holds;
  std::vector<uint32_t> holdOf;  // by vertex
  std::vector<ModelVertex> rest;
};
