#pragma once

// Counts the figures that move in a frame. With very many, nobody sees each pose of each of them.
class Crowd {
 public:
  void Moves(int frame) {  // one of them, once in each frame
    if (counted != frame) moving = 0;
    counted = frame;
    ++moving;
  }
  bool Dense() const { return moving > most; }

 private:
  static constexpr int most = 120;  // of whom one follows each pose
  int counted = 0, moving = 0;
};
