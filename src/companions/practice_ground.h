#pragma once
#include <vector>

#include "companions/practice_addition.h"
#include "engine/base/math.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"

class PracticeInventory;
struct PracticeBeing;

// What lies on the ground, and goes from there into the player's bags.
class PracticeGround : public PracticeAddition {
 public:
  explicit PracticeGround(PracticeSession& session);
  void Enter() override { things.clear(); }
  void DescribeState(QzWorldSnapshot& state) const override;
  void DescribeSystems(QzSystems& systems) const override;
  void Lay(QzItemState item, Vec2 place);

 private:
  void Drop(const PracticeBeing& being);
  bool PickUp(int64_t id, int64_t vnum);
  bool PickUpAll();
  void ShowSettings();
  bool& ReachesFar() const;  // this character, when all is picked up by itself
  struct Thing {
    QzGroundItem shown;
    QzItemState item;
  };
  bool Near(const Thing& thing, float distance) const;
  bool Take(const Thing& thing);  // false: its bag is full

  PracticeInventory& inventory;
  std::vector<Thing> things;
  int64_t lastId = 0;
};
