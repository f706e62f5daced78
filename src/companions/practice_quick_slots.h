#pragma once
#include <span>
#include <string>

#include "session/quick_slots_document.h"

class PracticeInventory;
class PracticeSession;
class PracticeSkills;
class PracticeWorld;

// The player's quick slots. At first they hold the skills of the class, and potions.
class PracticeQuickSlots {
 public:
  PracticeQuickSlots(PracticeSession& server, PracticeWorld& world, PracticeSkills& skills,
                     PracticeInventory& inventory);
  void Clear() { pending = false; }

 private:
  using Arguments = std::span<const int32_t>;

  std::string Describe();
  void Fill();
  bool Use(Arguments arguments);
  bool Change(int revision, const QzQuickSlot& slot);

  PracticeWorld& world;
  PracticeSkills& skills;
  PracticeInventory& inventory;
  bool pending = false;
};
