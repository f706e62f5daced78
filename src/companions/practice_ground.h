#pragma once
#include <vector>

#include "engine/base/math.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"

class PracticeSession;
class PracticeWorld;
class PracticeInventory;
struct PracticeBeing;

// What lies on the ground, and goes from there into the player's bags.
class PracticeGround {
 public:
  PracticeGround(PracticeSession& server, PracticeWorld& world, PracticeInventory& inventory);
  void Clear() { things.clear(); }
  std::vector<QzGroundItem> Things() const;
  void Lay(QzItemState item, Vec2 place);
  static QzPickupServer200 Settings();

 private:
  void Drop(const PracticeBeing& being);
  bool PickUp(int64_t id, int64_t vnum);
  bool PickUpAll();
  struct Thing {
    QzGroundItem shown;
    QzItemState item;
  };
  bool Near(const Thing& thing, float distance) const;
  bool Take(const Thing& thing);  // false: its bag is full

  PracticeSession& server;
  PracticeWorld& world;
  PracticeInventory& inventory;
  std::vector<Thing> things;
  int64_t lastId = 0;
};
