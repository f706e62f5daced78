#pragma once
#include <functional>
#include <optional>
#include <span>

#include "engine/base/math.h"

// What the fingers do to the figures on a screen: one turns a figure, two bring it nearer, and a tap that
// stays in its place chooses it.
class PreviewFingers {
 public:
  enum class Target { None, Character, Mount };
  struct Finger {
    int id = 0;
    Vec2 point{0};  // canvas units
    bool begins = false, lifted = false, cancelled = false;
  };
  struct Change {
    Target target = Target::None;
    float turn = 0;  // degrees
    float zoom = 1;  // times the former one; less is nearer
    bool tapped = false;
  };

  Change Poll(std::span<const Finger> fingers, const std::function<Target(Vec2)>& at);  // each frame

 private:
  Change Pinch(const Finger& one, const Finger& other, const std::function<Target(Vec2)>& at);
  Change Drag(const Finger& finger, const std::function<Target(Vec2)>& at);

  std::optional<int> selectionTouch;  // the finger that turns
  Target entryGestureTarget = Target::None;
  Vec2 origin{0}, position{0};  // where it began, and was last
  bool selectionDragged = false;
  float selectionPinchLength = 0;  // units between two fingers; 0: they don't pinch
};
