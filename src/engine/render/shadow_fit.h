#pragma once
#include <array>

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

  // What can throw a shadow into the ball lies on the inner side of all; it may stand far outside of the
  // ball. The last plane is the ball's far side.
  std::array<Plane, 5> Planes() const;
  void ReachBack(float beyondLastPlane);  // m; the map begins there at the latest
  float Texel() const { return 2 * radius / static_cast<float>(resolution); }  // m
  ShadowView Finished(float until) const;

 private:
  float radius;
  int resolution;
  Mat4 view;
  float farthestBack;  // m from the centre towards the light
};
