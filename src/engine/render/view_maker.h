#pragma once
#include <deque>
#include <vector>

#include "engine/render/box_list.h"
#include "engine/render/camera.h"
#include "engine/render/draw_order.h"
#include "engine/render/frame_list.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"

// The items of one frame's lists. They stay where they are, and keep their memory for later frames.
class ItemPool {
 public:
  DrawItem& Take();
  void TakeAllBack() { taken = 0; }

 private:
  std::deque<DrawItem> items;
  size_t taken = 0;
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
  ViewList Make(const Camera& camera, RenderTexture* picture, const Graphics& graphics, ItemPool& items,
                MeshPool& bands);

 private:
  // Whoever looks: the camera, or the light for one of its shadow maps.
  struct Onlooker {
    const ViewList& view;
    Viewer viewer;
    std::span<const Plane> planes;  // around what it sees
    ItemPool& items;
    MeshPool& bands;
  };
  // A renderer that an onlooker may see.
  struct Thing {
    const Renderer* renderer;
    Bounds bounds;
    bool castsShadows;
    const Mesh* mesh = nullptr;   // that its entries show
    uint32_t first = 0, end = 0;  // of its entries
  };
  using Entry = DrawOrder::Entry;

  const DirectionalLight* AddLights(ViewList& view, const Camera& camera, const Graphics& graphics) const;
  void FindThings(const ViewList& view, const Camera& camera);
  void ShowThings(const Onlooker& eye);
  void ShowDirectDraws(const Onlooker& eye, const Camera& camera);
  void AddShadows(ViewList& view, const Camera& camera, const DirectionalLight& light, const Quality& quality,
                  ItemPool& items, MeshPool& bands);

  std::span<const Entry> EntriesFor(const Onlooker& onlooker, Thing& thing);
  void AddEntries(const Onlooker& onlooker, const Thing& thing, const Surface& surface);

  std::vector<Thing> things;
  BoxList boxes;  // of the things
  std::vector<BoxList::Found> found;
  std::vector<Entry> entries, casters;
  DrawOrder order;
};
