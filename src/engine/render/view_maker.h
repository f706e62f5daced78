#pragma once
#include <vector>

#include "engine/render/camera.h"
#include "engine/render/frame_list.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"

// Memory of earlier frames' lists.
class SpareItems {
 public:
  std::vector<DrawItem> Take();
  void Return(ViewList& view);

 private:
  std::vector<std::vector<DrawItem>> spare;
};

// A mesh to draw without a scene object.
struct DirectDraw {
  Handle<Mesh> mesh;
  Mat4 place;
  Handle<Material> material;
  int layer;
  bool forAll;
  Handle<Camera> only;  // unless it is for all
  int part;
};

// Turns what the scene holds into one camera's list.
class ViewMaker {
 public:
  std::vector<Handle<Renderer>> renderers;
  std::vector<Handle<DirectionalLight>> lights;
  std::vector<DirectDraw> directDraws;

  // `picture`: what the camera draws into; none for the screen.
  ViewList Make(const Camera& camera, RenderTexture* picture, const Graphics& graphics, SpareItems& spare,
                MeshPool& bands);

 private:
  struct Caster {
    const Renderer* renderer;
    Bounds bounds;
  };
  struct Rank {
    uint64_t coarse, fine;
    uint32_t index;
    auto operator<=>(const Rank&) const = default;
  };

  const DirectionalLight* AddLights(ViewList& view, const Camera& camera, const Graphics& graphics) const;
  void AddRenderers(ViewList& view, const Camera& camera, const Viewer& viewer, MeshPool& bands);
  void AddDirectDraws(ViewList& view, const Camera& camera);
  void AddShadows(ViewList& view, const Camera& camera, const DirectionalLight& light, const Quality& quality,
                  SpareItems& spare, MeshPool& bands);

  void SortOpaque(std::vector<DrawItem>& items);
  void SortTransparent(std::vector<DrawItem>& items);
  void Arrange(std::vector<DrawItem>& items);  // as `ranks` says

  std::vector<Caster> casters;
  std::vector<Rank> ranks;
  std::vector<DrawItem> arranged;
  std::vector<float> nearestOfGroup;
  unsigned sorting = 0;
};
