#pragma once
#include <optional>

#include "engine/base/math.h"

class Camera;
struct QzSubject258;

// A camera that a finger leads around a figure. `stage` is what the figure shows on, in the finger's units.
class QzOrbit258 {
 public:
  float Yaw = 0, Pitch = 6;  // degrees
  float Zoom = 1;            // 1.55 is near, 0.75 far

  void Reset() { *this = {}; }
  bool Begin(int touch, Vec2 point,
             const Rect& stage);  // false: it is elsewhere, or a finger is there already
  void Move(int touch, Vec2 point, const Rect& stage);
  void End(int touch);
  void Cancel() { finger.reset(); }
  void Turn(float yawStep, float pitchStep);
  void Magnify(float amount);

  void Frame(Camera& camera, const QzSubject258& subject, float aspect) const;
  static IVec2 Target(const Rect& area, float density);  // pixels of a picture for it

 private:
  std::optional<int> finger;  // that holds it
  Vec2 last{0};               // where that was
};
