#pragma once
#include "people.h"

// A picture of figures from the front, as a camera before them takes it, on nothing.
struct Photograph {
  Vec3 middle;   // m; in the middle of the picture
  float height;  // m that it shows
  int side;      // pixels
};
Image Take(const Photograph& picture, const std::vector<const Model*>& models);
