#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

class CollisionMesh;
class Material;
class Mesh;
class Texture;

// Answers quickly whether a group of ground textures is to be seen in a square of a chunk.
class QzTerrainLayerCoverage {
 public:
  QzTerrainLayerCoverage(int width, int height, std::span<const uint8_t> mask);  // row by row; 0: not there
  // A square of `step` ground cells; the chunk has 128 x 128.
  bool Quad(int x, int y, int step) const;

 private:
  int width, height;
  std::vector<int> sum;  // how many are set before each row and column
};

// How much of each ground texture lies where, all over one chunk.
struct TerrainBlend {
  struct Layer {
    Texture* diffuse = nullptr;
    Vec2 size{1}, offset{0};  // m
  };
  std::vector<Layer> layers;
  int side = 0;                // texels
  std::vector<float> weights;  // for each texel, row by row, one for each layer
};

// The ground of one chunk: drawn as finely as wanted, and always hit as it is.
class QzMorvTerrainSurface : public Component {
 public:
  static constexpr int cells = 128, corners = cells + 1;
  using Heights = std::array<float, corners * corners>;  // 0..1, row by row

  QzMorvTerrainSurface();
  ~QzMorvTerrainSurface() override;

  // What casts hit. It takes some milliseconds and may be made on another thread.
  static std::shared_ptr<const CollisionMesh> HeightColliderMesh(Vec3 size, const Heights& heights);
  // Throws when something is missing. `size`: metres across, up and ahead.
  void Build(Vec3 size, const Heights& heights, std::shared_ptr<const CollisionMesh> collider,
             const TerrainBlend& blend, int detail, bool maskUnassigned);
  bool SetDetail(int detail);  // the greater the coarser; false: it is drawn so already
  void SetWetness(float wetness);
  size_t Layers() const { return layers; }

 private:
  void AddGroup(const TerrainBlend& blend, size_t first, Texture* coverage);
  Texture& AddPicture(std::string name, int side, std::vector<Color32> pixels);

  Vec3 size{0};
  Heights heights{};
  size_t layers = 0;
  int step = 0;  // cells for each quad of the mesh
  std::unique_ptr<Mesh> mesh;
  std::vector<std::unique_ptr<Material>> materials;  // one for each four layers
  std::vector<QzTerrainLayerCoverage> coverageGroups;
  std::vector<std::unique_ptr<Texture>> controls;
};
