#pragma once
#include <optional>
#include <span>

#include "engine/base/math.h"
#include "inventory/inventory_tap.h"

struct QzActorSnapshot;
struct Touch;

// Fingers and the mouse on the cells: a tap chooses a thing, a second one uses it, and one that is held can
// be pulled to another cell. They work beside the finger that walks, while the rest of the interface gets no
// press.
class BagFingers {
 public:
  explicit BagFingers(QzMorvGame& game) : game(game) {}

  void InventoryPointersV150();  // each frame
  void InventoryDragOverlay() const;
  const QzItemState* Dragged() const;  // none: nothing is pulled
  Vec2 DragPoint() const { return press->point; }
  void CancelInventoryDrag() { press.reset(); }
  void Forget() {  // also what was tapped
    press.reset();
    taps.Reset();
  }

 private:
  struct Press {
    int finger, cell;
    std::optional<QzItemSelection> item;  // that can be pulled
    Vec2 start, point;                    // canvas units
    Vec2 pixel;                           // where `point` is on the screen
    double beganAt;                       // s
    bool dragging = false;
  };

  void FollowOne(std::span<const Touch> touches);
  void Follow(const Touch& touch);
  void Begin(const Touch& touch, Vec2 point);
  const QzActorSnapshot* TakerAt(const QzItemState& item, Vec2 pixel) const;
  void Drop(const QzItemState& item, Vec2 pixel);
  void HandleSlotTapV150(int cell, bool quick, int finger);
  void TapInventoryItem(const QzItemState& item, bool quick);

  QzMorvGame& game;
  std::optional<Press> press;
  QzInventoryTap taps;
  double hidden = -1;  // s; when no cell could be seen, last
};
