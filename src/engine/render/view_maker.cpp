#include "engine/render/view_maker.h"

#include <algorithm>
#include <array>
#include <bit>
#include <tuple>
#include <utility>

#include "engine/render/shadow_fit.h"
#include "engine/scene/node.h"

std::vector<DrawItem> SpareItems::Take() {
  if (spare.empty()) return {};
  std::vector<DrawItem> items = std::move(spare.back());
  spare.pop_back();
  items.clear();
  return items;
}

void SpareItems::Return(ViewList& view) {
  spare.push_back(std::move(view.opaque));
  spare.push_back(std::move(view.transparent));
  for (LightInView& light : view.lights)
    for (ShadowView& shadow : light.shadows) spare.push_back(std::move(shadow.casters));
}

namespace {

bool Reaches(uint32_t layers, int layer) { return layers >> layer & 1; }

float DepthOf(const Mat4& view, Vec3 point) { return -TransformPoint(view, point).z; }

bool CanDraw(IndexRange range, const Material* material) {
  return range.count > 0 && material && material->GetShader() && material->GetShader()->supported;
}

DrawItem ItemOf(const Surface& surface, IndexRange range, Material& material, const Bounds& bounds,
                const Mat4& view) {
  return {.mesh = surface.mesh,
          .range = range,
          .material = &material,
          .overrides = surface.overrides,
          .place = surface.place,
          .bounds = bounds,
          .lights = 0,
          .queue = material.Queue(),
          .sortingOrder = 0,
          .depth = DepthOf(view, bounds.center),
          .mirrored = IsMirrored(surface.place),
          .receivesShadows = false,
          .layer = 0};
}

// What `sees` lets through of a part that consists of pieces; neighbours are drawn at once.
template <class Sees, class Use>
void ForEachRun(const Surface& surface, IndexRange part, Sees sees, Use use) {
  IndexRange run{part.first, 0};
  for (const auto& [range, bounds] : surface.mesh->pieces) {
    if (range.first < part.first || range.first >= part.first + part.count) continue;
    if (!sees(bounds.Transformed(surface.place))) continue;
    if (run.first + run.count != range.first) {
      if (run.count > 0) use(run);
      run = {range.first, 0};
    }
    run.count += range.count;
  }
  if (run.count > 0) use(run);
}

// Everything that can be drawn, with its material.
template <class Sees, class Use>
void ForEachRange(const Renderer& renderer, const Surface& surface, Sees sees, Use use) {
  if (!surface.mesh || renderer.materials.empty()) return;
  for (size_t part = 0; part < surface.mesh->PartCount(); ++part) {
    Material* material = renderer.materials[std::min(part, renderer.materials.size() - 1)].Get();
    const IndexRange whole = surface.mesh->Part(part);
    if (!CanDraw(whole, material)) continue;
    if (surface.mesh->pieces.empty())
      use(whole, *material);
    else
      ForEachRun(surface, whole, sees, [&](IndexRange run) { use(run, *material); });
  }
}

void AddItem(ViewList& view, DrawItem item, int layer) {
  item.layer = layer;
  for (size_t i = 0; i < view.lights.size(); ++i)
    if (Reaches(view.lights[i].layers, layer)) item.lights |= 1u << i;
  (item.queue <= lastOpaqueQueue ? view.opaque : view.transparent).push_back(item);
}

float Brightness(const DirectionalLight& light) {
  return light.intensity * std::max({light.color.r, light.color.g, light.color.b});
}

bool ThrowsShadows(const DirectionalLight& light, const Camera& camera, const Quality& quality) {
  return camera.castsShadows && light.shadows != ShadowMode::Off && light.shadowStrength > 0 &&
         quality.shadows != ShadowMode::Off && quality.shadowDistance > camera.nearest;
}

}  // namespace

ViewList ViewMaker::Make(const Camera& camera, RenderTexture* picture, const Graphics& graphics,
                         SpareItems& spare, MeshPool& bands) {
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
                .opaque = spare.Take(),
                .transparent = spare.Take(),
                .beforeAlpha = camera.Commands(CameraEvent::BeforeForwardAlpha),
                .afterAlpha = camera.Commands(CameraEvent::AfterForwardAlpha)};
  if (camera.allowsSamples)
    view.samples = std::max(1, picture ? picture->Target().samples : graphics.quality.samples);
  for (Color* color : {&view.ambient.sky, &view.ambient.equator, &view.ambient.ground, &view.fog.color})
    *color = ToLinear(*color);
  if (view.fog.above) view.fog.above = ToLinear(*view.fog.above);

  const Mat4 toWorld = glm::inverse(view.view);
  view.eye = Vec3(toWorld[3]);
  const Viewer viewer{view.eye, -Normalized(Vec3(toWorld[2])), camera.orthographic};

  const DirectionalLight* shadowLight = AddLights(view, camera, graphics);
  AddRenderers(view, camera, viewer, bands);
  AddDirectDraws(view, camera);
  if (shadowLight) AddShadows(view, camera, *shadowLight, graphics.quality, spare, bands);
  SortOpaque(view.opaque);
  SortTransparent(view.transparent);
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
  std::ranges::stable_sort(shining, std::greater(), importance);
  if (shining.size() > mostLightsInView) shining.resize(mostLightsInView);

  for (const DirectionalLight* light : shining) {
    const Color linear = ToLinear(light->color);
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

void ViewMaker::AddRenderers(ViewList& view, const Camera& camera, const Viewer& viewer, MeshPool& bands) {
  const std::array<Plane, 6> frustum = FrustumPlanesOf(view.projection * view.view);
  const uint32_t shadowLayers =
      !view.lights.empty() && view.lights[0].shadowStrength > 0 ? view.lights[0].layers : 0;
  casters.clear();
  for (const auto& listed : renderers) {
    const Renderer* renderer = listed.Get();
    if (!renderer) continue;
    const int layer = renderer->GetNode().Layer();
    if (!Reaches(camera.layers, layer) || !renderer->Active()) continue;

    const Bounds bounds = renderer->WorldBounds();
    if (renderer->castsShadows && Reaches(shadowLayers, layer)) casters.push_back({renderer, bounds});
    if (!IsInside(frustum, bounds)) continue;
    const Surface surface = renderer->SurfaceFor(viewer, bands);
    const auto sees = [&](const Bounds& piece) { return IsInside(frustum, piece); };
    ForEachRange(*renderer, surface, sees, [&](IndexRange range, Material& material) {
      DrawItem item = ItemOf(surface, range, material, bounds, view.view);
      item.sortingOrder = renderer->sortingOrder;
      item.receivesShadows = renderer->receivesShadows;
      AddItem(view, item, layer);
    });
  }
}

void ViewMaker::AddDirectDraws(ViewList& view, const Camera& camera) {
  const std::array<Plane, 6> frustum = FrustumPlanesOf(view.projection * view.view);
  for (const DirectDraw& draw : directDraws) {
    const bool meant = (draw.forAll || draw.only.Get() == &camera) && Reaches(camera.layers, draw.layer);
    if (!meant || !draw.mesh) continue;
    const IndexRange range = draw.mesh->Part(static_cast<size_t>(draw.part));
    const Bounds bounds = draw.mesh->bounds.Transformed(draw.place);
    if (!CanDraw(range, draw.material.Get()) || !IsInside(frustum, bounds)) continue;
    const Surface surface{draw.mesh.Get(), draw.place};
    AddItem(view, ItemOf(surface, range, *draw.material, bounds, view.view), draw.layer);
  }
}

void ViewMaker::AddShadows(ViewList& view, const Camera& camera, const DirectionalLight& light,
                           const Quality& quality, SpareItems& spare, MeshPool& bands) {
  const float end = std::min(quality.shadowDistance, camera.farthest);
  const int side = light.shadowResolution > 0 ? light.shadowResolution : quality.shadowResolution;
  const bool two = quality.shadowCascades == 2 && end * quality.cascadeSplit > camera.nearest;
  const Quat rotation = light.GetNode().Rotation();
  float start = camera.nearest;
  for (float until : two ? std::vector{end * quality.cascadeSplit, end} : std::vector{end}) {
    ShadowFit fit(BallAroundView(view.view, view.projection, start, until), rotation, two ? side / 2 : side);
    const Viewer fromLight{view.eye, light.GetNode().Forward(), true, fit.Texel()};
    std::vector<DrawItem> items = spare.Take();
    for (const Caster& caster : casters) {
      if (!fit.Takes(caster.bounds)) continue;
      const Surface surface = caster.renderer->SurfaceFor(fromLight, bands);
      const auto takes = [&](const Bounds& piece) { return fit.Takes(piece); };
      ForEachRange(*caster.renderer, surface, takes, [&](IndexRange range, Material& material) {
        if (material.GetShader()->shadowPass)
          items.push_back(ItemOf(surface, range, material, caster.bounds, view.view));
      });
    }
    SortOpaque(items);
    view.lights[0].shadows.push_back(fit.Finished(until));
    view.lights[0].shadows.back().casters = std::move(items);
    start = until;
  }
}

namespace {

// Positive floats sort like their bits.
uint32_t SortBits(float depth) { return std::bit_cast<uint32_t>(std::max(0.0f, depth)); }

// By queue, then by sorting order, then by what the caller makes of the depth.
uint64_t CoarseRank(const DrawItem& item, uint32_t last) {
  const uint64_t queue = static_cast<uint64_t>(std::clamp(item.queue, 0, 0xffff));
  const uint64_t order = static_cast<uint64_t>(std::clamp(item.sortingOrder, -0x8000, 0x7fff) + 0x8000);
  return queue << 48 | order << 32 | last;
}

}  // namespace

// Items of one material stay together, since changing it costs the device more than what the depth
// test saves; the material with the nearest item begins.
void ViewMaker::SortOpaque(std::vector<DrawItem>& items) {
  ++sorting;
  nearestOfGroup.clear();
  for (const DrawItem& item : items) {
    Material::Group& group = item.material->group;
    if (group.sorting != sorting) {
      group = {sorting, static_cast<uint32_t>(nearestOfGroup.size())};
      nearestOfGroup.push_back(item.depth);
    }
    nearestOfGroup[group.number] = std::min(nearestOfGroup[group.number], item.depth);
  }
  ranks.clear();
  for (const DrawItem& item : items) {
    const uint32_t group = item.material->group.number;
    ranks.push_back({CoarseRank(item, SortBits(nearestOfGroup[group])),
                     static_cast<uint64_t>(group) << 32 | SortBits(item.depth),
                     static_cast<uint32_t>(ranks.size())});
  }
  Arrange(items);
}

void ViewMaker::SortTransparent(std::vector<DrawItem>& items) {
  ranks.clear();
  for (const DrawItem& item : items)
    ranks.push_back({CoarseRank(item, ~SortBits(item.depth)), 0, static_cast<uint32_t>(ranks.size())});
  Arrange(items);
}

void ViewMaker::Arrange(std::vector<DrawItem>& items) {
  std::sort(ranks.begin(), ranks.end());
  arranged.clear();
  for (const Rank& rank : ranks) arranged.push_back(items[rank.index]);
  items.swap(arranged);
}
