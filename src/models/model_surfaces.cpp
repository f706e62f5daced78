/*
 * Gives each part of a library model its own node, mesh and renderer, and copies the vertices of a
 * new pose only when they are needed. PoseChanged merely counts poses; when a part is about to be
 * drawn, its PosedRenderer calls Look, which weighs distance and movement and may have
 * RefreshNativeSurfaces upload them. The counts and the movement belong to the model as a whole,
 * so one look can refresh all its parts. Build has to come before any pose is counted, since it
 * sets the library to read from.
 */
#include "models/model_surfaces.h"

#include <algorithm>
#include <limits>

#include "assets/model_library.h"
#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/render/material.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "models/crowd.h"
#include "models/mesh_stream.h"

namespace {

constexpr int mostParts = 2048, mostRanges = 2048;
constexpr size_t mostVertices = 2'000'000, mostIndices = 12'000'000;
constexpr float smallestBody = 0.000001f;  // m²; squared length of what can be framed
constexpr int mostUnseenPoses = 8;         // then the bounds are made anew, so that it isn't missed
constexpr int mostCalmPoses = 3;           // that nobody could tell apart; then it is looked at again
constexpr int firstPoses = 5;    // of a clip: it begins slowly, so they tell nothing of the next ones
constexpr float pixel = 0.001f;  // m, seen from a distance of 1 m
constexpr float nearby = 16;     // m; in a crowd, others show every second pose

// Draws one part, in the pose that the model has by then.
class PosedRenderer : public MeshRenderer {
 public:
  explicit PosedRenderer(ModelSurfaces& of) : surfaces(of) {}

  Surface SurfaceFor(const Viewer& viewer, MeshPool& pool) const override {
    const float distance = glm::distance(viewer.position, GetNode().Position());
    const bool onlyItsShadow = viewer.finest > 0;
    // A pixel grows with the distance: at 20 m it covers 0.02 m, and smaller movements may wait.
    // This has to come before the base class picks the surface, so that it finds the new vertices.
    surfaces.Look(std::max(viewer.finest, distance * pixel), onlyItsShadow || distance > nearby);
    return MeshRenderer::SurfaceFor(viewer, pool);
  }

 private:
  ModelSurfaces& surfaces;
};

std::unique_ptr<Mesh> ReadMesh(const ModelLibrary& library, int64_t model, int part) {
  const size_t vertices = library.Vertices(model, part).size();
  const std::span indices = library.Indices(model, part);
  CheckGeometry(vertices, indices);
  auto mesh = std::make_unique<Mesh>("Eredeti QZ felület");
  mesh->indices.assign(indices.begin(), indices.end());
  QzMeshStream::Initialize(*mesh, library.Vertices(model, part));
  // Reads one range more than is allowed, so that the check below throws for too many instead of
  // the rest being cut off unnoticed.
  for (int range = 0; range < std::min(library.RangeCount(model, part), mostRanges + 1); ++range)
    mesh->parts.push_back(library.Range(model, part, range));
  CheckMaterialRanges(mesh->parts, static_cast<int>(mesh->indices.size()));
  return mesh;
}

// The end is left out: first 3 and count 2 hold the parts 3 and 4, and a count of 0 holds none.
bool Contains(IndexRange range, int part) { return part >= range.first && part < range.first + range.count; }

}  // namespace

void CheckGeometry(size_t vertices, std::span<const uint32_t> indices) {
  // The order matters: the maximum of an empty span is undefined, so the number of indices is
  // tested before it. Each index must lie below the number of vertices, or drawing would read past
  // them.
  const bool sound = vertices >= 1 && vertices <= mostVertices && indices.size() >= 3 &&
                     indices.size() <= mostIndices && indices.size() % 3 == 0 &&
                     std::ranges::max(indices) < vertices;
  if (!sound) throw InvalidOperationError("Érvénytelen modellgeometria.");
}

void CheckMaterialRanges(std::span<const IndexRange> ranges, int indices) {
  if (ranges.empty() || ranges.size() > mostRanges) throw InvalidOperationError("Érvénytelen modellanyag.");
  for (const auto [first, count] : ranges)
    if (first < 0 || count < 0 || count % 3 != 0 || first > indices - count)
      throw InvalidOperationError("Érvénytelen modellanyag-tartomány.");
}

ModelSurfaces::ModelSurfaces(const Crowd& crowd) : crowd(crowd) {}
ModelSurfaces::~ModelSurfaces() = default;

void ModelSurfaces::Build(Node& node, QzMorvNativeAssets& assets, const ModelLibrary& from, int64_t shown,
                          const std::array<IndexRange, 2>& weapons) {
  library = &from;
  model = shown;
  const int parts = from.Parts(model);
  if (parts < 1 || parts > mostParts)
    throw InvalidOperationError("Az eredeti modell nem tartalmaz kirajzolható felületet.");

  for (int part = 0; part < parts; ++part) {
    ModelSurface& surface = surfaces.emplace_back();
    surface.weaponSide = Contains(weapons[0], part) ? 0 : Contains(weapons[1], part) ? 1 : -1;
    surface.mesh = ReadMesh(from, model, part);

    Node& below = node.AddChild("Eredeti modellrész " + std::to_string(part));
    below.SetLayer(node.Layer());
    surface.node = below;
    auto& renderer = below.Add<PosedRenderer>(*this);
    // Points to the mesh itself, which stays where it is when `surfaces` grows and moves its
    // elements. The reference `surface` holds only until the next part is added.
    renderer.mesh = surface.mesh.get();
    for (int range = 0; range < static_cast<int>(surface.mesh->parts.size()); ++range) {
      ownedMaterials.push_back(
          assets.CharacterMaterial(from.Texture(model, part, range), from.Cutout(model, part, range)));
      // One material for each range, in the same order; ownedMaterials keeps them alive, the
      // renderer only borrows them.
      renderer.materials.push_back(ownedMaterials.back().get());
    }
  }
}

void ModelSurfaces::PoseChanged(int clip) {
  // A new clip starts its count again, so its first poses are shown without regard to how little
  // the former one moved.
  if (std::exchange(shownClip, clip) != clip) posesOfClip = 0;
  ++posesOfClip;
  if (++unseenPoses == mostUnseenPoses) RefreshNativeSurfaces();
}

void ModelSurfaces::Look(float finest, bool patient) {
  // Waits only while a single pose is unseen. With the second one the tests below decide, so a
  // crowd skips one pose at a time.
  if (patient && unseenPoses == 1 && crowd.Dense()) return;
  const auto poses = static_cast<float>(unseenPoses);
  // Guesses from the last upload how far the model has moved: 0.004 m a pose makes 0.008 m after
  // two, which is less than a pixel at 10 m. The third unseen pose is uploaded in any case, which
  // also measures the movement anew.
  if (posesOfClip <= firstPoses || unseenPoses >= mostCalmPoses || movement * poses > finest)
    RefreshNativeSurfaces();
}

void ModelSurfaces::RefreshNativeSurfaces() {
  const int poses = std::exchange(unseenPoses, 0);
  // Several parts and viewers may ask for the same pose; after the first of them there is nothing
  // to do, and the measured movement must stay.
  if (poses == 0) return;
  movement = 0;
  for (int part = 0; const ModelSurface& surface : surfaces) {
    const float moved = QzMeshStream::Upload(*surface.mesh, library->Vertices(model, part++));
    // The upload spans all poses since the last one, so 0.06 m after three poses count as 0.02 m
    // for each. The part that moved most decides for the whole model.
    movement = std::max(movement, moved / static_cast<float>(poses));
  }
}

void ModelSurfaces::Place(Vec3 shift, const Mat4& basis) {
  // The shift is added to the place as it is, neither turned nor scaled by the basis.
  const Vec3 position = Vec3(basis[3]) + shift, scale = ScaleOf(basis);
  const Quat rotation = RotationOf(basis);
  for (const ModelSurface& surface : surfaces) {
    if (!surface.node) continue;
    surface.node->SetLocalPlace(position, rotation);
    surface.node->SetLocalScale(scale);
  }
}

void ModelSurfaces::Clear() {
  // The renderers hold plain pointers to the meshes and materials, so their nodes are switched off
  // and destroyed before those are freed.
  for (const ModelSurface& surface : surfaces) {
    if (!surface.node) continue;
    surface.node->SetActive(false);
    surface.node->Destroy();
  }
  surfaces.clear();
  ownedMaterials.clear();
}

std::optional<Bounds> ModelSurfaces::PreviewBodyBounds225() {
  // A mesh's bounds change only with an upload, so they would otherwise be those of an older pose.
  RefreshNativeSurfaces();
  std::optional<Bounds> all;
  for (const ModelSurface& surface : surfaces) {
    if (surface.weaponSide >= 0 || !surface.node) continue;
    const Bounds bounds = surface.mesh->bounds.Transformed(surface.node->LocalToWorld());
    if (all)
      all->Include(bounds);
    else
      all = bounds;
  }
  // The squared diagonal is compared, so the limit is a body of 1 mm.
  if (all && glm::dot(all->Size(), all->Size()) <= smallestBody) return {};
  return all;
}
