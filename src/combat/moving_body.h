#pragma once
#include <vector>

#include "engine/base/math.h"

struct Actor;
struct QzDefendingBody;

// Where somebody can be hit in this frame, and where that was in the last one.
class MovingBody {
 public:
  // Each frame, once the figures are posed. False: the body's places can't be found. Whoever wasn't posed in
  // the last frame hasn't moved.
  bool Pose(const QzDefendingBody& body, const Actor& view, int frame);
  int PosedIn() const { return frame; }

  // A weapon from `a` to `b` touches it; -1: it doesn't. Else the number of the sphere.
  struct Blow {
    Vec3 a, b;
    float radius;
    bool flat = true;
    float extra = 0;
  };
  int TouchedBy(const Blow& blow) const;
  Vec3 Center(int sphere) const { return current[static_cast<size_t>(sphere)]; }

 private:
  int frame = -1;
  const QzDefendingBody* body = nullptr;
  std::vector<Vec3> prior, current;
};
