#pragma once
#include "engine/render/frame_list.h"

struct Ball {
  Vec3 center;
  float radius;
};

// Holds what a camera sees between two depths. Its size depends on the projection alone.
Ball BallAroundView(const Mat4& view, const Mat4& projection, float from, float to);

// Lays a square shadow map over a ball. The map moves in whole texels, so that the edges of shadows
// stand still while the camera moves and turns.
class ShadowFit {
 public:
  ShadowFit(const Ball& ball, Quat light, int resolution);

  // Whether a thing can throw a shadow into the ball; it may stand far outside.
  bool Takes(const Bounds& caster);
  float Texel() const { return 2 * radius / static_cast<float>(resolution); }  // m
  // The map that reaches back to the farthest of the taken.
  ShadowView Finished(float until) const;

 private:
  float radius;
  int resolution;
  Mat4 view;
  float farthestBack;  // m from the centre towards the light
};
