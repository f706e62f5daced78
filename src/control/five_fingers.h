#pragma once
#include <functional>
#include <vector>

#include "engine/base/math.h"

class Input;
class QzMorvGame;
struct Touch;

// Fingers on the buttons of a fight. Each works by itself, while the interface hears only one.
class QzFiveFingers257 {
 public:
  explicit QzFiveFingers257(QzMorvGame& game) : game(game) {}

  bool Begin(const Touch& touch, Vec2 point);  // it goes down; false: on none of the buttons
  void Step(const Touch& touch, Vec2 point);   // each frame, until it is lifted
  void DropMissing(const Input& input);
  void Clear() { contacts.clear(); }
  bool Captured() const { return !contacts.empty(); }

 private:
  struct Capture {
    int finger;
    Vec2 start;
    Rect button;
    // Once the finger is lifted, as it went:
    std::function<void()> tapped{};
    std::function<void(Vec2 way)> swiped{};
    bool moved = false;
  };
  bool TakeSkill(Capture& capture) const;
  bool TakeQuickSlot(Capture& capture) const;
  bool TakeQuickPage(Capture& capture) const;

  QzMorvGame& game;
  std::vector<Capture> contacts;
};
