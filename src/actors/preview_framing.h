#pragma once
#include "engine/base/math.h"

class Camera;
class Node;

// Where the camera of a figure in a panel stands, so that the figure fills the picture.

Bounds EntryBounds(const Node& figure);  // in the world; throws when there is nothing to see

struct QzEntryPreviewFraming {
  static float Distance(const Bounds& figure, float aspect, float fieldOfView);  // m
  // From the front. A zoom of 0.8 is near, 1.8 far.
  static void Fit(Camera& camera, const Bounds& figure, float zoom);
  // The same, with the feet on what the panel shows in the middle of the lower edge.
  static void FitOnPodium(Camera& camera, const Bounds& figure, float zoom);
};

struct QzStablePreview225 {
  // A box that a figure stays in while it moves and turns; all people share one size. `origin`: where it
  // stands.
  static Bounds Capture(const Bounds& now, Vec3 origin, bool character);
};
