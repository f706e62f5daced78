#pragma once
#include "people.h"

// Joins boards, poles, cloth and goods into a stall. It stands on y = 0 and is open towards +z. Colours are
// paints, so that wood has grain and cloth has folds.
class StallCraft {
 public:
  StallCraft() : all(Fixed(bones.Add("Stall", -1, Vec3(0)))) {}

  void Board(Vec3 low, Vec3 high, const Paint& paint);  // without its underside
  // What is round about an upright or a lying axis: from one end to the other, how far and how thick, m.
  void Round(Vec3 foot, Vec3 way, std::initializer_list<Vec2> profile, const Paint& paint, int sides = 8);
  void Pole(Vec3 foot, float height, float radius, const Paint& paint);
  // A roof of cloth over x and z, with a border that hangs from its front. `ridge`: how far it rises between
  // its back and its front.
  struct Roof {
    float width, depth, back, front, ridge = 0;  // m
  };
  void Canvas(const Roof& roof, const Paint& paint);
  // A tent's top that rises from a square or a ring to a point.
  struct Top {
    Vec2 half;
    float eaves, height, belly = 0, square = 8;  // `belly`: above 0 it is round like a dome
  };
  void Tent(const Top& top, const Paint& paint);
  void Rug(Vec2 half, float height, const Paint& paint);

  Model Finish(const std::string& texture) const;

 private:
  void Add(IVec2 cells, std::function<Vec3(Vec2)> shape, const Paint& paint, Vec2 size);

  Skeleton bones;
  Binding all;
  FigureSkin skin{bones};
};

Paint Timber(const Color& color);
Paint Dyed(const Color& color);
Paint Striped(const Color& color, const Color& other, int stripes);  // down the cloth
Paint Polished(const Color& color);
Paint Dull(const Color& color);  // fruit, clay, paper
