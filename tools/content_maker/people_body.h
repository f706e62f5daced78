#pragma once
#include "figure_surface.h"

// The body that all people share. It is made 1.8 m tall, in the looks of a man or a woman, and whoever is
// smaller or taller is scaled as a whole.

struct Looks {
  bool woman = false;
  float stout = 1;  // how wide the trunk and the limbs are
  Color skin{0.93f, 0.72f, 0.56f}, hair{0.20f, 0.12f, 0.08f}, eyes{0.30f, 0.45f, 0.55f};
};

class Body {
 public:
  explicit Body(const Looks& looks);

  const Looks looks;
  const Skeleton skeleton;
  FigureSkin surface;

  // What every body has; clothes are its paint, or more patches around it.
  void AddHead();
  void AddTrunk(const Paint& paint);
  void AddArms(const Paint& paint);   // from the shoulder to the wrist
  void AddHands(const Paint& paint);  // closed around what they hold
  void AddLegs(const Paint& paint);
  void AddFeet(const Paint& paint, float shaft);  // boots; `shaft`: how high, m

  // A ring around the trunk at a height, `out` m off it.
  Hoop Around(float y, float out) const;
  Binding Trunk() const;  // bends with the spine
  Binding Head() const;
  Binding Arm() const;
  Binding Leg() const;
  Binding Skirt() const;  // swings with the legs
};

Skeleton PeopleBones(bool woman);

// Between the eyes' height and the neck's axis. Heads are a little large, so that faces are seen from afar.
inline constexpr Vec3 headMiddle{0, 1.668f, 0.012f};
inline constexpr float headSize = 1.10f;
std::function<Vec3(Vec2)> HeadShape(const Looks& looks);
