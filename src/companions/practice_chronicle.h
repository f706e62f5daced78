#pragma once
#include "companions/practice_journal.h"

class PracticeInventory;

// A week of tasks, of which two days have passed when the player first sees it. Monsters that fall in the
// village count.
class PracticeChronicle : public PracticeAddition {
 public:
  explicit PracticeChronicle(PracticeSession& session);
  void Enter() override;
  void DescribeSystems(QzSystems& systems) const override { systems.journals.gift = Tell(); }
  void FinishLessons() { reader->lessons = 1; }

 private:
  struct Reader {
    bool premium = false;
    int free = 0, paid = 0;  // bits of the days whose reward was claimed
    int monsters = 0, lessons = 0;
  };

  QzJournalGift Tell() const;
  std::string Claim(int day, int premium);
  std::string Unlock();

  PracticeInventory& inventory;
  PracticeJournal journal;
  Reader* reader = nullptr;
};
