#pragma once
#include "control/run_lock.h"
#include "control/touch_button.h"
#include "engine/base/math.h"

class Input;
class QzMorvGame;
struct Touch;

// The stick under the player's thumb, and the lock above it that keeps the character running.
class Stick {
 public:
  explicit Stick(QzMorvGame& game) : game(game) {}

  Vec2 joystick{0};             // what it asks for: x right, y up; of length 0..1
  float runLockDistance = 1.5;  // of the lock from the stick; the player's choice

  bool Held() const { return thumb.Pressed(); }
  bool HeldBy(int finger) const { return thumb.Owns(finger); }
  bool Locked() const { return runLatch.Locked(); }

  bool Take(const Touch& touch, Vec2 point);  // a finger that goes down on it or its lock; false: it didn't
  void Steer(const Touch& touch, Vec2 point, bool mayLock = true);
  void LetLostFingerGo(const Input& input);  // one that is gone without a word
  void UseKeys(Vec2 keys);                   // and the lock, when there are none
  void Unlock();
  void Reset();

  void Draw() const;
  void RunLatchGUI();

 private:
  void Release();
  Rect StickRect() const;
  Rect RunLockRect() const;
  bool RunLockVisible() const;

  QzMorvGame& game;
  QzTouchButtonPolicy thumb;
  QzRunLatch runLatch;
};
