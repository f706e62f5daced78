#include "engine/render/gl/gl_view_block.h"

#include <algorithm>

namespace {

// Texels from where a shadow is asked for to the farthest ones that answer. A surface is lifted by as much,
// or it would throw shadows on itself.
constexpr float shadowReach = 1.9f;

Vec3 Rgb(const Color& color) { return {color.r, color.g, color.b}; }

void AddShadows(GlViewBlock& block, const LightInView& light) {
  const size_t maps = std::min<size_t>(light.shadows.size(), 2);
  if (maps == 0) return;
  block.shadowStrength = light.shadowStrength;
  block.shadowBias = light.shadowBias;
  block.shadowTexels.z = light.softShadows;
  for (size_t i = 0; i < 2; ++i) {
    const ShadowView& shadow = light.shadows[std::min(i, maps - 1)];
    // The map's width in the world is one over how fast its x grows.
    const Mat4& m = shadow.worldToShadow;
    const float width = 1 / glm::length(Vec3(m[0][0], m[1][0], m[2][0]));
    const float texel = 1 / static_cast<float>(shadow.resolution);
    block.worldToShadow[i] = m;
    block.shadowEnds[static_cast<int>(i)] = shadow.until;
    block.shadowEnds[static_cast<int>(i) + 2] = (light.shadowNormalBias + shadowReach) * width * texel;
    block.shadowTexels[static_cast<int>(i)] = texel;
  }
}

}  // namespace

GlViewBlock BlockOf(const ViewList& view, IVec2 size) {
  GlViewBlock block{};
  block.LookThrough(view.view, view.projection);
  block.eye = view.eye;
  block.time = view.time;
  block.targetSize = Vec4(size, 1.0f / Vec2(size));
  block.fogColor = Rgb(view.fog.color);
  block.fogAbove = Vec4(Rgb(view.fog.above.value_or(view.fog.color)), 1);
  block.fogStart = view.fog.start;
  block.fogEnd = view.fog.on ? std::max(view.fog.end, view.fog.start + 0.001f) : 0;
  block.ambientSky = Rgb(view.ambient.sky);
  block.ambientEquator = Rgb(view.ambient.equator);
  block.ambientGround = Rgb(view.ambient.ground);
  for (size_t i = 0; i < std::min(view.lights.size(), mostLightsInView); ++i) {
    block.lightDirections[i] = Vec4(view.lights[i].direction, 0);
    block.lightColors[i] = Vec4(Rgb(view.lights[i].color), 1);
  }
  if (!view.lights.empty()) AddShadows(block, view.lights[0]);
  return block;
}

void GlViewBlock::LookThrough(const Mat4& view, const Mat4& projection) {
  worldToView = view;
  viewToClip = projection;
  worldToClip = projection * view;
}
