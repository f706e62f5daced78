/*
 * Builds a camera's draw list in steps that lean on each other. Lights are chosen first, because
 * the items carry a bit for each light and the first light decides what may cast. Then the
 * renderers are gathered with their boxes, the visible ones and the direct draws are shown to the
 * draw order, and the shadow maps are filled from the same gathered things. Entries made for the
 * camera are reused for the shadow maps where the mesh allows it. The working lists are members,
 * so one maker builds one view at a time.
 */
#include "engine/render/view_maker.h"

#include <algorithm>
#include <array>
#include <tuple>
#include <utility>

#include "engine/render/shadow_fit.h"
#include "engine/scene/node.h"

// An item still holds what an earlier frame put there, so the caller overwrites it whole. A deque
// that grows at its end leaves its elements in place, which keeps the pointers in the entries
// valid.
DrawItem& ItemPool::Take() {
  if (taken == items.size()) items.emplace_back();
  return items[taken++];
}

namespace {

// The layer must be from 0 to 31. With layers 5 (binary 101), layer 2 is reached and layer 1
// isn't.
bool Reaches(uint32_t layers, int layer) { return layers >> layer & 1; }

// The camera looks along -z, so the sign is turned to make depths in front of it positive.
float DepthOf(const Mat4& view, Vec3 point) { return -TransformPoint(view, point).z; }

// Bit i stands for view.lights[i], so the lights must have their final order by now: if lights 0
// and 2 reach the layer, the result is 5.
uint32_t LightsOn(const ViewList& view, int layer) {
  uint32_t lights = 0;
  for (size_t i = 0; i < view.lights.size(); ++i)
    if (Reaches(view.lights[i].layers, layer)) lights |= 1u << i;
  return lights;
}

DrawItem ItemOf(const Surface& surface, const Bounds& bounds, uint32_t lights, bool receivesShadows) {
  return {.mesh = surface.mesh,
          .range = {},
          .material = nullptr,
          .overrides = surface.overrides,
          .place = *surface.place,
          .bounds = bounds,
          .lights = lights,
          .mirrored = IsMirrored(*surface.place),
          .receivesShadows = receivesShadows};
}

// What the planes let through of a part that consists of pieces; neighbours are drawn at once.
template <class Use>
void ForEachRun(const Surface& surface, IndexRange part, std::span<const Plane> planes, Use use) {
  // With pieces of 30 indices at 0, 30 and 60 and the middle one hidden, this gives the runs 0 to
  // 30 and 60 to 90; with all visible, a single run from 0 to 90. Only pieces listed in index
  // order can join.
  IndexRange run{part.first, 0};
  for (const auto& [range, bounds] : surface.mesh->pieces) {
    if (range.first < part.first || range.first >= part.first + part.count) continue;
    if (!IsInside(planes, bounds.Transformed(*surface.place))) continue;
    if (run.first + run.count != range.first) {
      if (run.count > 0) use(run);
      run = {range.first, 0};
    }
    run.count += range.count;
  }
  if (run.count > 0) use(run);
}

float Brightness(const DirectionalLight& light) {
  return light.intensity * std::max({light.color.r, light.color.g, light.color.b});
}

// The distance must lie beyond the camera's near end, or the slice to be shadowed would have no
// length.
bool ThrowsShadows(const DirectionalLight& light, const Camera& camera, const Quality& quality) {
  return camera.castsShadows && light.shadows != ShadowMode::Off && light.shadowStrength > 0 &&
         quality.shadows != ShadowMode::Off && quality.shadowDistance > camera.nearest;
}

}  // namespace

ViewList ViewMaker::Make(const Camera& camera, RenderTexture* picture, const Graphics& graphics,
                         ItemPool& items, MeshPool& bands) {
  ViewList view{.name = camera.GetNode().name,
                .target = picture,
                .viewport = camera.PixelRect(),
                .clear = camera.clear,
                .background = ToLinear(camera.background),
                .sky = camera.sky ? camera.sky.Get() : graphics.sky.Get(),
                .view = camera.View(),
                .projection = camera.Projection(),
                .eye = Vec3(0),
                .facesInverted = false,
                .wantsDepth = camera.wantsDepth,
                .samples = 1,
                .time = 0,
                .ambient = graphics.ambient,
                .fog = graphics.fog,
                .lights = {},
                .opaque = {},
                .transparent = {},
                .beforeAlpha = camera.Commands(CameraEvent::BeforeForwardAlpha),
                .afterAlpha = camera.Commands(CameraEvent::AfterForwardAlpha)};
  // A sample count of 0 in the settings still gives 1.
  if (camera.allowsSamples)
    view.samples = std::max(1, picture ? picture->Target().samples : graphics.quality.samples);
  for (Color* color : {&view.ambient.sky, &view.ambient.equator, &view.ambient.ground, &view.fog.color})
    *color = ToLinear(*color);
  if (view.fog.above) view.fog.above = ToLinear(*view.fog.above);

  const Mat4 toWorld = glm::inverse(view.view);
  view.eye = Vec3(toWorld[3]);
  const std::array<Plane, 6> frustum = FrustumPlanesOf(view.projection * view.view);
  const Viewer viewer{view.eye, -Normalized(Vec3(toWorld[2])), camera.orthographic};
  const Onlooker eye{view, viewer, frustum, items, bands};

  // This must come before FindThings, which reads the first light's layers and shadow strength,
  // and before any item is made.
  const DirectionalLight* shadowLight = AddLights(view, camera, graphics);
  order.BeginView();
  FindThings(view, camera);
  ShowThings(eye);
  ShowDirectDraws(eye, camera);
  order.Arrange(view);
  if (shadowLight) AddShadows(view, camera, *shadowLight, graphics.quality, items, bands);
  return view;
}

// The light that throws the view's shadows comes first, then the sun, then the brightest.
const DirectionalLight* ViewMaker::AddLights(ViewList& view, const Camera& camera,
                                             const Graphics& graphics) const {
  std::vector<const DirectionalLight*> shining;
  for (const auto& light : lights)
    if (light && (light->layers & camera.layers) && light->Active() && light->intensity > 0)
      shining.push_back(light.Get());
  const auto importance = [&](const DirectionalLight* light) {
    return std::tuple(ThrowsShadows(*light, camera, graphics.quality), light == graphics.sun.Get(),
                      Brightness(*light));
  };
  // True sorts before false here, so a dim light that throws shadows beats a bright sun that
  // doesn't. Equal lights keep the order in which they are listed. Sorting comes before the cut,
  // so the least important ones drop out.
  std::ranges::stable_sort(shining, std::greater(), importance);
  if (shining.size() > mostLightsInView) shining.resize(mostLightsInView);

  for (const DirectionalLight* light : shining) {
    const Color linear = ToLinear(light->color);
    // The direction is turned round to point towards the light.
    view.lights.push_back({.direction = -light->GetNode().Forward(),
                           .color = linear * Color{light->intensity, light->intensity, light->intensity},
                           .layers = light->layers,
                           .shadows = {}});
  }
  if (shining.empty() || !ThrowsShadows(*shining[0], camera, graphics.quality)) return nullptr;
  const DirectionalLight& first = *shining[0];
  view.lights[0].shadowStrength = first.shadowStrength;
  view.lights[0].shadowBias = first.shadowBias;
  view.lights[0].shadowNormalBias = first.shadowNormalBias;
  view.lights[0].softShadows =
      first.shadows == ShadowMode::All && graphics.quality.shadows == ShadowMode::All;
  return &first;
}

void ViewMaker::FindThings(const ViewList& view, const Camera& camera) {
  const uint32_t shadowLayers =
      !view.lights.empty() && view.lights[0].shadowStrength > 0 ? view.lights[0].layers : 0;
  things.clear();
  boxes.Clear();
  entries.clear();
  for (const auto& listed : renderers) {
    const Renderer* renderer = listed.Get();
    if (!renderer || !renderer->Active()) continue;
    const int layer = renderer->GetNode().Layer();
    // What the camera's layers leave out isn't gathered at all, so it throws no shadow in this
    // view either.
    if (!Reaches(camera.layers, layer)) continue;
    things.push_back({.renderer = renderer,
                      .bounds = renderer->WorldBounds(),
                      .castsShadows = renderer->castsShadows && Reaches(shadowLayers, layer)});
    // Boxes are added in step with the things, since a found index is used for both.
    boxes.Add(things.back().bounds);
  }
}

void ViewMaker::ShowThings(const Onlooker& eye) {
  boxes.Find(eye.planes, found);
  // The entries must be used up before the next call, which may add to the vector and move it.
  for (const auto& [thing, beyond] : found)
    for (const Entry& entry : EntriesFor(eye, things[thing])) order.Show(entry);
}

void ViewMaker::ShowDirectDraws(const Onlooker& eye, const Camera& camera) {
  for (const DirectDraw& draw : directDraws) {
    const bool meant = (draw.forAll || draw.only.Get() == &camera) && Reaches(camera.layers, draw.layer);
    if (!meant || !draw.mesh || !draw.material) continue;
    const IndexRange range = draw.mesh->Part(static_cast<size_t>(draw.part));
    const Bounds bounds = draw.mesh->bounds.Transformed(draw.place);
    const uint32_t group = order.GroupOf(*draw.material, 0);
    if (range.count <= 0 || !order.At(group).canBeDrawn || !IsInside(eye.planes, bounds)) continue;
    DrawItem& item = eye.items.Take();
    // These meshes never become things, so they throw no shadows, and they are marked as receiving
    // none.
    item = ItemOf({draw.mesh.Get(), &draw.place}, bounds, LightsOn(eye.view, draw.layer), false);
    item.range = range;
    item.material = draw.material.Get();
    order.Show({&item, group, DepthOf(eye.view.view, bounds.center)});
  }
}

void ViewMaker::AddShadows(ViewList& view, const Camera& camera, const DirectionalLight& light,
                           const Quality& quality, ItemPool& items, MeshPool& bands) {
  const float end = std::min(quality.shadowDistance, camera.farthest);
  const int side = light.shadowResolution > 0 ? light.shadowResolution : quality.shadowResolution;
  // With an end of 100, a split of 0.25 and a near end of 0.3, the slices are 0.3 to 25 and 25 to
  // 100, each with half the side length. A split before the near end would leave the first slice
  // empty, so then there is one map.
  const bool two = quality.shadowCascades == 2 && end * quality.cascadeSplit > camera.nearest;
  const Quat rotation = light.GetNode().Rotation();
  view.lights[0].shadows.reserve(2);
  float start = camera.nearest;
  for (float until : two ? std::vector{end * quality.cascadeSplit, end} : std::vector{end}) {
    ShadowFit fit({view.view, view.projection, start, until}, rotation, two ? side / 2 : side);
    const std::vector<Plane> planes = fit.PlanesAroundCasters();
    const Viewer fromLight{view.eye, light.GetNode().Forward(), true, fit.Texel()};
    const Onlooker onlooker{view, fromLight, planes, items, bands};
    casters.clear();
    boxes.Find(planes, found);
    for (const auto& [thing, beyond] : found) {
      if (!things[thing].castsShadows) continue;
      // The map has to reach back to each caster before Finished is called below.
      fit.ReachBack(beyond);
      for (const Entry& entry : EntriesFor(onlooker, things[thing]))
        if (order.At(entry.group).throwsShadows) casters.push_back(entry);
    }
    view.lights[0].shadows.push_back(fit.Finished());
    view.lights[0].shadows.back().casters = order.Grouped(casters);
    start = until;
  }
}

// Most things look the same to all onlookers, so what was made for the first one serves the others.
std::span<const DrawOrder::Entry> ViewMaker::EntriesFor(const Onlooker& onlooker, Thing& thing) {
  const Surface surface = thing.renderer->SurfaceFor(onlooker.viewer, onlooker.bands);
  if (!surface.mesh) return {};
  // A mesh in pieces gets new entries for each onlooker, because its runs depend on that
  // onlooker's planes. Otherwise the same mesh means the same entries. They can be shared because
  // their depth is measured from the camera even when the light looks.
  if (surface.mesh != thing.mesh || !surface.mesh->pieces.empty()) {
    thing.mesh = surface.mesh;
    thing.first = static_cast<uint32_t>(entries.size());
    AddEntries(onlooker, thing, surface);
    thing.end = static_cast<uint32_t>(entries.size());
  }
  return std::span(entries).subspan(thing.first, thing.end - thing.first);
}

void ViewMaker::AddEntries(const Onlooker& onlooker, const Thing& thing, const Surface& surface) {
  const Renderer& renderer = *thing.renderer;
  if (renderer.materials.empty()) return;
  const uint32_t lights = LightsOn(onlooker.view, renderer.GetNode().Layer());
  const DrawItem whole = ItemOf(surface, thing.bounds, lights, renderer.receivesShadows);
  const float depth = DepthOf(onlooker.view.view, thing.bounds.center);
  for (size_t part = 0; part < surface.mesh->PartCount(); ++part) {
    // The last material serves all further parts: with 2 materials and 4 parts the choice is 0, 1,
    // 1, 1. An empty list would make the subtraction wrap round, hence the return above.
    Material* material = renderer.materials[std::min(part, renderer.materials.size() - 1)].Get();
    const IndexRange range = surface.mesh->Part(part);
    if (!material || range.count <= 0) continue;
    const uint32_t group = order.GroupOf(*material, renderer.sortingOrder);
    if (!order.At(group).canBeDrawn) continue;
    const auto add = [&](IndexRange run) {
      DrawItem& item = onlooker.items.Take();
      item = whole;
      item.range = run;
      item.material = material;
      entries.push_back({&item, group, depth});
    };
    // Without pieces the box test of the whole thing has already decided.
    if (surface.mesh->pieces.empty())
      add(range);
    else
      ForEachRun(surface, range, onlooker.planes, add);
  }
}
