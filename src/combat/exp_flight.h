#pragma once
#include "combat/presentation_catalogue.h"
#include "engine/base/math.h"

// The way of gained experience from the fallen to the victor: it curls away, then homes in. Places are metres
// from where it starts.
struct QzGatherFlight222 {
  static constexpr float step = 1 / 60.f;  // s

  // `seed` chooses the direction in which it leaves.
  QzGatherFlight222(const QzExpSpec222& spec, Vec3 way, uint32_t seed);
  void Step(Vec3 target);  // that much time passes

  Vec3 Position{0};
  float Age = 0;  // s
  bool Arrived = false, Expired = false;

  Quat Spun() const;    // how it lies
  Vec3 Waving() const;  // beside its way

 private:
  void Home(Vec3 way);

  QzExpSpec222 spec;
  Vec3 Velocity{0}, Acceleration{0};  // m/s, and each second
  Quat Orientation = noRotation;
  float Travelled = 0;  // m
};
