#pragma once
#include <vector>

#include "engine/render/frame_list.h"

// What a camera sees between two depths (m).
struct ViewSlice {
  Mat4 view, projection;
  float from, until;
};

// Lays a square shadow map over a slice. The map moves in whole texels, so that the edges of shadows stand
// still while the camera moves and turns.
class ShadowFit {
 public:
  ShadowFit(const ViewSlice& slice, Quat light, int resolution);

  // What can throw a shadow into the slice lies on the inner side of all, though maybe far outside of the
  // slice. The last plane is the map's far end.
  std::vector<Plane> PlanesAroundCasters() const;
  void ReachBack(float beyondLastPlane);  // m; the map begins there at the latest
  float Texel() const { return 2 * radius / static_cast<float>(resolution); }  // m
  ShadowView Finished() const;

 private:
  ViewSlice slice;
  Vec3 shining;  // away from the light
  float radius;  // of a ball around the slice
  int resolution;
  Mat4 view;
  float farthestBack;  // m from the ball's centre towards the light
};
