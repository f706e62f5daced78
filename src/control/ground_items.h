#pragma once
#include <map>
#include <optional>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"

class Node;
class QzMorvGame;
struct QzGroundItem;

// What lies on the ground: its name over the place, to be tapped by who stands near.
class GroundItems {
 public:
  explicit GroundItems(QzMorvGame& game) : game(game) {}

  void Lay();     // each frame: a bag for each thing
  void Forget();  // the world
  void GroundItemsGUI();
  bool GroundHitPoint(Vec2 point) const;  // one of the names is there

 private:
  struct Label {
    const QzGroundItem* item;
    Rect rect;
  };
  std::vector<const QzGroundItem*> GroundRows() const;  // the nearest first
  std::optional<Rect> GroundItemRect(const QzGroundItem& item) const;
  std::vector<Label> Labels() const;
  float Away(const QzGroundItem& item) const;  // cm
  void PickUp(const QzGroundItem& item);

  QzMorvGame& game;
  std::map<int64_t, Handle<Node>> bags;  // by the thing's id
};
