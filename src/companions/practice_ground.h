#pragma once
#include <vector>

#include "engine/base/math.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"

class PracticeSession;
class PracticeWorld;
struct PracticeBeing;

// What falls to the ground, and the bag that it is picked up into. All characters share the bag.
class PracticeGround {
 public:
  PracticeGround(PracticeSession& server, PracticeWorld& world);
  void Clear() { things.clear(); }
  const std::vector<QzGroundItem>& Things() const { return things; }
  static QzPickupServer200 Settings();

 private:
  void Drop(const PracticeBeing& being);
  bool PickUp(int64_t id, int64_t vnum);
  bool PickUpAll();
  bool Near(const QzGroundItem& item, float distance) const;
  bool Take(const QzGroundItem& item);  // false: the bag is full

  PracticeSession& server;
  PracticeWorld& world;
  std::vector<QzGroundItem> things;
  int64_t lastId = 0;
  QzInventory bag;
};
