/*
 * Lays out a view's matrices, fog, lights and shadows byte for byte as shaders read them; BlockOf
 * fills it from a ViewList.
 */
#pragma once
#include "engine/render/frame_list.h"

// The uniform block `View` as the prelude declares it.
struct GlViewBlock {
  Mat4 worldToView, viewToClip, worldToClip;
  // std140 starts a vec3 at a multiple of 16 bytes, so a float follows each Vec3 to fill the last
  // 4.
  Vec3 eye;
  float time;
  Vec4 targetSize;
  Vec3 fogColor;
  float fogStart;
  Vec3 ambientSky;
  float fogEnd;
  Vec3 ambientEquator;
  float shadowStrength;
  Vec3 ambientGround;
  float shadowBias;
  Vec4 lightDirections[mostLightsInView], lightColors[mostLightsInView];
  Mat4 worldToShadow[2];
  Vec4 shadowEnds;
  Vec4 shadowTexels;
  Vec4 fogAbove;

  void LookThrough(const Mat4& view, const Mat4& projection);
};
GlViewBlock BlockOf(const ViewList& view, IVec2 targetSize);
static_assert(sizeof(GlViewBlock) == 592, "the prelude's block has no gaps");
