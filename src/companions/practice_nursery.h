#pragma once
#include <map>
#include <string>
#include <vector>

#include "companions/practice_journal.h"

class PracticeInventory;
struct PracticeBeing;

// Keeps the player's dragons: one at a time goes along and grows with what its rider does in the village. Who
// passes a trial gets the seal of another one; for that, each wild dog stands for a few monsters of a swarm.
class PracticeNursery {
 public:
  PracticeNursery(PracticeJournalDesk& desk, PracticeWorld& world, PracticeInventory& inventory);
  void Open();
  QzJournalDragon Tell() const;

 private:
  struct Dragon {
    int tier = 1;
    int monsters = 0, stones = 0;
    double fought = 0;  // s
  };
  struct Keeper {
    int companion = 0;            // seal; 0: none
    std::map<int, Dragon> known;  // by seal
    int captured = 0;             // bits of the choices that were claimed
  };
  // Of the trial
  enum Phase { Waiting, FirstSwarm, Guardian = 4, Passed, Claimed, Stopped };

  std::string Choose(int seal);
  std::string Ride(int seal);
  std::string Advance();
  std::string Capture();
  std::string Return();
  std::string Claim(int choice);
  void Follow(const PracticeBeing& fallen);

  bool Has(int seal) const;
  std::vector<QzJournalTask> Tasks() const;
  int SecondsLeft() const;

  PracticeWorld& world;
  PracticeInventory& inventory;
  std::map<int64_t, Keeper> keepers;  // by character
  Keeper* keeper = nullptr;
  PracticeJournal journal;
  double lastFight = 0;
  Phase phase = Waiting;
  int kills = 0;
  double ends = 0;  // s
};
