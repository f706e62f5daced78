#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/device/image.h"
#include "figure_skeleton.h"

// Builds the skin of a figure from curved patches, and paints all of them into one picture.

// A place on a patch, for who paints it.
struct Spot {
  Vec2 at;  // 0..1 across its picture and down
  Vec3 place, normal;
};

using Paint = std::function<Color(const Spot&)>;

struct Patch {
  IVec2 cells{12, 8};               // across and down
  std::function<Vec3(Vec2)> shape;  // from `at`; seen from outside, the picture stands upright
  Paint paint;
  Binding bones;
  IVec2 pixels{64, 64};
  float shadow = 1;   // how much it takes of what others throw on it
  bool both = false;  // again on the other side, with the bones of that side
};

// A ring of a tube, and what is between them is smooth.
struct Hoop {
  Vec3 center;
  float width, front, back;  // m from the center: aside, to the front and to the back
  float square = 2;          // 2: round; more: ever squarer
};
// Its picture begins at the back and has the front in its middle. `front`: which way that is.
std::function<Vec3(Vec2)> Tube(std::vector<Hoop> rings, Vec3 front = {0, 0, 1});

class FigureSkin {
 public:
  explicit FigureSkin(const Skeleton& skeleton) : skeleton(skeleton) {}
  void Add(Patch patch) { patches.push_back(std::move(patch)); }

  struct Made {
    FigurePart part;
    Image picture;
  };
  Made Make(const std::string& texture, int side) const;  // `side`: of the picture in pixels

 private:
  const Skeleton& skeleton;
  std::vector<Patch> patches;
};
