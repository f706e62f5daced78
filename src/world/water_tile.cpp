/*
 * Turns a chunk's water file into one mesh of flat quads, and tells how high the nearest visible
 * water stands among all chunks. LoadWater reads the file and hangs a child node under the chunk,
 * whose Build makes the mesh, keeps one box for each water level and enters the tile in the shared
 * list `tiles`. ReflectionPlane walks that list, and the destructor takes the tile out again, so
 * the list holds no dead pointers.
 */
#include "world/water_tile.h"

#include <algorithm>
#include <map>

#include "assets/native_assets.h"
#include "assets/surface_shaders.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "world/water_grid.h"

namespace {

constexpr float leastAbove = 0.04f;  // m that a camera must be over the water to see a reflection in it
constexpr float thickness = 0.1f;    // m, so that flat water counts as seen

std::vector<QzMorvWaterTile*> tiles;  // all that hold water

void AddQuad(Mesh& mesh, Vec3 low, Vec3 high) {
  const auto first = static_cast<uint32_t>(mesh.positions.size());
  for (Vec3 corner : {low, Vec3(high.x, low.y, low.z), high, Vec3(low.x, low.y, high.z)}) {
    mesh.positions.push_back(corner);
    mesh.normals.push_back({0, 1, 0});
  }
  // Both triangles wind the same way: the edge to corner 2 crossed with the edge to corner 1
  // points up, like the normals. Indices count from the mesh's start, hence `first`.
  for (uint32_t corner : {0, 2, 1, 0, 3, 2}) mesh.indices.push_back(first + corner);
}

float SquaredDistance(const Bounds& box, Vec3 point) {
  // The nearest point of the box is the clamped one, so a point inside has distance 0.
  const Vec3 away = point - glm::clamp(point, box.Low(), box.High());
  return glm::dot(away, away);
}

}  // namespace

QzMorvWaterTile::QzMorvWaterTile() = default;
QzMorvWaterTile::~QzMorvWaterTile() { std::erase(tiles, this); }

void QzMorvWaterTile::Build(std::string_view file, float cell, float heightScale) {
  const QzWaterGrid grid(file);
  mesh = std::make_unique<Mesh>("Eredeti PC-vízfelszín");
  std::map<int, Bounds> layers;
  for (int z = 0; z < QzWaterGrid::side; ++z) {
    const auto row = grid.Cells.begin() + z * QzWaterGrid::side, end = row + QzWaterGrid::side;
    // A row of 3 3 dry 5 gives one quad over x cells 0 to 2, nothing for the dry one, and a quad
    // from 3 to 4. Runs end with the row and aren't merged along z.
    for (auto from = row, to = from; from != end; from = to) {  // each run of equal cells is one quad
      to = std::find_if(from, end, [&](uint8_t other) { return other != *from; });
      if (*from == QzWaterGrid::dry) continue;
      const float height = grid.WorldHeight(*from, heightScale);
      const Vec3 low{cell * static_cast<float>(from - row), height, cell * static_cast<float>(z)};
      const Vec3 high{cell * static_cast<float>(to - row), height, cell * static_cast<float>(z + 1)};
      AddQuad(*mesh, low, high);
      // The box of a new level starts as that of its first quad, and later quads widen it. Two
      // ponds of equal level thus share one box, which also spans the dry ground between them.
      layers.try_emplace(*from, Bounds::Of(low, high)).first->second.Include(Bounds::Of(low, high));
    }
  }
  planes.clear();
  for (const auto& [number, box] : layers) planes.push_back(box);
  GetNode().SetLayer(layer);
  // A chunk that is dry all over gets no renderer and isn't entered in `tiles`.
  if (planes.empty()) return;

  // Building again must not enter the tile twice.
  if (std::ranges::find(tiles, this) == tiles.end()) tiles.push_back(this);
  mesh->RecalculateBounds();
  material = std::make_unique<Material>(GetEngine().graphics.shaders.Find(waterShader));
  auto& renderer = GetNode().FindOrAdd<MeshRenderer>();
  renderer.mesh = mesh.get();
  renderer.materials = {material.get()};
  renderer.castsShadows = renderer.receivesShadows = false;
}

std::optional<float> QzMorvWaterTile::ReflectionPlane(Vec3 camera, const std::array<Plane, 6>& frustum,
                                                      float farthest) {
  std::optional<float> height;
  // Starting from the camera's reach drops all water at or beyond it. Distances stay squared to
  // save the roots.
  float nearest = farthest * farthest;
  for (const QzMorvWaterTile* tile : tiles) {
    if (!tile->Active()) continue;
    for (const Bounds& plane : tile->planes) {
      Bounds box = plane.Transformed(tile->GetNode().LocalToWorld());
      // Extents are half sizes, so this adds 5 cm above and 5 cm below. The centre stays, and with
      // it the height that is returned.
      box.extents.y += thickness / 2;
      // With water at 1 m, a camera at 1.03 m is too low and one at 1.05 m is high enough.
      if (camera.y <= box.center.y + leastAbove || !IsInside(frustum, box)) continue;
      if (const float distance = SquaredDistance(box, camera); distance < nearest) {
        nearest = distance;
        height = box.center.y;
      }
    }
  }
  return height;
}

void LoadWater(QzMorvNativeAssets& assets, const std::string& map, const std::string& folder, Node& chunk,
               float cell, float heightScale) {
  std::string file;
  try {
    file = assets.Read(folder + "water.wtr");
  } catch (const std::exception&) {
    return;  // most chunks are dry
  }
  try {
    chunk.AddChild("Eredeti PC-víz", [&](Node& water) {
      // A chunk at height 12 puts the water node at -12, so a level of 3 m isn't raised to 15.
      water.SetLocalPosition({0, -chunk.LocalPosition().y, 0});  // levels count from the map's zero height
      water.Add<QzMorvWaterTile>().Build(file, cell, heightScale);
    });
  } catch (const std::exception& failure) {
    LogWarning("QZ_WATER_REJECTED map=" + map + " type=" + KindOf(failure));
  }
}
