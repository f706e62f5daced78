#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "ui/sprites.h"

class CityStalls;
class QzMorvGame;

// The names of shops, on banners over their stalls. None covers another one. Whoever taps on one visits the
// shop.
class CityBanners {
 public:
  CityBanners(QzMorvGame& game, CityStalls& stalls);

  void ShopNames197();                     // in each pass of a world that shows
  bool ShopLabelHit197(Vec2 point) const;  // one of them is there
  std::vector<Rect> Texts() const;         // where one reads them
  void Forget() { shopLabels197.clear(); }

 private:
  struct Label {
    int64_t vid;
    int banner;
    std::string title;
    Rect rect;
  };
  void Arrange();
  void Draw(const Label& label) const;

  QzMorvGame& game;
  CityStalls& stalls;
  std::vector<Label> shopLabels197;
  int arranged = -1;  // the frame for which they are
  std::array<AtlasSprite, 5> art;
};
