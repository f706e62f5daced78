#pragma once
#include <memory>

#include "engine/base/math.h"

class Texture;

// Darkens the screen but for one place, around which a ring shines.
class TourSpotlight {
 public:
  TourSpotlight();
  ~TourSpotlight();

  void Draw(const Rect& focus, float shine);
  void Release();

 private:
  void PlayerTourMaskV165(Vec2 focus);

  std::unique_ptr<Texture> mask, ring;
  Vec2 size{0};  // of the place that they were made for
};
