#pragma once
#include <span>

#include "companions/practice_belongings.h"

class PracticeInventory;
class PracticeSession;
class PracticeWorld;

// Things that are used on others: stones, which may break, and what changes bonuses.
class PracticeTools {
 public:
  PracticeTools(PracticeSession& server, PracticeWorld& world, PracticeInventory& inventory);

 private:
  using Arguments = std::span<const int32_t>;

  bool Apply(int revision, int tool, int target);
  bool Roll(int revision, int tool, int target, int slot);
  void Insert(PracticeBelongings& own, int stone, int target);
  void Enchant(QzItemState& item);

  PracticeSession& server;
  PracticeWorld& world;
  PracticeInventory& inventory;
};
