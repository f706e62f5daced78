#pragma once
#include <functional>
#include <vector>

#include "engine/base/math.h"

class QzMorvGame;
class Texture;
struct QzItemState;

// Draws the cells of bags and of what is worn, and knows where each is on the screen.
class BagCells {
 public:
  explicit BagCells(QzMorvGame& game) : game(game) {}

  void BeginPicture();  // before the first cell

  using Place = std::function<Rect(int index, int height)>;
  void DrawPage(int bag, int page, const Place& place);
  void DrawSlot(const Rect& rect, int cell, bool framed = true);

  struct BagHit {
    int cell;
    Rect rect;
  };
  const BagHit* Hit(Vec2 point) const;  // none: no cell is there now
  bool Show() const;                    // in the newest picture

 private:
  void DrawItem(const Rect& rect, const QzItemState& item) const;
  void InventorySlotOutlineV150(const Rect& rect, const QzItemState* item) const;

  QzMorvGame& game;
  std::vector<BagHit> bagHits;
  int bagHitFrame = -99;
  Texture* slot = nullptr;  // the ground of each cell; none: there is no such picture
};
