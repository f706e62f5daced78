#pragma once
#include <map>

#include "companions/practice_journal.h"

class PracticeInventory;

// A week of tasks, of which two days have passed when the player first sees it. Monsters that fall in the
// village count.
class PracticeChronicle {
 public:
  PracticeChronicle(PracticeJournalDesk& desk, PracticeWorld& world, PracticeInventory& inventory);
  void Open();
  QzJournalGift Tell() const;
  void FinishLessons() { reader->lessons = 1; }

 private:
  struct Reader {
    bool premium = false;
    int free = 0, paid = 0;  // bits of the days whose reward was claimed
    int monsters = 0, lessons = 0;
    int coins = 9000;
  };

  std::string Claim(int day, int premium);
  std::string Unlock();

  PracticeWorld& world;
  PracticeInventory& inventory;
  PracticeJournal journal;
  std::map<int64_t, Reader> readers;  // by character
  Reader* reader = nullptr;
};
