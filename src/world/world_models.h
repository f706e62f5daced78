#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "assets/placements.h"
#include "engine/base/handle.h"

class Material;
class Mesh;
class Node;
class QzMorvNativeAssets;
class QzOriginalWorldGeometry;
class QzWorldMaterialCatalogue;
struct QzTreePart;

// The models of a map's buildings and trees. Each is built once, as an inactive template below the map's
// node; what stands on the map are clones of it.
class WorldModels {
 public:
  WorldModels(QzMorvNativeAssets& assets, Node& map);
  ~WorldModels();

  // What the map knows about its models, if it does.
  const QzWorldMaterialCatalogue* worldMaterials = nullptr;
  const QzOriginalWorldGeometry* originalGeometry = nullptr;

  // A building or thing. With `floorSurface` one can stand on it.
  Node& MeshModel(const std::string& path, bool floorSurface);
  Node& TreeModel(const QzTreeSpecies& species);  // which must stay where it is

 private:
  // The template's node with all that its clones are drawn with.
  struct Model {
    Handle<Node> node;
    std::vector<std::unique_ptr<Mesh>> meshes;
    std::vector<std::unique_ptr<Material>> materials;
  };

  template <class Build>
  Model Make(const std::string& name, Build build);
  Node& AddPart(Model& model, const char* name, std::unique_ptr<Mesh> mesh,
                std::unique_ptr<Material> material);
  std::unique_ptr<Material> StaticMaterial(const std::string& path, const std::string& texture, size_t part,
                                           size_t parts) const;
  std::unique_ptr<Material> TreeMaterial(const QzTreeSpecies& species, const QzTreePart& part) const;

  QzMorvNativeAssets& assets;
  Node& map;
  std::map<std::string, Model> staticModels;  // by path; those with floors have ":surface" behind it
  std::map<const QzTreeSpecies*, Model> treeModels;
};
