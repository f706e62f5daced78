#pragma once
#include "engine/base/math.h"

class QzMorvGame;
struct QzItemState;
struct Touch;

// Fingers and the mouse on the cells. They work beside the one that walks, while the rest of the interface
// gets no press.
class BagFingers {
 public:
  explicit BagFingers(QzMorvGame& game) : game(game) {}

  void InventoryPointersV150();  // each frame
  void Cancel();                 // nothing is pressed any more

 private:
  void Follow(const Touch& touch);
  void Begin(const Touch& touch, Vec2 point);
  void HandleSlotTapV150(int cell);

  QzMorvGame& game;
  static constexpr int none = -1;
  int finger = none;
  int pressed = none;  // the cell
  Vec2 start{0};       // canvas units
};
