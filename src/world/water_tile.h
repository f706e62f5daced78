#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

class Material;
class Mesh;
class QzMorvNativeAssets;

// The water of one chunk, as one flat surface.
class QzMorvWaterTile : public Component {
 public:
  static constexpr int layer = 24;

  QzMorvWaterTile();
  ~QzMorvWaterTile() override;

  // `cell` in metres. Throws when the file isn't sound.
  void Build(std::string_view file, float cell, float heightScale);

  // How high the nearest water stands that a camera sees from above, among all tiles.
  static std::optional<float> ReflectionPlane(Vec3 camera, const std::array<Plane, 6>& frustum,
                                              float farthest);

 private:
  std::vector<Bounds> planes;  // where each layer of water lies
  std::unique_ptr<Mesh> mesh;
  std::unique_ptr<Material> material;
};

// Adds the water in a chunk's folder below the chunk's node. There may be none, and what is damaged is left
// out.
void LoadWater(QzMorvNativeAssets& assets, const std::string& map, const std::string& folder, Node& chunk,
               float cell, float heightScale);
