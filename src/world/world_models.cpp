/*
 * Builds the map's static models and trees as inactive nodes under the map node, and keeps each
 * for later calls. MeshModel and TreeModel look in their own cache first; otherwise Make creates
 * the node and a callback reads the file and adds its parts with material and colliders. The Model
 * keeps meshes and materials alive for the renderers, which are given plain pointers.
 */
#include "world/world_models.h"

#include <algorithm>

#include "assets/model_files.h"
#include "assets/native_assets.h"
#include "assets/original_world.h"
#include "assets/surface_shaders.h"
#include "engine/engine.h"
#include "engine/physics/collider.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "game/layers.h"
#include "world/camera_obstruction.h"
#include "world/world_materials.h"

namespace {

constexpr float swayRoom = 5;  // m that the wind and turning leaves may take on each side
constexpr float thin = 0.75f;  // m
const std::string vegetation = "world/vegetation/";

std::vector<uint32_t> TurnedOver(std::vector<uint32_t> indices) {
  // Corners 0 1 2 become 0 2 1, which turns the triangle's front to the other side. The count of
  // indices must be a multiple of three.
  for (size_t i = 0; i < indices.size(); i += 3) std::swap(indices[i + 1], indices[i + 2]);
  return indices;
}

// Posts and lamps have no floors: whoever walks past one would have the camera pulled in.
bool IsPost(const Bounds& bounds) {
  const Vec3 size = bounds.Size();
  const float width = std::max(size.x, size.z);
  // A lamp 0.4 m wide and 3 m high is a post; a plate 0.5 m wide and 0.1 m high isn't, as it is
  // lower than wide.
  return width < thin && size.y > width;
}

// Floors are hit from the side that the files call the front.
void AddFloor(Node& part, const Mesh& mesh) {
  part.Add<MeshCollider>(std::make_shared<CollisionMesh>(mesh.positions, TurnedOver(mesh.indices)));
}

// Stops the camera, from both sides.
void AddObstruction(Node& part, const char* name, const Mesh& mesh) {
  if (!QzCameraObstructionPolicy::Occluder(mesh.positions.size(), mesh.indices.size(), mesh.bounds.Size()))
    return;
  std::vector<uint32_t> indices = TurnedOver(mesh.indices);
  // Each triangle is now there in both windings over the same positions, at twice the indices.
  indices.insert(indices.end(), mesh.indices.begin(), mesh.indices.end());
  // A node has one layer, so the obstruction needs a child of its own; the part keeps the layer it
  // has.
  Node& obstruction = part.AddChild(name);
  obstruction.SetLayer(cameraObstacleLayer);
  obstruction.Add<MeshCollider>(std::make_shared<CollisionMesh>(mesh.positions, indices));
}

}  // namespace

WorldModels::WorldModels(QzMorvNativeAssets& assets, Node& map) : assets(assets), map(map) {}
WorldModels::~WorldModels() = default;

template <class Build>
WorldModels::Model WorldModels::Make(const std::string& name, Build build) {
  Model model;
  map.AddChild(name, [&](Node& node) {
    // Switched off before any part is added, and nothing here switches it on again.
    node.SetActive(false);
    model.node = node;
    build(model);
  });
  return model;
}

Node& WorldModels::AddPart(Model& model, const char* name, std::unique_ptr<Mesh> mesh,
                           std::unique_ptr<Material> material) {
  Node& part = model.node->AddChild(name);
  auto& renderer = part.Add<MeshRenderer>();
  renderer.mesh = mesh.get();
  renderer.materials = {material.get()};
  mesh->ReleaseCopy();
  model.meshes.push_back(std::move(mesh));
  model.materials.push_back(std::move(material));
  return part;
}

Node& WorldModels::MeshModel(const std::string& path, bool floorSurface) {
  // With floors, a model has another layer and more colliders, so both forms are kept side by
  // side.
  const std::string key = floorSurface ? path + ":surface" : path;
  // An entry whose node is gone doesn't count, and the model is built anew.
  if (auto known = staticModels.find(key); known != staticModels.end() && known->second.node)
    return *known->second.node;

  // The right side runs first, so a file that fails to load leaves no new entry behind.
  Model& model = staticModels[key] = Make(path, [&](Model& made) {
    // Only the file is read under the resolved name; the cache and the material table go by the
    // asked path.
    const std::string file(originalGeometry ? originalGeometry->Resolve(path) : path);
    std::vector<QzStaticPart> parts = ReadStaticModel(assets.Read(file));
    Bounds whole;
    for (const QzStaticPart& part : parts) whole.Include(part.mesh->bounds);
    // Judged over all parts together: a lamp gets no floors even where one of its parts alone
    // wouldn't pass for a post. In other models, single parts that are posts are still left out
    // below.
    const bool hasFloors = floorSurface && !IsPost(whole);
    for (size_t i = 0; i < parts.size(); ++i) {
      auto material = StaticMaterial(path, parts[i].texture, i, parts.size());
      // Taken before the pointer is moved away. The mesh itself stays where it is, held by the
      // model from then on, so the reference remains good.
      const Mesh& mesh = *parts[i].mesh;
      Node& part = AddPart(made, "Eredeti objektumrész", std::move(parts[i].mesh), std::move(material));
      if (floorSurface) part.SetLayer(surfaceLayer);
      if (hasFloors && !IsPost(mesh.bounds)) AddFloor(part, mesh);
      AddObstruction(part, "Kizárólagos kameraütközés", mesh);
    }
  });
  return *model.node;
}

std::unique_ptr<Material> WorldModels::StaticMaterial(const std::string& path, const std::string& texture,
                                                      size_t part, size_t parts) const {
  // There are three outcomes: without a table or a row for the model the plain material is used,
  // and a listed part gets a world material with its flag, be it true or false.
  const auto cutout = worldMaterials ? worldMaterials->TryCutout(path, part, parts) : std::nullopt;
  return cutout ? assets.WorldMaterial(texture, *cutout) : assets.Material(texture);
}

Node& WorldModels::TreeModel(const QzTreeSpecies& species) {
  // The key is the address of the species, so a copy of it would build the tree again, and the
  // object must stay in place while this cache is in use.
  if (auto known = treeModels.find(&species); known != treeModels.end() && known->second.node)
    return *known->second.node;

  Model& model = treeModels[&species] = Make("Eredeti növényzet", [&](Model& made) {
    for (QzTreePart& part : ReadTreeModel(assets.Read(vegetation + species.model))) {
      if (part.hidden) continue;
      auto material = TreeMaterial(species, part);
      Mesh& mesh = *part.mesh;
      Node& node = AddPart(made, "Lomb és törzs", std::move(part.mesh), std::move(material));
      // Only parts of kind 0 stop the camera; the others, drawn as leaves, let it through.
      if (part.kind == 0) AddObstruction(node, "Fa kameraütközése V145", mesh);
      // Must follow AddObstruction, which judges the mesh by its bounds: 5 m on each side would
      // make a trunk of 1 m count as 11 m wide.
      mesh.bounds.extents += swayRoom;
    }
  });
  return *model.node;
}

std::unique_ptr<Material> WorldModels::TreeMaterial(const QzTreeSpecies& species,
                                                    const QzTreePart& part) const {
  // A species may swap a texture for another; names without an entry are used as they are.
  const auto other = species.remaps.find(part.texture);
  const std::string& texture = other == species.remaps.end() ? part.texture : other->second;
  auto material = assets.Material(vegetation + texture);
  material->SetShader(map.GetScene().GetEngine().graphics.shaders.Find(vegetationShader));
  material->properties.Set("_Leaf", part.kind == 0 ? 0 : 1);
  return material;
}
