#pragma once
#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/render/mesh.h"

class Crowd;
class Material;
class ModelLibrary;
class Node;
class QzMorvNativeAssets;

// Both throw for what can't be right.
void CheckGeometry(size_t vertices, std::span<const uint32_t> indices);
void CheckMaterialRanges(std::span<const IndexRange> ranges, int indices);

// One part of a model, such as its body, hair or sword.
struct ModelSurface {
  std::unique_ptr<Mesh> mesh;
  Handle<Node> node;    // below the model's
  int weaponSide = -1;  // hand that holds it: 0 right, 1 left; -1: it belongs to the body
};

// What one sees of a model, drawn from what the library tells about it. The vertices of a new pose are only
// worked out when somebody looks.
class ModelSurfaces {
 public:
  explicit ModelSurfaces(const Crowd& crowd);
  ~ModelSurfaces();
  ModelSurfaces(const ModelSurfaces&) = delete;
  ModelSurfaces& operator=(const ModelSurfaces&) = delete;

  // `weapons`: the parts that belong to the one in the right hand, and in the left. Throws for geometry
  // that can't be right.
  void Build(Node& node, QzMorvNativeAssets& assets, const ModelLibrary& library, int64_t model,
             const std::array<IndexRange, 2>& weapons);
  void PoseChanged(int clip);  // of the library's model; another number for each clip
  // All parts show its pose, if it moved as far (m) since. A `patient` onlooker of a crowd sees every second.
  void Look(float finest, bool patient);
  void RefreshNativeSurfaces();               // all parts show its pose
  void Place(Vec3 shift, const Mat4& basis);  // from the model's node
  void Clear();

  const std::vector<ModelSurface>& All() const { return surfaces; }
  std::optional<Bounds> PreviewBodyBounds225();  // in the world, without weapons; none: nothing to see

 private:
  const Crowd& crowd;
  std::vector<ModelSurface> surfaces;
  std::vector<std::unique_ptr<Material>> ownedMaterials;
  const ModelLibrary* library = nullptr;
  int64_t model = 0;
  int unseenPoses = 0;  // since the parts last showed one
  int shownClip = 0;
  int posesOfClip = 0;
  float movement = 0;  // m; how far a pose moves it from the one before, at most
};
