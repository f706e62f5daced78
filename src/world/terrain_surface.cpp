/*
 * Builds the ground of one chunk as a drawn mesh with its materials, and a collider. Build packs
 * the layer weights into control pictures, four layers to a material, and hands the rest to
 * SetDetail, which makes the mesh with one part for each material. The first part draws the whole
 * chunk; the others draw just the quads where QzTerrainLayerCoverage finds some of their layers.
 * SetDetail can later swap the mesh for a coarser or finer one from the stored heights, while the
 * collider keeps the full grid. Build must come first, for SetDetail needs its renderer and
 * SetWetness its materials.
 */
#include "world/terrain_surface.h"

#include <algorithm>
#include <cmath>

#include "assets/surface_shaders.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/physics/collider.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"

namespace {

constexpr int largestMask = 2048;
constexpr size_t groupSize = 4;  // textures that one material blends
constexpr int pieceCells = 32;   // along each side of what is drawn or left out at once
// After everything that stands on the ground and hides it: no surface costs more to draw.
constexpr int groundQueue = cutoutQueue + 1;
constexpr float leastSum = 0.0001f, leastTile = 0.001f;
constexpr float drySmoothness = 0.03f, wetSmoothness = 0.8f, wetDarkness = 0.22f;

// The steps divide a piece of 32 cells evenly and are the three that Quad accepts.
int StepFor(int detail) { return detail >= 8 ? 4 : detail >= 4 ? 2 : 1; }

// Corners every `step` cells.
void AddCorners(Mesh& mesh, Vec3 size, const QzMorvTerrainSurface::Heights& heights, int step) {
  constexpr int cells = QzMorvTerrainSurface::cells;
  for (int row = 0; row <= cells; row += step)
    for (int column = 0; column <= cells; column += step) {
      const Vec2 part = Vec2(static_cast<float>(column), static_cast<float>(row)) / float{cells};
      const float height = heights[row * QzMorvTerrainSurface::corners + column];
      mesh.positions.push_back(size * Vec3(part.x, height, part.y));
      mesh.uvs.push_back(part);
    }
}

// Two triangles for each quad that `wanted` lets through, in a square of `length` cells that begins at
// `left`, `top`.
template <class Wanted>
void AddQuads(std::vector<uint32_t>& indices, int step, int left, int top, int length, Wanted wanted) {
  const int side = QzMorvTerrainSurface::cells / step;
  for (int row = top / step; row < (top + length) / step; ++row)
    for (int column = left / step; column < (left + length) / step; ++column) {
      if (!wanted(column * step, row * step)) continue;
      // Follows the order in which AddCorners lays the corners, side + 1 to a row: with a side of
      // 64, row 1, column 2 is corner 67 and the one ahead is 132. Both triangles wind the same
      // way.
      const auto corner = static_cast<uint32_t>(row * (side + 1) + column), ahead = corner + side + 1;
      for (uint32_t index : {corner, ahead, ahead + 1, corner, ahead + 1, corner + 1})
        indices.push_back(index);
    }
}

// For one material.
template <class Wanted>
void AddPart(Mesh& mesh, int step, Wanted wanted) {
  const size_t first = mesh.indices.size();
  for (int top = 0; top < QzMorvTerrainSurface::cells; top += pieceCells)
    for (int left = 0; left < QzMorvTerrainSurface::cells; left += pieceCells) {
      const size_t piece = mesh.indices.size();
      AddQuads(mesh.indices, step, left, top, pieceCells, wanted);
      mesh.AddPiece(piece);
    }
  // Pushed even when no quad was wanted, so that the parts keep the same order and number as the
  // materials.
  mesh.parts.push_back({static_cast<int>(first), static_cast<int>(mesh.indices.size() - first)});
}

bool All(int, int) { return true; }

}  // namespace

// Keeps running totals, so that Quad can count a rectangle of any size from four numbers. An entry
// holds how many marked texels lie above and to the left of it; the extra first row and column
// stay 0 and spare Quad a special case at the edges.
QzTerrainLayerCoverage::QzTerrainLayerCoverage(int width, int height, std::span<const uint8_t> mask)
    : width(width), height(height) {
  if (width < 1 || width > largestMask || height < 1 || height > largestMask ||
      mask.size() != static_cast<size_t>(width) * height)
    throw ArgumentError("Terrain coverage");
  const int columns = width + 1;
  sum.resize(static_cast<size_t>(columns) * (height + 1));
  for (int row = 0; row < height; ++row)
    for (int column = 0, inRow = 0; column < width; ++column) {
      inRow += mask[static_cast<size_t>(row) * width + column] != 0;
      sum[(row + 1) * columns + column + 1] = sum[row * columns + column + 1] + inRow;
    }
}

bool QzTerrainLayerCoverage::Quad(int x, int y, int step) const {
  constexpr int cells = QzMorvTerrainSurface::cells;
  if ((step != 1 && step != 2 && step != 4) || x < 0 || y < 0 || x + step > cells || y + step > cells)
    throw ArgumentError("Terrain quad");
  const auto texel = [](int cell, int texels) { return static_cast<double>(cell) * texels / cells - 0.5; };
  // Texel centres lie half a texel in. With as many texels as cells, x = 10 and step = 1 span 9.5
  // to 10.5, where reading between texels can mix 9 to 11. One more is kept on either side: left
  // is 8 and right, which is not included, 13. Too narrow a range would leave holes in a layer's
  // faint rim.
  const int left = std::max(0, static_cast<int>(std::floor(texel(x, width))) - 1);
  const int top = std::max(0, static_cast<int>(std::floor(texel(y, height))) - 1);
  const int right = std::min(width, static_cast<int>(std::ceil(texel(x + step, width))) + 2);
  const int bottom = std::min(height, static_cast<int>(std::ceil(texel(y + step, height))) + 2);
  const auto before = [&](int row, int column) { return sum[row * (width + 1) + column]; };
  return before(bottom, right) + before(top, left) - before(bottom, left) - before(top, right) > 0;
}

QzMorvTerrainSurface::QzMorvTerrainSurface() = default;
QzMorvTerrainSurface::~QzMorvTerrainSurface() = default;

// Works from its arguments alone, without node or engine, because the terrain chunks call it on
// another thread.
std::shared_ptr<const CollisionMesh> QzMorvTerrainSurface::HeightColliderMesh(Vec3 size,
                                                                              const Heights& heights) {
  if (size.x <= 0 || size.y <= 0 || size.z <= 0) throw ArgumentError("Hibás eredeti magasságrács.");
  Mesh whole;
  AddCorners(whole, size, heights, 1);
  AddQuads(whole.indices, 1, 0, 0, cells, All);
  return std::make_shared<CollisionMesh>(whole);
}

void QzMorvTerrainSurface::Build(Vec3 newSize, const Heights& newHeights,
                                 std::shared_ptr<const CollisionMesh> collider, const TerrainBlend& blend,
                                 int detail, bool maskUnassigned) {
  const Handle<Shader> shader = GetEngine().graphics.shaders.Find(terrainShader);
  if (!shader || !shader->supported) throw InvalidOperationError("A mobilos talajárnyaló nem támogatott.");
  const size_t texels = static_cast<size_t>(blend.side) * blend.side;
  layers = blend.layers.size();
  if (newSize.x <= 0 || newSize.y <= 0 || newSize.z <= 0 || layers == 0 ||
      blend.weights.size() != texels * layers)
    throw ArgumentError("Hibás talajrétegek.");
  // Kept because each change of detail makes the mesh anew from them.
  size = newSize;
  heights = newHeights;

  // Black where the weights of a texel add up to nothing, which BlendLayers leaves so under the
  // same flag.
  Texture* coverage = nullptr;
  if (maskUnassigned) {
    std::vector<Color32> pixels;
    for (size_t texel = 0; texel < texels; ++texel) {
      float sum = 0;
      for (size_t layer = 0; layer < layers; ++layer) sum += blend.weights[texel * layers + layer];
      pixels.push_back(sum > leastSum ? Color32() : Color32{0, 0, 0});
    }
    coverage = &AddPicture("Eredeti üres talajrétegek", blend.side, std::move(pixels));
  }
  for (size_t first = 0; first < layers; first += groupSize) AddGroup(blend, first, coverage);

  auto& renderer = GetNode().Add<MeshRenderer>();
  for (const auto& material : materials) renderer.materials.push_back(material.get());
  // Comes after the groups and the renderer: it reads `materials` and `coverageGroups` and puts
  // the mesh into the renderer.
  SetDetail(detail);

  GetNode().Add<MeshCollider>(std::move(collider));
  LogInfo("QZ_V062_TERRAIN_SURFACE groups=" + std::to_string(materials.size()) +
          " textures=" + std::to_string(layers) + " shader=" + terrainShader + " supported=True");
}

Texture& QzMorvTerrainSurface::AddPicture(std::string name, int side, std::vector<Color32> pixels) {
  // Linear because these are weights, not colours, and clamped so that an edge does not mix with
  // the opposite one. `controls` owns the picture by pointer, so the reference given back stays
  // good when the list grows.
  const TextureOptions options{.space = ColorSpace::Linear, .wrap = Wrap::Clamp};
  controls.push_back(std::make_unique<Texture>(side, side, std::move(pixels), options, std::move(name)));
  controls.back()->ReleasePixels();
  return *controls.back();
}

void QzMorvTerrainSurface::AddGroup(const TerrainBlend& blend, size_t first, Texture* coverage) {
  const size_t texels = static_cast<size_t>(blend.side) * blend.side;
  std::vector<Color32> control(texels);
  std::vector<uint8_t> mask(texels);
  for (size_t texel = 0; texel < texels; ++texel) {
    const auto weight = [&](size_t slot) {
      return first + slot < layers ? blend.weights[texel * layers + first + slot] : 0;
    };
    control[texel] = ToColor32({weight(0), weight(1), weight(2), weight(3)});
    // Taken from the rounded bytes rather than the weights, so a share too small to show does not
    // cause a quad to be drawn.
    mask[texel] = control[texel] != Color32{0, 0, 0, 0};
  }
  // Group 0 is entered too, although SetDetail does not ask it, so that the index matches that of
  // `materials`.
  coverageGroups.emplace_back(blend.side, blend.side, mask);

  const size_t group = first / groupSize;
  const std::string number = std::to_string(group);
  Texture& picture = AddPicture("Qz eredeti talajkeverés " + number, blend.side, std::move(control));
  auto material = std::make_unique<Material>(GetEngine().graphics.shaders.Find(terrainShader),
                                             "Qz eredeti talajrétegek " + number);
  // The later groups are drawn after the first, since they add to what it has put down.
  material->queue = groundQueue + (group > 0);
  PropertySet& properties = material->properties;
  properties.Set("_Control", Handle<Texture>(picture));
  if (coverage) properties.Set("_Coverage", Handle<Texture>(coverage));
  // The first group covers what lies below; the others only add to it.
  properties.Set("_DstBlend", static_cast<int>(group == 0 ? Blend::Zero : Blend::One));
  properties.Set("_ZWrite", group == 0 ? 1 : 0);
  static const PropertyId splats[] = {"_Splat0", "_Splat1", "_Splat2", "_Splat3"};
  static const PropertyId places[] = {"_UV0", "_UV1", "_UV2", "_UV3"};
  for (size_t slot = 0; slot < groupSize; ++slot) {
    // With six layers, the second group has two slots to spare. They borrow the texture of the
    // last layer, and their weight is 0.
    const TerrainBlend::Layer& layer = blend.layers[std::min(first + slot, layers - 1)];
    if (!layer.diffuse) throw InvalidOperationError("Hiányzó eredeti talajtextúra.");
    const Vec2 tile = glm::max(layer.size, Vec2(leastTile));
    properties.Set(splats[slot], Handle<Texture>(layer.diffuse));
    properties.Set(places[slot], Vec4(1.0f / tile, layer.offset / tile));
  }
  materials.push_back(std::move(material));
}

bool QzMorvTerrainSurface::SetDetail(int detail) {
  // Details 4 to 7 share one step, so going from one to another changes nothing. The first call
  // finds no mesh and goes on.
  if (mesh && step == StepFor(detail)) return false;
  step = StepFor(detail);
  auto made = std::make_unique<Mesh>("Qz eredeti terepfelület");
  AddCorners(*made, size, heights, step);
  AddPart(*made, step, All);
  // Before the other parts are added: they repeat quads of the first over the same corners, and
  // would count these twice in the normals.
  made->RecalculateNormals();
  for (size_t group = 1; group < materials.size(); ++group)
    AddPart(*made, step, [&](int x, int y) { return coverageGroups[group].Quad(x, y, step); });
  made->RecalculateBounds();
  // The renderer gets the new mesh before the next line frees the old one, so it does not point at
  // a mesh that is gone.
  GetNode().Find<MeshRenderer>()->mesh = made.get();
  mesh = std::move(made);
  return true;
}

// Expects 0 to 1, as TerrainChunks clamps it. Half wet gives a smoothness of 0.415 and a shade of
// 0.89.
void QzMorvTerrainSurface::SetWetness(float wetness) {
  for (const auto& material : materials) {
    material->properties.Set("_Smoothness", glm::mix(drySmoothness, wetSmoothness, wetness));
    material->properties.Set("_Shade", 1 - wetDarkness * wetness);
  }
}
