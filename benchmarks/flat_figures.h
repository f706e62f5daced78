#pragma once
#include <benchmark/benchmark.h>

#include <vector>

#include "companions/asset_library/figure_file.h"
#include "engine/render/mesh.h"

// The least that posing figures takes: each vertex is moved by two bones, one after the other, into one flat
// array.
class FlatFigures {
 public:
  FlatFigures(size_t figures, std::vector<FigureVertex> vertices)
      : from(std::move(vertices)), to(figures * from.size()) {}

  void Move() {
    for (size_t i = 0; i < to.size(); ++i) {
      const FigureVertex& vertex = from[i % from.size()];
      Vec3 position(0), normal(0);
      for (size_t k = 0; k < 2; ++k) {
        const Mat4& bone = bones[vertex.bones[k]];
        position += TransformPoint(bone, vertex.position) * vertex.weights[k];
        normal += TransformDirection(bone, vertex.normal) * vertex.weights[k];
      }
      to[i] = {position, normal, vertex.uv};
    }
    benchmark::DoNotOptimize(to.data());
  }

 private:
  std::vector<FigureVertex> from;
  std::vector<Mat4> bones = std::vector<Mat4>(256, Mat4(1));
  std::vector<ModelVertex> to;
};
