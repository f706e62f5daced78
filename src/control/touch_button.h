#pragma once

// A button that belongs to one finger until that is lifted, wherever it slides.
class QzTouchButtonPolicy {
 public:
  bool Begin(int newFinger, bool inside) {
    if (!inside || newFinger < 0 || Pressed()) return false;
    finger = newFinger;
    return true;
  }
  void Reset() { finger = -1; }
  bool Pressed() const { return finger >= 0; }
  bool Owns(int other) const { return Pressed() && other == finger; }

 private:
  int finger = -1;  // -1: none
};
