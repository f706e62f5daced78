#pragma once

class Input;

// Something that belongs to one finger until that is lifted, wherever it slides.
class QzTouchButtonPolicy {
 public:
  static constexpr int mouse = 2147483647;  // holds it as a finger does

  bool Begin(int newFinger);  // false: another one holds it
  void Reset() { finger = none; }
  bool Pressed() const { return finger != none; }
  bool Owns(int other) const { return Pressed() && other == finger; }
  bool Lost(const Input& input) const;  // by a finger that is gone without a word

 private:
  static constexpr int none = -1;
  int finger = none;
};
