#pragma once
#include <vector>

#include "engine/base/math.h"

class Input;
class QzMorvGame;
struct Touch;

// Fingers on the buttons of the HUD. Each works by itself, while the interface hears only the first one.
class HudFingers {
 public:
  explicit HudFingers(QzMorvGame& game) : game(game) {}

  bool Take(const Touch& touch, Vec2 point);  // that goes down; false: on none of the buttons
  void LetGo(int finger) { std::erase(contacts, finger); }
  void LetLostFingersGo(const Input& input);
  void Reset() { contacts.clear(); }
  bool Held() const { return !contacts.empty(); }

 private:
  QzMorvGame& game;
  std::vector<int> contacts;
};
